using LastOrders.Online;

namespace LastOrders;

/// <summary>
/// What outlives a scene: where the game is, who plays, what is switched on. Settings and progress are in the other files of
/// this class; nothing else reads or writes their keys.
/// </summary>
public static partial class GameGlobeData
{
    public enum DisconnectionState { none, error, intentional }

    public delegate void OnNetworkChanged(bool isNetwork);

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
    public static float movementSpeed = 4.5f; // units a second
    /// <summary>Nobody walks before the height has been calibrated once.</summary>
    public static bool cameraHeightReady;
    public static bool bodyIsDisplayed;
    public static int currentPlayerCharacterID;
    /// <summary>Games lost in a row; three is remembered for good.</summary>
    public static int loseGameCount;

    // Points of the present venue
    public static float planeLevel; // height of the floor
    public static SceneObject[] playerInitialPositions = [];
    public static Vector3 posiceCarPosition;

    // Patrons
    public static int limitActiveCharacterCount = 5;
    public static int limitSceneCharacterCount = 5;
    public static int limitFightingCharacterCount = 5;
    public static int limitActiveCharacterCountMP = 5;
    public static int limitSceneCharacterCountMP = 5;
    public static bool canApplyEndlessModeLimit;
    public static float maxPinWeight = 1;
    public static bool CasualDialogPlaying;
    public static int currentCasualCharacterID = -1;
    public static bool useBoss;
    public static bool startFireSuppression;
    public static int fireSuppressionCount;

    // Playing together
    public static bool isNetwork;
    public static OnNetworkChanged? onNetworkChanged;
    public static MultiPlayerRole multiPlayerRole = MultiPlayerRole.server;

    /// <summary>Another peer decides what happens to things and patrons.</summary>
    public static bool IsGuest => isNetwork && multiPlayerRole == MultiPlayerRole.client;

    public static DisconnectionState disconnectionType;
    public static string currentConnectHost = "";
    public static string hostPlayerID = "";
    public static bool connectingToHost;
    public static bool invitingFriend;
    public static bool WaitingToInviteFriend;
    public static bool isLeavingMultiplayer;
    public static bool doneInitialConduitSetup;
    public static bool preloadDone;
    public static bool loadConduitOnStartup = true;
    public static ulong currRoomID;
    public static int multiplayerID;
    public static ulong playerID;
    public static string playerName = "Virtual";
    public static string playerType = "PC";
    public static string RoomPrefix = Room.Open;
    public static string RoomInvitePrefix = Room.ForFriends;

    static GameGlobeData() => World.Renews(typeof(GameGlobeData));

    public static void SetIsNetwork(bool status)
    {
        isNetwork = status;
        onNetworkChanged?.Invoke(status);
    }

    public static void setPlayerInitialPositions(SceneObject[] positions) => playerInitialPositions = positions;

    /// <summary>A guest has no number until the host has counted it, so numbers outside the venue's points take the nearest.</summary>
    public static SceneObject getPlayerInitialPosition(int playerID) =>
        playerInitialPositions[Math.Clamp(playerID, 0, playerInitialPositions.Length - 1)];

    public static int getLimitActiveCharacterCount() => isNetwork ? limitActiveCharacterCountMP : limitActiveCharacterCount;

    public static int getLimitSceneCharacterCount()
    {
        bool walkIns = GameManager.instance is { enableLQEnemiesWalkIn: true, hasSpecialEnemySpawn: false };
        if (!walkIns && !canApplyEndlessModeLimit) return 99;
        return isNetwork ? limitSceneCharacterCountMP : limitSceneCharacterCount;
    }

    /// <summary>An intended shutdown never hides an error.</summary>
    public static void SetDisconnectionState(DisconnectionState newState)
    {
        if (newState == DisconnectionState.intentional && disconnectionType == DisconnectionState.error) return;
        OnScreenLog.Add($"[ConnectionError]Trying to set error as {newState} current is {disconnectionType}");
        disconnectionType = newState;
        OnScreenLog.Add($"[ConnectionError]Set error as {disconnectionType}");
    }

    public static bool HadConnectionError()
    {
        OnScreenLog.Add($"[ConnectionError]Checking connectionError. CurrentType is {disconnectionType} isNetwork is {isNetwork}");
        return disconnectionType == DisconnectionState.error;
    }
}
