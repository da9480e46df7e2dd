namespace LastOrders;

/// <summary>The notifications that tie start-up and loading to the rest of the game.</summary>
public static class GameEventPublisher
{
    /// <summary>A venue's points and camera are in place; the level manager begins its work.</summary>
    public static event Action? LevelInitialised;

    /// <summary>The player has been through the pages of the start-up.</summary>
    public static event Action? SetupComplete;

    static GameEventPublisher() => World.Renews(typeof(GameEventPublisher));

    /// <summary>For counting who listens: a venue that was left must not.</summary>
    internal static int Listeners => (LevelInitialised?.GetInvocationList().Length ?? 0) + (SetupComplete?.GetInvocationList().Length ?? 0);

    public static void PublishLevelInitialised() => LevelInitialised?.Invoke();
    public static void PublishSetupComplete() => SetupComplete?.Invoke();
}
