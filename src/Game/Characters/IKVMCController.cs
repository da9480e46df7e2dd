namespace LastOrders;

/// <summary>Keeps a humanoid in balance.</summary>
public sealed class IKVMCController
{
    public CWRigidBody? head, torso, belly;

    /// <summary>Degrees from upright.</summary>
    public float fallDownAngle;

    public void gotoState(BipedalActions state, bool immediately) { }
}
