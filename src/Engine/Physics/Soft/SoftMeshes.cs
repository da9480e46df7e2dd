namespace LastOrders.Engine;

/// <summary>Meshes to make cloth of, and the small sums that go with them.</summary>
public static class SoftMeshes
{
    /// <summary>The cotangent of the angle between two ways.</summary>
    public static float CotTheda(Vector3 v, Vector3 w) => Vector3.Dot(v, w) / Vector3.Cross(v, w).Length();

    /// <param name="extent">Half its size.</param>
    public static bool IsPointInCube(Vector3 point, Vector3 extent) => Vector3.Abs(point) is var p && p.X < extent.X && p.Y < extent.Y && p.Z < extent.Z;

    /// <summary>A sheet of squares.</summary>
    /// <param name="at">Where a corner lies; told how far across and down it is, from 0 to 1.</param>
    /// <param name="colour">Of each corner, or white.</param>
    public static Mesh Sheet(Material of, int columns, int rows, Func<float, float, Vector3> at, Func<float, float, Vector4>? colour = null)
    {
        var corners = new Vertex[(columns + 1) * (rows + 1)];
        List<int> indices = [];
        for (int y = 0; y <= rows; y++)
            for (int x = 0; x <= columns; x++)
            {
                var (across, down) = (x / (float)columns, y / (float)rows);
                int a = y * (columns + 1) + x, b = a + columns + 1;
                corners[a] = new()
                {
                    Position = at(across, down), Normal = Vector3.UnitY, Uv = new(across, down), Weights = 255,
                    Colour = Vertex.Pack(colour?.Invoke(across, down) ?? Vector4.One),
                };
                if (x == columns || y == rows) continue;
                if ((x + y) % 2 == 0) indices.AddRange([a, a + 1, b, a + 1, b + 1, b]);
                else indices.AddRange([a, a + 1, b + 1, a, b + 1, b]); // diagonals take turns, or it would hang askew
            }
        return new Mesh("sheet", corners, [.. indices], [new MeshPart("sheet", 0, indices.Count, 0)], [of]);
    }

    /// <summary>Hangs down from a rail along x, in folds.</summary>
    public static Mesh Curtain(Material of, float width, float height)
    {
        const int Folds = 5, Columns = 17, Rows = 15;
        const float Fullness = 1.5f; // of cloth, for each length of rail
        float depth = width / Folds * 0.155f * MathF.Sqrt(Fullness * Fullness - 1);
        return Sheet(of, Columns, Rows, (across, down) => new((across - 0.5f) * width, -down * height, MathF.Sin(across * Folds * MathF.Tau) * depth));
    }

    /// <summary>Small flags on a string along x, which hangs through.</summary>
    public static Mesh Pennants(Material of, float length, float sag, int count, float size, params ReadOnlySpan<Vector4> colours)
    {
        List<Vertex> corners = [];
        List<int> indices = [];
        float each = length / count;
        Vertex Corner(float along, float drop, Vector4 colour) => new()
        {
            Position = new((along - 0.5f) * length, sag * 4 * along * (along - 1) - drop, 0), Normal = Vector3.UnitZ, Uv = new(along, drop), Weights = 255,
            Colour = Vertex.Pack(colour),
        };
        for (int i = 0; i < count; i++)
        {
            var colour = colours[i % colours.Length];
            float gap = 0.5f - size / each / 2, from = (i + gap) / count, to = (i + 1 - gap) / count, middle = (from + to) / 2;
            int a = corners.Count;
            corners.AddRange([Corner(from, 0, colour), Corner(middle, 0, colour), Corner(to, 0, colour), Corner((from + middle) / 2,
                size * 0.62f, colour), Corner((middle + to) / 2, size * 0.62f, colour), Corner(middle, size * 1.25f, colour)]);
            indices.AddRange([a, a + 1, a + 3, a + 1, a + 4, a + 3, a + 1, a + 2, a + 4, a + 3, a + 4, a + 5]);
        }
        for (int i = -1; i < count; i++) // the string between them
        {
            float gap = 0.5f - size / each / 2, from = i < 0 ? 0 : (i + 1 - gap) / count, to = i + 1 == count ? 1 : (i + 1 + gap) / count;
            int a = corners.Count;
            corners.AddRange([Corner(from, 0, colours[0]), Corner(to, 0, colours[0]), Corner((from + to) / 2, 0.05f, colours[0])]);
            indices.AddRange([a, a + 1, a + 2]);
        }
        return new Mesh("pennants", [.. corners], [.. indices], [new MeshPart("pennants", 0, indices.Count, 0)], [of]);
    }
}
