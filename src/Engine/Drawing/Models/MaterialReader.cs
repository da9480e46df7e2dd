using System.Collections.Concurrent;
using SharpGLTF.Schema2;
using SourceMaterial = SharpGLTF.Schema2.Material;

namespace LastOrders.Engine;

/// <summary>Turns a file's materials and images into the game's, each once.</summary>
internal sealed class MaterialReader
{
    private static readonly Material Plain = new("plain");
    private readonly Dictionary<SourceMaterial, Material> known = [];

    /// <summary>Files that use the same picture each have a copy of it.</summary>
    private static readonly ConcurrentDictionary<(string Name, int Length), Lazy<Picture>> pictures = new();

    public Material Read(SourceMaterial? source)
    {
        if (source is null) return Plain;
        if (known.TryGetValue(source, out var done)) return done;

        var material = new Material(source.Name ?? "") { IsGlass = source.Alpha == AlphaMode.BLEND };
        if (source.FindChannel("BaseColor") is { } colour)
        {
            material.Colour = colour.Color;
            if (colour.Texture?.PrimaryImage is { } image) material.Picture = Read(image);
        }
        if (source.FindChannel("Emissive") is { } glow)
            material.Glow = new Vector3(glow.Color.X, glow.Color.Y, glow.Color.Z) * Figure(glow, "Strength", 1);
        if (source.FindChannel("MetallicRoughness") is { } finish)
        {
            material.Roughness = Figure(finish, "Roughness", 1);
            material.Metal = Figure(finish, "Metallic", 0);
        }
        return known[source] = material;
    }

    private static Picture Read(Image image)
    {
        var content = image.Content;
        return pictures.GetOrAdd((image.Name ?? "", content.Content.Length), key =>
            new Lazy<Picture>(() => PictureFile.Decode(key.Name, content.Content.Span))).Value;
    }

    private static float Figure(MaterialChannel channel, string name, float otherwise)
    {
        foreach (var parameter in channel.Parameters)
            if (parameter.Name.Contains(name)) return Convert.ToSingle(parameter.Value);
        return otherwise;
    }
}
