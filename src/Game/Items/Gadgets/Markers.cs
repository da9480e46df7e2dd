namespace LastOrders;

/// <summary>Draws on whatever its tip is led over while a hand holds it: walls, tables, foreheads.</summary>
public sealed class Pencil : Component
{
    private const float Shortest = 0.03f, Longest = 0.6f; // of a stroke; after a jump it begins anew
    private const float Behind = 0.25f, Ahead = 0.12f; // of the tip, where a surface counts as touched
    private const float Width = 0.035f, Seconds = 240;

    public Vector4 colour = new(0.02f, 0.018f, 0.025f, 0.95f);

    private objectController controller = null!;
    private SceneObject tip = null!;
    private Collider? ground;
    private Vector3 last; // as the ground sees it: people walk about with half a line

    protected override void OnCreated()
    {
        controller = Get<objectController>()!;
        tip = Object.Below("marker.tip") ?? Object;
    }

    protected override void OnStep()
    {
        var way = tip.Forward;
        if (!controller.isGrabbed || !Physics.Ray(tip.Position - way * Behind, way, Behind + Ahead, out var hit, GunController.Hittable))
        {
            ground = null;
            return;
        }
        var from = ground == hit.Collider ? hit.Collider.Object.ToWorld(last) : hit.Point;
        float length = Vector3.Distance(from, hit.Point);
        if (ground == hit.Collider && length < Shortest) return;
        if (length is > 0 and < Longest) Paint.On(hit.Collider, Decal.Line(from, hit.Point, hit.Normal, Width, colour, Seconds));
        (ground, last) = (hit.Collider, hit.Collider.Object.ToLocal(hit.Point));
    }
}

/// <summary>Prints on whatever it is pressed against while a hand holds it, until its ink is gone: then the hand lets go of it.</summary>
public sealed class Stamp : Component
{
    private const float Lock = 0.4f; // seconds off everything, until a touch is another one
    private const float Seconds = 240;

    /// <summary>Prints that are in it.</summary>
    public int stampNumber = 12;

    public AudioClip? SoundClip;
    public Vector4 ink = new(0.5f, 0.01f, 0.02f, 0.95f);
    public Vector2 size = new(0.62f, 0.31f);

    private objectController objController = null!;
    private float lastTouch = float.NegativeInfinity;

    public int currStampNumber { get; private set; }

    protected override void OnCreated()
    {
        objController = Get<objectController>()!;
        currStampNumber = stampNumber;
    }

    protected override void OnContactBegin(Contact contact)
    {
        bool isPress = Time.Now > lastTouch + Lock;
        lastTouch = Time.Now;
        if (!isPress || !objController.isGrabbed || currStampNumber <= 0) return;
        var print = new Decal(DecalShape.Stamp, contact.Point, contact.Normal, size, ink) { Up = Vector3.UnitY + Object.Up * 0.01f, Seconds = Seconds };
        var hand = objController.entityGrabber.OrNull()?.playerBip;
        if (!Paint.By(hand, contact.Other, print))
        {
            lastTouch = float.NegativeInfinity;     // what takes no ink doesn't count
            return;
        }
        SoundManager.instance.OrNull()?.playSound(SoundClip, Object.Position, 1);
        if (--currStampNumber == 0 && Paint.IsOurs(hand)) objController.EndGrab();
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (float.IsFinite(lastTouch)) lastTouch = Time.Now;
    }
}

/// <summary>Leaves the floor wet behind it, as long as its head is near enough.</summary>
public sealed class MopTrailRenderer : ItemComponent
{
    private const float Piece = 0.35f, Width = 0.85f, Seconds = 40;

    /// <summary>Of its head, which looks for the floor below.</summary>
    public required SceneObject mopPosition;
    public float raycastDistance = 1;

    /// <summary>Also where it isn't the floor.</summary>
    public bool ignoreGroundTag;
    public uint collisionLayers = Layers.Mask(Layers.Scene);
    public SoundEffectComponent? _soundEffect;
    public Vector4 wet = new(0.05f, 0.06f, 0.08f, 0.4f);

    private Vector3? last;

    public override void DeactivateComponent(bool fromNetwork)
    {
        EndStroke();
        base.DeactivateComponent(fromNetwork);
    }

    protected override void OnFrame()
    {
        if (isActivated && Physics.Ray(mopPosition.Position, -Vector3.UnitY, raycastDistance, out var hit, collisionLayers)
            && (ignoreGroundTag || hit.Collider.Object.IsGround)) Draw(hit);
        else EndStroke();
    }

    private void Draw(RayHit hit)
    {
        last ??= hit.Point;
        if (Vector3.Distance(last.Value, hit.Point) < Piece) return;
        Paint.On(hit.Collider, Decal.Line(last.Value, hit.Point, hit.Normal, Width, wet, Seconds));
        last = hit.Point;
        _soundEffect?.ActivateComponent();
    }

    private void EndStroke()
    {
        if (last is null) return;
        last = null;
        _soundEffect?.DeactivateComponent();
    }
}
