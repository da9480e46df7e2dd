namespace LastOrders;

/// <summary>Ties a segment to the one above it, and gives its muscle the strength that the controllers ask for.</summary>
[Order(-10)]
public sealed class CWJoint : Component
{
    private const float FullSpring = 2000, FullDamper = 100;

    /// <summary>How far it turns is set by hand: no controller changes that.</summary>
    public bool overridePuppetConstraints;

    public CWRigidBody? parent, child;

    /// <summary>The point of the joint in the parent's and in the child's space.</summary>
    public Vector3 pJPos, cJPos;

    public MuscleJoint? joint;
    public Quaternion initialLocalRotation, initialWorldRotation;
    public int id = -1;
    public bool relToRootFrame;
    public string jointName = "";
    public Muscle? muscle;

    private readonly JointMotion[] motions = new JointMotion[3]; // around x, y and z

    public void setSpring(float spring) => muscle!.MuscleWeight = spring / FullSpring;
    public void setDamper(float damper) => muscle!.MuscleDamper = damper / FullDamper;
    public void setPinWeight(float weight) => muscle!.PinWeight = weight;

    public void setAngularMotion(JointMotion motion) => SetMotions(motion, motion, motion);
    public void setAngularXMotion(JointMotion motion) => SetMotions(motion, motions[1], motions[2]);
    public void setAngularYMotion(JointMotion motion) => SetMotions(motions[0], motion, motions[2]);
    public void setAngularZMotion(JointMotion motion) => SetMotions(motions[0], motions[1], motion);

    /// <summary>The joint is as free as its freest side, but for those that are locked. A hinge holds its own sides by itself.</summary>
    private void SetMotions(params ReadOnlySpan<JointMotion> sides)
    {
        if (joint is null || overridePuppetConstraints) return;
        sides.CopyTo(motions);
        joint.Motion = sides.Contains(JointMotion.Free) ? JointMotion.Free
            : sides.ContainsAnyExcept(JointMotion.Locked) ? JointMotion.Limited : JointMotion.Locked;
        bool holdsSides = joint is { Motion: JointMotion.Limited, Range.Hinge: not null };
        joint.Held = joint.Motion == JointMotion.Locked ? default
            : (sides[0] == JointMotion.Locked, !holdsSides && sides[1] == JointMotion.Locked, !holdsSides && sides[2] == JointMotion.Locked);
    }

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
