namespace LastOrders;

/// <summary>Where the spray falls: it wakes who sleeps, and nobody else likes it either.</summary>
public sealed class SprinklerCollision : Component
{
    public EnemyBip? bip;
    public required ReactionData fireSprinklerData;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<EnemyNearArea>() is { } area)
        {
            area.ActivateEnemy(other.Object);
            return;
        }
        if (!other.Object.Has<CWRigidBody>()) return;
        bip = other.Object.Root.GetBelow<EnemyBip>(inactive: true);
        if (bip is null) return;
        if (!bip.reactionSystem.IsReacting) bip.PlayReaction(fireSprinklerData);
        bip.reactionSystem.DelegateOnTrigerEnter(other);
    }
}
