namespace LastOrders;

/// <summary>Pulls a body about with the mouse: press on a segment of it and move. A yellow line shows the pull.</summary>
public sealed class DragBodies : Component
{
    private const float LeastMove = 15; // pixels: less is a click
    private const float Clings = 0.8f, ClingSpring = 2000, ClingDamper = 40; // seconds, N/m, N·s/m

    /// <summary>What ties the mouse to the segment.</summary>
    public float spring = 600, damper = 20, distance = 1;

    /// <summary>Damping of a segment while it is pulled.</summary>
    public float drag = 10, angularDrag = 5;

    /// <summary>Seats and worn hats can't be grabbed.</summary>
    public uint layerMask = ~Layers.Mask(2, Layers.WornHats);

    private Bipedal? bip;
    private CWRigidBody? currDragBody;
    private SceneObject? dragger;
    private LineView? line;
    private Vector3 hitPoint, springJointStartPos, planeNormal;
    private Vector2 moved;

    /// <summary>Of the present pull: units, and units a second.</summary>
    public float currDragLen { get; private set; }

    /// <inheritdoc cref="currDragLen"/>
    public float dragMoveSpeed { get; private set; }

    protected override void OnCreated() => bip = Get<Bipedal>();

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera) return;
        if (Input.WentDown(Key.MouseLeft)) Press(camera);
        else if (Input.IsHeld(Key.MouseLeft) && currDragBody.Exists()) Pull(camera);
        if (Input.WentUp(Key.MouseLeft)) Release();
    }

    private void Press(Camera camera)
    {
        currDragBody = null;
        moved = default;
        var (from, direction) = Aim(camera);
        if (!Physics.Ray(from, direction, camera.far, out var hit, layerMask) || hit.Body is not { IsKinematic: false } body) return;
        if (body.Get<CWRigidBody>() is not { } segment || !IsMine(segment.Object)) return;
        (currDragBody, hitPoint) = (segment, hit.Point);
        springJointStartPos = segment.getLocalCoordinatesPoint(hit.Point);
    }

    private void Pull(Camera camera)
    {
        moved += Input.MouseMove;
        if (dragger is null)
        {
            if (moved.Length() > LeastMove) Grab(camera);
            return;
        }
        var (from, direction) = Aim(camera);
        float slope = Vector3.Dot(direction, planeNormal);
        if (MathF.Abs(slope) > 1e-4f && Vector3.Dot(hitPoint - from, planeNormal) / slope is var reach and > 0)
            dragger.Get<RigidBody>()!.MoveTo(from + direction * reach, Quaternion.Identity);
        float length = Vector3.Distance(currDragBody!.getWorldCoordinatesPoint(springJointStartPos), dragger.Position);
        (dragMoveSpeed, currDragLen) = (MathF.Abs(length - currDragLen) / MathF.Max(Time.Delta, 0.001f), length);
        line!.Points.Clear();
        line.Points.AddRange([currDragBody!.getWorldCoordinatesPoint(springJointStartPos), dragger.Position]);
        bip!.setIsDragging(true);
    }

    /// <summary>The mouse moves on an upright plane that faces the camera.</summary>
    private void Grab(Camera camera)
    {
        var body = currDragBody!.body!;
        planeNormal = MathLib.Direction((camera.Object.Position - hitPoint) with { Y = 0 });
        line = new LineView { startWidth = 0.1f, endWidth = 0.1f, startColour = new(1, 1, 0, 1), endColour = new(1, 1, 0, 1) };
        dragger = new SceneObject("Rigidbody dragger", new RigidBody { IsKinematic = true }, line) { LocalPosition = hitPoint };
        dragger.Add(new SpringJoint { Connected = body, ConnectedAnchor = springJointStartPos, Spring = spring, Damper = damper, MaxDistance = distance });
        (body.Damping, body.AngularDamping) = (drag, angularDrag);
        Scenes.Add(dragger);
    }

    private void Release()
    {
        if (dragger is null) return;
        var segment = currDragBody!;
        Cling(segment.getWorldCoordinatesPoint(springJointStartPos));
        (segment.body!.Damping, segment.body.AngularDamping) = (segment.drag, segment.angularDrag);
        dragger.Destroy();
        dragger = null;
        bip!.setIsDragging(false);
        (currDragBody, currDragLen) = (null, 0);
    }

    /// <summary>The nearer hand stays for a moment where the pull has ended, and slips off as he goes down.</summary>
    private void Cling(Vector3 place)
    {
        var body = bip!.controller!;
        var hand = Vector3.Distance(body.lHand.getWorldBottomPosition(), place) < Vector3.Distance(body.rHand.getWorldBottomPosition(), place)
            ? body.lHand : body.rHand;
        hand.addFixedPositionJoint(null, place, ClingSpring, ClingDamper);
        hand.After(Clings, hand.removeFixedPositionJoint);
    }

    private bool IsMine(SceneObject thing)
    {
        for (var at = thing; at is not null; at = at.Parent)
            if (at == Object) return true;
        return false;
    }

    private static (Vector3 From, Vector3 Direction) Aim(Camera camera) =>
        camera.RayThrough(Input.CursorLocked ? new(0.5f) : Input.Pointer); // a caught mouse points where one looks
}
