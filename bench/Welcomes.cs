using System.Diagnostics;
using System.Runtime.InteropServices;
using LastOrders.Content;

namespace LastOrders.Bench;

/// <summary>What a host who stands still notices of somebody who joins him: the longest frames, in a program as warm as a player's.</summary>
internal static partial class Welcomes
{
    private const double Longest = 10; // milliseconds
    private const int Quiet = 8, Shown = 10; // seconds before he comes; frames that are told

    public static bool Run(int visits)
    {
        Precompiler.Run(typeof(World).Assembly, typeof(GameManager).Assembly, typeof(StartUp).Assembly, typeof(Jitter2.World).Assembly);
        Preferences.Open(null);
        using var world = new World(1) { HasWindow = true };
        SceneTable.Register();
        Conduit.Open = Lobby.Lines(0);
        StartUp.Meet(MultiplayerManager.StartMultiplayer, GameScene.ModernBar);
        Frames(world, 12); // the place is read beside the picture
        var usual = Frames(world, Quiet);
        Console.WriteLine($"alone: median {usual.Order().ElementAt(usual.Count / 2):F1} ms, longest {usual.Max():F1}");
        bool isSmooth = true;
        for (int i = 0; i < visits; i++)
        {
            using var patron =
                Process.Start(Environment.ProcessPath!,
                    [typeof(Welcomes).Assembly.Location, "visit", $"127.0.0.1:{((UdpLine)Session.Current!.Line!).Port}", "25"]);
            var frames = Frames(world, 24);
            var longest = frames.Index().OrderByDescending(static f => f.Item).Take(Shown);
            Console.WriteLine($"visit {i}: {string.Join(", ", longest.Select(static f => $"{f.Item:F1} at {f.Index / 72f:F1}"))}");
            isSmooth &= frames.Max() <= Longest;
            patron.WaitForExit();
            Frames(world, 2);
        }
        return isSmooth;
    }

    private static List<double> Frames(World world, int seconds)
    {
        var frames = new List<double>();
        var clock = Stopwatch.StartNew();
        for (int i = 0; i < seconds * World.FramesPerSecond; i++)
        {
            while (clock.Elapsed.TotalSeconds * World.FramesPerSecond < i) Thread.Sleep(1);
            double before = Worked();
            world.RunFrames(1);
            frames.Add(Worked() - before);
        }
        return frames;
    }

    /// <summary>Milliseconds that this thread has had: others may need the machine, too.</summary>
    private static unsafe double Worked()
    {
        const int OwnThread = 3;
        long* time = stackalloc long[2]; // seconds, nanoseconds
        return OperatingSystem.IsLinux() && Clock(OwnThread, time) == 0 ? time[0] * 1e3 + time[1] / 1e6 : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static unsafe partial int Clock(int which, long* time);
}
