using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastOrders.Engine;

/// <summary>Where one object of a batch stands: three rows of its matrix, and its highlight.</summary>
internal readonly record struct Instance(Vector4 Row0, Vector4 Row1, Vector4 Row2, Vector4 Highlight)
{
    public Instance(in Matrix4x4 m, Vector4 highlight) : this(
        new Vector4(m.M11, m.M21, m.M31, m.M41), new Vector4(m.M12, m.M22, m.M32, m.M42), new Vector4(m.M13, m.M23, m.M33, m.M43), highlight)
    { }
}

/// <summary>A run of indices drawn with one call.</summary>
/// <param name="Material">Of the first part; they share it in rooms, where each material has its own picture.</param>
internal readonly record struct Run(int First, int Count, int Material, bool IsGlass);

/// <summary>A mesh in the memory of the graphics card.</summary>
internal sealed unsafe class GpuMesh : IDisposable
{
    private const uint FirstOfInstance = 8;
    private readonly uint array, corners, indices;

    public GpuMesh(Mesh mesh, uint instances, Vertex[]? ownCorners = null)
    {
        World.Current.Breathe();
        var gl = Gpu.Gl;
        Mesh = mesh;
        array = gl.GenVertexArray();
        gl.BindVertexArray(array);

        corners = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, ownCorners ?? mesh.Vertices, BufferUsageARB.StaticDraw);
        DescribeCorners();

        indices = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Indices, BufferUsageARB.StaticDraw);

        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances);
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(FirstOfInstance + i);
            gl.VertexAttribDivisor(FirstOfInstance + i, 1);
        }
        gl.BindVertexArray(0);
    }

    public Mesh Mesh { get; }

    /// <summary>Replaces some corners: a face that changes its expression.</summary>
    public void Replace(int first, ReadOnlySpan<Vertex> vertices)
    {
        Gpu.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        Gpu.Gl.BufferSubData(BufferTargetARB.ArrayBuffer, first * sizeof(Vertex), vertices);
    }

    /// <param name="firstInstance">In the buffer of instances, which must be bound.</param>
    public void Bind(int firstInstance)
    {
        Gpu.Gl.BindVertexArray(array);
        for (uint i = 0; i < 4; i++)
            Gpu.Gl.VertexAttribPointer(FirstOfInstance + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Instance),
                (void*)(firstInstance * sizeof(Instance) + i * sizeof(Vector4)));
    }

    public void Draw(int first, int count, int copies)
    {
        Gpu.Calls++;
        Gpu.Triangles += count / 3 * copies;
        Gpu.Gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)), (uint)copies);
    }

    /// <summary>Several runs of indices with one call.</summary>
    /// <param name="starts">In bytes.</param>
    public void Draw(List<uint> counts, List<nint> starts)
    {
        Gpu.Calls++;
        foreach (uint count in counts) Gpu.Triangles += (int)count / 3;
        fixed (uint* sizes = CollectionsMarshal.AsSpan(counts))
        fixed (nint* places = CollectionsMarshal.AsSpan(starts))
            Gpu.Gl.MultiDrawElements(PrimitiveType.Triangles, sizes, DrawElementsType.UnsignedInt, (void**)places, (uint)counts.Count);
    }

    public void Dispose()
    {
        Gpu.Gl.DeleteVertexArray(array);
        Gpu.Gl.DeleteBuffer(corners);
        Gpu.Gl.DeleteBuffer(indices);
    }

    private static void DescribeCorners()
    {
        Describe(0, 3, VertexAttribPointerType.Float, nameof(Vertex.Position));
        Describe(1, 3, VertexAttribPointerType.Float, nameof(Vertex.Normal));
        Describe(2, 2, VertexAttribPointerType.Float, nameof(Vertex.Uv));
        Describe(3, 2, VertexAttribPointerType.Float, nameof(Vertex.LightUv));
        Describe(4, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Colour), shares: true);
        Describe(5, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Joints));
        Describe(6, 4, VertexAttribPointerType.UnsignedByte, nameof(Vertex.Weights), shares: true);
        Describe(7, 1, VertexAttribPointerType.UnsignedInt, nameof(Vertex.Slot));
    }

    private static void Describe(uint place, int count, VertexAttribPointerType kind, string field, bool shares = false)
    {
        nint offset = Marshal.OffsetOf<Vertex>(field);
        Gpu.Gl.EnableVertexAttribArray(place);
        Gpu.Gl.VertexAttribPointer(place, count, kind, shares, (uint)sizeof(Vertex), (void*)offset);
    }
}

/// <summary>Objects that share a mesh and its materials: drawn together.</summary>
internal sealed class Batch(GpuMesh mesh) : IDisposable
{
    private readonly List<Run> runs = [];
    private int look = -1;

    public GpuMesh Mesh { get; } = mesh;
    public List<Run> Runs => runs;

    /// <summary>A person's clothes: open at the hems, they have an inside, too. Nobody sees the one of his own.</summary>
    public Run? Clothes { get; private set; }

    /// <summary>He is so near that one may look into them.</summary>
    public bool IsNear { get; set; }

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
        Clothes = view is SkinView person && !Mesh.Mesh.Parts.Any(part => person.IsHidden(part.Name)) ? FindClothes() : null;
    }

    private Run? FindClothes()
    {
        var worn = Mesh.Mesh.Parts.Where(static part => part.Name == "body").ToArray(); // they lie side by side
        return worn.Length == 0 ? null : new(worn[0].FirstIndex, worn.Sum(static part => part.IndexCount), worn[0].Material, false);
    }

    public void Dispose() => Mesh.Dispose();
}
