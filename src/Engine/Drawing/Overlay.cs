namespace LastOrders.Engine;

/// <summary>Lines over the next picture, seen through everything: for looking at what can't be seen otherwise.</summary>
public static class Overlay
{
    private static List<(Vector3 From, Vector3 To, Vector4 Colour)> Strokes => World.Current.Views.Strokes;

    public static void Line(Vector3 from, Vector3 to, Vector4 colour) => Strokes.Add((from, to, colour));

    public static void Box(in Matrix4x4 pose, Vector3 size, Vector4 colour)
    {
        for (int axis = 0; axis < 3; axis++)
            for (int side = 0; side < 4; side++)
            {
                Vector3 from = default;
                from[axis] = -0.5f;
                from[(axis + 1) % 3] = side % 2 - 0.5f;
                from[(axis + 2) % 3] = side / 2 - 0.5f;
                var to = from;
                to[axis] = 0.5f;
                Line(Vector3.Transform(from * size, pose), Vector3.Transform(to * size, pose), colour);
            }
    }

    /// <summary>A ball, or with a length a capsule along its own y axis.</summary>
    public static void Capsule(in Matrix4x4 pose, float radius, float length, Vector4 colour)
    {
        var half = new Vector3(0, length / 2, 0);
        for (int axis = 0; axis < 3; axis++)
            for (int i = 0; i < 16; i++)
            {
                var from = OnRing(axis, i) * radius;
                var to = OnRing(axis, i + 1) * radius;
                Line(Vector3.Transform(from + half * MathF.Sign(from.Y + to.Y), pose), Vector3.Transform(to + half * MathF.Sign(from.Y + to.Y), pose), colour);
            }
        if (length <= 0) return;
        foreach (var side in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            Line(Vector3.Transform(side * radius - half, pose), Vector3.Transform(side * radius + half, pose), colour);
    }

    private static Vector3 OnRing(int axis, int step)
    {
        var (sin, cos) = MathF.SinCos(step * MathF.Tau / 16);
        return axis switch { 0 => new Vector3(0, sin, cos), 1 => new Vector3(cos, 0, sin), _ => new Vector3(cos, sin, 0) };
    }
}
