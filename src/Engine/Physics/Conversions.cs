using System.Runtime.CompilerServices;
using Jitter2.LinearMath;

namespace LastOrders.Engine;

/// <summary>The solver's vectors have the same layout as ours.</summary>
internal static class Conversions
{
    public static JVector ToSolver(this Vector3 v) => Unsafe.BitCast<Vector3, JVector>(v);
    public static JQuaternion ToSolver(this Quaternion q) => Unsafe.BitCast<Quaternion, JQuaternion>(q);
    public static Vector3 ToGame(this JVector v) => Unsafe.BitCast<JVector, Vector3>(v);
    public static Quaternion ToGame(this JQuaternion q) => Unsafe.BitCast<JQuaternion, Quaternion>(q);
}
