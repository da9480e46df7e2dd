namespace LastOrders;

/// <summary>Lets a joint move while it is on, and locks it otherwise; or breaks it, one way or the other. Sockets hold by it, too.</summary>
public sealed class JointControlComponent : BaseToggleComponent
{
    public enum BreakJointType { Never, OnActivated, OnDeactivated }

    public Joint? joint;
    public BreakJointType breakJointType;

    private (float Low, float High)? limits;

    protected override void OnCreated()
    {
        limits = (joint as HingeJoint)?.Limits;
        base.OnCreated();
    }

    protected override void OnTargetSetActivate(bool on)
    {
        if (joint.OrNull() is HingeJoint hinge) hinge.Limits = on ? limits : (0, 0);
        if (breakJointType == (on ? BreakJointType.OnActivated : BreakJointType.OnDeactivated)) joint.OrNull()?.Destroy();
    }
}
