using System.Diagnostics;

namespace LastOrders.Bench;

/// <summary>What a roomful of people costs in a physics step: at rest in their clips, and all of them struck again and again.</summary>
internal static class FigureSteps
{
    private static readonly string[] names = ["Otis", "Mia", "Gus", "Benny", "Dolores", "Axel", "Hank", "Lou"];

    public static void Run(int count, int seconds)
    {
        using var world = new World();
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(200, 2, 200) })
        {
            LocalPosition = new(0, -1, 0), Layer = Layers.Scene, Tag = "ground",
        });
        var people = Gather(world, count);
        world.Advance(1);

        Measure("standing", static () => { });
        var random = new Random(1);
        Measure("struck every two seconds", () =>
        {
            foreach (var somebody in people)
            {
                var way = Vector3.Transform(Vector3.UnitZ, Yaw.Turn(random.NextSingle() * MathF.Tau));
                var chest = somebody.getBodyByName("torso")!;
                somebody.OnReceiveDamage(new Damage(way * random.Next(80, 400), 0, Damage.DamageType.Hit, Damage.SourceType.Player,
                    Damage.SourceType.Enemy, chest.Object.ToWorld(new(0, 0.5f, 0)), Element.None, way), chest);
            }
        });

        void Measure(string what, Action strike)
        {
            long allocated = GC.GetAllocatedBytesForCurrentThread();
            var before = Process.GetCurrentProcess().TotalProcessorTime; // other work on the machine doesn't count
            for (int i = 0; i < seconds; i += 2)
            {
                strike();
                world.Advance(2);
            }
            var spent = Process.GetCurrentProcess().TotalProcessorTime - before;
            int steps = (seconds + 1) / 2 * 100;
            Console.WriteLine($"{count} people {what}: {spent.TotalMilliseconds / steps:0.00} ms a step, "
                + $"{(GC.GetAllocatedBytesForCurrentThread() - allocated) / steps} bytes a step, "
                + $"{people.Count(static p => !float.IsFinite(p.GetRootPosition().LengthSquared()))} out of their minds");
        }
    }

    internal static List<PracticeFigure> Gather(World world, int count)
    {
        var states = new SimBodyData();
        states.loadFromFile(Resources.ReadText("controllers/patron.txt"), "patron.txt");
        List<PracticeFigure> people = [];
        for (int i = 0; i < count; i++)
        {
            var somebody = Figure.Build<PracticeFigure>(names[i % names.Length]);
            somebody.Object.Root.Position = new(i % 5 * 7 - 14, 0, i / 5 * 7 - 14);
            Scenes.Add(somebody.Object.Root);
            people.Add(somebody);
        }
        world.RunFrames(2);
        foreach (var somebody in people) somebody.initCharacter(states);
        return people;
    }
}
