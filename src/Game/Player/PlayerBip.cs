namespace LastOrders;

/// <summary>A player's body.</summary>
public class PlayerBip : Bipedal
{
    public bool isPhoneVisible;
    public EnemyBip? punchEnemy;
    public PlayerControllerNetwork? playerHeadController, playerLeftHandController, playerRightHandController,
        playerLeftFootController, playerRightFootController;

    public Vector3 getPlayerHeadPosition() => Object.Position;
    public void OpenCellphone(bool shouldOpen, bool shouldPauseGame) { }
    public void showBody() { }
    public void HideHead(bool isForce) { }
    public void stopDrags() { }
    public SceneObject? GetHoldingItem() => null;
    public bool IsHoldingSomethingOnBothHands() => false;
    public IEnumerator<Wait> IgnoreHoldingObjectsCollision() { yield break; }
}
