namespace LastOrders;

/// <summary>A hole or a ledge: whoever gets into it goes limp, and may be out of the fight.</summary>
[Heeds(Layers.EnemyRole)]
public sealed class EnemyFallArea : Component
{
    public bool removeEnemy = true;

    /// <summary>Coming out of it, he gets up again after a while.</summary>
    public bool getupOnExit;

    /// <summary>Stays limp as long as he is inside.</summary>
    public bool stayDown;
    public float delayToStartGetUp = 8;

    private readonly List<EnemyBip> _insideEnemies = [];

    protected override void OnTriggerEnter(Collider other)
    {
        if (Fallen(other) is not { canFallDown: true } enemy || _insideEnemies.Contains(enemy)) return;
        _insideEnemies.Add(enemy);
        Drop(enemy);
        if (!stayDown) Run(LetGo(enemy));
        if (removeEnemy) Finish(enemy);
    }

    /// <summary>Beaten for good: whoever climbs out again only goes home.</summary>
    private static void Finish(EnemyBip enemy)
    {
        GameManager.instance.OrNull()?.RemoveAliveEnemy(enemy);
        if (enemy.isNetworked) return;
        enemy.life = 0;
        enemy.ForceFinishEnemy();
        enemy.SetState(EnemyState.GoingToBarExit, false);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (getupOnExit && Fallen(other) is { } enemy && _insideEnemies.Remove(enemy)) Run(LetGo(enemy));
    }

    /// <summary>No floor holds him.</summary>
    internal static void Drop(EnemyBip enemy)
    {
        enemy.keepAboveFloor = false;
        enemy.SetInsideFallArea(true);
        enemy.setIsDragging(true);
        enemy.FallDown();
        enemy.isHurting = false;
    }

    private IEnumerator<Wait> LetGo(EnemyBip enemy)
    {
        yield return Wait.Seconds(delayToStartGetUp);
        if (!enemy.Exists()) yield break;
        enemy.SetInsideFallArea(false); // or the drag would never end
        enemy.setIsDragging(false);
        enemy.keepAboveFloor = !_insideEnemies.Contains(enemy);
    }

    private static EnemyBip? Fallen(Collider other) =>
        other.Object.IsEnemyTrunk && other.Object.GetAbove<CWRigidBody>()?.IsHips == true
            ? other.Object.Root.GetBelow<EnemyBip>() : null;
}
