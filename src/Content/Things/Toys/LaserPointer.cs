using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>A red dot, as far as one sees. It beeps when it lies on somebody.</summary>
    public static readonly Template LaserPointer = new Thing("LaserPointer", 0.3f, Stuff.Metal)
    {
        Use = ItemUse.Run, Hurt = 4,
        Parts = static it =>
        {
            var (muzzle, dot) = (it.Child("marker.muzzle")!, it.Child("part.dot")!);
            var spotted =
                new RaycastComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd], origin = muzzle, maxDistance = 60,
                    layerMask = Patrons,
                };
            dot.SetActive(false);
            var beep = Sound(it, Sounds.Buttons[0], OnCustomActionOne);
            spotted.onHitBegin.Add(() => beep.ActivateComponent());
            return
            [
                new GunTriggerComponent { isTimeLimited = true, uses = 300 },
                new SimpleObjectActivatorComponent { activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd], target = dot },
                new PositionOnRaycastComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnGunTriggerEnd], raycastOrigin = muzzle,
                    TransformToMove = dot, maxDistance = 60,
                },
                spotted, beep,
            ];
        },
    };
}
