namespace LastOrders.Content;

/// <summary>
/// Every place that is played. Scenes, levels and what is read ahead follow from this list: a new place is a class, a model and a line here.
/// </summary>
public static class Venues
{
    /// <summary>One a line, new ones at the end.</summary>
    public static readonly Entry[] All =
    [
        new(static () => new MainMenu()),
        new(static () => new ItemTest()),
        new(static () => new ModernBar()),
        new(static () => new SaloonBar()),
        new(static () => new RooftopBar()),
        new(static () => new AlleyBar()),
        new(static () => new WallMart()),
        new(static () => new PoliceStation()),
        new(static () => new Airport()),
        new(static () => new Carnival()),
    ];

    /// <summary>By the name of its scene.</summary>
    public static Entry? Find(string? name) => Array.Find(All, venue => venue.Name == name);

    /// <param name="make">A new one for each visit.</param>
    public sealed class Entry(Func<Venue> make)
    {
        private readonly Venue sample = make(); // never built, only asked

        /// <summary>No door leads there yet: it is opened with --scene.</summary>
        public bool IsClosed { get; init; }

        public GameScene Scene => sample.Scene;
        public string Name => sample.Name;
        public int Number => sample.Number;
        public int[] Arrivals => sample.Arrivals;
        public bool CountsForTheEnd => !IsClosed && sample.CountsForTheEnd;
        public Patron[] Patrons => sample.Patrons;
        public IEnumerable<string> Models => [.. sample.Models, .. sample.Extras.Select(static extra => $"cast/{extra.Who.Name}.glb")];

        public void Build(Scene scene) => make().Build(scene);
    }
}
