using System.Text.Json;

namespace LastOrders.Engine;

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
