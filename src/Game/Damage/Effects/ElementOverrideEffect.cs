namespace LastOrders;

/// <summary>The item's blows burn, sting or soak for a while, and one sees it.</summary>
public sealed class ElementOverrideEffect : EffectData
{
    public Element element;

    /// <summary>Plays all over the item.</summary>
    public Template? particles;

    public override EffectInstance GetNewEffectInstance(BaseItem? owner) => new ElementOverrideInstance(owner, this);

    private sealed class ElementOverrideInstance(BaseItem? owner, ElementOverrideEffect data) : EffectInstance(owner, data)
    {
        private DamageDealer? itemDamageDealer;
        private Element originalElement;
        private ParticleSystem? shown;

        protected override void OnActivate()
        {
            shown = data.particles?.Make(targetItem!.Object).GetBelow<ParticleSystem>();
            itemDamageDealer = targetItem!.Object.GetBelow<DamageDealer>();
            if (itemDamageDealer is null) return;
            (originalElement, itemDamageDealer.damageElement) = (itemDamageDealer.damageElement, data.element);
        }

        protected override void OnDeactivate()
        {
            if (itemDamageDealer.Exists()) itemDamageDealer.damageElement = originalElement;
            if (!shown.Exists()) return;
            shown.Stop();
            shown.Object.Destroy(after: 5);     // what still flies may fade
        }
    }
}
