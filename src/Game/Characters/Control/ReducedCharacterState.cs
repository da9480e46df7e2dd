namespace LastOrders;

/// <summary>Names the places in the list of numbers that holds a figure's state: its root, then each joint.</summary>
public readonly struct ReducedCharacterState(List<float> state, int startIndex)
{
    private const int Joints = 13, PerJoint = 7;

    public static int Length(int joints) => Joints + PerJoint * joints;

    public Vector3 getPosition() => Vector(0);
    public void setPosition(Vector3 p) => Set(0, p);
    public Quaternion getOrientation() => Turn(3);
    public void setOrientation(Quaternion q) => Set(3, q);
    public Vector3 getVelocity() => Vector(7);
    public void setVelocity(Vector3 v) => Set(7, v);
    public Vector3 getAngularVelocity() => Vector(10);
    public void setAngularVelocity(Vector3 w) => Set(10, w);
    public Quaternion getJointRelativeOrientation(int j) => Turn(Joints + PerJoint * j);
    public void setJointRelativeOrientation(Quaternion q, int j) => Set(Joints + PerJoint * j, q);
    public Vector3 getJointRelativeAngVelocity(int j) => Vector(Joints + PerJoint * j + 4);
    public void setJointRelativeAngVelocity(Vector3 w, int j) => Set(Joints + PerJoint * j + 4, w);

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
