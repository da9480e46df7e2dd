namespace LastOrders;

/// <summary>Lets loose what a joint has held.</summary>
public sealed class RemoveJointComponent : ItemComponent
{
    public Joint? targetJoint;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (!targetJoint.Exists()) return;
        targetJoint.Destroy();
        targetJoint = null;
        base.ActivateComponent(fromNetwork);
    }
}
