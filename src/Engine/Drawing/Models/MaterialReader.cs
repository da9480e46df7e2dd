using System.Collections.Concurrent;
using SharpGLTF.Schema2;
using SourceMaterial = SharpGLTF.Schema2.Material;

namespace LastOrders.Engine;

/// <summary>Turns a file's materials and images into the game's, each once.</summary>
internal sealed class MaterialReader
{
    private static readonly Material Plain = new("plain");
    private readonly Dictionary<SourceMaterial, Material> known = [];

    /// <summary>Files that use the same picture each have a copy of it. It lives as long as some model shows it.</summary>
    private static readonly ConcurrentDictionary<(string Name, int Length), Lazy<WeakReference<Picture>>> Pictures = new();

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
        {
            material.Glow = new Vector3(glow.Color.X, glow.Color.Y, glow.Color.Z) * Figure(glow, "Strength", 1);
            material.ShinesThrough = glow.Texture is not null;
        }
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
        var key = (image.Name ?? "", content.Content.Length);
        while (true)
        {
            var known = Pictures.GetOrAdd(key, key => new Lazy<WeakReference<Picture>>(() => new(PictureFile.Decode(key.Name, content.Content.Span))));
            if (known.Value.TryGetTarget(out var picture)) return picture;
            Pictures.TryRemove(KeyValuePair.Create(key, known));
        }
    }

    private static float Figure(MaterialChannel channel, string name, float otherwise)
    {
        foreach (var parameter in channel.Parameters)
            if (parameter.Name.Contains(name)) return Convert.ToSingle(parameter.Value);
        return otherwise;
    }
}
