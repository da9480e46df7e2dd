using System.Diagnostics;
using LastOrders.Content;
using Raylib_cs;

namespace LastOrders.Bench;

/// <summary>What each place costs when it is full of people, seen from its middle and from its door all the way round.</summary>
internal static class Budgets
{
    private const int MostDraws = 150, MostTriangles = 300_000, MostMirrored = 110_000;
    private const double MostMegabytes = 20, SlowestLoad = 1.5; // the second against the first bar's
    private const int Visits = 3;                               // the quickest counts
    private const float Arrive = 25;                            // seconds for those who come by themselves

    /// <returns>Every place keeps within its limits. A slow load is only named: on a busy machine it says little.</returns>
    public static bool Run(string? only)
    {
        if (!HiddenWindow.Open()) return false;
        Log.Lowest = LogLevel.Error;
        Preferences.Open(null);
        var venues = Venues.All.Where(v => v.Patrons.Length > 0 && (only is null || v.Scene is GameScene.ModernBar || v.Scene.ToString() == only)).ToArray();
        var loading = venues.ToDictionary(static v => v, static _ => double.MaxValue);
        bool isGood = true;
        using (var renderer = new Renderer(Quality.High))
        using (var world = new World { HasWindow = true })
        {
            SceneTable.Register();
            Scenes.Load("splash");
            Open(world, GameScene.MainMenu);
            for (int visit = 0; visit < Visits; visit++)
                foreach (var venue in venues)
                {
                    loading[venue] = Math.Min(loading[venue], Open(world, venue.Scene));
                    if (visit < Visits - 1) continue;
                    var (draws, triangles, mirrored) = LookRound(world, renderer);
                    double size = Megabytes(venue), wait = loading[venue] / loading[venues.First(static v => v.Scene == GameScene.ModernBar)];
                    bool keeps = draws <= MostDraws && triangles <= MostTriangles && mirrored <= MostMirrored && size <= MostMegabytes;
                    isGood &= keeps;
                    Console.WriteLine($"{venue.Scene,-14} {draws,4} draws {triangles,8} triangles, {mirrored,6} in mirrors {size,5:F1} MB  "
                        + $"loads in {loading[venue]:F2} s, {wait:F2} times the first bar{(wait > SlowestLoad ? "  SLOW" : "")}{(keeps ? "" : "  TOO MUCH")}");
                }
        }
        Raylib.CloseWindow();
        return isGood;
    }

    /// <returns>Seconds of the processor, which others on the machine don't lengthen.</returns>
    private static double Open(World world, GameScene scene)
    {
        var before = Process.GetCurrentProcess().TotalProcessorTime;
        SceneLoader.LoadScene(scene, 0);
        while (GameGlobeData.currentScene != scene || GameGlobeData.isLoading || !GameManager.instance.Exists())
        {
            world.RunFrames(1);
            Thread.Sleep(1); // its files are read beside the picture
        }
        return (Process.GetCurrentProcess().TotalProcessorTime - before).TotalSeconds;
    }

    private static (int Draws, int Triangles, int Mirrored) LookRound(World world, Renderer renderer)
    {
        var night = GameManager.instance!;

        world.RunFrames((int)(Arrive * World.FramesPerSecond));
        var (draws, triangles, mirrored) = (0, 0, 0);
        foreach (var eye in (Vector3[])[night.boundFightArea!.Position, CameraRigs.cameraTransform!.Position])
            for (int yaw = 0; yaw < 360; yaw += 30)
            {
                FreeCamera.Place(eye with { Y = 5.3f }, yaw, 4);
                world.RunFrames(1);
                renderer.Draw(world, 320, 180);
                Raylib.EndDrawing();
                (draws, triangles) = (Math.Max(draws, renderer.DrawCalls), Math.Max(triangles, renderer.Triangles));
                mirrored = Math.Max(mirrored, renderer.MirroredTriangles);
            }
        FreeCamera.Leave();
        return (draws, triangles, mirrored);
    }

    /// <summary>The place, its light and its people.</summary>
    private static double Megabytes(Venues.Entry venue)
    {
        var files = Directory.GetFiles(Path.Combine(Assets.Folder, "places"), $"*{venue.Scene}.*")
            .Concat(venue.Patrons.Select(static patron => patron.Name).Distinct()
            .Select(static patron => Path.Combine(Assets.Folder, "cast", patron + ".glb")));
        return files.Where(File.Exists).Sum(static file => new FileInfo(file).Length) / 1048576.0;
    }
}
