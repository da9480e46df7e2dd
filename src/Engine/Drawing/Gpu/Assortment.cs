namespace LastOrders.Engine;

/// <summary>
/// Things of many kinds that are drawn with one call while they are far away, in few triangles. Each hangs on a bone of its own,
/// so they may move, and come and go one by one.
/// </summary>
internal sealed class Assortment : IDisposable
{
    private readonly List<(Run[] Solid, Run[] Glass)> things = [];
    private readonly List<(int Thing, Matrix4x4 Pose)> shown = [];
    private readonly List<uint> counts = [], glassCounts = [];
    private readonly List<nint> starts = [], glassStarts = [];
    private int poses; // where they begin among the constants of the picture

    /// <param name="views">As many as <see cref="Fitting"/> says.</param>
    public Assortment(ReadOnlySpan<MeshView> views, uint instances)
    {
        var corners = new List<Vertex>();
        var indices = new List<int>();
        var materials = new List<Material>();
        var slots = new Dictionary<Material, uint>();
        foreach (var view in views)
        {
            var mesh = Thinned.Of(view.Mesh!);
            int first = corners.Count, start = indices.Count;
            foreach (var material in mesh.Materials)
                if (slots.TryAdd(material, (uint)materials.Count)) materials.Add(material);
            foreach (var corner in mesh.Vertices)
                corners.Add(corner with { Joints = (uint)things.Count, Slot = slots[mesh.Materials[(int)corner.Slot]] });
            foreach (int index in mesh.Indices) indices.Add(first + index);
            var runs = mesh.Parts.Where(static part => part.IndexCount > 0)
                .Select(part => new Run(start + part.FirstIndex, part.IndexCount, 0, mesh.Materials[part.Material].IsGlass))
                .ToLookup(static run => run.IsGlass);
            things.Add(([.. runs[false]], [.. runs[true]]));
        }
        Batch = new Batch(new GpuMesh(new Mesh("assortment", [.. corners], [.. indices], [], materials), instances));
        Batch.Follow(null);
    }

    public Batch Batch { get; }

    /// <summary>Those that still exist.</summary>
    public int Living { get; set; }

    public bool IsSeen => shown.Count > 0;

    /// <summary>How many of these, from the first, one call has room for.</summary>
    public static int Fitting(ReadOnlySpan<MeshView> views)
    {
        var materials = new HashSet<Material>();
        var pictures = new HashSet<Picture>();
        for (int i = 0; i < views.Length; i++)
        {
            foreach (var material in views[i].Mesh!.Materials)
            {
                materials.Add(material);
                if (material.Picture is { } picture) pictures.Add(picture);
            }
            if (i == Limits.Together || materials.Count > Limits.Together || pictures.Count > PicturePage.Layers) return i;
        }
        return views.Length;
    }

    public void Clear()
    {
        shown.Clear();
        counts.Clear();
        starts.Clear();
        glassCounts.Clear();
        glassStarts.Clear();
    }

    public void Show(int thing, in Matrix4x4 pose)
    {
        shown.Add((thing, pose));
        Add(things[thing].Solid, counts, starts);
        Add(things[thing].Glass, glassCounts, glassStarts);
    }

    public void WritePoses(ConstantStream constants)
    {
        var rows = constants.Take<Vector4>(things.Count * 3, out int offset);
        foreach (var (thing, m) in shown)
        {
            rows[thing * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            rows[thing * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            rows[thing * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
        poses = offset;
    }

    public void Draw(Scenery scenery, ConstantStream constants, bool isGlass)
    {
        var (sizes, places) = isGlass ? (glassCounts, glassStarts) : (counts, starts);
        if (sizes.Count == 0) return;
        scenery.Bind(Batch, constants);
        constants.Bind(2, poses, Limits.Together * 48);
        Batch.Mesh.Draw(sizes, places);
    }

    public void Dispose() => Batch.Dispose();

    /// <summary>What lies side by side is one.</summary>
    private static void Add(Run[] runs, List<uint> counts, List<nint> starts)
    {
        foreach (var run in runs)
        {
            nint start = run.First * sizeof(int);
            if (counts.Count > 0 && starts[^1] + (nint)counts[^1] * sizeof(int) == start) counts[^1] += (uint)run.Count;
            else
            {
                counts.Add((uint)run.Count);
                starts.Add(start);
            }
        }
    }
}
