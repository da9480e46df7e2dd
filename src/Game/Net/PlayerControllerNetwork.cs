namespace LastOrders;

public enum PlayerControlType { head, leftHand, rightHand, leftFoot, rightFoot }

/// <summary>One tracked point of a player. Alone, it follows its device; together, it carries the pose to the others.</summary>
public sealed partial class PlayerControllerNetwork : EntityEventListener<IControllerObject>
{
    public PlayerControlType type;
}
