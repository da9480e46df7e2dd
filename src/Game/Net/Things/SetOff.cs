namespace LastOrders;

/// <summary>
/// Scenery that somebody sets off: it tears, tips over or breaks loose, and is so for everybody. Whichever peer sees it first tells the
/// others, and whoever comes later.
/// </summary>
public interface ISetOff
{
    bool IsSetOff { get; }

    /// <summary>How often whoever comes late has to do it to find the same.</summary>
    int TimesSetOff => IsSetOff ? 1 : 0;

    /// <summary>Here, by whatever it was; and at once because another peer says so.</summary>
    event Action? WasSetOff;

    /// <summary>Does nothing a second time, which ends the echo.</summary>
    void SetOff();
}

/// <summary>Moves by the shared clock alone: every peer knows where it is, and nobody tells.</summary>
public interface IClockwork
{
    /// <summary>Seconds, the same for all who play together.</summary>
    static float Now => GameGlobeData.isNetwork ? ZUPUtils.GetRealTimeSinceStart() : Time.Now;
}

/// <summary>On a body that something else moves by that clock.</summary>
public sealed class Clockwork : Component, IClockwork;

/// <summary>
/// A guest's area that sets scenery off is half as wide and deep: he begins early only with what is surely inside, and hears the rest from
/// the others.
/// </summary>
public sealed class AdjustClientCollider : Component
{
    protected override void OnStart()
    {
        if (!Conduit.IsGuest || Get<BoxCollider>() is not { } box) return;
        box.Size *= new Vector3(0.5f, 1, 0.5f);
    }
}

/// <summary>Loose things in here are moved by the place itself: they are told in every tick, and at the usual rate again when they have left.</summary>
[Heeds(Layers.PropsLayer)]
public sealed class ItemNetworkSettingsArea : Component
{
    protected override void OnTriggerEnter(Collider other) => Tell(other, everyTick: true);
    protected override void OnTriggerExit(Collider other) => Tell(other, everyTick: false);

    private static void Tell(Collider thing, bool everyTick)
    {
        if (thing.Object.Layer == Layers.PropsLayer && thing.Body?.Get<ConduitEntity>() is { } shared)
            shared.UpdateRate = everyTick ? 1 : ConduitEntity.TicksPerThing;
    }
}
