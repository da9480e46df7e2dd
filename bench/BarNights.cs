using System.Diagnostics;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What a brawl costs: game and physics together, on one core, without drawing.</summary>
internal static class BarNights
{
    public static void Run(int seconds, string venue)
    {
        Log.Lowest = LogLevel.Error;
        var compiling = Stopwatch.StartNew();
        Precompiler.Run(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Rehearsal).Assembly, typeof(Jitter2.World).Assembly);
        Console.WriteLine($"compiled in {compiling.Elapsed.TotalSeconds:0.0} s");
        Preferences.Open(null);
        using var world = new World(7);
        SceneTable.Register();
        var watch = Stopwatch.StartNew();
        StartUp.Open(SceneLoader.GetLevelName(Enum.Parse<GameScene>(venue)));
        world.Advance(0.5);
        Memory.Settle(); // until here the loading screen hides it
        Console.WriteLine($"loaded in {watch.Elapsed.TotalSeconds:0.0} s");
        Measure("the first seconds", 5);
        Measure("before the fight", 10);
        Scenes.KeepAcrossScenes(new SceneObject("rehearsal", new Rehearsal()));
        Measure("fighting", seconds);

        void Measure(string what, int seconds)
        {
            var frames = new double[seconds * World.FramesPerSecond];
            var pauses = GC.GetTotalPauseDuration();
            long allocated = 0;
            int clean = 0;
            for (int i = 0; i < frames.Length; i++)
            {
                long bytes = GC.GetAllocatedBytesForCurrentThread();
                double before = CpuWatch.Milliseconds;
                world.RunFrames();
                frames[i] = CpuWatch.Milliseconds - before;
                bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
                allocated += bytes;
                if (bytes == 0) clean++;
            }
            Array.Sort(frames);
            Console.WriteLine($"{what}: median {frames[frames.Length / 2]:0.00} ms a frame, 99 % below {frames[(int)(frames.Length * 0.99)]:0.0}, worst {frames[^1]:0.0}; "
                + $"{allocated / frames.Length} bytes a frame, none in {clean * 100 / frames.Length} % of them, {(GC.GetTotalPauseDuration() - pauses).TotalMilliseconds:0.0} ms of pauses in all");
        }
    }
}
