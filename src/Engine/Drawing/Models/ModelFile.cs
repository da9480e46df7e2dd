using System.Text.Json;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace LastOrders.Engine;

/// <summary>
/// Reads model files. They are right-handed with x to the left of the game's forward axis, so everything is mirrored here,
/// once, and nowhere else. The order of a triangle's corners stays: the mirror and the other handedness cancel out.
/// </summary>
internal static class ModelFile
{
    private static readonly Matrix4x4 Mirror = Matrix4x4.CreateScale(-1, 1, 1);

    public static Model Read(string file)
    {
        string name = Path.GetFileNameWithoutExtension(file);
        try { return Read(name, ModelCheck.Read(Assets.PathOf(file))); }
        catch (Exception error)
        {
            Log.Error("Model", $"'{file}' can't be read, a crate stands in for it: {error.Message}");
            return Crate(name);
        }
    }

    /// <summary>It lies, falls and is taken like the thing for which it stands.</summary>
    public static Model Crate(string name)
    {
        var middle = Vector3.UnitY / 2;
        ModelNode Node(string part, int index) => new(part, index, null, middle, Quaternion.Identity, Vector3.One);
        return new Model(name,
        [
            new ModelNode("whole", 0, null, middle, Quaternion.Identity, Vector3.One) { Mesh = Shapes.Missing },
            Node("col.box", 1), Node("Grab Point Left", 2), Node("Grab Point Right", 3),
        ])
        { IsStandIn = true };
    }

    /// <param name="file">Has been looked through by <see cref="ModelCheck"/>.</param>
    internal static Model Read(string name, byte[] file)
    {
        var source = ModelRoot.ParseGLB(file, new ReadSettings { Validation = ValidationMode.Skip });
        var nodes = new List<ModelNode>();
        var known = new Dictionary<Node, ModelNode>();
        foreach (var top in source.DefaultScene.VisualChildren) Walk(top, null, nodes, known);

        double poses = source.LogicalAnimations.Sum(static clip => (double)clip.Duration) * Clip.Rate * known.Count;
        if (!(poses < MostPoses)) throw new InvalidDataException("its movements are too long");

        var pictures = MaterialReader.Unpack(source);
        var materials = new MaterialReader();
        foreach (var (from, node) in known)
            if (from.Mesh is not null && from.Skin is null) node.Mesh = MeshReader.Read(node.Name, [from.Mesh], materials);

        var skin = source.LogicalSkins.Count == 0 ? null : ReadSkin(name, source, known, materials);
        PackedPicture.Prepare(nodes.Select(static node => node.Mesh).Append(skin?.Mesh).OfType<Mesh>());
        GC.KeepAlive(pictures);

        return new Model(name, nodes)
        {
            Skin = skin,
            Clips = [.. source.LogicalAnimations.Select(clip => ReadClip(clip, known))],
        };
    }

    private const float Farthest = 1e5f;
    private const long MostPoses = 20_000_000;  // of single joints, in all movements of a file

    /// <summary>A place that physics and drawing can work with.</summary>
    public static Vector3 Sound(Vector3 place) =>
        Vector3.Abs(place) is { X: < Farthest, Y: < Farthest, Z: < Farthest } ? place : throw new InvalidDataException($"something lies at {place}");

    private static void Walk(Node from, ModelNode? parent, List<ModelNode> nodes, Dictionary<Node, ModelNode> known)
    {
        var pose = from.LocalTransform.GetDecomposed();
        var node = new ModelNode(from.Name ?? "", nodes.Count, parent, Sound(Flip(pose.Translation)), Flip(pose.Rotation), Sound(pose.Scale))
        {
            Notes = from.Extras,
        };
        nodes.Add(node);
        known[from] = node;
        foreach (var child in from.VisualChildren) Walk(child, node, nodes, known);
    }

    /// <summary>All meshes of the skin but the simple one become one, so that a person is drawn with one call.</summary>
    private static Skin ReadSkin(string name, ModelRoot source, Dictionary<Node, ModelNode> known, MaterialReader materials)
    {
        var skin = source.LogicalSkins[0];
        var joints = new ModelNode[skin.JointsCount];
        var rest = new Matrix4x4[joints.Length];
        for (int i = 0; i < joints.Length; i++)
        {
            var (joint, toJoint) = skin.GetJoint(i);
            joints[i] = known[joint];
            rest[i] = Mirror * toJoint * Mirror;
        }
        var meshes = known.Keys.Where(n => n.Mesh is not null && n.Skin == skin).Select(n => n.Mesh).ToLookup(m => m.Name == name + "_far");
        var far = meshes[true].FirstOrDefault();
        var whole = new Skin(joints, rest, FoldRows.AddTo(MeshReader.Read(name, [.. meshes[false]], materials), Fold.Of(joints)),
            far is null ? null : MeshReader.Read(far.Name, [far], materials));
        if (joints.Length > Limits.Bones)
        {
            Log.Warn("Model", $"'{name}' has {joints.Length} joints: those after the first {Limits.Bones} don't bend it.");
            whole.Stiffen(Limits.Bones);
        }
        return whole;
    }

    private static Clip ReadClip(Animation source, Dictionary<Node, ModelNode> known)
    {
        int frames = (int)MathF.Round(source.Duration * Clip.Rate) + 1;
        List<Quaternion[]> turns = [];
        List<ClipTrack> tracks = [];
        foreach (var (from, node) in known)
        {
            var turning = source.FindRotationChannel(from)?.GetRotationSampler()?.CreateCurveSampler(true);
            var moves = source.FindTranslationChannel(from)?.GetTranslationSampler()?.CreateCurveSampler(true);
            if (turning is null && moves is null) continue;
            tracks.Add(new ClipTrack(node, turning is null ? -1 : turns.Count,
                moves is null ? null : [.. Enumerable.Range(0, frames).Select(f => Flip(moves.GetPoint(f / (float)Clip.Rate)))]));
            if (turning is not null) turns.Add([.. Enumerable.Range(0, frames).Select(f => Flip(turning.GetPoint(f / (float)Clip.Rate)))]);
        }
        var poses = new Quaternion[frames * turns.Count];
        for (int i = 0; i < poses.Length; i++) poses[i] = turns[i % turns.Count][i / turns.Count];
        return new Clip(source.Name ?? "", source.Duration, poses, turns.Count, tracks);
    }

    public static Vector3 Flip(Vector3 v) => new(-v.X, v.Y, v.Z);
    private static Quaternion Flip(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
}

/// <summary>
/// Looks through a model file before anything is made of it. Its author may be a stranger: a node that is its own child would end the
/// process, a count of billions would take all memory, and a picture could be any file of the player's.
/// </summary>
internal static class ModelCheck
{
    private const int LargestFile = 64 << 20;           // bytes
    private const int MostNodes = 20_000, Deepest = 64;
    private const long MostCorners = 16_000_000;        // in the whole file, those of faces and their expressions included
    private const int Header = 20;
    private const uint Magic = 0x46546C67, Json = 0x4E4F534A;

    /// <summary>Reads a file that may be read.</summary>
    /// <exception cref="InvalidDataException">It may not, and why.</exception>
    public static byte[] Read(string path)
    {
        if (new FileInfo(path) is { Exists: true, Length: > LargestFile }) throw Refuse($"it is larger than {LargestFile >> 20} MB");
        byte[] file = File.ReadAllBytes(path);
        Check(file);
        return file;
    }

    public static void Check(byte[] file)
    {
        if (file.Length < Header || BitConverter.ToUInt32(file) != Magic || BitConverter.ToUInt32(file, 16) != Json) throw Refuse("it is no binary glTF file");
        uint length = BitConverter.ToUInt32(file, 12);
        if (length > file.Length - Header || BitConverter.ToUInt32(file, 8) != file.Length) throw Refuse("it is cut off");
        using var text = JsonDocument.Parse(file.AsMemory(Header, (int)length));
        var nodes = List(text.RootElement, "nodes");
        if (nodes.Length > MostNodes) throw Refuse($"it has {nodes.Length} nodes, {MostNodes} are the most");
        CheckTree(nodes, List(text.RootElement, "scenes"));
        CheckAmount(text.RootElement, nodes);
        foreach (var part in (JsonElement[])[.. List(text.RootElement, "images"), .. List(text.RootElement, "buffers")])
            if (part.TryGetProperty("uri", out var place) && place.GetString()?.StartsWith("data:", StringComparison.Ordinal) == false)
                throw Refuse($"it wants another file, '{place}': a model brings all it needs");
    }

    /// <summary>Everybody hangs on one parent at most, and nobody on himself.</summary>
    private static void CheckTree(JsonElement[] nodes, JsonElement[] scenes)
    {
        const int nobody = -1, scene = -2;
        int[] parents = new int[nodes.Length];
        Array.Fill(parents, nobody);
        for (int i = 0; i < nodes.Length; i++) Hang(List(nodes[i], "children"), i);
        if (scenes.Length > 0) Hang(List(scenes[0], "nodes"), scene);
        for (int i = 0; i < nodes.Length; i++)
        {
            int depth = 0;
            for (int at = i; at >= 0; at = parents[at])
                if (++depth > Deepest) throw Refuse($"its nodes hang more than {Deepest} deep, or in a circle");
        }

        void Hang(JsonElement[] children, int parent)
        {
            foreach (var child in children)
            {
                int at = child.GetInt32();
                if (at < 0 || at >= nodes.Length) throw Refuse($"there is no node {at}");
                if (parents[at] != nobody) throw Refuse($"node {at} hangs in two places");
                parents[at] = parent;
            }
        }
    }

    /// <summary>Few bytes can ask for much: many nodes may show one mesh, and a list without content is full of zeros.</summary>
    private static void CheckAmount(JsonElement root, JsonElement[] nodes)
    {
        long[] counts = [.. List(root, "accessors").Select(static a => a.GetProperty("count").GetInt64())];
        long[] meshes = [.. List(root, "meshes").Select(mesh => List(mesh, "primitives").Sum(part => CornersOf(part, counts)))];
        long corners = nodes.Sum(node => node.TryGetProperty("mesh", out var mesh) ? meshes[mesh.GetInt32()] : 0);
        if (corners > MostCorners || counts.Any(static c => c is < 0 or > MostCorners)) throw Refuse($"it has more than {MostCorners} corners");
    }

    private static long CornersOf(JsonElement part, long[] counts) =>
        counts[part.GetProperty("attributes").GetProperty("POSITION").GetInt32()] * (1 + List(part, "targets").Length)
        + (part.TryGetProperty("indices", out var indices) ? counts[indices.GetInt32()] : 0);

    private static JsonElement[] List(JsonElement of, string name) => of.TryGetProperty(name, out var list) ? [.. list.EnumerateArray()] : [];

    private static InvalidDataException Refuse(string why) => new(why);
}
