using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>The item hurts people only while this is on: a blade that is drawn, a motor that runs.</summary>
public sealed class ColliderControlComponent : ItemComponent
{
    public DamageDealer? damageDealer;
    public bool enableInteractionWithEnemies = true;

    /// <summary>Each hit on a patron costs it one of its health.</summary>
    public bool damageSelfOnHitEnemy;

    protected override void OnCreated()
    {
        damageDealer ??= Object.GetAbove<DamageDealer>();
        base.OnCreated();
        if (damageDealer is null) return;
        damageDealer.onDamageResult += Dealt;
        damageDealer.canDealDamage = isActivated;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (baseItem is not null) baseItem.EnableInteractionWithEnemies = enableInteractionWithEnemies;
    }

    protected override void OnEnabled() => SetDealing(true);
    protected override void OnDisabled() => SetDealing(false);

    private void SetDealing(bool value)
    {
        if (damageDealer.Exists()) damageDealer.canDealDamage = value;
    }

    private void Dealt(Damage.DamageResult result, Damage damage)
    {
        if (result != Damage.DamageResult.Success) return;
        Raise(OnCauseDamage);
        if (damageSelfOnHitEnemy && damage.receiverSourceType == Damage.SourceType.Enemy) baseItem.OrNull()?.ReceiveDamage(1, Damage.SourceType.Everything);
    }
}
