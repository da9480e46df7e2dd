namespace LastOrders;

/// <summary>Makes the patrons that an item's events name do something, and lets them go again when it is over.</summary>
public sealed class ReactionCallerComponent : ItemComponent
{
    public bool stopReactionOnDeactivate, stopReactionOnDisableDestroy = true;
    public ReactionData? reaction;

    /// <summary>Guests only see what the host decides.</summary>
    public bool hostAuthority;

    private readonly List<EnemyBip> reactingEnemies = [];
    private Routine? waitToRemoveEnemy;

    private bool IsOthersBusiness => hostAuthority && GameGlobeData.multiPlayerRole == MultiPlayerRole.client;

    public override void ActivateComponent(object? target)
    {
        if (IsOthersBusiness || target is not IReadOnlyList<SceneObject> targets) return;
        base.ActivateComponent(target);
        TryCallReaction(targets);
    }

    public override void DeactivateComponent(object? target)
    {
        if (IsOthersBusiness) return;
        if (stopReactionOnDeactivate && target is IReadOnlyList<SceneObject> targets) TryStopReaction(targets);
        base.DeactivateComponent(target);
    }

    public void TryCallReaction(IReadOnlyList<SceneObject> targets)
    {
        foreach (var target in targets)
        {
            if (GetEnemyBipFromTarget(target) is not { } enemy) continue;
            if (reaction!.canOverrideItself && enemy.reactionSystem.IsReacting)
            {
                if (waitToRemoveEnemy is null) return;
                StopReaction(enemy);
            }
            if (reactingEnemies.Contains(enemy) && !reaction.canOverrideItself) continue;
            reactingEnemies.Add(enemy);
            enemy.PlayReaction(reaction);
            waitToRemoveEnemy = Run(WaitToRemoveEnemy(enemy));
        }
    }

    public void TryStopReaction(IReadOnlyList<SceneObject> targets)
    {
        foreach (var target in targets)
            if (GetEnemyBipFromTarget(target) is { reactionSystem.IsReacting: true } enemy) StopReaction(enemy);
    }

    public void StopAllReactions()
    {
        foreach (var enemy in reactingEnemies.ToArray())
            if (enemy.Exists() && enemy.reactionSystem.IsReacting) StopReaction(enemy);
    }

    protected override void OnDisabled()
    {
        if (stopReactionOnDisableDestroy) StopAllReactions();
    }

    private void StopReaction(EnemyBip enemy)
    {
        waitToRemoveEnemy?.Stop();
        waitToRemoveEnemy = null;
        enemy.reactionSystem.StopReacting(false);
        reactingEnemies.Remove(enemy);
    }

    private IEnumerator<Wait> WaitToRemoveEnemy(EnemyBip enemy)
    {
        yield return Wait.Seconds(reaction!.AnimationDuration);
        if (enemy.Exists()) enemy.reactionSystem.StopReacting(false);
        reactingEnemies.Remove(enemy);
        waitToRemoveEnemy = null;
    }

    /// <summary>The patron whose part was touched, if he is awake.</summary>
    private static EnemyBip? GetEnemyBipFromTarget(SceneObject target) =>
        (target.Get<GrabbableEntity>()?.enemyBip ?? target.Get<EnemyBip>()).OrNull() is { Object.IsActive: true } enemy ? enemy : null;
}
