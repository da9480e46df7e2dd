namespace LastOrders;

/// <summary>
/// What outlives a scene: where the game is, who plays, what is switched on. With whom the player plays, his settings and his progress are in the
/// other files of this class; nothing else reads or writes their keys.
/// </summary>
public static partial class GameGlobeData
{
    // Where the game is
    public static GameScene currentScene = GameScene.MainMenu;
    public static DeviceType deviceType = DeviceType.htcvive;
    public static bool isLoading;
    /// <summary>Everything has fallen into place since this one was opened: from now on a knock is a knock.</summary>
    public static bool isSettled => Time.SinceSceneLoad >= 2;
    public static bool isGameManagerReady;
    public static bool isGamePaused;
    /// <summary>Development keys and helpers work.</summary>
    public static bool debugMode;

    // The player
    /// <summary>The play area may move; fades, the loading screen, the pause and the knock-out camera hold it.</summary>
    public static bool enableMovement = true;
    public static bool inputEnable;
    public const float movementSpeed = 4.5f; // units a second
    /// <summary>Nobody walks before the height has been calibrated once.</summary>
    public static bool cameraHeightReady;
    public static bool bodyIsDisplayed;
    public static int currentPlayerCharacterID;
    /// <summary>Games lost in a row; three is remembered for good.</summary>
    public static int loseGameCount;

    // Points of the present venue
    public const float planeLevel = 0; // height of the floor
    public static SceneObject[] playerInitialPositions { get; private set; } = [];
    public static Vector3 posiceCarPosition;

    public static void setPlayerInitialPositions(SceneObject[] positions) => playerInitialPositions = positions;

    /// <summary>A guest has no number until the host has counted it, so numbers outside the venue's points take the nearest.</summary>
    public static SceneObject getPlayerInitialPosition(int playerID) =>
        playerInitialPositions[Math.Clamp(playerID, 0, playerInitialPositions.Length - 1)];

    // Patrons: how many may be awake, in the room and in the fight at once, alone and in company
    private const int limitActiveCharacterCount = 5, limitActiveCharacterCountMP = 5, limitSceneCharacterCountMP = 5;
    public const int limitFightingCharacterCount = 5;
    public static int limitSceneCharacterCount = 5;
    /// <summary>The limit holds in a night without an end, even where everybody is there from the beginning.</summary>
    public static bool canApplyEndlessModeLimit;
    public const float maxPinWeight = 1;
    public static bool CasualDialogPlaying;
    public static int currentCasualCharacterID = -1;
    public static bool useBoss;
    public static bool startFireSuppression;
    public static int fireSuppressionCount;

    static GameGlobeData() => World.Renews(typeof(GameGlobeData));

    public static int getLimitActiveCharacterCount() => isNetwork ? limitActiveCharacterCountMP : limitActiveCharacterCount;

    public static int getLimitSceneCharacterCount()
    {
        bool walkIns = GameManager.instance is { Waves.enableLQEnemiesWalkIn: true, hasSpecialEnemySpawn: false };
        if (!walkIns && !canApplyEndlessModeLimit) return 99;
        return isNetwork ? limitSceneCharacterCountMP : limitSceneCharacterCount;
    }
}
