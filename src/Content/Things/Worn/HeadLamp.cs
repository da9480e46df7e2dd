using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>A lamp on a strap.</summary>
public static class HeadLamps
{
    /// <summary>Shines wherever its wearer looks. Who loses it sees it lie there for a while.</summary>
    public static readonly Template HeadLamp = new Thing("HeadLamp", 0.5f, Stuff.Plastic)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Crown, Hurt = 6,
        Parts = static it =>
        {
            var beam = it.Child("marker.light")!.Add(new SceneObject("beam",
                new LightCone { angle = 46, colour = new(1, 0.95f, 0.82f), strength = 2.2f, reach = 26, haze = 0.2f }));
            var worn = new WearableComponent
            {
                _playerLocation = PropLocation.LocationEnum.OffsetFromCamera,
                offsetFromCameraParameters = new(new(0, 0.14f, -0.08f), Quaternion.Identity, new(1 / 3f)), // the camera counts in metres of three units
                _enemyLocation = PropLocation.LocationEnum.Hat, playerLocationMultiplayer = PropLocation.LocationEnum.Hat, wearSound = Sounds.PlasticKnocks[0],
                onWearCustomActivationEvent = OnCustomActionOne,
            };
            foreach (var off in (EventList[])[worn.PlayerRemoveEvents, worn.EnemyRemoveEvents])
                off.Add(() => it.Get<BaseItem>()!.InvokeItemAction(OnCustomActionTwo));
            return
            [
                worn, new ObjectActivatorComponent
                {
                    activationEventList = [OnCustomActionOne], deactivationEventList = [OnCustomActionTwo], objectToActivate = beam,
                    delayed = ObjectActivatorComponent.ActivatorType.OnDeactivated, delaySecondsOnDeactivated = 3,
                },
                Toys.Sound(it, Bangs.Click, OnCustomActionOne),
            ];
        },
    };
}
