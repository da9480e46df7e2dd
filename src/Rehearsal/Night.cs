using LastOrders.Content;

namespace LastOrders.Rehearsals;

/// <summary>
/// The real game without a window: <c>using var night = Night.In(GameScene.ModernBar, seed: 7);</c>
/// Feed it keys or poses, let seconds pass, and look at any component. What throws inside the game makes it fail at the end.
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

    /// <summary>This night is about errors, and doesn't fail by them.</summary>
    public bool ExpectsErrors { get; set; }

    /// <summary>Starts the program and waits for the street.</summary>
    /// <param name="showPages">Stops at the first page that greets a new player.</param>
    public static Night FromTheStart(int seed = 1, bool showPages = false)
    {
        return new Night(seed).After(night =>
        {
            SetupManager.IsWanted = showPages;
            Scenes.Load("splash");
            if (!showPages) night.RunUntil(static () => GameManager.instance.Exists() && !GameGlobeData.isLoading, within: 20);
        });
    }

    /// <summary>Straight into a venue, with the player in front of its door and his height known.</summary>
    public static Night In(GameScene scene, int seed = 1)
    {
        return new Night(seed).After(night =>
        {
            StartUp.Open(SceneLoader.GetLevelName(scene));
            night.World.RunFrames(10);
        });
    }

    /// <summary>Before a <see cref="Stand"/> with the first of these things or people on it.</summary>
    public static Night InShowroom(params string[] names)
    {
        return new Night(1).After(night =>
        {
            Showroom.Open(names);
            night.RunUntil(static () => Scenes.Find<Stand>() is { Shown: not null }, within: 2);
        });
    }

    public void Run(double seconds) => World.Advance(seconds);

    /// <summary>Fails when it doesn't come true in time.</summary>
    public void RunUntil(Func<bool> isSo, double within)
    {
        for (double left = within; left > 0 && !isSo(); left -= 1.0 / World.FramesPerSecond) World.RunFrames();
        if (!isSo()) throw new TimeoutException($"Not so after {within} s.");
    }

    /// <summary>Nobody is in the way of what is tried.</summary>
    public void SendEverybodyHome()
    {
        foreach (var patron in Manager.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow();
    }

    public void Dispose()
    {
        World.Dispose();
        if (World.Errors > 0 && !ExpectsErrors) throw new InvalidOperationException($"{World.Errors} errors inside the game: the log names them.");
    }

    /// <summary>A place that can't be built takes its world with it, or no other night could begin.</summary>
    private Night After(Action<Night> beginning)
    {
        try { beginning(this); }
        catch
        {
            World.Dispose();
            throw;
        }
        return this;
    }
}
