namespace LastOrders;

/// <summary>A belt: it stays, and its surface runs along the object's forward axis.</summary>
public sealed class RunningBelt : MovingGround
{
    /// <summary>Units a second.</summary>
    public float speed = 3;

    /// <summary>All that one sees running, in one piece: it slips by the gap from one rib to the next, and back.</summary>
    public SceneObject? ribs;
    public float pitch = 1;

    /// <summary>Units before its end from where on it takes only those who are leaving: whoever still fights would be out of everybody's reach.</summary>
    public float lastStretch;

    private const float Lies = 3; // units from a lying player's hips to his feet

    private Vector3 rest;
    private float way;

    /// <summary>It stops for a player who lies on its last stretch: he has no ticket.</summary>
    private float Pace => PlayerBip.Local is { isFallDown: true } player && player.GetRootPosition() is var hips
        && Carries(hips with { Y = Object.Position.Y }) && !Takes(hips + Object.Forward * Lies) ? 0 : speed;

    protected override void OnStart() => rest = ribs.OrNull()?.Position ?? default;

    protected override Vector3 Next(Vector3 place) => place + Object.Forward * (Pace * World.StepSeconds);

    protected override bool Takes(EnemyBip who) =>
        who.isDead || who.femaleRunningAway || Takes(who.animator!.Object.Position);

    protected override bool Takes(Vector3 player) => Object.ToLocal(player).Z < size.Z / 2 - lastStretch;

    protected override void OnStep()
    {
        Get<RigidBody>()!.SurfaceVelocity = Object.Forward * Pace;
        base.OnStep();
    }

    protected override void OnFrame()
    {
        if (!ribs.Exists()) return;
        way = (way + Pace * Time.Delta) % pitch;
        ribs.Position = rest + Object.Forward * way;
    }
}
