namespace LastOrders;

/// <summary>Round the corner: who gets here, beaten or on the run, is gone, and the next one may come.</summary>
public sealed class EnemyOutTheBarPosition : Component
{
    public static EnemyOutTheBarPosition? instance;

    static EnemyOutTheBarPosition() => World.Renews(typeof(EnemyOutTheBarPosition));

    protected override void OnCreated() => instance = this;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!other.Object.Tag.Contains("enemyTrunk") && other.Object.Layer != Layers.EnemyRole) return;
        if (other.Object.Root.GetBelow<EnemyBip>() is not { } enemy || !enemy.isDead && !enemy.femaleRunningAway) return;
        if (!VenueRules.Here.usesLift) Remove(enemy);
        else if (other.Object.Has<ElevatorActivator>()) RooftopElevator.instance.OrNull()?.StartWaitToRemoveFromListCoroutine(other, enemy);
    }

    public void Remove(EnemyBip enemy)
    {
        if (!enemy.Exists() || enemy.isNetworked) return;
        GameManager.instance.OrNull()?.RemoveAliveEnemy(enemy);
        enemy.Object.Root.SetActive(false);
        enemy.Object.Root.Destroy();
    }
}
