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
    public static bool isGameManagerReady;
    /// <summary>The venue has ended or is being left.</summary>
    public static bool isGameFinished;
    public static bool isGamePaused;
    /// <summary>Development keys and helpers work.</summary>
    public static bool debugMode;

    // The player
    /// <summary>The play area may move; fades, the loading screen, the pause and the knock-out camera hold it.</summary>
    public static bool enableMovement = true;
    public static bool inputEnable;
    public static float movementSpeed = 4.5f; // metres a second
    /// <summary>Nobody walks before the height has been calibrated once.</summary>
    public static bool cameraHeightReady;
    public static bool bodyIsDisplayed;
    public static int currentPlayerCharacterID;
    public static bool isGodModeOn;
    /// <summary>Games lost in a row; three is remembered for good.</summary>
    public static int loseGameCount;

    // Points of the present venue
    public static float planeLevel; // height of the floor
    public static SceneObject[] playerInitialPositions = [];
    public static List<SceneObject> playerKOPositionList = [];
    public static SceneObject? playerKOPosition;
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
    public static List<ulong> remotePlayerIDs = [];
    public static int multiplayerID;
    public static ulong playerID;
    public static string playerName = "Virtual";
    public static string RoomPrefix = "DOCFQR";
    public static string RoomInvitePrefix = "DOCIQR";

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

    // The player's stored settings.

    /// <summary>What was stored, once it has been read: -1 before.</summary>
    public static int multiplayerChatIsOn = -1;

    /// <summary>What helps somebody who stands in a headset only irritates him here, until he chooses it.</summary>
    private static bool IsAtADesk => CameraRigs.instance.OrNull()?.Get<DesktopDevice>() is { Enabled: true };

    /// <summary>He has opened the phone's settings, some day.</summary>
    public static bool settingsClicked
    {
        get => IsOn("ZUP_Settings_Clicked", false);
        set => Switch("ZUP_Settings_Clicked", value);
    }

    public static bool triggerHold
    {
        get => IsOn("ZUP_Trigger_Hold1", SaveSettings.TriggerHoldDefault && !IsAtADesk);
        set => Switch("ZUP_Trigger_Hold1", value, SettingEventType.ChangedButtonHold);
    }

    public static bool snapRotation
    {
        get => IsOn("ZUP_Snap_Rotation", SaveSettings.SnapTurnDefault && !IsAtADesk);
        set => Switch("ZUP_Snap_Rotation", value, SettingEventType.ChangedSnapTurn);
    }

    public static bool GetMultiplayerChatOn()
    {
        if (multiplayerChatIsOn < 0) multiplayerChatIsOn = IsOn("ZUP_Multiplayer_Chat", SaveSettings.MultiplayerChatDefault) ? 1 : 0;
        return multiplayerChatIsOn == 1;
    }

    public static void SetMultiplayerChatSettingOn(bool isOn)
    {
        multiplayerChatIsOn = isOn ? 1 : 0;
        Switch("ZUP_Multiplayer_Chat", isOn, SettingEventType.ChangedMultiplayerChat);
    }

    /// <summary>Weapons that never wear out.</summary>
    public static bool GetWeaponsModeOn() => IsOn("ZUP_Weapons_Mode", SaveSettings.IndestructibleWeaponsDefault);

    public static void SetWeaponsModeOn(bool isOn) => Switch("ZUP_Weapons_Mode", isOn, SettingEventType.ChangedIndestructibleWeapons);

    public static bool GetMagicModeOn() => IsOn("ZUP_Magic_Mode", SaveSettings.MagicPotionsDefault);

    public static void SetMagicModeOn(bool isOn) => Switch("ZUP_Magic_Mode", isOn, SettingEventType.ChangedMagicPotions);

    public static bool GetGodModeOn() => isGodModeOn = IsOn("ZUP_God_Mode", SaveSettings.GodModeDefault);

    public static void SetGodModeOn(bool isOn)
    {
        isGodModeOn = isOn;
        Switch("ZUP_God_Mode", isOn, SettingEventType.ChangedGodMode);
        OnScreenLog.Add($"Is God Mode On: {isOn}");
    }

    public static bool PlayerCanBeDamaged() => !GetGodModeOn() && !isGamePaused;

    public static bool GetEndlessModeOn() => IsOn("ZUP_Endless_Mode", SaveSettings.EndlessLevelDefault);

    public static void SetEndlessModeOn(bool isOn)
    {
        canApplyEndlessModeLimit = false;
        Switch("ZUP_Endless_Mode", isOn, SettingEventType.ChangedEndlessLevel);
        OnScreenLog.Add($"Is Endless Mode On: {isOn}");
    }

    /// <summary>The slider of the height calibration, 0 to 100.</summary>
    public static float GetPlayerHeight() => Preferences.GetFloat("ZUP_Height", SaveSettings.HeightDefault, 0, 100);

    public static void SetPlayerHeight(float height)
    {
        Preferences.Set("ZUP_Height", height);
        GameEventPublisher.PublishHeightChanged();
    }

    /// <summary>The game always starts without the spectator's camera.</summary>
    public static bool getSpectatorCameraOn() => false;

    public static void SetSpectatorCameraOn(bool isOn)
    {
        Switch("ZUP_Spectator_Cam", isOn, SettingEventType.ChangedSpectatorCamera);
        CameraRigs.instance.OrNull()?.setSpectatorCameraMode(isOn);
    }

    /// <summary>What was read from the store is read again.</summary>
    public static void Forget()
    {
        (multiplayerChatIsOn, loseGameCount) = (-1, 0);
        GetGodModeOn();
        if (GameTimeManager.instance.OrNull() is { } clock) clock.totalTime = 0;
    }

    private static bool IsOn(string key, bool fallback) => Preferences.GetInt(key, fallback ? 1 : 0) == 1;

    private static void Switch(string key, bool isOn) => Preferences.Set(key, isOn ? 1 : 0);

    private static void Switch(string key, bool isOn, SettingEventType changed)
    {
        Switch(key, isOn);
        AnalyticsManager.Instance.OrNull()?.SendSettingsEvent(changed, isOn);
    }

    // What the player has reached in each venue, and what he wears.

    /// <summary>The number under which a venue's progress is stored.</summary>
    public static int getBarID(GameScene scene) => SceneLoader.LevelOf(scene)?.number ?? NoPlace;

    private const int NoPlace = 10;

    public static bool getBarIsFinished(GameScene scene) => getBarIsFinished(getBarID(scene));
    public static bool getBarIsFinished(int barId) => IsOn("ZUP_BarIsFinished" + barId, false);
    public static void setBarIsFinished(GameScene scene, bool isFinished) => setBarIsFinished(getBarID(scene), isFinished);
    public static void setBarIsFinished(int barId, bool isFinished) => Switch("ZUP_BarIsFinished" + barId, isFinished);

    public static bool getBossIsFinished(GameScene scene) => getBossIsFinished(getBarID(scene));
    public static bool getBossIsFinished(int barId) => IsOn("ZUP_BossIsFinished" + barId, false);
    public static void setBossIsFinished(GameScene scene, bool isFinished) => setBossIsFinished(getBarID(scene), isFinished);
    public static void setBossIsFinished(int barId, bool isFinished) => Switch("ZUP_BossIsFinished" + barId, isFinished);

    public static void setAllBarsFinished(bool isFinished = true)
    {
        foreach (var level in SceneLoader.Levels) setBarIsFinished(level.number, isFinished);
    }

    /// <summary>True when no venue with a fight in it is left open.</summary>
    public static bool getAllBarsFinished() => SceneLoader.Levels.Where(static level => level.countsForTheEnd).All(static level => getBarIsFinished(level.number));

    private const int MostClothes = 100; // of a kind

    /// <summary>What the present character wears of a kind; -1 for nothing.</summary>
    public static int GetCurrentSelectItemID(CustomizationItemsType type) =>
        KeyOf(type) is { } key ? Preferences.GetInt(key + currentPlayerCharacterID, -1, -1, MostClothes) : -1;

    /// <summary>Callers pass the present character, and it is his wardrobe that changes.</summary>
    public static void SetCurrentItem(CustomizationItemsType type, int characterID, int id)
    {
        if (KeyOf(type) is { } key) Preferences.Set(key + currentPlayerCharacterID, id);
    }

    public static bool getUsedCustomization() => IsOn("ZUP_HasUsedCusto", false);
    public static void setUsedCustomization(bool isUsed) => Switch("ZUP_HasUsedCusto", isUsed);

    private static string? KeyOf(CustomizationItemsType type) => type switch
    {
        CustomizationItemsType.bracelet => "ZUP_Current_Bracelet",
        CustomizationItemsType.ring => "ZUP_Current_Ring",
        CustomizationItemsType.watch => "ZUP_Current_Watch",
        CustomizationItemsType.bandage => "ZUP_Current_Bandage",
        CustomizationItemsType.tatto => "ZUP_Current_Tatto",
        _ => null,
    };
}
