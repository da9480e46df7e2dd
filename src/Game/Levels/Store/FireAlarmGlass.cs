namespace LastOrders;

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
