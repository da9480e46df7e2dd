namespace LastOrders.Content;

/// <summary>Soft furniture, of nothing but weights and springs: to be kicked, sat on and fallen onto.</summary>
public static class Cushions
{
    private const float Size = 1.8f, Weight = 1.5f, Firm = 900, Calm = 18; // units, kg a corner, N/m, N·s/m

    private static readonly Material red = new("cushion") { Colour = new(0.55f, 0.02f, 0.06f, 1), Roughness = 0.6f };
    private static readonly Material blue = new("seat ball") { Colour = new(0.03f, 0.16f, 0.5f, 1), Roughness = 0.25f };

    public static SceneObject Cube(Vector3 foot)
    {
        float radius = Size * 0.3f;
        var c = Enumerable.Range(0, 8).Select(i => Part(new Vector3(i & 1, i >> 1 & 1, i >> 2) * (Size - 2 * radius) + new Vector3(radius))).ToArray();
        var cube = new SceneObject("SoftCube") { LocalPosition = foot };
        foreach (var corner in c) cube.Add(corner);
        cube.Add(new BoneCube
        {
            A = c[2], B = c[3], F = c[7], E = c[6], D = c[0], C = c[1], G = c[5], H = c[4],
            Shape = Softbody.ColliderShape.Sphere, ColliderSize = radius, RigidbodyMass = Weight, Spring = Firm, Damper = Calm,
        });
        cube.Add(new SceneObject("middle", new SoftMiddle { points = c }) { LocalPosition = new(Size / 2) });
        cube.Add(new SoftSkin(Pillow(red, Size / 2, 5), i => c[i].Position));
        return cube;
    }

    /// <summary>It begins to give way when somebody first touches it.</summary>
    public static SceneObject Ball(Vector3 foot)
    {
        float radius = Size * 0.3f, reach = Size / 2 - radius;
        var middle = new Vector3(Size / 2);
        var (root, x, x2, y, y2, z, z2) =
            (Part(middle), Part(middle.AddX(reach)), Part(middle.SubtractX(reach)), Part(middle.AddY(reach)), Part(middle.SubtractY(reach)),
            Part(middle.AddZ(reach)), Part(middle.SubtractZ(reach)));
        var ball = new SceneObject("SoftBall") { LocalPosition = foot };
        foreach (var point in (SceneObject[])[root, x, x2, y, y2, z, z2]) ball.Add(point);
        var bones = ball.Add(new BoneSphere
        {
            root = root, x = x, x2 = x2, y = y, y2 = y2, z = z, z2 = z2, ColliderSize = radius, RigidbodyMass = Weight, Spring = Firm, Damper = Calm,
        });
        ball.Add(new SceneObject("middle", new SoftMiddle { points = [root, x, x2, y, y2, z, z2], sleeper = bones }) { LocalPosition = middle });
        ball.Add(new SoftSkin(Pillow(blue, Size / 2, 2), i =>
            root.Position + ((i & 1) > 0 ? x : x2).Position - root.Position + ((i & 2) > 0 ? y : y2).Position - root.Position + ((i & 4) > 0 ? z : z2).Position
                - root.Position));
        ball.Add(new SceneObject("touch", new SphereCollider { Radius = Size / 2 + 0.1f, IsTrigger = true }, new StartsWhenTouched { bones = bones })
        {
            LocalPosition = middle,
        });
        return ball;
    }

    private static SceneObject Part(Vector3 at) => new("part") { LocalPosition = at, Layer = Layers.PropsLayer };

    /// <summary>Round seen from above; the higher the edge, the more it bulges.</summary>
    private static Mesh Pillow(Material of, float half, float edge)
    {
        const int Rings = 14;
        var outline = new (float, float)[Rings + 1];
        for (int i = 0; i <= Rings; i++)
        {
            float up = -MathF.Cos(MathF.PI * i / Rings);
            outline[i] = (half + half * up, half * MathF.Pow(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(up), edge)), 1 / edge));
        }
        var mesh = Shapes.Turned(of, 28, outline);
        return new Mesh(mesh.Name, [.. mesh.Vertices.Select(v => v with { Position = v.Position + new Vector3(half, 0, half) })], mesh.Indices, mesh.Parts,
            mesh.Materials);
    }
}
