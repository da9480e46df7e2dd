namespace LastOrders.Engine;

/// <summary>Objects that share a mesh and its materials: drawn together.</summary>
internal sealed class Batch(GpuMesh mesh) : IDisposable
{
    private readonly List<Run> runs = [];
    private int look = -1;

    public GpuMesh Mesh { get; } = mesh;
    public List<Run> Runs => runs;
    public List<Instance> Instances { get; } = [];
    public IReadOnlyList<Material> Materials { get; private set; } = mesh.Mesh.Materials;

    /// <summary>Those whose pictures lie on a page; in rooms that is the glass.</summary>
    public IReadOnlyList<Material> Paged { get; private set; } = [];

    public PicturePage? Page { get; set; }

    /// <summary>Where its blocks begin among the constants of the picture.</summary>
    public int Palette { get; set; }

    /// <summary>Below 0 for stiff meshes.</summary>
    public int Bones { get; set; } = -1;

    public int FirstInstance { get; set; }
    public int ShapesVersion { get; set; }

    /// <summary>Takes over what the view shows and in which materials.</summary>
    public void Follow(View? view)
    {
        int wanted = view?.LookVersion ?? 0;
        if (look == wanted) return;
        look = wanted;
        Materials = view?.Materials ?? Mesh.Mesh.Materials;
        Paged = Mesh.Mesh.HasBakedLight ? [.. Materials.Where(static m => m.IsGlass)] : Materials;
        runs.Clear();
        foreach (var part in Mesh.Mesh.Parts)
        {
            if (view?.IsHidden(part.Name) ?? false) continue;
            var run = new Run(part.FirstIndex, part.IndexCount, part.Material, Materials[part.Material].IsGlass);
            bool joins = !Mesh.Mesh.HasBakedLight && runs.Count > 0
                && runs[^1].IsGlass == run.IsGlass && runs[^1].First + runs[^1].Count == run.First;
            if (joins) runs[^1] = runs[^1] with { Count = runs[^1].Count + run.Count };
            else runs.Add(run);
        }
    }

    public void Dispose() => Mesh.Dispose();
}
