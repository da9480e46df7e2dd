namespace LastOrders.Content;

/// <summary>
/// What one walks on, and how steps sound there. The colliders of a place name their floors: col.mesh.ground.tiles. Where its author had no word
/// for it, or another one, the place says what it is.
/// </summary>
internal sealed record Floor(Surface Surface, AudioClip[] Steps)
{
    private const int Takes = 5;

    public static readonly Floor
        Boards = new(new("boards"), Sounds.Steps),
        Tiles = new(new("tiles"), Walked("Tiles", OnTiles)),
        Asphalt = new(new("asphalt"), Walked("Asphalt", OnAsphalt)),
        Straw = new(new("straw"), Walked("Straw", OnStraw)),
        Metal = new(new("sheet metal"), Walked("SheetMetal", OnMetal)),
        Carpet = new(new("carpet"), Walked("Carpet", OnCarpet));

    /// <summary>By the words in the colliders' names.</summary>
    public static readonly (string Word, Floor Floor)[] Named =
    [
        ("boards", Boards),
        ("tiles", Tiles),
        ("street", Asphalt),
        ("metal", Metal),
        ("carpet", Carpet),
    ];

    private static readonly Dictionary<Surface, AudioClip[]> steps =
        new Floor[] { Boards, Tiles, Asphalt, Straw, Metal, Carpet }.ToDictionary(static floor => floor.Surface, static floor => floor.Steps);

    public static AudioClip[] StepsOn(Surface surface) => steps.GetValueOrDefault(surface, Boards.Steps);

    private static AudioClip[] Walked(string name, Func<int, float[]> make) => Sounds.Takes("StepOn" + name, Takes, 0.4f, make);

    /// <summary>Heel and toe: when, and how hard.</summary>
    private static (double At, double Level)[] Foot(Sketch s) => [(0, 1), (s.Noise.Range(0.055, 0.085), 0.5)];

    /// <summary>A hard click, and nothing hollow below it.</summary>
    private static float[] OnTiles(int take)
    {
        var s = new Sketch(0.3, take);
        foreach (var (at, level) in Foot(s))
            s.Burst(at, 1900, 0.9, 0.0004, 0.022, level).Strike(at, [1240, 2180, 3460], 0.028, 0.22 * level, 0.06)
                .Burst(at, 260, 0.8, 0.001, 0.03, 0.3 * level);
        return s.InRoom(0.4, 0.16, 0.1).Faded().Loud(-26).Samples;
    }

    /// <summary>A dull thud with grit under it.</summary>
    private static float[] OnAsphalt(int take)
    {
        var s = new Sketch(0.4, take);
        foreach (var (at, level) in Foot(s)) s.Burst(at, 240, 0.7, 0.0015, 0.05, level).Burst(at, 1100, 0.6, 0.001, 0.02, 0.35 * level);
        for (int i = 0; i < 9; i++) s.Burst(s.Noise.Range(0.005, 0.13), s.Noise.Range(3600, 6800), 1.6, 0.0005, 0.012, s.Noise.Range(0.08, 0.3));
        return s.Faded().Loud(-27).Samples;
    }

    /// <summary>Stalks that bend and break, and hardly a foot.</summary>
    private static float[] OnStraw(int take)
    {
        var s = new Sketch(0.4, take);
        s.Burst(0, 190, 0.7, 0.004, 0.06, 0.5).Burst(0, 3200, 0.5, 0.03, 0.16, 0.4);
        for (int i = 0; i < 22; i++) s.Burst(s.Noise.Range(0, 0.24), s.Noise.Range(2200, 7500), 2.5, 0.0003, 0.009, s.Noise.Range(0.15, 0.6));
        return s.Faded(0.002, 0.03).Loud(-28).Samples;
    }

    /// <summary>It rings.</summary>
    private static float[] OnMetal(int take)
    {
        var s = new Sketch(0.4, take);
        foreach (var (at, level) in Foot(s)) s.Strike(at, [196, 415, 730, 1180, 1890], 0.3, 0.24 * level, 0.05).Burst(at, 900, 0.8, 0.0006, 0.03, 0.7 * level);
        return s.Faded(0.0005, 0.04).Loud(-25).Samples;
    }

    private static float[] OnCarpet(int take)
    {
        var s = new Sketch(0.3, take);
        foreach (var (at, level) in Foot(s)) s.Burst(at, 150, 0.8, 0.004, 0.07, level).Burst(at, 900, 0.5, 0.006, 0.04, 0.07 * level);
        return s.Faded(0.002, 0.02).Loud(-30).Samples;
    }
}
