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

    private const float InTheWay = 1;        // seconds for which whoever has stepped into his view isn't meant
    private const float Turns = 0.1f, Lags = 8; // radians that he has turned to somebody; a second, what he compares with

    private static Bipedal? regarded, before;
    private static float meantFrom;
    private static Vector3 steady;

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
        Regard(lookObject.OrNull()?.GetAbove<CWRigidBody>()?.ownerBipedal.OrNull(), gaze);
    }

    /// <summary>To whom he turns his head he means at once. Somebody else has only come between.</summary>
    private static void Regard(Bipedal? somebody, Vector3 gaze)
    {
        steady = steady == default ? gaze : Vector3.Lerp(steady, gaze, Math.Min(1, Lags * Time.Delta));
        if (somebody is null || somebody == regarded) return;
        (before, regarded, meantFrom) = (regarded, somebody, Time.Now + (DeskAim.Angle(steady, gaze) > Turns ? 0 : InTheWay));
    }

    /// <summary>What he throws, shoots or sprays is for another one, or in a fight for nobody: whoever gets into its way isn't meant.</summary>
    public static bool MeansSomebodyElse(Bipedal struck) =>
        regarded != struck ? regarded.Exists() || Fray.HasFoe : Time.Now < meantFrom && (before.Exists() || Fray.HasFoe);

    /// <summary>What the player holds is never what he looks at: he looks past it.</summary>
    private static bool IsInHand(SceneObject thing) =>
        thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip is { } holder && holder == PlayerBip.Local;
}
