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

    private Vector3 rest;
    private float way;

    protected override void OnStart() => rest = ribs.OrNull()?.Position ?? default;

    protected override Vector3 Next(Vector3 place) => place + Object.Forward * (speed * World.StepSeconds);

    protected override bool Takes(EnemyBip who) =>
        who.isDead || who.femaleRunningAway || Takes(who.animator!.Object.Position);

    protected override bool Takes(Vector3 player) => Object.ToLocal(player).Z < size.Z / 2 - lastStretch;

    protected override void OnStep()
    {
        Get<RigidBody>()!.SurfaceVelocity = Object.Forward * speed;
        base.OnStep();
    }

    protected override void OnFrame()
    {
        if (!ribs.Exists()) return;
        way = (way + speed * Time.Delta) % pitch;
        ribs.Position = rest + Object.Forward * way;
    }
}
