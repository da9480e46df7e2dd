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
    internal static PlayerBip? Teller(NetworkEvent told) => PlayerOf(told.Sender);

    internal static PlayerBip? PlayerOf(int peer) =>
        GameManager.instance.OrNull()?.players.Find(player => player.OrNull()?.network?.entity?.Owner == peer);

    // Whoever tells may be wrong, or lie: what he can't have done is passed over. Both places are a moment apart, so the limits are wide.

    protected const float Reach = 9; // units

    protected static bool IsNear(Vector3 a, Vector3 b, float limit) => Vector3.DistanceSquared(a, b) < limit * limit;

    /// <summary>Where a player's head is seen, or has come by now.</summary>
    internal static bool IsNear(PlayerBip who, Vector3 place, float limit) =>
        IsNear(who.getPlayerHeadPosition(), place, limit) || who.playerHeadController.OrNull() is { } head && IsNear(head.Newest, place, limit);

    /// <summary>The host, or somebody who stands there.</summary>
    internal static bool IsAt(NetworkEvent told, Vector3 place, float limit = Reach) =>
        told.IsFromHost || Teller(told) is { } who && IsNear(who, place, limit);

    /// <summary>The host, or whoever had it in his hand last.</summary>
    protected static bool HadIt(NetworkEvent told, Component thing) =>
        told.IsFromHost || Teller(told) is { } who && thing.Get<GrabbableEntity>()?.GetLastEntityGrabber().OrNull()?.playerBip == who;

    protected static bool IsHeldBy(NetworkEvent told, objectController thing) =>
        thing.entityGrabber.OrNull()?.playerBip.OrNull()?.network?.entity?.Owner == told.Sender;
}
