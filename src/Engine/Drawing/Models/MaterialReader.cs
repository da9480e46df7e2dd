using SharpGLTF.Schema2;
using SourceMaterial = SharpGLTF.Schema2.Material;

namespace LastOrders.Engine;

/// <summary>Turns a file's materials and images into the game's, each once.</summary>
internal sealed class MaterialReader
{
    private static readonly Material Plain = new("plain");
    private readonly Dictionary<SourceMaterial, Material> known = [];
    private readonly Dictionary<int, Picture> pictures = [];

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

    private Picture Read(Image image)
    {
        if (pictures.TryGetValue(image.LogicalIndex, out var done)) return done;
        return pictures[image.LogicalIndex] = PictureFile.Decode(image.Name ?? "", image.Content.Content.Span, image.Content.FileExtension);
    }

    private static float Figure(MaterialChannel channel, string name, float otherwise)
    {
        foreach (var parameter in channel.Parameters)
            if (parameter.Name.Contains(name)) return Convert.ToSingle(parameter.Value);
        return otherwise;
    }
}
