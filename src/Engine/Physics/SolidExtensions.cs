using Solid = Jitter2.Dynamics.RigidBody;

namespace LastOrders.Engine;

internal static class SolidExtensions
{
    /// <summary>Forgets what it touches and wakes it, so that a new rule about who may touch whom takes effect at once.</summary>
    public static void Release(this Solid solid)
    {
        solid.WakeNeighbours();
        solid.ClearContactCache();
        solid.SetActivationState(true);
    }

    /// <summary>What leans on this body must notice when it goes.</summary>
    public static void WakeNeighbours(this Solid solid)
    {
        foreach (var touch in solid.Contacts)
            (touch.Body1 == solid ? touch.Body2 : touch.Body1).SetActivationState(true);
    }
}
