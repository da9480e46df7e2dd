using LastOrders.Content;
using Raylib_cs;

namespace LastOrders.Bench;

/// <summary>Venues in a row with the street between them, as one player sees them in one window: what of it stays in the memory, and on the card?</summary>
internal static class Tour
{
    private const float Stay = 6; // seconds in each place
    private const double Growth = 1.1;

    /// <returns>Each venue needs as much the last time as the first.</returns>
    public static bool Run(int count)
    {
        if (!HiddenWindow.Open()) return false;
        Log.Lowest = LogLevel.Error;
        Preferences.Open(null);
        GameScene[] venues =
            [.. Venues.All.Where(static v => !v.IsClosed && v.Scene is not (GameScene.MainMenu or GameScene.DebugItems)).Select(static v => v.Scene)];
        Dictionary<GameScene, long> first = [], last = [];
        using (var renderer = new Renderer(Quality.Low))
        using (var world = new World { HasWindow = true })
        {
            SceneTable.Register();
            Scenes.Load("splash");
            Visit(world, renderer, GameScene.MainMenu);
            for (int i = 0; i < count; i++)
            {
                foreach (var scene in (GameScene[])[venues[i % venues.Length], GameScene.MainMenu])
                {
                    SceneLoader.LoadScene(scene, 0);
                    Visit(world, renderer, scene);
                    last[scene] = Memory.Used() >> 20;
                    first.TryAdd(scene, last[scene]);
                    Console.WriteLine($"{i + 1,3} {scene,-14} {last[scene],5} MB, {Environment.WorkingSet >> 20,5} in all; {renderer.Holdings}");
                }
            }
        }
        Raylib.CloseWindow();
        string[] grown = [.. first.Where(seen => last[seen.Key] > seen.Value * Growth).Select(seen => $"{seen.Key} from {seen.Value} to {last[seen.Key]} MB")];
        Console.WriteLine(grown.Length == 0 ? "Nothing piles up." : $"IT GROWS: {string.Join(", ", grown)}");
        return grown.Length == 0;
    }

    /// <summary>Looks at it when everybody is in: one picture sends all that a place shows.</summary>
    private static void Visit(World world, Renderer renderer, GameScene scene)
    {
        for (float there = 0; there < Stay;)
        {
            world.RunFrames(6);
            bool isThere = GameGlobeData.currentScene == scene && !GameGlobeData.isLoading && GameManager.instance.Exists();
            if (isThere) there += 6f / World.FramesPerSecond;
            else Thread.Sleep(1); // its files are read beside the picture
        }
        renderer.Draw(world, 320, 180);
        Raylib.EndDrawing();
    }
}
