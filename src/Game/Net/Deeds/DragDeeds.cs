namespace LastOrders;

/// <summary>
/// Who lies there can be pulled: a patron along the floor until he is cleared away, a friend to his feet. Here everybody also hears himself,
/// so that it happens at the same moment for all.
/// </summary>
public sealed class DragDeeds : PeerListener
{
    protected internal override bool HearsItself => true;

    public static void sendEnemyEnableDrag(EnemyBip enemy) => EnemyEnableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));

    public override void OnEvent(EnemyEnableDrag received) => On<EnemyBip>(received.enemy)?.enableDrag();

    public static void sendEnemyDisenableDrag(EnemyBip enemy) => EnemyDisenableDrag.Post(GlobalTargets.AllClients, EntityOf(enemy));

    public override void OnEvent(EnemyDisenableDrag received) => On<EnemyBip>(received.enemy)?.disenableDrag();

    public static void SendEnemyDeadState(IEnemy bip, float delay) => EnemyDeadState.Post(EntityOf(bip as Component), delay);

    public override void OnEvent(EnemyDeadState received)
    {
        if (received.IsFromHost) On<EnemyBip>(received.enemy)?.grabbableBodyController.OrNull()
            ?.RemoveComponents(received.delay, GameManager.instance!.deadStateOutOfSight);
    }

    public static void playerStartDrag(PlayerBip pl, PlayerControllerNetwork con, string bodyName, Vector3 anchor, Vector3 connectedAnchor) =>
        PlayerStartDrag.Post(EntityOf(pl), con.entity, bodyName, anchor, connectedAnchor);

    public override void OnEvent(PlayerStartDrag received)
    {
        if (PointOf(received.controller) is not { } hand || On<PlayerBip>(received.player) is not { isFallDown: true } fallen) return;
        if (fallen.isNetworked) fallen.SlipFree(hand, true);
        if (received.IsFromSelf || fallen.isNetworked) return;
        if (!IsNear(hand.Newest, fallen.GetRootPosition(), Reach) || fallen.getBodyByName(received.bodyName ?? "") is not { } segment)
        {
            HandDeeds.Refuse(received.controller, received.player);
            return;
        }
        fallen.addDragControllers(hand);
        fallen.setIsDragging(true);
        hand.grabJoint.OrNull()?.Object.Destroy();
        hand.grabJoint = new PlayerDrag(fallen, segment, hand, received.connectedAnchor);
    }

    public static void playerEndDrag(PlayerBip pl, PlayerControllerNetwork con) => PlayerEndDrag.Post(EntityOf(pl), con.entity);

    public override void OnEvent(PlayerEndDrag received)
    {
        if (PointOf(received.controller) is not { } hand || On<PlayerBip>(received.player) is not { } fallen) return;
        if (fallen is { isNetworked: true, isFallDown: true }) fallen.SlipFree(hand, false);
        if (received.IsFromSelf || fallen.isNetworked) return;
        fallen.removeDragControllers(hand);
        fallen.setIsDragging(false);
        hand.grabJoint.OrNull()?.Object.Destroy();
        hand.grabJoint = null;
    }
}
