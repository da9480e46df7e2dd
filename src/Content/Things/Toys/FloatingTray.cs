using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Stays in the air where one lets go of it, and holds a round of drinks.</summary>
    public static readonly Template FloatingTray = new Thing("FloatingTray", 1.2f, Stuff.Metal)
    {
        Hurt = 18, Parts = static _ => [new PhysicsControlComponent { enableOnComponentActivate = false, activationEventList = [OnDrop], deactivationEventList = [OnGrab] }],
    };
}
