namespace LastOrders;

/// <summary>Dragging people: they go limp in the hand and fall when the last hand lets go.</summary>
public sealed partial class EntityGrabber
{
    private const float UntilClear = 0.7f; // seconds

    private void GrabEnemy(GrabbableEntity part)
    {
        if (part.enemyBip.OrNull() is not { } npc) return;
        npc.addDragControllers(Object);
        npc.setIsDragging(true);
        npc.playerHoldingID = GameManager.instance.OrNull()?.networkState ?? "";
        npc.isDrag = true;
        npc.handsHolding = Math.Min(npc.handsHolding + 1, 2);
        if (playerBip.Exists()) npc.ignoreCollisionWithOtherBipedal(playerBip, true);
    }

    private void EndEnemyGrab(GrabbableEntity part)
    {
        if (part.enemyBip.OrNull() is not { } npc) return;
        npc.handsHolding = Math.Max(npc.handsHolding - 1, 0);
        if (playerBip.Exists()) Run(ZUPUtils.MethodAfter(() => Meet(npc), Wait.Seconds(UntilClear)));
        npc.removeDragControllers(Object);
        if (npc.handsHolding > 0) return;
        npc.setIsDragging(false);
        npc.isDrag = false;
        npc.playerHoldingID = "";
    }

    /// <summary>Flying away or dropping, he has left the player's body: from now on they touch again.</summary>
    private void Meet(EnemyBip npc)
    {
        if (npc.Exists() && playerBip.Exists() && npc.handsHolding == 0) npc.ignoreCollisionWithOtherBipedal(playerBip, false);
    }
}
