using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>What makes an item open to an effect. Effects and filters ask for the very same one, so there is one of each.</summary>
public class BaseItemProperty;

/// <summary>Something that one item can do to another for a while.</summary>
public abstract class EffectData
{
    /// <summary>It takes hold of items with one of these.</summary>
    public BaseItemProperty[] InteractiveProperties = [];

    public bool canApplyWhileGrabbed;

    /// <summary>It lasts for some seconds more after it was taken away.</summary>
    public bool persistAfterEffectRemoved;
    public float timeToPersist = 3;

    public bool InteractsWithProperty(BaseItemProperty property) => InteractiveProperties.Contains(property);

    public abstract EffectInstance GetNewEffectInstance(BaseItem? owner);
}

/// <summary>An effect while it lasts on an item: it runs every frame until it has been asked to end and its time is over.</summary>
public abstract class EffectInstance(BaseItem? instigator, EffectData data)
{
    private Routine? life;
    private bool effectEndRequested;
    private float endRequestTime;

    public EffectData EffectData { get; } = data;

    /// <summary>The item that gave it to the other.</summary>
    public BaseItem? Instigator { get; } = instigator;

    public BaseItem? targetItem { get; private set; }

    public void ActivateEffect(BaseItem item)
    {
        targetItem = item;
        item.InvokeItemAction(OnPropertyEffectActivated);
        OnActivate();
        life = item.Run(Last(item));
    }

    /// <summary>It ends when its time is over.</summary>
    public void DeactivateEffect() => (effectEndRequested, endRequestTime) = (true, Time.Now);

    protected virtual void OnActivate() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnDeactivate() { }

    protected virtual bool IsEffectDone() =>
        effectEndRequested && (!EffectData.persistAfterEffectRemoved || Time.Now > endRequestTime + EffectData.timeToPersist);

    private IEnumerator<Wait> Last(BaseItem item)
    {
        while (!IsEffectDone())
        {
            OnUpdate();
            yield return Wait.Frame;
        }
        item.InvokeItemAction(OnPropertyEffectDeactivated);
        OnDeactivate();
    }
}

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

/// <summary>What one sees when an element strikes something: steam, sparks, a flame that stays.</summary>
public sealed class DamageElementReactionTable
{
    /// <param name="Effect">Appears where the struck part is, and goes along with it if it stays.</param>
    public readonly record struct Reaction(Element Dealer, Element Receiver, Template Effect, bool Stays = false);

    private static DamageElementReactionTable? _instance;

    static DamageElementReactionTable() => World.OnFresh(static () => _instance = null);

    /// <summary>For the same two elements the last one counts.</summary>
    public List<Reaction> ElementInteractions = [];

    public static DamageElementReactionTable instance => _instance ??= Resources.Load<DamageElementReactionTable>(nameof(DamageElementReactionTable)) ?? new();

    public void ApplyReaction(Element dealer, DamageReceiver receiver)
    {
        int i = ElementInteractions.FindLastIndex(r => r.Dealer == dealer && r.Receiver == receiver.element);
        if (i < 0) return;
        var (_, _, effect, stays) = ElementInteractions[i];
        effect.Make(receiver.Object.Position, receiver.Object.Rotation, stays ? receiver.Object : null);
    }
}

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

/// <summary>Draws things to the item that gives it, for as long as a hand holds that one; or kicks them away once.</summary>
public sealed class MagneticEffectData : EffectData
{
    public enum PolarityType { Pull, Push }

    public PolarityType polarity;
    public float force = 10, maxAttractionForce = 300;

    /// <summary>How fast the pull gets weaker with the distance.</summary>
    public float exponentialAttractingFactor = 3;

    public override EffectInstance GetNewEffectInstance(BaseItem? owner) => new MagnecticModifierInstance(owner, this);

    private sealed class MagnecticModifierInstance(BaseItem? magnet, MagneticEffectData data) : EffectInstance(magnet, data)
    {
        private Vector3 Way => Instigator!.Object.Position - targetItem!.Object.Position;

        protected override void OnActivate()
        {
            if (data.polarity == PolarityType.Push) targetItem!.mainRigidBody?.AddImpulse(-Way * data.force);
        }

        protected override void OnUpdate()
        {
            if (data.polarity != PolarityType.Pull || IsEffectDone() || targetItem!.mainRigidBody.OrNull() is not { } body) return;
            float strength = MathF.Pow(data.force / (Way.Length() / 2), data.exponentialAttractingFactor);
            body.AddForce(Way * Math.Clamp(strength, 0, data.maxAttractionForce));
        }

        protected override bool IsEffectDone() => data.polarity == PolarityType.Push || Instigator.OrNull()?.IsGrabbed() != true;
    }
}
