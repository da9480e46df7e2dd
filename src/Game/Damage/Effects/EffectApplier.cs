namespace LastOrders;

/// <summary>Gives its effect to other items, and takes it back.</summary>
public sealed class EffectApplier : Component
{
    public EffectData? _modifierData;
    public bool allowMultipleEffectsPerObject;
    public BaseItem? baseItem;

    private readonly Dictionary<BaseItem, EffectInstance> itemsToCreatedEffects = [];

    protected override void OnCreated() => baseItem ??= Object.GetAbove<BaseItem>();

    public bool TryApplyEffectToItem(BaseItem? item)
    {
        if (!item.Exists() || _modifierData is not { } data) return false;
        if (itemsToCreatedEffects.ContainsKey(item) && !allowMultipleEffectsPerObject) return false;
        if (item.IsGrabbed() && !data.canApplyWhileGrabbed) return false;
        item.itemNetwork?.SetIgnoreMultiplayerIdle(true);
        var effect = data.GetNewEffectInstance(baseItem);
        item.ReceiveDamage(0, effect);
        itemsToCreatedEffects.TryAdd(item, effect);
        return true;
    }

    public bool TryRemoveEffectFromItem(BaseItem? item)
    {
        if (item is null || !itemsToCreatedEffects.Remove(item, out var effect)) return false;
        effect.DeactivateEffect();
        return true;
    }
}

/// <summary>Gives an effect to the item that an event is about.</summary>
public sealed class EffectApplierComponent : ItemComponent
{
    public EffectApplier? effectApplier;
    public bool removeEffectOnDeactivation;

    protected override void OnCreated()
    {
        base.OnCreated();
        effectApplier ??= Object.GetAbove<EffectApplier>();
    }

    public override void ActivateComponent(object? target)
    {
        if (ItemOf(target) is not { } item) return;
        effectApplier.OrNull()?.TryApplyEffectToItem(item);
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        base.DeactivateComponent(target);
        if (removeEffectOnDeactivation) effectApplier.OrNull()?.TryRemoveEffectFromItem(ItemOf(target));
    }

    private static BaseItem? ItemOf(object? target) => GetFromActivationTarget<BaseItem>(target);
}
