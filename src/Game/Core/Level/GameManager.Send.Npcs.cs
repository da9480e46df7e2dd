namespace LastOrders;

/// <summary>What happens to patrons and things, told to the other peers.</summary>
public sealed partial class GameManager
{
    public void sendEnemyStartHurt(IEnemy bip, string bodyName, HitFeedback hitfeedback, Vector3 hitPosition)
    {
        if (!Alone) EnemyStartHurt.Post(EntityOf(bip as Component), bodyName, hitfeedback.damage, hitfeedback.force, hitPosition,
            EntityOf(bip.getTargetPlayer() ?? playerBip), hitfeedback.bodySpringKp, hitfeedback.bodySpringKd,
            hitfeedback.rootExternalForceKp, hitfeedback.rootExternalForceKd, hitfeedback.rootExternalTorqueKp, hitfeedback.rootExternalTorqueKd);
    }

    public void EnemyStartFalldown(EnemyBip bip)
    {
        if (!Alone) EnemyStartFallDown.Post(GlobalTargets.AllClients, EntityOf(bip), EntityOf(bip.punchPlayer));
    }

    public void SendEnemyBarf(EnemyBip enemyBip, int vomitId)
    {
        if (!Alone) EnemyBarf.Post(EntityOf(enemyBip), vomitId);
    }

    public void sendEnemyEnableDrag(EnemyBip enemy)
    {
        if (!Alone) EnemyEnableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));
    }

    public void sendEnemyDisenableDrag(EnemyBip enemy)
    {
        if (!Alone) EnemyDisenableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));
    }

    public void SendEnemyDeadState(IEnemy bip, float delay)
    {
        if (!Alone) EnemyDeadState.Post(EntityOf(bip as Component), delay);
    }

    public void SendBipedalPropWear(ConduitEntity? character, ConduitEntity? prop)
    {
        if (!Alone) BipedalPropWear.Post(character, prop);
    }

    public void SendBipedalPropPickOff(ConduitEntity? character, ConduitEntity? prop)
    {
        if (!Alone) BipedalPropPickOff.Post(character, prop);
    }

    public void sendExplodeObjectEvent(Component obj)
    {
        if (!Alone) ExplodeObject.Post(EntityOf(obj));
    }

    /// <summary>A shaken bottle sprays.</summary>
    public void sendStartChampagneShoot(ConduitEntity? champagne)
    {
        if (!Alone) startChampagneShoot.Post(GlobalTargets.AllClients, champagne);
    }

    public void SendSnapGrabbableItem(Component snapGrabbableItemComponent, Component snappableGrabbableItem, bool snapped)
    {
        if (!Alone) SnapGrabbableItem.Post(EntityOf(snapGrabbableItemComponent), EntityOf(snappableGrabbableItem), snapped);
    }
}
