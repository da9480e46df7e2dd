using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Oracle = new("Oracle", 1.5f, static () => new Sketch(1.1)
        .Strike(0, [523, 784], 0.9, 0.3, 0.002).Strike(0.09, [659, 1046], 0.9, 0.3, 0.002).Strike(0.18, [784, 1318], 1, 0.3, 0.002).InRoom(0.6, 0.3, 0.4)
        .Faded().Loud(-20).Samples);

    /// <summary>Shaken, it thinks; then it says yes, no or have another drink.</summary>
    public static readonly Template FortuneBall = new Thing("FortuneBall", 1.5f, Stuff.Plastic)
    {
        Hurt = 14, Secret = ("ID_HINT_FORTUNE", "Ask it something. {0}: shake it.<br>Green: yes. Red: no. Orange: have another drink."),
        Parts = static it =>
        {
            var fate = new ColorSortComponent
            {
                mesh = it.Child("part.answer")!.Get<View>(), glow = 1,
                colors = [new(0.05f, 0.9f, 0.1f, 1), new(1, 0.05f, 0.03f, 1), new(1, 0.18f, 0.01f, 1)],
            };
            var thinking = new DelayComponent { activationEventList = [OnShakeObjectEnd], delay = 0.8f };
            thinking.onDelayFinishedEvents.Add(fate.ActivateComponent);
            return [new ShakeDetectionComponent { activationEventList = [OnGrab], deactivationEventList = [OnDrop],
                shakeAmount = 1, thresholdInSeconds = 0.15f }, thinking, fate, Sound(it, Oracle, OnDelayFinished)];
        },
    };
}
