namespace LastOrders.Engine;

/// <summary>Simple meshes made by formula: for trying things out, and where no model is needed.</summary>
public static class Shapes
{
    /// <summary>Stands in for a model that can't be read.</summary>
    public static Mesh Missing { get; } = Box(Vector3.One, new Material("missing") { Colour = new(1, 0, 1, 1), Glow = new(0.3f, 0, 0.3f) });

    public static Mesh Box(Vector3 size, Material material)
    {
        var maker = new Maker();
        Vector3[] sides = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ];
        foreach (var normal in sides)
        {
            var across = new Vector3(normal.Y, normal.Z, normal.X);
            var up = Vector3.Cross(normal, across);
            float width = Vector3.Dot(Vector3.Abs(across), size), height = Vector3.Dot(Vector3.Abs(up), size);
            int corner = maker.Count;
            foreach (var (u, v) in ((float, float)[])[(0, 0), (1, 0), (1, 1), (0, 1)])
                maker.Add((normal + across * (2 * u - 1) + up * (2 * v - 1)) / 2 * size, normal, new Vector2(u * width, v * height) / 3);
            maker.Face(corner, corner + 2, corner + 1);
            maker.Face(corner, corner + 3, corner + 2);
        }
        return maker.Finish("box", material);
    }

    /// <summary>A turned shape around the y axis, from rings given as height and radius, bottom to top.</summary>
    public static Mesh Turned(Material material, int sides, params ReadOnlySpan<(float Height, float Radius)> rings)
    {
        var maker = new Maker();
        for (int ring = 0; ring + 1 < rings.Length; ring++)
        {
            var (low, lowRadius) = rings[ring];
            var (high, highRadius) = rings[ring + 1];
            int first = maker.Count;
            for (int side = 0; side <= sides; side++)
            {
                var outward = new Vector3(MathF.Cos(side * MathF.Tau / sides), 0, MathF.Sin(side * MathF.Tau / sides));
                var normal = Vector3.Normalize(outward * (high - low) + Vector3.UnitY * (lowRadius - highRadius) + outward * 1e-4f);
                maker.Add(outward * lowRadius + Vector3.UnitY * low, normal, new Vector2(side / (float)sides, low));
                maker.Add(outward * highRadius + Vector3.UnitY * high, normal, new Vector2(side / (float)sides, high));
            }
            for (int side = 0; side < sides; side++)
            {
                int at = first + side * 2;
                if (lowRadius > 0) maker.Face(at, at + 2, at + 1); // at a pole two corners are one
                if (highRadius > 0) maker.Face(at + 2, at + 3, at + 1);
            }
        }
        return maker.Finish("turned", material);
    }

    private sealed class Maker
    {
        private readonly List<Vertex> vertices = [];
        private readonly List<int> indices = [];

        public int Count => vertices.Count;

        public void Add(Vector3 position, Vector3 normal, Vector2 uv) => vertices.Add(new Vertex
        {
            Position = position, Normal = normal, Uv = uv, Colour = uint.MaxValue, Weights = 255,
        });

        public void Face(int a, int b, int c) => indices.AddRange([a, b, c]);

        public Mesh Finish(string name, Material material) =>
            new(name, [.. vertices], [.. indices], [new MeshPart(name, 0, indices.Count, 0)], [material]);
    }
}
