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
        catch (Exception error) when (error is IOException or ArgumentException)
        {
            Log.Error("Light", $"'{file}.probes.bin' can't be read, people are lit evenly: {error.Message}");
            return null;
        }
    }
}
