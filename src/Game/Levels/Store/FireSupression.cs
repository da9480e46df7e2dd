namespace LastOrders;

/// <summary>Turns the sprinklers on, once, for everybody in the place.</summary>
public sealed class FireSupression : Component
{
    /// <summary>What sprays; afterwards the one that does.</summary>
    public required Template foamHolder;

    public SceneObject? Spray { get; private set; }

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
        GameManager.instance.OrNull()?.SendFireSuppressionStart();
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
        Spray = foamHolder.Build();
        Object.Add(Spray);
    }
}
