namespace LastOrders;

/// <summary>A fuse, a candle, gas: whatever a flame can set on fire.</summary>
public interface IFlammable
{
    /// <param name="by">The hand that held the flame, if one did.</param>
    void Ignite(EntityGrabber? by);
}

/// <summary>An open flame, as big as its trigger: it lights what can burn and touches it.</summary>
public sealed class Flame : Component
{
    public const string Fire = "fire";

    protected override void OnCreated() => Object.Tag = Fire;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!Enabled || other.Object.Root == Object.Root || other.Object.GetAbove<IFlammable>() is not { } thing) return;
        thing.Ignite(Object.GetAbove<GrabbableEntity>()?.GetLastEntityGrabber());
    }
}
