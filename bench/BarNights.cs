using System.Diagnostics;
using System.Runtime;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What a brawl costs: game and physics together, on one core, without drawing. Slow frames tell what they did.</summary>
internal static class BarNights
{
    private const double Slow = 7; // ms: half of a frame at 72 a second

    private static string said = ""; // by the game, in this frame

    public static void Run(int seconds, string venue, int fights)
    {
        Log.Lowest = LogLevel.Debug;
        Log.Writer = static (level, line) => said += level >= LogLevel.Error || line.StartsWith("[Assets]", StringComparison.Ordinal) ? $"; {line}" : "";
        var compiling = Stopwatch.StartNew();
        Precompiler.Run(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Rehearsal).Assembly,
            typeof(Jitter2.World).Assembly);
        Console.WriteLine($"compiled in {compiling.Elapsed.TotalSeconds:0.0} s");
        Preferences.Open(null);
        for (int fight = 0; fight < fights; fight++) Play(seconds, venue, seed: 7 + fight);
    }

    private static void Play(int seconds, string venue, int seed)
    {
        using var world = new World(seed);
        SceneTable.Register();
        var watch = Stopwatch.StartNew();
        StartUp.Open(SceneLoader.GetLevelName(Enum.Parse<GameScene>(venue)));
        world.Advance(0.5);
        Memory.Settle(); // until here the loading screen hides it
        Console.WriteLine($"loaded in {watch.Elapsed.TotalSeconds:0.0} s");
        Measure(world, "the first seconds", 5);
        Measure(world, "before the fight", 10);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        Measure(world, "fighting", seconds);
    }

    private static void Measure(World world, string what, int seconds)
    {
        var frames = new double[seconds * World.FramesPerSecond];
        var pauses = GC.GetTotalPauseDuration();
        long allocated = 0;
        int clean = 0;
        List<string> slow = [];
        for (int i = 0; i < frames.Length; i++)
        {
            said = "";
            var before = Doings.Now;
            world.RunFrames();
            var did = Doings.Now - before;
            frames[i] = did.Milliseconds;
            allocated += did.Bytes;
            if (did.Bytes == 0) clean++;
            if (did.Milliseconds > Slow || did.Compiled > 0 || said != "") slow.Add($"    {(double)i / World.FramesPerSecond:0.00} s: {did}{said}");
        }
        Array.Sort(frames);
        Console.WriteLine($"{what}: median {frames[frames.Length / 2]:0.00} ms a frame, 99 % below {frames[(int)(frames.Length * 0.99)]:0.0}, worst "
            + $"{frames[^1]:0.0}; "
            + $"{allocated / frames.Length} bytes a frame, none in {clean * 100.0 / frames.Length:0.0} % of them, "
            + $"{(GC.GetTotalPauseDuration() - pauses).TotalMilliseconds:0.0} ms of pauses in all");
        slow.ForEach(Console.WriteLine);
    }

    /// <summary>What may cost a frame. One that did none of it and was slow all the same was held up by the machine.</summary>
    private readonly record struct Doings(double Milliseconds, long Bytes, long Compiled, double Compiling, double Pauses, int Made)
    {
        public static Doings Now => new(CpuWatch.Milliseconds, GC.GetAllocatedBytesForCurrentThread(), JitInfo.GetCompiledMethodCount(currentThread: true),
            JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds, GC.GetTotalPauseDuration().TotalMilliseconds, EngineObject.Made);

        public static Doings operator -(Doings a, Doings b) =>
            new(a.Milliseconds - b.Milliseconds, a.Bytes - b.Bytes, a.Compiled - b.Compiled, a.Compiling - b.Compiling, a.Pauses - b.Pauses, a.Made - b.Made);

        public override string ToString() => $"{Milliseconds:0.0} ms, {Bytes / 1024.0:0.0} KB, {Made} objects and components made"
            + (Compiled > 0 ? $", {Compiled} methods compiled in {Compiling:0.0} ms" : "") + (Pauses > 0 ? $", {Pauses:0.0} ms of collections" : "");
    }
}
