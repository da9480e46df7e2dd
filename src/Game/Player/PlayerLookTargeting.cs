namespace LastOrders;

/// <summary>
/// What the player looks at, or whom he barely looks past. It sits on something that follows his view, and looks a little below straight ahead.
/// </summary>
public sealed class PlayerLookTargeting : Component
{
    /// <summary>Radians.</summary>
    public const float Tilt = 0.05235988f;

    private const float Range = 50;

    public static PlayerLookTargeting? instance;
    public static SceneObject? lookObject;
    public static Vector3 lookPoint;

    /// <summary>Of the last thing seen, also while he looks into the sky.</summary>
    public static float LookDistance;

    public uint checkMask = Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);

    static PlayerLookTargeting() => World.Renews(typeof(PlayerLookTargeting));

    protected override void OnCreated() => instance = this;

    protected override void OnFrame()
    {
        if (PlayerBip.Local is { HoldsSomething: true }) CheckLookPoint(); // only throws ask for what he looks at
    }

    public void CheckLookPoint()
    {
        var gaze = Vector3.Transform(Vector3.UnitZ, Object.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Tilt));
        var from = Object.Position;
        RayHit hit;
        bool isSeen;
        do
        {
            isSeen = Physics.Ray(from, gaze, Range, out hit, checkMask);
            from = hit.Point + gaze * 0.05f;
        }
        while (isSeen && IsInHand(hit.Object));
        float far = isSeen ? Vector3.Distance(Object.Position, hit.Point) : Range;
        bool isMeant = isSeen && (hit.Object.GetAbove<FairTarget>() is not null || hit.Object.GetAbove<CWRigidBody>() is not null);
        if (!isMeant && DeskAim.Thrown(Object.Position, gaze, far) is { } part)
            (lookObject, lookPoint, LookDistance) = (part.Part!.Object, part.Center, Vector3.Distance(Object.Position, part.Center));
        else if (isSeen) (lookObject, lookPoint, LookDistance) = (hit.Collider.Object, hit.Point, far);
        else (lookObject, lookPoint) = (null, default);
    }

    /// <summary>What the player holds is never what he looks at: he looks past it.</summary>
    private static bool IsInHand(SceneObject thing) =>
        thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip is { } holder && holder == PlayerBip.Local;
}
