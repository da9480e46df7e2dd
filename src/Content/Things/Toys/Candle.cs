using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly string[] cakes = ["WeddingCake", "CreamPie"];

    private static readonly AudioClip Fellow = new("JollyGoodFellow", 6, static () =>
    {
        (int Note, double Beats)[] tune =
            [(0, 1), (4, 2), (4, 1), (4, 1), (2, 1), (4, 1), (5, 3), (4, 2), (4, 1), (2, 2), (2, 1), (2, 1), (0, 1), (2, 1), (4, 3), (0, 2)];
        var s = new Sketch(6);
        double at = 0;
        foreach (var (note, beats) in tune)
        {
            double hertz = 523 * Math.Pow(2, note / 12.0);
            s.Strike(at, [hertz, hertz * 2, hertz * 3.01], 0.4 + beats * 0.1, 0.4, 0.003).Strike(at, [hertz / 2], 0.4, 0.2);
            at += beats * 0.2;
        }
        return s.InRoom(0.4, 0.2, 0.2).Faded().Loud(-18).Samples;
    });

    /// <summary>An open flame of one's own. Set on a cake it stays there, and three of them are a birthday.</summary>
    public static readonly Template Candle = new Thing("Candle", 0.8f, Stuff.Metal)
    {
        Hurt = 14,
        Parts = static it =>
        {
            var flame = it.Child("marker.flame")!.Add(new SceneObject("burning", new SphereCollider { Radius = 0.14f, IsTrigger = true }, new Flame()));
            Flames.Small.Make(flame);
            var onCake = new CollisionDetectionComponent
            {
                activationEventList = [OnStart, OnDrop], deactivationEventList = [OnGrab], invokeActionEvents = false,
                customActivationEventTypeOnEnter = OnCustomActionTwo,
            };
            onCake.targetingFilter = new ItemComponentTargetFilter { names = cakes };
            var birthday = new CountTypesComponent
            {
                activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], targetType = typeof(Flame),
                targetCount = 3, castLayers = Things, isTarget = static thing => cakes.Contains(thing.Name),
            };
            birthday.OnCountReached.Add(() => Celebrate(it));
            return
            [
                onCake.targetingFilter, onCake, birthday, new Wick { flame = flame },
                new AttachAsChildComponent { activationEventList = [OnCustomActionTwo], deactivationEventList = [OnGrab], eventToCall = OnCustomActionOne },
            ];
        },
    };

    /// <summary>All three know it at the same time; one of them sings.</summary>
    private static void Celebrate(SceneObject candle)
    {
        var others = Scenes.FindAll<CountTypesComponent>().Where(other => other.currentCount >= other.targetCount && other.Object.Name == candle.Name);
        if (others.Min(static other => other.Object.Id) != candle.Id) return;
        SoundManager.instance.OrNull()?.playSound(Fellow, candle.Position, 1);
        SoundManager.instance.OrNull()?.playSound(Sounds.Applause, candle.Position, 0.8f, delay: 4.5f);
    }
}
