using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>A photographer's corner in which one thing or one person stands alone: <c>./play --show Pint Gus</c>.</summary>
public sealed class Showroom : Venue
{
    private readonly string[] names;

    private Showroom(string[] names) => this.names = names;

    public override string Name => "Showroom";
    public override GameScene Scene => GameScene.DebugItems;

    /// <param name="names">Things of the catalogue, whole shelves of it, or people.</param>
    public static void Open(params string[] names)
    {
        Scenes.Register(new SceneEntry("Showroom", scene => new Showroom(Exhibit.AllOf(names)).Build(scene)));
        StartUp.Open("Showroom");
    }

    /// <summary>The first of these names that nothing and nobody has.</summary>
    public static string? Lacks(params string[] names) => Exhibit.AllOf(names).FirstOrDefault(static name => !Exhibit.Has(name));

    /// <summary>A picture of each, so many frames after it has come. The first waits until it is light.</summary>
    public static Script Film(string[] names, string folder, int frames)
    {
        double each = Math.Max(frames, 6) / 60.0;
        return Script.Read("--show",
        [
            "2 still", "2 bare", .. Exhibit.AllOf(names)
                .SelectMany(name => (string[])[$"+0.05 show {name}", FormattableString.Invariant($"+{each} shot {folder}/{name}.png")]),
        ]);
    }

    protected override void Shine(PlaceLight light) => light.fogDensity = 0;

    protected override void Furnish(Markers room)
    {
        base.Furnish(room);
        Manager.actionDataFiles = [.. Manager.actionDataFiles, "controllers/boss.txt"]; // for who has states of his own
        Add(new SceneObject("Stand", new Stand(room.One("stand"), names)));
    }
}
