using Jitter2.Collision;
using Jitter2.Dynamics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>
/// What the game adds to the physics library. Seconds of the game alone take turns with seconds in which each step is first made by
/// the library alone, on the same bodies, shapes and joints, and taken back. Only the quotient counts: it doesn't depend on the machine.
/// </summary>
internal static class BareSteps
{
    /// <summary>What the game has reached. The best of some runs varies by a tenth; what is above that is the game's own fault.</summary>
    private const double Fight = 2.0, StillRoom = 1.3, TooMuch = 1.1;

    private const int Rounds = 5;  // on a busy machine
    private const int Enough = 12; // seconds of fighting a night
    private const double Litter = 64; // bytes that a quiet frame may make on average: somebody speaks, or finds a new way
    private const double Clean = 0.98; // of them make nothing

    /// <returns>The best run of each place stays near what was reached, and quiet frames make next to nothing.</returns>
    public static bool Run(int runs, string venues)
    {
        Log.Lowest = LogLevel.Error;
        Precompiler.Run(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Jitter2.World).Assembly,
            typeof(Rehearsal).Assembly);
        bool isGood = true;
        foreach (var venue in venues.Split(',').Select(Enum.Parse<GameScene>))
            isGood &= Keeps($"a fight in {venue}", Fight, runs, (seed, tally) => Brawl(venue, seed, tally));
        isGood &= Keeps("a still room", StillRoom, runs, static (_, tally) => Room(12, 200, tally));
        foreach (var venue in Venues.All.Where(static venue => venue.Patrons.Length > 0)) isGood &= IsQuiet(venue.Scene);
        return isGood;
    }

    /// <summary>
    /// The best of some runs. Others on the machine only make one dearer: while all are, the same ones are made again, and of each frame counts the least
    /// that it ever took. New ones would only find a cheaper fight.
    /// </summary>
    private static bool Keeps(string what, double reached, int runs, Func<int, Tally, double> cost)
    {
        var tallies = Enumerable.Range(0, runs).Select(static _ => new Tally()).ToArray();
        double best = double.PositiveInfinity;
        for (int round = 0; round < Rounds && best > reached * TooMuch; round++) best = tallies.Select((tally, i) => cost(i + 1, tally)).Min();
        bool keeps = best <= reached * TooMuch;
        Console.WriteLine($"best of {what}: {best:0.00} (reached: {reached:0.0}){(keeps ? "" : "  TOO MUCH")}");
        return keeps;
    }

    /// <summary>What frames make before anybody fights brings on collections, each of which costs a frame.</summary>
    private static bool IsQuiet(GameScene venue)
    {
        const float Settled = 13; // seconds: until then people still come to their places
        const int Frames = 10 * World.FramesPerSecond;
        using var night = Night.In(venue);
        night.Run(Settled);
        long made = 0;
        int clean = 0;
        for (int i = 0; i < Frames; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            night.World.RunFrames();
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            made += bytes;
            if (bytes == 0) clean++;
        }
        bool keeps = made < Litter * Frames && clean >= Clean * Frames;
        Console.WriteLine($"quiet frames in {venue}: {(double)made / Frames:0} bytes (allowed: {Litter}), none in {clean * 100.0 / Frames:0.0} % of them "
            + $"(asked: {Clean * 100:0}){(keeps ? "" : "  TOO MUCH")}");
        return keeps;
    }

    /// <summary>A night somewhere, while somebody fights.</summary>
    private static double Brawl(GameScene venue, int seed, Tally tally)
    {
        using var night = Night.In(venue, seed);
        night.Run(4);
        var library = new LibraryAlone();
        Scenes.KeepAcrossScenes(new SceneObject("library alone", library));
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        night.RunUntil(() => night.State == GameState.Fighting, within: 60);
        for (int i = 0; i < Enough && night.State == GameState.Fighting; i++) tally.Add(i, night.World, library);
        return tally.Print($"{venue}, fight {seed}");
    }

    /// <summary>People who stand in their clips, and things at rest, on a level of 20,000 triangles.</summary>
    private static double Room(int people, int things, Tally tally)
    {
        Preferences.Open(null);
        using var world = new World();
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        Scenes.Register(new SceneEntry("room", static _ => { }));
        Scenes.Load("room");
        Scenes.Add(PhysicsSteps.Level(100, 0.6f));
        Scenes.Add(new SceneObject("floor", new BoxCollider { Size = new(200, 2, 200) })
        {
            LocalPosition = new(0, -0.9f, 0), Layer = Layers.Scene, Tag = "ground",
        });
        FigureSteps.Gather(world, people);
        PhysicsSteps.Scatter(things, new Random(1));
        var library = new LibraryAlone();
        Scenes.Add(new SceneObject("library alone", library));
        world.Advance(5);
        for (int i = 0; i < 6; i++) tally.Add(i, world, library);
        return tally.Print($"{people} people, {things} things at rest, 20,000 triangles");
    }

    private sealed class Tally
    {
        private readonly List<double> game = [], bare = []; // milliseconds of each frame

        public void Add(int second, World world, LibraryAlone library)
        {
            int first = second * World.FramesPerSecond;
            for (int i = 0; i < World.FramesPerSecond; i++)
            {
                double before = CpuWatch.Milliseconds;
                world.RunFrames();
                Keep(game, first + i, CpuWatch.Milliseconds - before);
            }
            library.isStepping = true;
            for (int i = 0; i < World.FramesPerSecond; i++)
            {
                world.RunFrames();
                Keep(bare, first + i, library.TakeTime());
            }
            library.isStepping = false;
        }

        private static void Keep(List<double> least, int frame, double time)
        {
            if (frame == least.Count) least.Add(time);
            else least[frame] = Math.Min(least[frame], time);
        }

        public double Print(string what)
        {
            double steps = game.Count * 50.0 / World.FramesPerSecond, times = game.Sum() / bare.Sum();
            Console.WriteLine($"{what}: {game.Sum() / steps:0.000} ms a step, the library alone {bare.Sum() / steps:0.000}: {times:0.00} times");
            return times;
        }
    }

    /// <summary>Makes the step that is about to come without the game's part in it, and takes it back.</summary>
    [Order(int.MaxValue)] // after all muscles
    private sealed class LibraryAlone : Component
    {
        private static readonly INarrowPhaseFilter usual = new TriangleEdgeCollisionFilter();

        public bool isStepping;
        private RigidBodyData[] kept = [];
        private double time;

        public double TakeTime()
        {
            double taken = time;
            time = 0;
            return taken;
        }

        protected override void OnBeforeSolver()
        {
            if (!isStepping) return;
            var physics = World.Current.Physics;
            physics.Settle();
            var library = physics.Simulation;
            var bodies = library.RawData.RigidBodies;
            if (kept.Length < bodies.Length) kept = new RigidBodyData[bodies.Length * 2];
            bodies.CopyTo(kept);
            int count = bodies.Length;

            var own = library.NarrowPhaseFilter;
            library.NarrowPhaseFilter = usual;
            double before = CpuWatch.Milliseconds;
            library.Step(World.StepSeconds, multiThread: false);
            time += CpuWatch.Milliseconds - before;
            library.NarrowPhaseFilter = own;
            PutBack(library.RawData.RigidBodies, kept.AsSpan(0, count));
        }

        /// <summary>The library has sorted those that fell asleep behind the others.</summary>
        private static void PutBack(Span<RigidBodyData> bodies, ReadOnlySpan<RigidBodyData> kept)
        {
            Dictionary<int, int> places = [];
            for (int i = 0; i < kept.Length; i++) places[kept[i]._index] = i;
            foreach (ref var body in bodies)
            {
                if (!places.TryGetValue(body._index, out int at)) continue;
                (body.Position, body.Orientation) = (kept[at].Position, kept[at].Orientation);
                (body.Velocity, body.AngularVelocity) = (kept[at].Velocity, kept[at].AngularVelocity);
                body.InverseInertiaWorld = kept[at].InverseInertiaWorld;
            }
        }
    }
}
