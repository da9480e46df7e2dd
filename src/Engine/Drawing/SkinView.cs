namespace LastOrders.Engine;

/// <summary>
/// Shows a mesh bent by bones. The bones are scene objects: whoever moves them moves the picture, and things can hang on them.
/// </summary>
public sealed class SkinView : View
{
    private readonly float[] shapes;
    private Vertex[]? face;

    public SkinView(Skin skin, IReadOnlyList<SceneObject> bones)
    {
        (Skin, Bones, Mesh) = (skin, bones, skin.Mesh);
        shapes = new float[skin.Mesh.BlendShapes.Count];
    }

    public Skin Skin { get; }

    /// <summary>One for each joint of the skin.</summary>
    public IReadOnlyList<SceneObject> Bones { get; }

    public override Mesh? Mesh { get; set; }

    /// <summary>Around the hips as far as an arm can reach.</summary>
    public override Bounds Bounds
    {
        get
        {
            var hips = Bones[Math.Min(1, Bones.Count - 1)];
            var reach = new Vector3(Skin.Mesh.Bounds.Size.Length() * 0.6f * hips.Scale.Y);
            return new Bounds(hips.Position - reach, hips.Position + reach);
        }
    }

    /// <summary>0 none, 1 a black eye, 2 worse.</summary>
    public int Bruises { get; set; }

    /// <summary>It belongs to whoever looks: what is near his eyes is lit for them.</summary>
    public bool IsOwn { get; set; }

    /// <summary>How strongly the face wears each blend shape, 0 to 1.</summary>
    public ReadOnlySpan<float> Shapes => shapes;

    internal int ShapesVersion { get; private set; }

    /// <summary>What of it swings by itself.</summary>
    internal List<LooseCorners> Loose { get; } = [];

    public void SetShape(int index, float weight)
    {
        if ((uint)index >= shapes.Length || shapes[index] == weight) return;
        shapes[index] = weight;
        ShapesVersion++;
    }

    /// <summary>How far the face's expression moves one of those corners.</summary>
    internal Vector3 MoveOf(int corner)
    {
        var sum = Vector3.Zero;
        for (int shape = 0; shape < shapes.Length; shape++)
            if (shapes[shape] != 0) sum += Skin.Mesh.BlendShapes[shape].Moves[corner] * shapes[shape];
        return sum;
    }

    /// <summary>The corners that expressions move, as they stand now, and the number of the first.</summary>
    internal ReadOnlySpan<Vertex> BendFace(out int first)
    {
        var all = Skin.Mesh.BlendShapes;
        first = all[0].FirstVertex;
        face ??= new Vertex[all[0].Moves.Length];
        Skin.Mesh.Vertices.AsSpan(first, face.Length).CopyTo(face);
        for (int shape = 0; shape < shapes.Length; shape++)
        {
            if (shapes[shape] == 0 || all[shape].IsLid) continue;
            var moves = all[shape].Moves;
            for (int i = 0; i < face.Length; i++) face[i].Position += moves[i] * shapes[shape];
        }
        for (int shape = 0; shape < shapes.Length; shape++)
            if (shapes[shape] != 0 && all[shape].IsLid) Shut(face, Skin.Mesh.Vertices.AsSpan(first), all[shape].Moves, shapes[shape]);
        return face;
    }

    /// <summary>A grimace has closed the lids in part, or opened them wide: they go only the rest of their way, or they would stand out like lumps.</summary>
    private static void Shut(Span<Vertex> face, ReadOnlySpan<Vertex> rest, Vector3[] moves, float weight)
    {
        for (int i = 0; i < face.Length; i++)
        {
            if (moves[i] == default) continue;
            float gone = Vector3.Dot(face[i].Position - rest[i].Position, moves[i]) / moves[i].LengthSquared();
            face[i].Position += moves[i] * (weight * (1 - Math.Clamp(gone, -1, 1)));
        }
    }
}
