/*
 * Reads and writes turns in a caller's list, where from startIndex on 13 numbers for the root are
 * followed by 7 for each joint.
 */
namespace LastOrders;

/// <summary>Names the places in the list of numbers that holds a figure's state: its root, then each joint.</summary>
public readonly struct ReducedCharacterState(List<float> state, int startIndex)
{
    private const int Joints = 13, PerJoint = 7;

    /// <summary>
    /// Three joints need 13 + 7 · 3 = 34 numbers.
    /// </summary>
    public static int Length(int joints) => Joints + PerJoint * joints;

    public void setOrientation(Quaternion q) => Set(3, q);
    public Quaternion getJointRelativeOrientation(int j) => Turn(Joints + PerJoint * j);
    public void setJointRelativeOrientation(Quaternion q, int j) => Set(Joints + PerJoint * j, q);

    private Vector3 Vector(int at) => new(state[startIndex + at], state[startIndex + at + 1], state[startIndex + at + 2]);
    private Quaternion Turn(int at) => new(Vector(at), state[startIndex + at + 3]);

    private void Set(int at, Vector3 v)
    {
        // Overwrites places and adds none, so the list must already have its full length.
        at += startIndex;
        (state[at], state[at + 1], state[at + 2]) = (v.X, v.Y, v.Z);
    }

    private void Set(int at, Quaternion q)
    {
        Set(at, new Vector3(q.X, q.Y, q.Z));
        state[startIndex + at + 3] = q.W;
    }
}
