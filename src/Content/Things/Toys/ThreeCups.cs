using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>The button lifts the middle cup. Whoever lets it go has lost sight of the pea again.</summary>
    public static readonly Template ThreeCups = new Thing("ThreeCups", 1.5f, Stuff.Wood)
    {
        Use = ItemUse.Run, Hurt = 14,
        Parts = static it =>
        {
            var cups = new[] { "part.cup.1", "part.cup.2", "part.cup.3" }.Select(name => it.Child(name)!).ToArray();
            var pea = it.Child("part.pea")!;
            var (down, places) = (cups[1].LocalPosition, new SceneObject[3]);
            for (int i = 0; i < 3; i++) places[i] = it.Add(new SceneObject("place") { LocalPosition = cups[i].LocalPosition with { Y = pea.LocalPosition.Y } });
            return
            [
                new GunTriggerComponent { uses = float.MaxValue },
                new SetTransformPosRotComponent
                {
                    activationEventList = [OnGunTriggerStart], targetTransform = cups[1],
                    steps = [new(down.AddY(0.35f), Quaternion.Identity, 3)],
                },
                new SetTransformPosRotComponent
                {
                    activationEventList = [OnGunTriggerEnd], targetTransform = cups[1], steps = [new(down, Quaternion.Identity, 3)],
                },
                new DelayComponent { activationEventList = [OnGunTriggerEnd], deactivationEventList = [OnGunTriggerStart], delay = 0.2f },
                new SortPositionComponent { activationEventList = [OnDelayFinished], objPositions = places, target = pea },
                Sound(it, Sounds.WoodKnocks[0], OnGunTriggerStart, OnDelayFinished),
            ];
        },
    };
}
