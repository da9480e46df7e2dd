namespace LastOrders.Bench;

/// <summary>Which blows floor somebody who only stands there, by where they land and how hard they are; from all sides alike.</summary>
internal static class Footing
{
    private const int Sides = 8;

    private static readonly string[] parts = ["head", "torso", "pelvis", "lUpperLeg", "lLowerLeg", "lFoot"];
    private static readonly int[] impulses = [50, 100, 150, 200, 250, 300, 400, 600];

    public static void Run(int rounds)
    {
        Log.Lowest = LogLevel.Error;
        Console.WriteLine($"{"of 100 down",-14}{string.Concat(impulses.Select(static size => $"{size + " N·s",9}"))}");
        foreach (string part in parts)
        {
            var shares = impulses.Select(size => Enumerable.Range(1, rounds).Average(seed => Strike(part, size, seed)));
            Console.WriteLine($"{part,-14}{string.Concat(shares.Select(static share => $"{share * 100,9:0}"))}");
        }
    }

    /// <returns>How many of eight go down, each struck from another side.</returns>
    private static double Strike(string part, float size, int seed)
    {
        using var world = new World(seed);
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(200, 2, 200) })
        {
            LocalPosition = new(0, -1, 0), Layer = Layers.Scene, Tag = "ground",
        });
        var people = FigureSteps.Gather(world, Sides);
        world.Advance(1 + seed * 0.3);
        for (int i = 0; i < Sides; i++)
        {
            var met = people[i].getBodyByName(part)!;
            var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(i * MathF.Tau / Sides));
            new Blow(met, met.Object.ToWorld(new(0, 0.5f, 0)), way * size, 10).Land();
        }
        var down = new HashSet<PracticeFigure>();
        for (int i = 0; i < 2 * World.FramesPerSecond; i++)
        {
            world.RunFrames();
            down.UnionWith(people.Where(static somebody => somebody.isFallDown));
        }
        return down.Count / (double)Sides;
    }
}
