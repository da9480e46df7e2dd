namespace LastOrders;

/// <summary>Drives an articulated figure. Knows which components of a vector are the figure's left, up and front.</summary>
public abstract class Controller
{
    public readonly Character character;
    public readonly int jointCount;
    public readonly int localLeftAxisSign, localLeftAxisID, localUpAxisID, localFrontAxisID, worldUpAxisID;

    /// <summary>The turn that each joint shall have.</summary>
    protected readonly Quaternion[] targetOrientation;

    protected Controller(Character figure)
    {
        character = figure;
        figure.controller = this;
        jointCount = figure.joints.Count;
        targetOrientation = new Quaternion[jointCount];
        Array.Fill(targetOrientation, Quaternion.Identity);
        for (int i = 0; i < jointCount; i++) figure.joints[i].id = i;
        localLeftAxisID = MathLib.getAxisIndex(figure.localLeftAxis);
        localUpAxisID = MathLib.getAxisIndex(figure.localUpAxis);
        localFrontAxisID = MathLib.getAxisIndex(figure.localFrontAxis);
        worldUpAxisID = MathLib.getAxisIndex(SimGlobals.upAxis);
        localLeftAxisSign = figure.localLeftAxis[localLeftAxisID] > 0 ? 1 : -1;
    }

    public virtual void computeTorques() { }
}

/// <summary>A controller that knows the pose it wants, and where the body faces.</summary>
public abstract class PoseController : Controller
{
    /// <summary>In the layout of <see cref="ReducedCharacterState"/>.</summary>
    public readonly List<float> desiredPose;

    /// <summary>The turn of the hips, and of it the part around the world's up.</summary>
    public Quaternion characterFrame = Quaternion.Identity, currentHeading = Quaternion.Identity, desiredHeading = Quaternion.Identity;

    protected PoseController(Character figure) : base(figure)
    {
        desiredPose = [.. Enumerable.Repeat(0f, figure.getStateDimension())];
        var pose = new ReducedCharacterState(desiredPose, 0);
        pose.setOrientation(Quaternion.Identity);
        for (int j = 0; j < jointCount; j++) pose.setJointRelativeOrientation(Quaternion.Identity, j);
    }

    public override void computeTorques()
    {
        var pose = new ReducedCharacterState(desiredPose, 0);
        for (int i = 0; i < jointCount; i++)
        {
            var turn = pose.getJointRelativeOrientation(i);
            var joint = character.joints[i];
            targetOrientation[i] = joint is { relToRootFrame: true, parent: { } above }
                ? Quaternion.Conjugate(above.Object.Rotation) * (currentHeading * turn) : turn;
        }
    }
}

/// <summary>Names the places in the list of numbers that holds a figure's state: its root, then each joint.</summary>
public readonly struct ReducedCharacterState(List<float> state, int startIndex)
{
    private const int Joints = 13, PerJoint = 7;

    public static int Length(int joints) => Joints + PerJoint * joints;

    public void setOrientation(Quaternion q) => Set(3, q);
    public Quaternion getJointRelativeOrientation(int j) => Turn(Joints + PerJoint * j);
    public void setJointRelativeOrientation(Quaternion q, int j) => Set(Joints + PerJoint * j, q);

    private Vector3 Vector(int at) => new(state[startIndex + at], state[startIndex + at + 1], state[startIndex + at + 2]);
    private Quaternion Turn(int at) => new(Vector(at), state[startIndex + at + 3]);

    private void Set(int at, Vector3 v)
    {
        at += startIndex;
        (state[at], state[at + 1], state[at + 2]) = (v.X, v.Y, v.Z);
    }

    private void Set(int at, Quaternion q)
    {
        Set(at, new Vector3(q.X, q.Y, q.Z));
        state[startIndex + at + 3] = q.W;
    }
}
