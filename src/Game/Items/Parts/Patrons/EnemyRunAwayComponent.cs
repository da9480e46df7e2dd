namespace LastOrders;

/// <summary>Whoever the event is about runs for his life.</summary>
public sealed class EnemyRunAwayComponent : ItemComponent
{
    /// <summary>Always this one.</summary>
    public EnemyBip? enemyBip;

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        if (enemyBip.Exists()) enemyBip.StartRunAway();
        else foreach (var thing in Objects(target))
            if (GetEnemyBipFromActivationTarget(new[] { thing }) is { Object.IsActive: true, characterIsReady: true } enemy) enemy.StartRunAway();
    }
}
