namespace LastOrders;

/// <summary>A pit of balls that lie still until the first patron falls into it. Then they fly, once in an evening.</summary>
[Heeds(Layers.EnemyRole)]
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
        if (!other.Object.IsEnemyCore) return;
        if (other.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip enemy && EnemyList.Add(enemy)) Trip(enemy);
        setFree = true;
    }

    /// <summary>Whoever only walks in bears nobody a grudge.</summary>
    private static void Trip(EnemyBip enemy) => enemy.ScenarioHitFallDown(null, isAccident: enemy.IsInControl);

    protected override void OnStep()
    {
        if (!setFree || open || Conduit.IsGuest) return;
        open = true;
        foreach (var ball in balls)
        {
            if (ball.OrNull()?.Get<RigidBody>() is not { } body) continue;
            (body.IsKinematic, body.UseGravity) = (false, true);
            body.AddImpulse(Vector3.UnitY * Chance.Range(LeastThrust, thrust));
        }
    }
}

/// <summary>A pile that holds until something or somebody touches it. What it was made of can be taken then.</summary>
[Heeds(Layers.Default, Layers.PlayerRole, Layers.Hands, Layers.EnemyRole, Layers.PropsLayer)]
public sealed class ToyPileLogic : Component, ISetOff, ITouchable
{
    private const float Settling = 3; // seconds of a level

    public AudioClip? toyPileFallSFX;

    /// <summary>Units a second with which they part: what stands well would only stay where it is.</summary>
    public float parts = 5;

    /// <summary>What lies directly below it.</summary>
    public List<SceneObject> toys { get; private set; } = [];

    public bool isFall { get; private set; }

    public event Action? WasSetOff;
    public bool IsSetOff => isFall;
    public void SetOff() => fallPile();

    (string Id, string English)? ITouchable.Offer => isFall || Time.SinceSceneLoad < Settling ? null : ("ID_HINT_PILE", "{0}: take one");
    bool ITouchable.Yields => isFall;
    void ITouchable.Touch() => fallPile();

    protected override void OnStart()
    {
        toys = [.. Object.Children];
        Hold(true);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (isFall || toys.Count == 0 || Time.SinceSceneLoad < Settling) return;
        bool isToy = toys.Exists(toy => toy == other.Object || toy == other.Body?.Object);
        bool isThing = !isToy && other.Object.IsProp;
        if (isThing || other.Object.IsTrunk) fallPile();
    }

    public void fallPile()
    {
        if (isFall) return;
        isFall = true;
        WasSetOff?.Invoke();
        SoundManager.instance.OrNull()?.playSound(toyPileFallSFX, Object.Position, 0.1f);
        Hold(false);
        foreach (var toy in toys)
            if (toy.OrNull()?.Get<RigidBody>() is { } body) body.Velocity = Way(toy) * parts;
        Enabled = false;
    }

    /// <summary>Away from the middle and a little up.</summary>
    private Vector3 Way(SceneObject toy) => Vector3.Normalize((toy.Position - Object.Position) with { Y = 0.7f });

    private void Hold(bool still)
    {
        foreach (var toy in toys)
        {
            if (!toy.Exists()) continue;
            if (toy.Get<RigidBody>() is { } body) body.IsKinematic = still;
            if (toy.Get<GrabbableEntity>() is { } grip) grip.Enabled = grip.isGrabbable = !still;
            if (toy.Get<objectController>() is not { } prop) continue;
            (prop.Enabled, prop.isNeeded) = (!still, true); // nothing would ever take its place
            if (!still) prop.SetEnableFullUpdate();
        }
    }
}
