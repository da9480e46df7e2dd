namespace LastOrders;

/// <summary>A fuse, a candle, gas: whatever a flame can set on fire.</summary>
public interface IFlammable
{
    /// <param name="by">The hand that held the flame, if one did.</param>
    void Ignite(EntityGrabber? by);

    /// <summary>Water has met it. A fuse burns on.</summary>
    void PutOut() { }
}

/// <summary>An open flame, as big as its trigger: it lights what can burn and touches it. Wood burns for as long, and some seconds more.</summary>
public sealed class Flame : Component
{
    public const string Fire = "fire";

    static Flame() => World.OnFresh(static () => Burning = null);

    /// <summary>What fire does to things.</summary>
    public static ElementOverrideEffect? Burning { get => field ??= Resources.Load<ElementOverrideEffect>(nameof(Burning)); private set; }

    private readonly Dictionary<IItem, int> touched = [];   // colliders of each
    private EffectApplier lights = null!;

    protected override void OnCreated()
    {
        Object.Tag = Fire;
        lights = Object.Add(new EffectApplier { _modifierData = Burning });
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (!Enabled || other.Object.Root == Object.Root) return;
        if (other.Object.GetAbove<IFlammable>() is { } fuse) fuse.Ignite(Object.GetAbove<GrabbableEntity>()?.GetLastEntityGrabber());
        else if (other.Object.GetAbove<IItem>() is { } thing && (touched[thing] = touched.GetValueOrDefault(thing) + 1) == 1)
            lights.TryApplyEffectToItem(thing);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Object.GetAbove<IItem>() is not { } thing || !touched.TryGetValue(thing, out int parts)) return;
        if (parts > 1) touched[thing] = parts - 1;
        else if (touched.Remove(thing)) lights.TryRemoveEffectFromItem(thing);
    }

    protected override void OnDisabled()
    {
        touched.Clear();
        lights.TakeAllBack();
    }
}

/// <summary>Of a candle: lit until water meets it, and again after the next flame. Each peer sees that for himself; whoever comes late is told.</summary>
public sealed class Wick : Component, IFlammable, ISetOff
{
    /// <summary>All that is there only while it burns.</summary>
    public required SceneObject flame;

    public bool IsSetOff => !flame.ActiveSelf;

    event Action? ISetOff.WasSetOff
    {
        add { }
        remove { }
    }

    public void SetOff() => PutOut();
    public void Ignite(EntityGrabber? by) => flame.SetActive(true);
    public void PutOut() => flame.SetActive(false);
}
