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

    /// <summary>Of the last thing seen, also while the player looks into the sky.</summary>
    public static float LookDistance;

    public uint checkMask = Layers.Mask(Layers.Default, Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);

    static PlayerLookTargeting() => World.Renews(typeof(PlayerLookTargeting));

    protected override void OnCreated() => instance = this;

    protected override void OnFrame()
    {
        if (PlayerBip.Local is { HoldsSomething: true }) CheckLookPoint(); // only throws ask for what the player looks at
        foreach (var friend in GameManager.instance.OrNull()?.players ?? []) // whom they have sprayed is judged here, too
            if (friend is { isNetworked: true, HoldsSomething: true } && friend.playerHeadController.OrNull()?.Object is { } eyes)
                friend.Regard.Follow(eyes.Forward, Look(eyes.Position, eyes.Forward, friend)?.What);
    }

    public void CheckLookPoint()
    {
        var gaze = Vector3.Transform(Vector3.UnitZ, Object.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Tilt));
        if (Look(Object.Position, gaze, PlayerBip.Local) is { } seen) (lookObject, lookPoint, LookDistance) = seen;
        else (lookObject, lookPoint) = (null, default);
        PlayerBip.Local?.Regard.Follow(gaze, lookObject);
    }

    private (SceneObject What, Vector3 At, float Far)? Look(Vector3 eye, Vector3 gaze, PlayerBip? viewer)
    {
        var from = eye;
        RayHit hit;
        bool isSeen;
        do
        {
            isSeen = Physics.Ray(from, gaze, Range, out hit, checkMask);
            from = hit.Point + gaze * 0.05f;
        }
        while (isSeen && IsInHand(hit.Object, viewer));
        float far = isSeen ? Vector3.Distance(eye, hit.Point) : Range;
        bool isMeant = isSeen && (hit.Object.GetAbove<FairTarget>() is not null || hit.Object.GetAbove<CWRigidBody>() is not null);
        if (!isMeant && DeskAim.Somebody(eye, gaze, far) is { } part) return (part.Part!.Object, part.Center, Vector3.Distance(eye, part.Center));
        return isSeen ? (hit.Collider.Object, hit.Point, far) : null;
    }

    /// <summary>What the player holds is never what he looks at: he looks past it.</summary>
    private static bool IsInHand(SceneObject thing, PlayerBip? viewer) =>
        thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip is { } holder && holder == viewer;
}
