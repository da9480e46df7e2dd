namespace LastOrders.Content;

/// <summary>A bare hall with all the points that the game needs, for a place whose model isn't there yet.</summary>
internal static class StandIn
{
    public static SceneObject Hall()
    {
        var hall = new SceneObject("stand-in");
        Box(hall, "col.box.ground", new(0, -0.5f, 0), new(80, 1, 60));
        foreach (int side in new[] { -1, 1 })
        {
            Box(hall, "col.box.wall", new(side * 40, 5, 0), new(1, 10, 60));
            Box(hall, "col.box.wall", new(0, 5, side * 30), new(80, 10, 1));
        }
        for (int i = 0; i < 4; i++) Marker(hall, "player." + i, new(-20, 0, i * 2.4f), MathF.PI / 2);
        for (int i = 0; i < 13; i++) Marker(hall, "spot." + i, new(i % 4 * 5 - 5, 0, i / 4 * 6 - 9), -MathF.PI / 2);
        for (int i = 0; i < 3; i++) Marker(hall, "crawl." + i, new(-18, 0, 5 + i * 4), 0);
        Marker(hall, "knockout.0", new(-8, 0, 6), 0);
        Marker(hall, "outside", new(-20, 0, 0), MathF.PI / 2);
        Marker(hall, "enemySpawn", new(-18, 0, -14), 0);
        Marker(hall, "nearTheDoor", new(-12, 0, 0), MathF.PI / 2);
        Marker(hall, "outTheBar", new(-19, 2.7f, 15), 0, new(6, 5.4f, 4));
        Marker(hall, "fightArea", new(0, 3, 0), MathF.PI / 2, new(20, 6, 20));
        Marker(hall, "streetSide", new(-20, 3, 0), MathF.PI / 2, new(27, 6, 8));
        Marker(hall, "engagement", new(-12, 3, 0), MathF.PI / 2, new(7, 6, 4));
        Marker(hall, "exit", new(-26, 3, 0), MathF.PI / 2, new(27, 6, 1.5f));
        Marker(hall, "entrance.ModernBar", new(-10, 3, 0), MathF.PI / 2, new(5, 6, 2));
        return hall;
    }

    private static void Box(SceneObject hall, string name, Vector3 at, Vector3 size)
    {
        var grey = new Material("plaster") { Colour = new(0.35f, 0.3f, 0.28f, 1) };
        hall.Add(new SceneObject(name, new BoxCollider { Size = size }, new MeshView(Shapes.Box(size, grey))) { LocalPosition = at });
    }

    private static void Marker(SceneObject hall, string name, Vector3 at, float yaw, Vector3? size = null) =>
        hall.Add(new SceneObject("marker." + name) { LocalPosition = at, LocalRotation = Yaw.Turn(yaw), LocalScale = size ?? Vector3.One });
}
