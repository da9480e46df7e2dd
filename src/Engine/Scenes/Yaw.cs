namespace LastOrders.Engine;

/// <summary>Directions on the floor, in radians: 0 looks along +z, and it grows to the right.</summary>
public static class Yaw
{
    public static float Of(Vector3 direction) => MathF.Atan2(direction.X, direction.Z);
    public static float Of(Quaternion rotation) => Of(Vector3.Transform(Vector3.UnitZ, rotation));
    public static Quaternion Turn(float yaw) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw);
}
