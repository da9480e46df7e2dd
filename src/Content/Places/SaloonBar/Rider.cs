using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>Somebody fell asleep on the bull, hours ago. Whatever wakes it, wakes him; and whoever strikes him wakes it.</summary>
internal static class Rider
{
    private const float Saddle = 2.33f, Astride = 2.68f; // units: from the bull's post to its saddle, and from there to where he would stand

    public const string Clip = "RideAsleep";

    /// <param name="patron">His number.</param>
    public static void On(SceneObject bull, MechanicalBull temper, int patron)
    {
        const ItemComponent.ActivationEventType wakes = OnCustomActionOne, falls = OnCustomActionTwo;
        var item = bull.Add(new BaseItem { canBeDestroyedOffCamera = false });
        var place = bull.Add(new SceneObject("rider") { LocalPosition = new(0, Saddle - Astride, -0.15f) });
        bull.Add(new NPCControllerComponent
        {
            npcID = patron, snapPoint = place, reactionDatum = [Sleep.On(Clip)], activationEventList = [OnStart], deactivationEventList = [falls],
        });
        bull.Add(new NPCEventReceiverComponent { npcID = patron, maxCalls = 1, eventToCall = wakes, activationEventList = [OnStart] });
        item.Event(wakes).Add(_ => temper.Annoy());
        temper.Wakes.Add(() => item.InvokeItemAction(falls));
    }
}
