using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>
/// The real game without a window: <c>using var night = Night.In(GameScene.ModernBar, seed: 7);</c>
/// Feed it keys or poses, let seconds pass, and look at any component.
/// </summary>
public sealed class Night : IDisposable
{
    private Night(int seed)
    {
        Preferences.Open(null);
        World = new World(seed);
        SceneTable.Register();
    }

    public World World { get; }
    public GameManager Manager => GameManager.instance.OrNull() ?? throw new InvalidOperationException("No place is being played.");
    public GameState State => Manager.GameState;

    /// <summary>Starts the program and waits for the street.</summary>
    /// <param name="showPages">Stops at the first page that greets a new player.</param>
    public static Night FromTheStart(int seed = 1, bool showPages = false)
    {
        var night = new Night(seed);
        StartUp.ShowPages = showPages;
        Scenes.Load("splash");
        if (showPages) return night;
        night.RunUntil(static () => GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 20);
        return night;
    }

    /// <summary>Straight into a venue, with the player in front of its door and his height known.</summary>
    public static Night In(GameScene scene, int seed = 1)
    {
        var night = new Night(seed);
        StartUp.Open(SceneLoader.GetLevelName(scene));
        night.World.RunFrames(10);
        return night;
    }

    public void Run(double seconds) => World.Advance(seconds);

    /// <summary>Fails when it doesn't come true in time.</summary>
    public void RunUntil(Func<bool> isSo, double within)
    {
        for (double left = within; left > 0 && !isSo(); left -= 1.0 / World.FramesPerSecond) World.RunFrames();
        if (!isSo()) throw new TimeoutException($"Not so after {within} s.");
    }

    public void Dispose() => World.Dispose();
}
