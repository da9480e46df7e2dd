namespace LastOrders;

/// <summary>Touched with shackles, a parked patron wakes up in a temper.</summary>
public sealed class EnemyShacksProxy : Component
{
    public EnemyBip? enemyBip;
    public string shacksTag = "shacks";

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != shacksTag || enemyBip.OrNull() is not { isRunningAway: false, Object.IsActive: false } enemy) return;
        enemy.SetMarionetteActivated(true, false);
        enemy.startCombat(true);
    }
}
