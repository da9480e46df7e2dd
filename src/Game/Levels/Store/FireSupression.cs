namespace LastOrders;

/// <summary>Turns the sprinklers on, once, for everybody in the place.</summary>
public sealed class FireSupression : Component
{
    /// <summary>What is made when the alarm goes off; <see cref="Spray"/> is the one that was made.</summary>
    public required Template foamHolder;

    public SceneObject? Spray { get; private set; }

    /// <summary>Seconds that it had rained for the others when this peer heard of it.</summary>
    public float since;

    private float begun;

    protected override void OnEnabled() => FireAlarmGlass.OnGlassBreak += OnFireSupressionCollision;
    protected override void OnDisabled() => FireAlarmGlass.OnGlassBreak -= OnFireSupressionCollision;

    protected override void OnStart()
    {
        GameGlobeData.fireSuppressionCount = 0;
        GameGlobeData.startFireSuppression = false;
    }

    public void OnFireSupressionCollision()
    {
        Log.Info("Fire", $"Start FireSupression Outside: {GameGlobeData.fireSuppressionCount}");
        if (GameGlobeData.fireSuppressionCount > 0) return;
        GameGlobeData.startFireSuppression = true;
        Log.Info("Fire", "Start FireSupression");
        GameGlobeData.fireSuppressionCount++;
        if (!GameGlobeData.isNetwork) return;
        ThingDeeds.SendFireSuppressionStart();
        Log.Info("Fire", "FireSupressionStart Host Event");
    }

    protected override void OnFrame()
    {
        if (GameGlobeData.startFireSuppression) FuncFireSuppression();
    }

    public void FuncFireSuppression()
    {
        if (!GameGlobeData.startFireSuppression) return;
        GameGlobeData.startFireSuppression = false;
        begun = Time.Now - since;
        Spray = foamHolder.Build();
        if (Spray.Get<SimpleTimedObjectRemoverLogic>() is { } end) end.secondsToWaitUntilDestruction -= since;
        Object.Add(Spray);
    }

    /// <summary>Whoever comes while it rains gets wet, too.</summary>
    public void TellLatecomer()
    {
        if (Spray.Exists()) ThingDeeds.SendFireSuppressionStart(Time.Now - begun);
    }
}

/// <summary>The pane in front of an alarm. Whoever breaks it gets everybody wet.</summary>
public sealed class FireAlarmGlass : StaticDestructibleObject
{
    /// <summary>Seconds after the start in which it can't break: things still settle.</summary>
    public float timeToActivate = 1;

    public static event Action? OnGlassBreak;

    static FireAlarmGlass() => World.Renews(typeof(FireAlarmGlass));

    protected override void OnReady()
    {
        shouldExplode = false;
        After(timeToActivate, ActivateCollision);
    }

    public void ActivateCollision() => shouldExplode = true;

    public override void Explode()
    {
        if (!shouldExplode) return;
        base.Explode();
        OnGlassBreak?.Invoke();
    }
}

/// <summary>Where the spray falls: it wakes who sleeps, and nobody else likes it either.</summary>
public sealed class SprinklerCollision : Component
{
    public EnemyBip? bip;
    public required ReactionData fireSprinklerData;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<EnemyNearArea>() is { } area)
        {
            area.ActivateEnemy(other.Object);
            return;
        }
        if (other.Body?.Get<IItem>() is { } thing) Water.Wets(thing);
        if (!other.Object.Has<CWRigidBody>()) return;
        bip = other.Object.Root.GetBelow<EnemyBip>(inactive: true);
        if (bip is null) return;
        if (!bip.reactionSystem.IsReacting) bip.PlayReaction(fireSprinklerData);
        bip.reactionSystem.DelegateOnTrigerEnter(other);
    }
}
