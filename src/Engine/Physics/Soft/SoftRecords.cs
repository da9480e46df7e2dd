using System.Runtime.InteropServices;

namespace LastOrders.Engine;

// What a solver of soft things reads and writes, laid out to the byte, so that a graphics card could work on the same arrays.

/// <summary>In the world, things swing behind what carries them; in the space of their object they go along with it.</summary>
public enum SimulateSpace { world, local }

/// <summary>
/// What holds particles together. Two lengths in a row (rope), one length, and the angle between two triangles are in every such solver.
/// Ours also has lengths that only pull (cord) or only push (strut), and a fold: where the diagonals of two flat triangles cross, they stay together.
/// </summary>
public enum ConstraintType { rope, distance, bending, cord, strut, fold }

/// <summary>
/// The first three are in every such solver. Planes have a point and a normal, triangles their corners in the two vectors and the turn, and
/// cans half their height in the second vector.
/// </summary>
public enum ColliderType { sphere, cube, capsule, plane, triangle, can }

[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct PBDParticlesStruct
{
    /// <summary>1 when a pin holds it.</summary>
    public int isJoint;

    public Vector3 position, projectedPosition, velocity;

    /// <summary>1 / kg. 0 stays where it is put.</summary>
    public float invMass;

    /// <summary>Share of the way along a surface that is lost on it.</summary>
    public float friction;

    /// <summary>Share of its speed that it keeps in a small step.</summary>
    public float velocityDamping;
}

[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct ConstraintStruct
{
    public ConstraintType type;
    public int index0, index1, index2, index3;

    /// <summary>The length or angle at rest; of a fold, where on the shared edge the diagonals cross.</summary>
    public float value1;

    /// <summary>How far a length yields, in units per N; of a fold, where on the line between the far corners.</summary>
    public float value2;

    public static ConstraintStruct Length(int a, int b, float length, float give = 0, ConstraintType type = ConstraintType.distance) =>
        new() { type = type, index0 = a, index1 = b, value1 = length, value2 = give };
}

/// <summary>Corrections that wait to be averaged, for solvers that look at all constraints at once.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct ConstraintDeltaStruct
{
    public Vector3 deltaPosition;
    public int deltaPosXInt, deltaPosYInt, deltaPosZInt, deltaCounter;
}

[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct PointConstraintsStruct
{
    public int index;
    public Vector3 position;
}

[StructLayout(LayoutKind.Sequential, Pack = 4)]
public struct ColliderStruct
{
    public ColliderType type;
    public float radius;

    /// <summary>The centre, or one end of a capsule's middle line; and half a box's size, or the other end.</summary>
    public Vector3 vectorData1, vectorData2;

    public Quaternion quatData;
}
