namespace LastOrders;

/// <summary>What the player looks at. It sits on something that follows his view, and looks a little below straight ahead.</summary>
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
        if (GameManager.instance.OrNull()?.playerBip.OrNull() is { HoldsSomething: true }) CheckLookPoint(); // only throws ask for what he looks at
    }

    public void CheckLookPoint()
    {
        var gaze = Vector3.Transform(Vector3.UnitZ, Object.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitX, Tilt));
        var from = Object.Position;
        RayHit hit;
        do
        {
            if (!Physics.Ray(from, gaze, Range, out hit, checkMask))
            {
                (lookObject, lookPoint) = (null, default);
                return;
            }
            from = hit.Point + gaze * 0.05f;
        }
        while (IsInHand(hit.Object));
        (lookObject, lookPoint, LookDistance) = (hit.Collider.Object, hit.Point, Vector3.Distance(Object.Position, hit.Point));
    }

    /// <summary>What the player holds is never what he looks at: he looks past it.</summary>
    private static bool IsInHand(SceneObject thing) =>
        thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip is { } holder && holder == GameManager.instance.OrNull()?.playerBip;
}
