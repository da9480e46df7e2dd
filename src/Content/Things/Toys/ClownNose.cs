using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Honk = new("Honk", 0.45f, static () => new Sketch(0.4)
        .Sine(0, 330, 300, 0.1, 0.01, 0.3, 1).Sine(0, 660, 600, 0.1, 0.01, 0.25, 0.7).Sine(0, 990, 900, 0.1, 0.01, 0.2, 0.5)
        .Sine(0, 1320, 1200, 0.1, 0.01, 0.2, 0.3).Driven(2).Faded().Loud(-17).Samples);

    /// <summary>Touch somebody's head with it, and he has it on; so has the player who brings it to his own. Struck in the face, it honks.</summary>
    public static readonly Template ClownNose = new Thing("ClownNose", 0.1f, Stuff.Soft)
    {
        Use = ItemUse.Touch, Belongs = ItemPlace.Mouth,
        Parts = static it =>
        {
            var heads = new ItemComponentTargetFilter { targetableLayers = Patrons, targetableBodyParts = BodyPartType.Head };
            Feel(it, "marker.reach", 0.3f,
                new() { activationEventList = [OnGrab], deactivationEventList = [OnCustomActionOne], maxActivations = 0, filter = heads });
            it.Child("marker.wear")!.Add(new AttachAsChildComponent
            {
                activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], snapToTransform = true, snapAsSocket = true,
            });
            return
            [
                heads, new GetNPCBodyPartComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnGrab], targetBodyPart = BodyParts.nosePoint,
                    eventToCall = OnCustomActionOne,
                },
                Sound(it, Honk, OnCustomActionOne),
                new FaceSoundComponent { activationEventList = [OnCustomActionOne], deactivationEventList = [OnGrab], sound = Honk },
                new WearableComponent
                {
                    attachTypes = BaseWearable.AttachType.Player, _playerLocation = PropLocation.LocationEnum.Nose,
                    playerLocationMultiplayer = PropLocation.LocationEnum.Nose, wearSound = Honk, bipedalDamageReceiveSoundEffect = Honk,
                },
            ];
        },
    };
}
