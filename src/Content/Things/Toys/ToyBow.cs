using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

internal static partial class Toys
{
    public static readonly Template ToyArrow = new Thing("ToyArrow", 0.3f, Stuff.Wood)
    {
        Hurt = 10,
        Parts = static _ => [new SnappableGrabbableItem(), new DirectionBySpeedComponent { activationEventList = [OnCustomActionOne], deactivationEventList = [OnCollisionEnter] }],
    };

    /// <summary>One hand holds it, the other lays on an arrow and draws.</summary>
    public static readonly Template ToyBow = new Thing("ToyBow", 0.8f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 4, Hurt = 10,
        Parts = static it =>
        {
            var nock = it.Child("marker.nock")!;
            Feel(it, "marker.nock", 0.6f, new() { activationEventList = [OnGrab], deactivationEventList = [OnDrop], maxActivations = 0, collidersSize = 2, layers = Things });
            var socket = it.Add(new SceneObject("socket") { LocalPosition = nock.LocalPosition, LocalRotation = nock.LocalRotation });
            return [new SnapGrabbableItemComponent { activationEventList = [OnCollisionTriggerEnter], socket = socket, pointToLookAt = it.Child("marker.rest"), forceOnDetach = 9, angleToDetach = 90 }];
        },
    };
}
