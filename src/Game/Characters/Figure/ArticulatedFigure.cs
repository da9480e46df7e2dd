using System.Globalization;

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

/// <summary>A body with a left, a front and an up: its heading, its weight, and its whole state as a list of numbers.</summary>
public sealed class Character : ArticulatedFigure
{
    public Controller? controller;

    /// <summary>Carries the <see cref="Bipedal"/>.</summary>
    public SceneObject? ownerObject;

    /// <summary>In the root's space.</summary>
    public Vector3 localLeftAxis, localUpAxis, localFrontAxis;

    /// <summary>In the world, when it was set up.</summary>
    public Vector3 initalFront;

    public void setLocalAxis(Vector3 left, Vector3 up, Vector3 front, Vector3 firstFront)
    {
        (localLeftAxis, localUpAxis, localFrontAxis) = (left, up, front);
        initalFront = firstFront.Length() > 0 ? firstFront : Vector3.Transform(front, rootCRB!.Object.Rotation);
    }

    public Vector3 getCOM()
    {
        var sum = rootCRB!.Object.Position * rootCRB.mass;
        foreach (var joint in joints) sum += joint.child!.Object.Position * joint.child.mass;
        return sum / mass;
    }

    public Vector3 getCOMVelocity()
    {
        var sum = rootCRB!.getCMVelocity() * rootCRB.mass;
        foreach (var joint in joints) sum += joint.child!.getCMVelocity() * joint.child.mass;
        return sum / mass;
    }

    public Quaternion getHeading() => computeHeading(rootCRB!.Object.Rotation);

    /// <summary>What a rotation turns around the world's up.</summary>
    public static Quaternion computeHeading(Quaternion rotation) =>
        Quaternion.Normalize(Quaternion.Conjugate(MathLib.decomposeRotation(Quaternion.Conjugate(rotation), SimGlobals.upAxis)));

    public int getStateDimension() => ReducedCharacterState.Length(joints.Count);

    /// <summary>How all segments lie and move, in their order.</summary>
    public CWRBState[] getState() =>
        [.. arbs.Select(static one => new CWRBState(one.Object.Position, one.Object.Rotation, one.body!.Velocity, one.body.AngularVelocity))];

    /// <summary>How he lies, for <see cref="loadReducedStateFromFile"/>: a header, his hips in four lines, then each joint in two.</summary>
    public void writeReducedStateToFile(string fileName)
    {
        static string Text(params float[] numbers) => string.Join(' ', numbers.Select(static n => n.ToString("0.#####", CultureInfo.InvariantCulture)));
        static string Turn(Quaternion q) => Text(q.X, q.Y, q.Z, q.W);
        List<string> lines = [name, Text(0, rootCRB!.Object.Position.Y, 0), Turn(rootCRB.Object.Rotation), "0 0 0", "0 0 0"];
        foreach (var joint in joints) lines.AddRange([Turn(Quaternion.Conjugate(joint.parent!.Object.Rotation) * joint.child!.Object.Rotation), "0 0 0"]);
        File.WriteAllLines(fileName, lines);
    }

    /// <summary>Brings him into a pose, at rest; whatever his size is.</summary>
    /// <param name="file">Below assets. One that is broken changes nothing, and says where.</param>
    /// <param name="hips">Where these go, and the way he looks.</param>
    public void loadReducedStateFromFile(string file, Vector3 hips, Quaternion facing)
    {
        var turns = Resources.Read(file, path => readReducedStateFromFile(path, joints.Count));
        rootCRB!.body!.Teleport(hips, Quaternion.Normalize(facing * turns[0]));
        for (int i = 0; i < joints.Count; i++)
        {
            var (child, parent) = (joints[i].child!, joints[i].parent!);
            child.body!.Teleport(child.Object.Position, Quaternion.Normalize(parent.Object.Rotation * turns[i + 1]));
            joints[i].fixJointConstraints(recursive: false);
        }
        foreach (var segment in arbs) segment.body!.Velocity = segment.body.AngularVelocity = default;
    }

    /// <returns>The turn of the hips, then that of each joint.</returns>
    private static Quaternion[] readReducedStateFromFile(string path, int joints)
    {
        const int hips = 2, first = 5, each = 2; // lines
        float[][] lines =
            [.. File.ReadLines(path).Select(static line => line.Trim()).Where(static line => line != "" && line[0] != '#').Select(static (line, i) =>
            i == 0 ? [] : line.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static word => float.Parse(word, CultureInfo.InvariantCulture))
                .ToArray())];
        Quaternion At(int line) => new(lines[line][0], lines[line][1], lines[line][2], lines[line][3]);
        return [At(hips), .. Enumerable.Range(0, joints).Select(joint => At(first + joint * each))];
    }

    /// <summary>Puts them there, joint by joint, so that none is torn.</summary>
    public void setState(CWRBState[] state)
    {
        for (int i = 0; i < arbs.Count; i++)
        {
            arbs[i].body!.Teleport(state[i].position, state[i].orientation);
            (arbs[i].body!.Velocity, arbs[i].body!.AngularVelocity) = (state[i].velocity, state[i].angularVelocity);
        }
        foreach (var joint in rootCRB!.cJoints) joint.fixJointConstraints(recursive: true);
    }

    /// <summary>
    /// Brings him to the middle of the world, lying and moving as he does. Whoever follows a clip goes back to it. Kept for whoever compares
    /// falls: nobody does yet.
    /// </summary>
    public void recenter()
    {
        var state = getState();
        state[0] = state[0] with { position = state[0].position with { X = 0, Z = 0 } };
        setState(state);
    }

    /// <summary>Gives all joints the same strength, until he enters a state that has its own. Kept for whoever tunes figures: nobody does yet.</summary>
    public void setBodySpringStuff(float spring, float damper)
    {
        foreach (var joint in joints) SetStrength(joint, spring, damper);
    }

    /// <summary>Only the joints below a segment.</summary>
    /// <param name="isFirst">And the one above it; of a forearm or a shin the next one, too.</param>
    public void setBodySpringStuff(CWRigidBody segment, float spring, float damper, bool isFirst)
    {
        if (isFirst && segment.pJoint is { } above)
        {
            SetStrength(above, spring, damper);
            if ((segment.bodyName.Contains("LowerArm") || segment.bodyName.Contains("LowerLeg")) && above.parent?.pJoint is { } next)
                SetStrength(next, spring, damper);
        }
        foreach (var joint in segment.cJoints)
        {
            SetStrength(joint, spring, damper);
            setBodySpringStuff(joint.child!, spring, damper, isFirst: false);
        }
    }

    private static void SetStrength(CWJoint joint, float spring, float damper)
    {
        joint.setSpring(spring);
        joint.setDamper(damper);
    }
}
