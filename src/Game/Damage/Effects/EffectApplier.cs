namespace LastOrders;

/// <summary>Gives its effect to other items, and takes it back.</summary>
public sealed class EffectApplier : Component
{
    public EffectData? _modifierData;
    public bool allowMultipleEffectsPerObject;
    public BaseItem? baseItem;

    private readonly Dictionary<IItem, EffectInstance> itemsToCreatedEffects = [];
    private Routine? currentDropRoutine;

    /// <summary>Some seconds after <see cref="OnDrop"/>, unless it has been taken again.</summary>
    public event Action? OnDropModifierApplier;

    protected override void OnCreated() => baseItem ??= Object.GetAbove<BaseItem>();

    public bool TryApplyEffectToItem(IItem? item)
    {
        if (!item.Exists() || _modifierData is not { } data) return false;
        if (!allowMultipleEffectsPerObject && itemsToCreatedEffects.TryGetValue(item, out var given) && given.IsRunning) return false;
        if (item.IsGrabbed() && !data.canApplyWhileGrabbed) return false;
        (item as BaseItem)?.itemNetwork?.SetIgnoreMultiplayerIdle(true);
        var effect = data.InstanceFor(item, baseItem);
        item.ReceiveDamage(0, effect);
        itemsToCreatedEffects[item] = effect;
        return true;
    }

    public bool TryRemoveEffectFromItem(IItem? item)
    {
        if (item is null || !itemsToCreatedEffects.Remove(item, out var effect)) return false;
        effect.DeactivateEffect();
        return true;
    }

    public void TakeAllBack()
    {
        foreach (var item in itemsToCreatedEffects.Keys.ToArray()) TryRemoveEffectFromItem(item);
    }

    /// <summary>Ends all its effects, including those that outlast being taken away.</summary>
    public void EndAll()
    {
        foreach (var effect in itemsToCreatedEffects.Values) effect.StopEffect();
        itemsToCreatedEffects.Clear();
    }

    /// <summary>What it does to itself as long as it works, such as humming, may end some seconds later.</summary>
    public void OnDrop(float duration)
    {
        if (currentDropRoutine is not { IsDone: false }) currentDropRoutine = After(duration, () => OnDropModifierApplier?.Invoke());
    }

    public void ResetDropRoutine() => currentDropRoutine?.Stop();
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

    private static IItem? ItemOf(object? target) => GetFromActivationTarget<IItem>(target);
}
