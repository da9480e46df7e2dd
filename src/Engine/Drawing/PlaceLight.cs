using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace LastOrders.Engine;

/// <summary>The baked light of a place: a map for its walls, probes for everything that moves, and its haze.</summary>
public sealed class PlaceLight : Component
{
    /// <summary>Below the asset folder, without an ending: "places/SP_ModernBar". Empty gives an even light.</summary>
    public string file = "";

    /// <summary>Colour of the distance, and how much of it a unit of air adds.</summary>
    public Vector3 fog = new(0.016f, 0.010f, 0.009f);

    public float fogDensity = 0.012f;
    public float exposure = 1;

    /// <summary>Lamps that can be switched; four at most.</summary>
    public LampGroup[] groups = [];

    internal Picture? Map { get; private set; }
    internal Picture? Layers { get; private set; }
    internal Probes? Probes { get; private set; }

    /// <summary>Reads the pictures of a place's light beforehand, on any thread.</summary>
    public static void Preload(string file)
    {
        PictureFile.Load(file + ".light.jpg");
        if (File.Exists(Assets.PathOf(file + ".layers.png"))) PictureFile.Load(file + ".layers.png");
    }

    protected override void OnEnabled()
    {
        if (file != "" && World.Current.HasWindow) Read();
        World.Current.Views.Light = this;
    }

    protected override void OnDisabled()
    {
        if (World.Current.Views.Light == this) World.Current.Views.Light = null;
    }

    private void Read()
    {
        Map = PictureFile.Load(file + ".light.jpg");
        if (groups.Length > 0) Layers = PictureFile.Load(file + ".layers.png");
        Probes = ReadProbes(file);
        foreach (var group in groups) group.Probes = ReadProbes($"{file}.{group.Name}");
    }

    private static Probes? ReadProbes(string file)
    {
        try { return Probes.Read(File.ReadAllBytes(Assets.PathOf(file + ".probes.bin"))); }
        catch (Exception error) // whatever is in that file
        {
            Log.Error("Light", $"'{file}.probes.bin' can't be read, people are lit evenly: {error.Message}");
            return null;
        }
    }
}

/// <summary>Lamps of a place that are switched and dimmed together. What they light was baked for each group by itself.</summary>
public sealed class LampGroup(string name, Vector3 colour)
{
    public string Name { get; } = name;

    /// <summary>Of their light; linear.</summary>
    public Vector3 Colour { get; } = colour;

    /// <summary>0 is out, 1 as it was baked.</summary>
    public float Level { get; set; } = 1;

    internal Probes? Probes { get; set; }
}

/// <summary>
/// Light in the open air of a place, measured at the points of a grid: how much arrives on a surface that faces each of six ways.
/// </summary>
/// <param name="Colours">Three figures each, ordered by face (+x, −x, +y, −y, +z, −z), then z, y, x.</param>
internal sealed record Probes(int X, int Y, int Z, Vector3 Start, Vector3 Step, Half[] Colours)
{
    private static readonly float[] Soft =
        [0.5f, 0.47f, 0.44f, 0.5f, 0.47f, 0.44f, 0.8f, 0.76f, 0.7f, 0.3f, 0.26f, 0.24f, 0.55f, 0.52f, 0.5f, 0.45f, 0.42f, 0.4f];

    public static Probes Even { get; } = new(1, 1, 1, Vector3.Zero, Vector3.One, [.. Soft.Select(c => (Half)c)]);

    private const int Together = 16;                // figures
    private const float Most = 65504;               // that half a figure holds
    private const int Exponents = 112 << 23;        // by which those of whole and half figures differ

    private float[]? whole;

    /// <summary>The same grid with groups of lamps burning besides those that always do. Some flicker in every picture.</summary>
    /// <param name="instead">What came out last time, and isn't needed any more.</param>
    public Probes With(ReadOnlySpan<LampGroup> groups, Probes? instead)
    {
        var start = Whole();
        var sum = instead?.Colours.Length == start.Length ? instead.Colours : new Half[start.Length];
        for (int i = 0; i < start.Length; i += Together)
        {
            var (low, high) = (Vector256.Create(start, i), Vector256.Create(start, i + Together / 2));
            foreach (var group in groups)
            {
                if (group is not { Level: > 0, Probes: { } own } || own.Whole() is not { } lit || lit.Length != start.Length) continue;
                low += Vector256.Create(lit, i) * group.Level;
                high += Vector256.Create(lit, i + Together / 2) * group.Level;
            }
            Vector256.Narrow(Halved(low), Halved(high)).CopyTo(MemoryMarshal.Cast<Half, ushort>(sum.AsSpan(i)));
        }
        return new Probes(X, Y, Z, Start, Step, sum);
    }

    /// <summary>The bits of half a figure; light is never below 0.</summary>
    private static Vector256<uint> Halved(Vector256<float> light)
    {
        var bits = Vector256.Min(light, Vector256.Create(Most)).AsInt32() - Vector256.Create(Exponents);
        return (Vector256.Max(bits, Vector256<int>.Zero) + Vector256.Create(1 << 12) >>> 13).AsUInt32();
    }

    /// <summary>With room for a last full step.</summary>
    private float[] Whole()
    {
        if (whole is not null) return whole;
        whole = new float[(Colours.Length + Together - 1) / Together * Together];
        Helpers.MapArray(Colours, whole, static colour => (float)colour);
        return whole;
    }

    public static Probes Read(ReadOnlySpan<byte> file)
    {
        var count = MemoryMarshal.Cast<byte, int>(file[..12]);
        var place = MemoryMarshal.Cast<byte, float>(file[12..36]);
        var colours = MemoryMarshal.Cast<byte, Half>(file[36..]);
        if (count[0] <= 0 || count[1] <= 0 || count[2] <= 0 || (Int128)count[0] * count[1] * count[2] * 18 != colours.Length)
            throw new InvalidDataException("it is cut off");
        return new Probes(count[0], count[1], count[2], new Vector3(place[..3]), new Vector3(place[3..]), colours.ToArray());
    }

    /// <summary>Light on a small thing that faces this way, from the nearest point.</summary>
    public Vector3 At(Vector3 place, Vector3 normal)
    {
        var cell = (place - Start) / Step;
        int x = Near(cell.X, X), y = Near(cell.Y, Y), z = Near(cell.Z, Z);
        var share = normal * normal;
        return share.X * Face(normal.X > 0 ? 0 : 1, x, y, z) + share.Y * Face(normal.Y > 0 ? 2 : 3, x, y, z)
            + share.Z * Face(normal.Z > 0 ? 4 : 5, x, y, z);
    }

    /// <summary>Light on the room itself. The probe nearest to a wall may be within it, and dark: one before it counts.</summary>
    public Vector3 On(Vector3 surface, Vector3 normal)
    {
        var step = normal * Vector3.Dot(Vector3.Abs(normal), Step);
        Vector3 near = At(surface + step / 2, normal), far = At(surface + step, normal);
        return near.LengthSquared() > far.LengthSquared() ? near : far;
    }

    private static int Near(float cell, int count) => Math.Clamp((int)MathF.Round(cell), 0, count - 1);

    private Vector3 Face(int face, int x, int y, int z)
    {
        int at = (((face * Z + z) * Y + y) * X + x) * 3;
        return new Vector3((float)Colours[at], (float)Colours[at + 1], (float)Colours[at + 2]);
    }
}
