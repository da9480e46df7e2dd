namespace LastOrders;

/// <summary>Joins the tracked devices to the body.</summary>
public class VRCharacterController : Component
{
    public PlayerControllerNetwork? headPoint, handLeftPoint, handRightPoint, footLeftPoint, footRightPoint;

    public virtual void SetControllersVisible(bool isVisible) { }
    public void ResetLimberTimer() { }

    /// <summary>Turns the body's IK with the play area; a turn of more than 5 degrees starts it afresh.</summary>
    public void TurnBody(float degrees) { }

    /// <summary>Drops the motion and foot controllers when their venue ends.</summary>
    public void ForgetControllers() { }
}
