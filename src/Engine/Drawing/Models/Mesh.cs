namespace LastOrders.Engine;

/// <summary>A named run of triangles in a mesh, all of one material.</summary>
/// <param name="Name">The part as the model's author called it: "face", "hair", "body".</param>
public sealed record MeshPart(string Name, int FirstIndex, int IndexCount, int Material);

/// <summary>How far each corner moves when a face takes on an expression fully. All of a mesh span the same corners.</summary>
public sealed record BlendShape(string Name, int FirstVertex, Vector3[] Moves);

/// <summary>Triangles with their materials. Shared by everything that shows them; made and read without a window.</summary>
public sealed partial class Mesh
{
    public Mesh(string name, Vertex[] vertices, int[] indices, IReadOnlyList<MeshPart> parts, IReadOnlyList<Material> materials)
    {
        (Name, Vertices, Indices, Parts, Materials) = (name, vertices, indices, parts, materials);
        Bounds = BoundsOf(vertices);
    }

    public string Name { get; }
    public Vertex[] Vertices { get; }
    public int[] Indices { get; }
    public IReadOnlyList<MeshPart> Parts { get; }
    public IReadOnlyList<Material> Materials { get; }
    public IReadOnlyList<BlendShape> BlendShapes { get; init; } = [];
    public Bounds Bounds { get; init; }

    /// <summary>Carries baked light; everything else is lit by the place's probes.</summary>
    public bool HasBakedLight { get; init; }

    private static Bounds BoundsOf(Vertex[] vertices)
    {
        if (vertices.Length == 0) return default;
        var bounds = new Bounds(vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in vertices.AsSpan()) bounds = bounds.Including(vertex.Position);
        return bounds;
    }
}
