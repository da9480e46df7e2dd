namespace LastOrders;

/// <summary>The segments and joints of a body, parents before their children.</summary>
public class ArticulatedFigure
{
    public CWRigidBody? rootCRB;

    /// <summary>Ties the root to nothing; it isn't in <see cref="joints"/>.</summary>
    public CWJoint? rootCJT;

    public string name = "";
    public float mass;
    public readonly List<CWJoint> joints = [];

    /// <summary>The root first.</summary>
    public readonly List<CWRigidBody> arbs = [];

    public void setRootCRB(CWRigidBody segment, string bodyName)
    {
        rootCRB = segment;
        addArticulatedRigidBody(segment, bodyName);
    }

    public void addArticulatedRigidBody(CWRigidBody segment, string bodyName)
    {
        (segment.bodyName, segment.AFParent) = (bodyName, this);
        arbs.Add(segment);
    }

    public void setRootCJT(CWJoint joint, Muscle muscle, string jointName)
    {
        rootCJT = joint;
        (joint.muscle, joint.jointName) = (muscle, jointName);
    }

    public void addJoint(CWJoint joint, Muscle muscle, string jointName)
    {
        (joint.muscle, joint.jointName) = (muscle, jointName);
        joints.Add(joint);
    }

    public void computeMass() => mass = rootCRB!.mass + joints.Sum(static j => j.child!.mass);

    public CWRigidBody? getARBByName(string bodyName) => arbs.Find(b => b.bodyName == bodyName);
    public CWJoint? getJointByName(string jointName) => joints.Find(j => j.jointName == jointName);
    public int getJointIndex(string jointName) => joints.FindIndex(j => j.jointName == jointName);
}
