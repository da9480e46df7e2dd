namespace LastOrders;

/// <summary>
/// A curtain in the way out: whoever lies or leaves goes through, whoever still fights reels against it. Its forward axis points outside.
/// It needs a body, or walkers take it for a wall.
/// </summary>
public sealed class LyingOnly : Component
{
    private const float Clear = 1.5f; // units before it: whoever gets up nearer than that, or behind it, first comes back

    private readonly HashSet<EnemyBip> passing = [], stopped = [];

    protected override void OnStep()
    {
        if (GameManager.instance.OrNull() is not { } night) return;
        foreach (var who in night.currentSceneEnemies)
        {
            if (!who.Exists() || !who.characterIsReady) continue;
            bool passes = who.isFallDown || who.isDead || who.State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel
                || !stopped.Contains(who) && Object.ToLocal(who.GetRootPosition()).Z > -Clear;
            if (!(passes ? passing : stopped).Add(who)) continue;
            (passes ? stopped : passing).Remove(who);
            foreach (var limb in who.cwRigidBodies) if (limb.Get<Collider>() is { } body) Physics.Ignore(Get<Collider>()!, body, passes);
        }
    }
}
