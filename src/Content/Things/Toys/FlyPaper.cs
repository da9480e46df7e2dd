using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    /// <summary>Catches up to four loose things that nobody holds. On a back it hangs down, and goes along.</summary>
    public static readonly Template FlyPaper = new Thing("FlyPaper", 0.2f, Stuff.Soft)
    {
        Hurt = 2,
        Parts = static it =>
        {
            Feel(it, "marker.tip", 0.5f, new() { activationEventList = [OnStart], maxActivations = 0, collidersSize = 20, layers = Things | Patrons });
            return
            [
                new AttacherComponent { activationEventList = [OnCollisionTriggerEnter], maxConnectedBodies = 4, dontAttachOnGrabbledItens = true, timeForReattach = 4, breakForce = 260 },
                Sound(it, Sounds.SoftThuds[1], OnAttacherJoin),
            ];
        },
    };
}
