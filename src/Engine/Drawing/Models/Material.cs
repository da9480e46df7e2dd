using System.Collections.Concurrent;
using SharpGLTF.Schema2;
using SourceMaterial = SharpGLTF.Schema2.Material;

namespace LastOrders.Engine;

/// <summary>
/// How a surface looks. Shared by all that use it; <see cref="View.OwnMaterial"/> gives one object a copy to change.
/// </summary>
public sealed class Material(string name)
{
    public string Name { get; } = name;

    /// <summary>Linear colour, multiplied with picture and vertex colours. Alpha counts on glass only.</summary>
    public Vector4 Colour { get; set; } = Vector4.One;

    /// <summary>Light of its own: lamps, neon, screens. May be above 1.</summary>
    public Vector3 Glow { get; set; }

    /// <summary>It glows in the colours of its picture: a screen.</summary>
    public bool ShinesThrough { get; set; }

    /// <summary>0 mirrors, 1 is chalk.</summary>
    public float Roughness { get; set; } = 0.8f;

    /// <summary>0 for wood, cloth and skin, 1 for metal.</summary>
    public float Metal { get; set; }

    /// <summary>Lets through what is behind it.</summary>
    public bool IsGlass { get; set; }

    public Picture? Picture { get; set; }

    public Material Copy() => (Material)MemberwiseClone();
}

/// <summary>Turns a file's materials and images into the game's, each once.</summary>
internal sealed class MaterialReader
{
    private static readonly Material Plain = new("plain");
    private readonly Dictionary<SourceMaterial, Material> known = [];

    /// <summary>Files that use the same picture each have a copy of it. It lives as long as some model shows it.</summary>
    private static readonly ConcurrentDictionary<(string Name, int Length), Lazy<WeakReference<Picture>>> Pictures = new();

    /// <summary>Pictures take longest to read: all of a file are unpacked side by side, before its materials ask for them.</summary>
    /// <returns>What keeps them alive until then.</returns>
    public static Picture?[] Unpack(ModelRoot file)
    {
        Image[] images =
            [.. file.LogicalMaterials.Select(static material => material.FindChannel("BaseColor")?.Texture?.PrimaryImage).OfType<Image>().Distinct()];
        var pictures = new Picture?[images.Length];
        Parallel.For(0, images.Length, i =>
        {
            try { pictures[i] = Read(images[i]); }
            catch (InvalidDataException) { } // its material will say so
        });
        return pictures;
    }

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
            var known = Pictures.GetOrAdd(key, key => new Lazy<WeakReference<Picture>>(() => new(PictureFile.DecodeOwn(key.Name, content.Content.Span))));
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
