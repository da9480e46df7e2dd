namespace LastOrders.Engine;

public static class Rotations
{
    /// <summary>The shortest turn from one rotation to another, as a world axis times its angle in radians.</summary>
    public static Vector3 Between(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        return sine < 1e-6f ? axis * 2 : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }

    /// <summary>Looks along a direction with the head up, as far as that can be told.</summary>
    public static Quaternion Facing(Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-12f) return Quaternion.Identity;
        direction = Vector3.Normalize(direction);
        return Yaw.Turn(Yaw.Of(direction))
            * Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Asin(Math.Clamp(direction.Y, -1, 1)));
    }
}
