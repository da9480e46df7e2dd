namespace LastOrders;

/// <summary>Ties a segment to the one above it, and gives its muscle the strength that the controllers ask for.</summary>
[Order(-10)]
public sealed class CWJoint : Component
{
    private const float FullSpring = 2000, FullDamper = 100;

    public CWRigidBody? parent, child;

    /// <summary>The point of the joint in the parent's and in the child's space.</summary>
    public Vector3 pJPos, cJPos;

    public MuscleJoint? joint;
    public Quaternion initialLocalRotation, initialWorldRotation;
    public int id = -1;
    public bool relToRootFrame;
    public string jointName = "";
    public Muscle? muscle;

    public void setSpring(float spring) => muscle!.MuscleWeight = spring / FullSpring;
    public void setDamper(float damper) => muscle!.MuscleDamper = damper / FullDamper;
    public void setPinWeight(float weight) => muscle!.PinWeight = weight;

    public void setAngularMotion(JointMotion motion) => joint!.Motion = motion;

    public Vector3 getChildJointWorldPosition() => child!.getWorldCoordinatesPoint(cJPos);
    public Vector3 getParentJointWorldPosition() => parent!.getWorldCoordinatesPoint(pJPos);

    /// <summary>Moves the child so that both meet in the joint again. Turns and speeds stay as they are.</summary>
    public void fixJointConstraints(bool recursive)
    {
        if (child is null) return;
        if (parent is not null)
            child.body!.Teleport(getParentJointWorldPosition() - child.getWorldCoordinatesVector(cJPos), child.Object.Rotation);
        if (!recursive) return;
        foreach (var below in child.cJoints) below.fixJointConstraints(true);
    }

    protected override void OnCreated()
    {
        joint = Get<MuscleJoint>();
        child = Get<CWRigidBody>()!;
        child.pJoint = this;
        (initialLocalRotation, initialWorldRotation) = (Object.LocalRotation, Object.Rotation);
        cJPos = (joint?.Anchor ?? default) * Object.Root.Scale;
        child.body!.CenterOfMass = joint?.Anchor ?? default; // the weight sits in the joint above
        if (joint?.Connected is not { } above) return;
        parent = above.Get<CWRigidBody>()!;
        parent.cJoints.Add(this);
        pJPos = parent.getLocalCoordinatesPoint(getChildJointWorldPosition());
    }
}
