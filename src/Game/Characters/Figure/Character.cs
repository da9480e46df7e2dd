using System.Globalization;

namespace LastOrders;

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

    /// <summary>Degrees around up.</summary>
    public float getHeadingAngle()
    {
        var heading = getHeading();
        if (heading.W < 0) heading = -heading;
        float angle = 2 * float.RadiansToDegrees(MathF.Acos(Math.Clamp(heading.W, -1, 1)));
        return Vector3.Dot(new(heading.X, heading.Y, heading.Z), SimGlobals.upAxis) < 0 ? -angle : angle;
    }

    public Quaternion getRelativeOrientation(int joint) =>
        Quaternion.Conjugate(joints[joint].parent!.Object.Rotation) * joints[joint].child!.Object.Rotation;

    public Vector3 getRelativeAngularVelocity(int joint)
    {
        var (parent, child) = (joints[joint].parent!, joints[joint].child!);
        return parent.getLocalCoordinatesVector(child.getAngularVelocity() - parent.getAngularVelocity());
    }

    public int getStateDimension() => ReducedCharacterState.Length(joints.Count);

    public List<float> getState()
    {
        List<float> state = [.. Enumerable.Repeat(0f, getStateDimension())];
        var view = new ReducedCharacterState(state, 0);
        view.setPosition(rootCRB!.Object.Position);
        view.setOrientation(rootCRB.Object.Rotation);
        view.setVelocity(rootCRB.getCMVelocity());
        view.setAngularVelocity(rootCRB.getAngularVelocity());
        for (int j = 0; j < joints.Count; j++)
        {
            view.setJointRelativeOrientation(getRelativeOrientation(j), j);
            view.setJointRelativeAngVelocity(getRelativeAngularVelocity(j), j);
        }
        return state;
    }

    public void setState(List<float> state, int start, bool hackFlag)
    {
        var view = new ReducedCharacterState(state, start);
        rootCRB!.body!.Teleport(view.getPosition(), view.getOrientation());
        (rootCRB.body.Velocity, rootCRB.body.AngularVelocity) = (view.getVelocity(), view.getAngularVelocity());
        for (int j = 0; j < joints.Count; j++)
        {
            var (parent, child) = (joints[j].parent!, joints[j].child!);
            child.body!.Teleport(child.Object.Position, Quaternion.Normalize(parent.Object.Rotation * view.getJointRelativeOrientation(j)));
            child.body.AngularVelocity = parent.getAngularVelocity() + parent.getWorldCoordinatesVector(view.getJointRelativeAngVelocity(j));
            joints[j].fixJointConstraints(false, true, false);
        }
    }

    /// <summary>Back over the origin, at its height.</summary>
    public void recenter()
    {
        var state = getState();
        state[0] = state[2] = 0;
        setState(state, 0, false);
    }

    public void setBodySpringStuff(float spring, float damper)
    {
        foreach (var joint in joints) SetMuscle(joint, spring, damper);
    }

    /// <summary>Strengthens everything below a segment; struck on a forearm or shin, the whole limb.</summary>
    public void setBodySpringStuff(CWRigidBody segment, float spring, float damper, bool isFirst)
    {
        if (isFirst && segment.pJoint is { } joint)
        {
            SetMuscle(joint, spring, damper);
            if ((segment.bodyName.Contains("LowerArm") || segment.bodyName.Contains("LowerLeg")) && joint.parent?.pJoint is { } limb)
                SetMuscle(limb, spring, damper);
        }
        foreach (var below in segment.cJoints)
        {
            SetMuscle(below, spring, damper);
            if (below.child is { cJoints.Count: > 0 } child) setBodySpringStuff(child, spring, damper, false);
        }
    }

    public void loadReducedStateFromFile(string file) => setState(readReducedStateFromFile(file), 0, false);

    /// <summary>A header, the root in four lines, then two lines for each joint. Lines that begin with # say nothing.</summary>
    public List<float> readReducedStateFromFile(string file)
    {
        string[] lines = [.. File.ReadAllText(file).Split('\n', StringSplitOptions.TrimEntries).Where(static l => l.Length > 0 && l[0] != '#')];
        List<float> state = [];
        for (int i = 1; i < lines.Length; i++)
        {
            var words = lines[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            float[] numbers = [.. words.Select(static n => float.Parse(n, CultureInfo.InvariantCulture))];
            int wanted = i switch { 1 or 3 or 4 => 3, 2 => 4, _ => numbers.Length > 3 ? 4 : 3 };
            if (numbers.Length < wanted) throw new InvalidDataException($"{file}: line '{lines[i]}' needs {wanted} numbers.");
            state.AddRange(numbers[..wanted]);
        }
        return state.Count >= getStateDimension() ? state
            : throw new InvalidDataException($"{file} ends early: it holds {state.Count} of {getStateDimension()} numbers.");
    }

    private static void SetMuscle(CWJoint joint, float spring, float damper)
    {
        joint.setSpring(spring);
        joint.setDamper(damper);
    }
}
