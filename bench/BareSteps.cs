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
            isGood &= Keeps($"a fight in {venue}", Fight, runs, seed => Brawl(venue, seed));
        isGood &= Keeps("a still room", StillRoom, runs, static _ => Room(12, 200));
        foreach (var venue in Venues.All.Where(static venue => venue.Patrons.Length > 0)) isGood &= IsQuiet(venue.Scene);
        return isGood;
    }

    /// <summary>The best of some runs: others on the machine only make one dearer.</summary>
    private static bool Keeps(string what, double reached, int runs, Func<int, double> cost)
    {
        double best = Enumerable.Range(1, runs).Min(cost);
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
    private static double Brawl(GameScene venue, int seed)
    {
        using var night = Night.In(venue, seed);
        night.Run(4);
        var library = new LibraryAlone();
        Scenes.KeepAcrossScenes(new SceneObject("library alone", library));
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        night.RunUntil(() => night.State == GameState.Fighting, within: 60);
        var tally = new Tally();
        for (int i = 0; i < Enough && night.State == GameState.Fighting; i++) tally.Add(night.World, library);
        return tally.Print($"{venue}, fight {seed}");
    }

    /// <summary>People who stand in their clips, and things at rest, on a level of 20,000 triangles.</summary>
    private static double Room(int people, int things)
    {
        Preferences.Open(null);
        using var world = new World();
        Resources.Offer("SettingsManager", static () => new SettingsManager());
        Scenes.Register(new SceneEntry(0, "room", static _ => { }));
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
        var tally = new Tally();
        for (int i = 0; i < 6; i++) tally.Add(world, library);
        return tally.Print($"{people} people, {things} things at rest, 20,000 triangles");
    }

    private sealed class Tally
    {
        private double game, bare;
        private int seconds;

        public void Add(World world, LibraryAlone library)
        {
            double before = CpuWatch.Milliseconds;
            world.Advance(1);
            game += CpuWatch.Milliseconds - before;
            library.isStepping = true;
            world.Advance(1);
            library.isStepping = false;
            bare += library.TakeTime();
            seconds++;
        }

        public double Print(string what)
        {
            Console.WriteLine($"{what}: {game / seconds / 50:0.000} ms a step, the library alone {bare / seconds / 50:0.000}: {game / bare:0.00} times");
            return game / bare;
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
