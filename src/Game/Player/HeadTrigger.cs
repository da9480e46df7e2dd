namespace LastOrders;

/// <summary>A collider on the tracked head that knows whose head it is: what is eaten, drunk and worn finds the player by it.</summary>
public class HeadColliderController : Component
{
    public PlayerBip? PlayerBip;

    protected override void OnStart()
    {
        if (Object.GetAbove<PlayerControllerNetwork>() is not { } point) return;
        PlayerBip = point.OwnerPlayer;
        if (!PlayerBip.Exists()) point.OnPlayerBipSynced.Add(() => PlayerBip = point.OwnerPlayer);
    }
}

/// <summary>Where hats and glasses are put on.</summary>
public sealed class HeadTrigger : HeadColliderController;
