using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Luck: thrown in earnest, it finds its way to a target.</summary>
    public static readonly Template Horseshoe = new Thing("Horseshoe", 1.2f, Stuff.Metal)
    {
        Hurt = 18,
        Parts = static _ =>
        [
            new ThrowAssistComponent { activationEventList = [OnDrop], minForce = 7, maxDistance = 25, sphereRadius = 2.5f, multiplyFactor = 12, upForce = 3 },
        ],
    };
}
