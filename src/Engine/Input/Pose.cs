/*
 * Couples position and rotation in one immutable value.
 */
namespace LastOrders.Engine;

/// <summary>
/// Its default holds a zero quaternion, not Quaternion.Identity.
/// </summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation);
