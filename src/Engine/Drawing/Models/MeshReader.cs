using SharpGLTF.Schema2;
using SourceMesh = SharpGLTF.Schema2.Mesh;

namespace LastOrders.Engine;

/// <summary>Joins the meshes of a file that are drawn together into one.</summary>
internal sealed class MeshReader
{
    private readonly string name;
    private readonly List<Vertex> vertices = [];
    private readonly List<int> indices = [];
    private readonly List<MeshPart> parts = [];
    private readonly List<Material> materials = [];
    private readonly List<BlendShape> shapes = [];
    private bool baked;

    private MeshReader(string name) => this.name = name;

    public static Mesh Read(string name, IReadOnlyList<SourceMesh> sources, MaterialReader materials)
    {
        var reader = new MeshReader(name);
        foreach (var source in sources) reader.Add(source, materials);
        if (reader.materials.Count > Limits.Materials)
            Log.Warn("Model",
                $"'{name}' has {reader.materials.Count} materials: those after the first {Limits.Materials} look like the last of them. Join some, or make "
                + $"two meshes of it.");
        return new Mesh(name, [.. reader.vertices], [.. reader.indices], reader.parts, reader.materials)
        {
            BlendShapes = reader.shapes,
            HasBakedLight = reader.baked,
        };
    }

    private void Add(SourceMesh source, MaterialReader palette)
    {
        int first = vertices.Count;
        foreach (var primitive in source.Primitives)
        {
            var material = palette.Read(primitive.Material);
            int slot = materials.IndexOf(material);
            if (slot < 0)
            {
                slot = materials.Count;
                materials.Add(material);
            }
            int start = indices.Count, offset = vertices.Count;
            AddVertices(primitive, (uint)Math.Min(slot, Limits.Materials - 1));
            int corners = vertices.Count - offset;
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
            {
                if ((uint)a >= corners || (uint)b >= corners || (uint)c >= corners)
                    throw new InvalidDataException($"a triangle of '{source.Name}' has no corner");
                indices.AddRange([offset + a, offset + b, offset + c]);
            }
            parts.Add(new MeshPart(PartName(source), start, indices.Count - start, slot));
        }
        AddShapes(source, first);
    }

    private void AddVertices(MeshPrimitive primitive, uint slot)
    {
        var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var uvs = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var lightUvs = primitive.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array();
        var colours = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var bruises = primitive.GetVertexAccessor("COLOR_1")?.AsColorArray();
        var joints = primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array();
        var weights = primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array();
        baked |= lightUvs is not null;
        for (int i = 0; i < positions.Count; i++)
            vertices.Add(new Vertex
            {
                Position = ModelFile.Sound(ModelFile.Flip(positions[i])),
                Normal = normals is null ? Vector3.UnitY : ModelFile.Flip(normals[i]),
                Uv = uvs?[i] ?? default,
                LightUv = bruises is null ? lightUvs?[i] ?? default : new Vector2(bruises[i].X, bruises[i].Y),
                Colour = colours is null ? uint.MaxValue : Vertex.Pack(colours[i]),
                Joints = joints is null ? 0 : Bytes(joints[i]),
                Weights = weights is null ? 255 : Shares(weights[i]),
                Slot = slot,
            });
    }

    /// <summary>An expression spans all meshes that have it, and stays still for what lies between them.</summary>
    private void AddShapes(SourceMesh source, int first)
    {
        int count = source.Primitives.Max(p => p.MorphTargetsCount);
        var names = source.Extras?["targetNames"]?.AsArray();
        for (int index = 0; index < count; index++)
        {
            if (index == shapes.Count) shapes.Add(new BlendShape(names?[index]?.ToString() ?? "", first, []));
            var shape = shapes[index];
            var moves = new Vector3[vertices.Count - shape.FirstVertex];
            shape.Moves.CopyTo(moves, 0);
            int at = first - shape.FirstVertex;
            foreach (var primitive in source.Primitives)
            {
                if (index < primitive.MorphTargetsCount)
                    primitive.GetMorphTargetAccessors(index)["POSITION"].AsVector3Array().Select(ModelFile.Flip).ToArray().CopyTo(moves, at);
                at += primitive.GetVertexAccessor("POSITION").Count;
            }
            shapes[index] = shape with { Moves = moves };
        }
    }

    /// <summary>"Otis_hair" is the hair of Otis.</summary>
    private string PartName(SourceMesh source) =>
        source.Name is not { } full ? "" : full.StartsWith(name + "_", StringComparison.Ordinal) ? full[(name.Length + 1)..] : full;

    private static uint Bytes(Vector4 v) => (uint)v.X | (uint)v.Y << 8 | (uint)v.Z << 16 | (uint)v.W << 24;

    /// <summary>Rounded so that they make up exactly 255: otherwise the corner would shrink towards the origin.</summary>
    private static uint Shares(Vector4 v)
    {
        v *= 255 / (v.X + v.Y + v.Z + v.W);
        uint y = (uint)MathF.Round(v.Y), z = (uint)MathF.Round(v.Z), w = (uint)MathF.Round(v.W);
        return (255 - y - z - w) | y << 8 | z << 16 | w << 24;
    }
}
