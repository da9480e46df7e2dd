using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>
/// A socket: one hand holds this, the other brings what fits. It is drawn back with that hand, and flies when the hand opens or turns
/// away; the farther it was drawn, the faster.
/// </summary>
public sealed class SnapGrabbableItemComponent : ItemComponent, IDrawn
{
    private const float Passing = 3; // seconds until what has flown may touch this again
    private const float Near = 0.6f; // units from the socket: farther away nothing waits to be laid on

    /// <summary>Where it sits, and the point over which it flies, along that one's forward axis. The model brings both.</summary>
    public SceneObject? socket, pointToLookAt;

    /// <summary>N·s for each unit that it was drawn.</summary>
    public float forceOnDetach = 1;
    public ActivationEventType? activationEventTypeOnForce;

    /// <summary>Degrees from one side to the other in which the hand must stay behind the point, and how far from it; 0 asks for nothing.</summary>
    public float angleToDetach = 45, distanceToDetach = 3;

    /// <summary>Goes back with what was drawn: the string.</summary>
    public SceneObject? backPoint;

    /// <summary>Its joint, on the socket, holds what sits there; without one that is stiff.</summary>
    public JointControlComponent? jointControl;

    private SnappableGrabbableItem? snapped, waiting; // it is there, but the hand isn't behind the point yet
    private EntityGrabber? drawing;
    private Vector3 home, backHome;
    private bool fromNetwork;

    public SceneObject? Seat => socket;
    public SceneObject? Sight => pointToLookAt;
    public float FullDraw => 1.5f;
    public bool IsLaden => snapped is not null;
    public bool TakesMiddle => false;
    public bool Takes(GrabbableEntity thing) => thing.Object.Has<SnappableGrabbableItem>();

    protected override void OnCreated()
    {
        base.OnCreated();
        home = socket!.LocalPosition;
        backHome = backPoint?.LocalPosition ?? default;
    }

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        var item = Objects(target).Select(static o => o.GetAbove<SnappableGrabbableItem>()).FirstOrDefault(static i => i is not null);
        waiting = item ?? waiting;
        SnapWhatWaits();
    }

    /// <summary>As soon as its hand is on the right side.</summary>
    private void SnapWhatWaits()
    {
        if (snapped is not null || waiting is null) return;
        if (waiting.OrNull()?.grabbableEntity?.GetCurrentEntityGrabber() is not { } hand || Vector3.Distance(hand.GetAttachSocket().Position, socket!.Position) > Near + Length(waiting)) waiting = null;
        else if (InsideAngleToDetach(hand.GetAttachSocket())) Snap(waiting, hand);
    }

    /// <summary>How far from the hand the end may be that is laid on.</summary>
    private static float Length(SnappableGrabbableItem item) => item.grabbableEntity!.GetPhysicalColliders().Select(static part => part.Bounds.Size.Length()).DefaultIfEmpty().Max();

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        ReleaseProjectile(applyForce: false);
    }

    /// <summary>Another peer has done it.</summary>
    public void ReceiveSnapFromNetwork(SnappableGrabbableItem item, bool isSnapped)
    {
        fromNetwork = true;
        if (!isSnapped) ReleaseProjectile(applyForce: false);
        else if (item.grabbableEntity?.GetLastEntityGrabber() is { } hand) Snap(item, hand);
        fromNetwork = isSnapped;
    }

    private void Snap(SnappableGrabbableItem item, EntityGrabber hand)
    {
        (snapped, waiting, drawing) = (item, null, hand);
        item.grabbableEntity!.SetIsGrabbable(false);
        hand.OpenHand(ForceDropObject.dontForce, updateDependencies: false);    // it still counts as closed, until the player opens it
        hand.BreakReenableCollisionWithEntityRoutine();
        foreach (var own in baseItem!.Object.GetAllBelow<Collider>())
            foreach (var its in item.Object.GetAllBelow<Collider>()) Physics.Ignore(own, its);
        if (item.Get<RigidBody>() is { } body)
        {
            if (jointControl is null) body.IsKinematic = true;
            else
            {
                body.Teleport(socket!.Position, socket.Rotation);
                jointControl.AttachToJoint(body);
            }
        }
        if (fromNetwork) return;
        Raise(OnSnapBegin);
        GameManager.instance.OrNull()?.SendSnapGrabbableItem(this, item, true);
    }

    protected override void OnLateFrame()
    {
        if (snapped is null)
        {
            SnapWhatWaits();
            return;
        }
        if (!snapped.Exists() || !drawing.Exists())
        {
            ReleaseProjectile(applyForce: false);
            return;
        }
        var hand = drawing.GetAttachSocket();
        bool isLoosed = !drawing.IsHandClosed || !InsideAngleToDetach(hand) || !InsideDistanceToDetach(hand);
        if (isLoosed && !fromNetwork)
        {
            ReleaseProjectile(applyForce: true);
            return;
        }
        var way = pointToLookAt!.Position - hand.Position;
        socket!.SetPose(hand.Position, way.LengthSquared() > 0 ? Rotations.Facing(way) : pointToLookAt.Rotation);
        snapped.Object.SetPose(socket.Position, socket.Rotation);
        if (backPoint is not null) backPoint.Position = hand.Position;
    }

    public void ReleaseProjectile(bool applyForce)
    {
        if (snapped is not { } item) return;
        snapped = null;
        jointControl?.RemoveFromJoint();
        float drawn = Vector3.Distance(socket!.Position, pointToLookAt!.Position);
        socket.LocalPosition = home;
        if (backPoint is not null) Tween.MoveLocal(backPoint, backHome, 0.1f).Ease = Eases.InOutBounce;
        if (!item.Exists()) return;
        item.grabbableEntity!.SetIsGrabbable(true);
        var (own, archer) = (baseItem!.Object.GetAllBelow<Collider>(), drawing);
        GameManager.instance.OrNull()?.After(Passing, () =>
        {
            if (item.Exists() && archer.Exists() && !item.grabbableEntity.IsGrabbed) archer.PlayerIgnoreCollisionsWithEntityExtern(item.grabbableEntity, false, true);
            foreach (var a in own)
                foreach (var b in item.Exists() ? item.Object.GetAllBelow<Collider>() : []) Physics.Ignore(a, b, false);
        });
        if (item.Get<RigidBody>() is { } body)
        {
            (body.IsKinematic, body.IsContinuous) = (false, true);
            if (applyForce) body.AddImpulse(item.Object.Forward * forceOnDetach * drawn);
        }
        if (fromNetwork) return;
        if (applyForce && activationEventTypeOnForce is { } type) Raise(type);
        Raise(OnSnapEnd);
        GameManager.instance.OrNull()?.SendSnapGrabbableItem(this, item, false);
    }

    public bool InsideAngleToDetach(SceneObject attachSocket)
    {
        var way = pointToLookAt!.Position - attachSocket.Position;
        return angleToDetach <= 0 || way.LengthSquared() == 0
            || Vector3.Dot(Vector3.Normalize(way), pointToLookAt.Forward) >= MathF.Cos(float.DegreesToRadians(angleToDetach / 2));
    }

    public bool InsideDistanceToDetach(SceneObject attachSocket) =>
        distanceToDetach <= 0 || Vector3.Distance(pointToLookAt!.Position, attachSocket.Position) < distanceToDetach;
}

/// <summary>Fits into a <see cref="SnapGrabbableItemComponent"/>: a bolt, a pebble.</summary>
public sealed class SnappableGrabbableItem : Component
{
    public GrabbableEntity? grabbableEntity;

    protected override void OnCreated() => grabbableEntity ??= Get<GrabbableEntity>();
}
