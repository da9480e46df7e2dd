namespace LastOrders;

/// <summary>A pit: whoever comes in falls, and is out of the night.</summary>
public sealed class EnemyRemoverComponent : ItemComponent
{
    public float timerToDestroyEnemy;

    /// <summary>Otherwise they gather until <see cref="RemoveEnemy"/>.</summary>
    public bool shouldRemoveRightAfterActivate = true;

    private readonly List<EnemyBip> insideEnemies = [];

    public override void ActivateComponent(object? target)
    {
        foreach (var thing in Objects(target))
            if (FallenBy(thing) is { isNetworked: false } enemy && !insideEnemies.Contains(enemy)) insideEnemies.Add(enemy); // his copies end with him
        if (shouldRemoveRightAfterActivate) RemoveEnemy();
    }

    /// <summary>Somebody has left the area when his belly has, not with an arm or a leg.</summary>
    public override void DeactivateComponent(object? target)
    {
        foreach (var thing in Objects(target))
            if (FallenBy(thing) is { } enemy && thing.Get<CWRigidBody>() == enemy.controller?.belly) insideEnemies.Remove(enemy);
    }

    public void RemoveEnemy()
    {
        foreach (var enemy in insideEnemies)
        {
            EnemyFallArea.Drop(enemy);
            GameManager.instance.OrNull()?.RemoveAliveEnemy(enemy);
            enemy.Object.Root.Destroy(after: timerToDestroyEnemy);
        }
        insideEnemies.Clear();
    }

    private static EnemyBip? FallenBy(SceneObject thing) => thing.Get<CWRigidBody>()?.ownerBipedal as EnemyBip is { canFallDown: true } enemy ? enemy : null;
}
