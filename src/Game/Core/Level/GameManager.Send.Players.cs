namespace LastOrders;

public enum PlayerHand { None, LeftHand, RightHand }
public enum ForceDropObject { dontForce, force }

/// <summary>What a player's hands and body do, told to the other peers.</summary>
public sealed partial class GameManager
{
    public void sendPlayerStartFalldown(PlayerBip pl, Bipedal? punchEnemy, Vector3 pos, Quaternion rot)
    {
        if (!Alone) PlayerStartFalldown.Post(EntityOf(pl), EntityOf(punchEnemy), pos, rot);
    }

    public void sendPlayerEndFalldown(PlayerBip pl)
    {
        if (!Alone) PlayerEndFalldown.Post(EntityOf(pl));
    }

    public void startPlayerHurt(PlayerBip pl, string bodyName, float power, Vector3 force, Vector3 point)
    {
        if (!Alone) PlayerStartHurt.Post(EntityOf(pl), bodyName, power, force, point);
    }

    public void playerMakeDrunkEvent(PlayerBip pl)
    {
        if (!Alone) PlayerMakeDrunk.Post(EntityOf(pl));
    }

    public void SendPlayerBarf(PlayerBip pb, Vector3 virtualPos, int vomitId)
    {
        if (!Alone) PlayerBarf.Post(EntityOf(pb), vomitId, virtualPos);
    }

    public void SendStartGrabEntity(PlayerControllerNetwork hand, ConduitEntity? grabbableEntity)
    {
        if (!Alone) StartGrabObject.Post(hand.entity, grabbableEntity);
    }

    public void SendCloseHand(PlayerControllerNetwork hand)
    {
        if (!Alone) CloseHandInput.Post(hand.entity);
    }

    public void SendTriggerHandInput(PlayerControllerNetwork hand, bool down)
    {
        if (!Alone) TriggerHandInput.Post(hand.entity, down);
    }

    public void SendOpenHand(PlayerControllerNetwork hand, bool updateDependencies)
    {
        if (!Alone) OpenHand.Post(hand.entity, updateDependencies);
    }

    public void SendReleaseEntity(PlayerBip pb, PlayerHand playerHand, GrabbableEntityReleaseState entityState,
        ForceDropObject forceDrop, bool openHand, bool lastGrabbableEntity)
    {
        if (Alone) return;
        OnScreenLog.Add($"Releasing object over network with velocity{entityState.velocity} and position {entityState.position}");
        ReleaseEntity.Post(EntityOf(pb), (int)playerHand, entityState.position, entityState.velocity, entityState.angularVelocity,
            entityState.rotation, (int)forceDrop, openHand, lastGrabbableEntity);
    }

    public void SendPlayerControllerNetworkSync(PlayerControllerNetwork hand, PlayerBip? bip, bool request)
    {
        if (!Alone) PlayerControllerNetworkSync.Post(request, hand.entity, request ? null : EntityOf(bip));
    }

    public void playerStartDrag(PlayerBip pl, PlayerControllerNetwork con, string bodyName, Vector3 anchor, Vector3 connectedAnchor)
    {
        if (!Alone) PlayerStartDrag.Post(EntityOf(pl), con.entity, bodyName, anchor, connectedAnchor);
    }

    public void playerEndDrag(PlayerBip pl, PlayerControllerNetwork con)
    {
        if (!Alone) PlayerEndDrag.Post(EntityOf(pl), con.entity);
    }

    public void sendPlayerPunchPC(ConduitEntity? player, int pid)
    {
        if (!Alone) PlayerPunchPc.Post(player, pid);
    }

    /// <summary>Asks the host to turn what a guest holds.</summary>
    public void sendClientSnapTurn(ConduitEntity? objectRef)
    {
        if (!Alone) ClientSnapTurn.Post(GlobalTargets.OnlyServer, objectRef);
    }
}
