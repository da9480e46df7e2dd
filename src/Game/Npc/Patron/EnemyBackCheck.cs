namespace LastOrders;

/// <summary>Behind the level: what falls this far is out of it.</summary>
public sealed class EnemyBackCheck : Component
{
    /// <summary>He counts as beaten.</summary>
    public bool removeEnemy = true;
    public bool destroyEnemies = true;

    /// <summary>His body stays, but is no longer solid.</summary>
    public bool freezeEnemy;
    public float delayToDestroyEnemy;
    public bool unlockAchievement, destroyItems;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.IsEnemyCore && other.Object.GetAbove<CWRigidBody>()?.ownerBipedal is EnemyBip enemy) Drop(enemy);
        else if (destroyItems && other.Object.GetAbove<GrabbableEntity>() is { grabbableType: GrabbableEntity.GrabbableType.Object, IsGrabbed: false } thing)
            thing.Object.Destroy();
    }

    private void Drop(EnemyBip enemy)
    {
        if (enemy.GetWillBeDestroyedByFall()) return;
        if (!enemy.isNetworked)
        {
            if (removeEnemy) GameManager.instance.OrNull()?.RemoveAliveEnemy(enemy);
            if (destroyEnemies)
            {
                enemy.SetWillBeDestroyedByFall(true);
                if (freezeEnemy) enemy.SendDeadState(delayToDestroyEnemy);
                else enemy.Object.Root.Destroy(delayToDestroyEnemy);
            }
        }
        if (unlockAchievement) DiscoveryManager.DiscoveryFound(DiscoveryID.Dropz, whose: enemy.punchPlayer);
    }
}
