namespace LastOrders;

/// <summary>
/// The light collider that stands for a parked patron: it wakes him when he is touched, keeps others from walking through him,
/// and lets his face live on.
/// </summary>
public sealed class DisabledCharacterCollision : Component
{
    public EnemyBip? bip;
    public Collider? collider;

    private static GameManager? Manager => GameManager.instance.OrNull();

    protected override void OnCreated()
    {
        bip ??= Object.Root.GetBelow<EnemyBip>(inactive: true);
        collider ??= Get<Collider>();
    }

    protected override void OnEnabled()
    {
        if (bip.OrNull() is { company.IsTurned: false } parked) parked.ResetRotation();
    }

    public void setGeneralCollisionEnabled(bool value)
    {
        Enabled = value;
        if ((collider ??= Get<Collider>()) is { } solid) solid.Enabled = value;
    }

    protected override void OnLateFrame()
    {
        if (!bip.Exists() || bip.reactionSystem.IsReacting) return;
        if (bip.spot.OrNull()?.Object is { } place)
        {
            place.SetActive(true);
            if (place.Get<NavObstacle>() is { Enabled: false } obstacle) obstacle.Enabled = true;
        }
        if (bip.animator is not { Speed: > 0 }) return;
        bip.PassTheTime();
        bip.UpdateHands();
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!bip.Exists() || Manager is null) return;
        var other = contact.Other.Object;
        bool touched = other.IsPlayerTrunk || other.IsEnemyTrunk && other.Root != Object.Root;
        if (touched && Manager.Quarrel.checkActiveEnemyCount() <= GameGlobeData.getLimitActiveCharacterCount()) bip.WakeUp();
        bip.reactionSystem.DelegateOnCollisionEnter(contact);
    }

    protected override void OnParticleHit(SceneObject particles)
    {
        if (!bip.Exists() || Manager is null) return;
        bool extinguisher = particles.IsExtinguisher;
        if (particles.Tag == "HitCausingParticle" || extinguisher || particles.IsVomit)
        {
            bool near = extinguisher || Vector3.Distance(particles.Position, Object.Position) < 8;
            if (near && !bip.Object.IsActive && Manager.Quarrel.checkActiveEnemyCount() < GameGlobeData.getLimitActiveCharacterCount())
                bip.WakeUp();
            bip.reactionSystem.StopReacting(false);
        }
        else if (particles.IsIrritant)
        {
            bip.WakeUp();
            bip.reactionSystem.StopReacting(false);
            if (particles.Get<ReactionContainer>()?.reactionData is { } reaction) bip.PlayReaction(reaction);
        }
        bip.reactionSystem.DelegateOnParticleCollision(null, particles);
    }
}
