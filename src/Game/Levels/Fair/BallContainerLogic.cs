namespace LastOrders;

/// <summary>A pit of balls that lie still until the first patron falls into it. Then they fly, once in an evening.</summary>
public sealed class BallContainerLogic : Component
{
    /// <summary>What lies directly below it. They are gathered here, unless others see to them.</summary>
    public List<SceneObject> balls = [];
    public bool initMultiplayer;

    /// <summary>N·s with which the highest one leaves; the lowest has 5.</summary>
    public float thrust = 9;

    private const float LeastThrust = 5;

    private readonly HashSet<EnemyBip> EnemyList = [];

    public bool setFree { get; private set; }
    public bool open { get; private set; }

    protected override void OnStart() => After(0.5f, startInit);

    public void startInit()
    {
        if (!initMultiplayer) balls = [.. Object.Children.Where(static child => child.Has<objectController>())];
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != "enemyTrunk") return;
        if (other.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip enemy && EnemyList.Add(enemy)) enemy.ScenarioHitFallDown(null);
        setFree = true;
    }

    protected override void OnStep()
    {
        if (!setFree || open || GameGlobeData.IsGuest) return;
        open = true;
        foreach (var ball in balls)
        {
            if (ball.OrNull()?.Get<RigidBody>() is not { } body) continue;
            (body.IsKinematic, body.UseGravity) = (false, true);
            body.AddImpulse(Vector3.UnitY * Chance.Range(LeastThrust, thrust));
        }
    }
}
