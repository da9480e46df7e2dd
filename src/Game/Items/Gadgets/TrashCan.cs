namespace LastOrders;

/// <summary>Held against somebody's head or thrown over it, it comes down over his ears. Once: afterwards it is only a can.</summary>
public sealed class TrashCan : CharacterProp
{
    private objectController thing = null!;
    private ActivatePhysicsLookingAt? trashesActivator;

    /// <summary>What somebody does who has it on his head.</summary>
    public required TrashCanReactionData reaction;

    public TrashCan() : base(PropLocation.LocationEnum.Hat) => attachTypes = AttachType.Enemy;

    protected override void OnCreated()
    {
        base.OnCreated();
        thing = Get<objectController>()!;
        trashesActivator = Get<ActivatePhysicsLookingAt>();
    }

    /// <summary>A head in the opening, while the can is in a hand or in the air.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (!thing.enableHit || other.Object.Layer != Layers.EnemyRole) return;
        if (other.Object.Get<CWRigidBody>() is { bodyName: "head", ownerBipedal: EnemyBip { isNetworked: false } enemy }) PutOver(enemy);
    }

    public override void OnEnemyWear()
    {
        if (currentCharacter.OrNull() is EnemyBip enemy) PutOver(enemy);
    }

    private void PutOver(EnemyBip enemy)
    {
        if (!enemy.Object.IsActive) enemy.SetMarionetteActivated(true, false);
        enemy.PlayReaction(reaction, thing);
        if (!enemy.reactionSystem.compareWithCurrentReaction(reaction) || Object.Parent is null) return;
        SetLayer(Layers.PropsLayer);
        trashesActivator?.Destroy(); // what is still in it stays there
        Destroy();
    }
}
