namespace LastOrders;

/// <summary>Keeps a humanoid in balance.</summary>
public sealed class IKVMCController
{
    public CWRigidBody? head, torso, belly, lHand, rHand, lFoot, rFoot;

    /// <summary>Degrees from upright.</summary>
    public float fallDownAngle;

    public int currentStateID;
    public SimBodyConState? currentState;

    public void gotoState(BipedalActions state, bool immediately) { }
}

/// <summary>One movement state of a figure.</summary>
public sealed class SimBodyConState
{
    public bool doIPBelence;
}
