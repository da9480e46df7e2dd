namespace LastOrders;

/// <summary>What lies behind a pane can be touched only once it is broken.</summary>
public sealed class EnableCollidersOnBreak : Component
{
    public Collider[] collidersToEnable = [];

    protected override void OnStart()
    {
        Get<StaticDestructibleObject>()!.onStaticDestructibleExplode += OnBreak;
        SetCollidersEnabled(false);
    }

    public void OnBreak() => SetCollidersEnabled(true);

    public void SetCollidersEnabled(bool val)
    {
        foreach (var collider in collidersToEnable) collider.Enabled = val;
    }
}
