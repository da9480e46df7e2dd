namespace LastOrders;

/// <summary>What a venue is at. The order matters: "in a fight or later" is a comparison, and the numbers travel between peers.</summary>
public enum GameState
{
    /// <summary>The movement files of the characters are being read.</summary>
    Loading,
    MainMenu,
    MeasuringHeight,
    /// <summary>The player is outside any fight.</summary>
    OutSide,
    /// <summary>The venue waits for the fight to begin.</summary>
    Starting,
    /// <summary>Patrons walk in as long as there are any.</summary>
    Fighting,
    /// <summary>Every player is down and the countdown runs.</summary>
    PlayerKO,
    BossAnticipation,
    BossWalkin,
    BossFight,
    /// <summary>A knocked-out player got up; a breath before it goes on.</summary>
    WaitingFight,
    /// <summary>Won or lost. Only a new load leads out of it.</summary>
    GameEnd,
}

/// <summary>The venues and other places a load can lead to. The names are used as text, the numbers travel between peers.</summary>
public enum GameScene { ModernBar, SaloonBar, RooftopBar, AlleyBar, WallMart, PoliceStation, MainMenu, DebugItems, Airport, Carnival }

/// <summary>The host, and everybody who plays alone, is <see cref="server"/>.</summary>
public enum MultiPlayerRole { server, client }

/// <summary>What the game's rules and places are tuned for; how somebody holds his hands is a matter of the input device.</summary>
public enum DeviceType { htcvive, oculus, psvr, winmr, pc, quest }

public enum CustomizationItemsType { bracelet, ring, watch, bandage, tatto }

/// <summary>The notifications that tie start-up and loading to the rest of the game.</summary>
public static class GameEventPublisher
{
    /// <summary>A venue's points and camera are in place; the level manager begins its work.</summary>
    public static event Action? LevelInitialised;

    /// <summary>The player has been through the pages of the start-up.</summary>
    public static event Action? SetupComplete;

    /// <summary>The player wants to be taller or smaller.</summary>
    public static event Action? HeightChanged;

    static GameEventPublisher() => World.Renews(typeof(GameEventPublisher));

    /// <summary>For counting who listens: a venue that was left must not.</summary>
    internal static int Listeners => (LevelInitialised?.GetInvocationList().Length ?? 0) + (SetupComplete?.GetInvocationList().Length ?? 0);

    public static void PublishLevelInitialised() => LevelInitialised?.Invoke();
    public static void PublishSetupComplete() => SetupComplete?.Invoke();
    public static void PublishHeightChanged() => HeightChanged?.Invoke();
}
