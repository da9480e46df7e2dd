namespace LastOrders.Rehearsals;

/// <summary>
/// A furnished bar of 30 × 25 with a street in front, a door 3.2 wide, a counter with a way of 2.1 behind it, tables with
/// stools, a stage with a step and a ramp, and a staircase to a gallery at 9.
/// </summary>
public static class PracticeBar
{
    public static readonly Vector3 Street = new(-8, 0, -18), Inside = new(-8, 0, -9), Gallery = new(-5, 9, 10), Stage = new(-13, 1, 10);

    public static void Build()
    {
        var bar = new SceneObject("bar");
        Box(bar, new(1.5f, -0.25f, -4.5f), new(33, 0.5f, 35));
        Walls(bar);
        Furniture(bar);
        Box(bar, new(-10.5f, 0.5f, 9), new(9, 1, 7));
        Box(bar, new(-5.6f, 0.25f, 9), new(0.8f, 0.5f, 4));
        bar.Add(new SceneObject("ramp", new MeshCollider
        {
            Points = [new(-14, 0, 2.5f), new(-11, 0, 2.5f), new(-11, 1, 5.5f), new(-14, 1, 5.5f), new(-11, 0, 5.5f), new(-14, 0, 5.5f)],
            Triangles = [0, 2, 1, 0, 3, 2, 1, 2, 4, 0, 5, 3],
        }));
        for (int i = 0; i < 18; i++) Box(bar, new(16.6f, (i + 1) * 0.25f, -5.625f + i * 0.75f), new(2.8f, (i + 1) * 0.5f, 0.75f));
        Box(bar, new(1.5f, 8.75f, 10), new(33, 0.5f, 5));
        Scenes.Add(bar);
        Scenes.Add(new SceneObject("floor", new NavMesh { insideTheDoor = Inside }));
    }

    private static void Walls(SceneObject bar)
    {
        Box(bar, new(-15.25f, 5, 0), new(0.5f, 10, 26));
        Box(bar, new(0, 5, 12.75f), new(30, 10, 0.5f));
        Box(bar, new(-12.3f, 5, -12.75f), new(5.4f, 10, 0.5f)); // the door is between these two
        Box(bar, new(4.3f, 5, -12.75f), new(21.4f, 10, 0.5f));
        Box(bar, new(-8, 8.5f, -12.75f), new(3.2f, 3, 0.5f));
        Box(bar, new(15.1f, 5, 0.3f), new(0.2f, 10, 14.2f)); // thin, with an opening to the stairs
        Box(bar, new(15.1f, 4.2f, 10), new(0.2f, 8.4f, 5.2f));
        Box(bar, new(15.1f, 5, -12), new(0.2f, 10, 1.5f));
        Box(bar, new(18.1f, 7, 0), new(0.2f, 14, 26));
        Box(bar, new(16.6f, 5, -12.75f), new(3.2f, 10, 0.5f));
        Box(bar, new(-15.25f, 5, -17), new(0.5f, 10, 10));
        Box(bar, new(18.1f, 5, -17), new(0.2f, 10, 10));
        Box(bar, new(1, 5, -22), new(34, 10, 0.5f));
    }

    private static void Furniture(SceneObject bar)
    {
        Box(bar, new(5, 1.65f, -9.2f), new(14, 3.3f, 1.8f));
        Box(bar, new(11.2f, 1.65f, -7), new(1.6f, 3.3f, 2.8f));
        for (int i = 0; i < 6; i++) Post(bar, new(-0.5f + i * 2.1f, 1.1f, -7.2f), 0.5f, 2.2f);
        foreach (var (x, z) in new[] { (-12.2f, -7f), (-11.8f, -1f), (-5f, 2.6f), (4.5f, -1.8f), (12f, -1.2f) })
        {
            Post(bar, new(x, 1.15f, z), 1.35f, 2.3f);
            for (int k = 0; k < 2; k++) Post(bar, new(x + MathF.Cos(k * 2.6f + x) * 2.05f, 1.1f, z + MathF.Sin(k * 2.6f + x) * 2.05f), 0.5f, 2.2f);
        }
        Box(bar, new(6, 1.2f, 4.2f), new(6.4f, 2.4f, 3.4f), 0.25f);
        Box(bar, new(-1.2f, 5, 0.8f), new(0.8f, 10, 0.8f), 0.5f);
        Box(bar, new(1.5f, 4, 7.2f), new(0.8f, 8, 0.8f));
    }

    private static void Box(SceneObject bar, Vector3 center, Vector3 size, float yaw = 0) =>
        bar.Add(new SceneObject("box", new BoxCollider { Size = size }) { LocalPosition = center, LocalRotation = Yaw.Turn(yaw) });

    private static void Post(SceneObject bar, Vector3 center, float radius, float height) =>
        bar.Add(new SceneObject("post", new CapsuleCollider { Radius = radius, Height = height }) { LocalPosition = center });
}
