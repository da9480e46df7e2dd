namespace LastOrders;

/// <summary>What a striking thing sounds like on some kinds of targets.</summary>
public sealed class CollisionSoundList
{
    public Damage.SourceType targetSources = Damage.SourceType.Everything;

    public bool TryPlayCollisionSound(Vector3 damagePosition, SceneObject objectTransform,
        Damage.DamageResult damageResult, Damage.SourceType collisionReceiverType) => false;
}
