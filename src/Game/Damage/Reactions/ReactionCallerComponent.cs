namespace LastOrders;

/// <summary>Makes the patrons that an item's events name do something, and lets them go again when it is over.</summary>
public sealed class ReactionCallerComponent : ItemComponent
{
    public bool stopReactionOnDeactivate, stopReactionOnDisableDestroy = true;
    public ReactionData? reaction;

    /// <summary>Guests only see what the host decides.</summary>
    public bool hostAuthority;

    /// <summary>Whom it has made react, and for how long he is its business. The reaction ends by itself, and may lead to another.</summary>
    private readonly Dictionary<Bipedal, Routine> reactingEnemies = [];

    private bool IsOthersBusiness => hostAuthority && Conduit.IsGuest;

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
            if (reaction!.canOverrideItself) StopReaction(enemy);
            else if (reactingEnemies.ContainsKey(enemy)) continue;
            enemy.PlayReaction(reaction);
            reactingEnemies[enemy] = Run(WaitToRemoveEnemy(enemy));
        }
    }

    public void TryStopReaction(IReadOnlyList<SceneObject> targets)
    {
        foreach (var target in targets)
            if (GetEnemyBipFromTarget(target) is { IsReacting: true } enemy) StopReaction(enemy);
    }

    public void StopAllReactions()
    {
        foreach (var enemy in reactingEnemies.Keys.ToArray())
            if (enemy.Exists() && enemy.IsReacting) StopReaction(enemy);
    }

    protected override void OnDisabled()
    {
        if (stopReactionOnDisableDestroy) StopAllReactions();
    }

    private void StopReaction(Bipedal enemy)
    {
        if (reactingEnemies.Remove(enemy, out var clock)) clock.Stop();
        if (enemy.IsReacting) enemy.StopReaction();
    }

    private IEnumerator<Wait> WaitToRemoveEnemy(Bipedal enemy)
    {
        yield return Wait.Seconds(reaction!.AnimationDuration);
        reactingEnemies.Remove(enemy);
    }

    /// <summary>The patron whose part was touched, if he is awake.</summary>
    private static Bipedal? GetEnemyBipFromTarget(SceneObject target) =>
        (target.Get<GrabbableEntity>()?.enemyBip ?? target.Get<EnemyBip>() ?? target.Get<CWRigidBody>()?.ownerBipedal)
            .OrNull() is { Object.IsActive: true } enemy and not PlayerBip ? enemy : null;
}
