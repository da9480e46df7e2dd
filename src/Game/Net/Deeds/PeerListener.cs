namespace LastOrders;

/// <summary>
/// Hears what the other peers have done, and replays it here. Whoever acts does the work and tells it, so nobody hears himself. Where nobody is
/// there, or this peer isn't the one to say it, nothing is sent: everything can be told at any time.
/// </summary>
public abstract class PeerListener : GlobalEventListener
{
    protected internal override bool HearsItself => false;

    /// <summary>The entity that stands for a thing: on its object, or on the nearest one above it.</summary>
    protected static ConduitEntity? EntityOf(Component? thing) => thing.OrNull()?.Object.GetAbove<ConduitEntity>();

    protected static T? On<T>(ConduitEntity? entity) where T : class => entity.OrNull()?.Object.GetBelow<T>(inactive: true);

    /// <summary>A patron, or somebody with an agent.</summary>
    protected static Bipedal? VictimOf(ConduitEntity? entity) => On<EnemyBip>(entity) ?? On<AIBip>(entity) as Bipedal;

    protected static PlayerControllerNetwork? PointOf(ConduitEntity? entity) => entity.OrNull()?.Get<PlayerControllerNetwork>();

    /// <summary>The player who says so.</summary>
    internal static PlayerBip? Teller(NetworkEvent told) =>
        GameManager.instance.OrNull()?.players.Find(player => player.OrNull()?.network?.entity?.Owner == told.Sender);

    // Whoever tells may be wrong, or lie: what he can't have done is passed over. Both places are a moment apart, so the limits are wide.

    protected const float Reach = 9; // units

    protected static bool IsNear(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    protected static bool IsHeldBy(NetworkEvent told, objectController thing) =>
        thing.entityGrabber.OrNull()?.playerBip.OrNull()?.network?.entity?.Owner == told.Sender;
}
