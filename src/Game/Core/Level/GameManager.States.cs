namespace LastOrders;

/// <summary>The road from a loaded venue to its fight: the movement files are the gate.</summary>
public sealed partial class GameManager
{
    public event OnGameChangeState? onGameChangeState;

    /// <summary>Setting it has no further effect; <see cref="changeGameState"/> is the way for everybody but the network.</summary>
    public GameState GameState { get; set; }

    private int _currLoadingDataIndex;

    public void changeGameState(GameState state)
    {
        if (state == GameState.OutSide && GameGlobeData.currentScene == GameScene.DebugItems) return;
        GameState = state;
        onGameChangeState?.Invoke(state);
        if (state == GameState.Fighting) Waves.CallStartCheckEnemyFight();
    }

    /// <summary>Only in a venue that waits for it. A guest hears of it from his host.</summary>
    public void StartCombat()
    {
        if (GameState != GameState.Starting || Conduit.IsGuest) return;
        GameGlobeData.CasualDialogPlaying = false;
        _scoreManager.OrNull()?.NewGame();
        if (playerBip.OrNull() is { } player)
        {
            if (player.isPhoneVisible) player.OpenCellphone(false, true);
            player.Recover();
        }
        Quarrel.currentAggressiveEnemyLimit = 1;
        changeGameState(GameState.Fighting);
        Quarrel.LieInWait();
        SendGameInfo();
    }

    /// <summary>Begins with the first file again; called when the player's body has been made.</summary>
    public void LoadAllActionData()
    {
        _currLoadingDataIndex = 0;
        actionsData = new SimBodyData?[actionDataFiles.Length];
        loadActionData(0);
    }

    public void loadActionData(int index)
    {
        if (index < 0 || index >= actionDataFiles.Length) return;
        changeGameState(GameState.Loading);
        var data = actionsData[index] = new SimBodyData();
        try
        {
            data.loadFromFile(Resources.ReadText(actionDataFiles[index]));
            int states = data.getStateCount(), all = Enum.GetValues<BipedalActions>().Length;
            if (states < all) OnScreenLog.AddError($"assets/{actionDataFiles[index]} is cut off or broken: it has {states} of {all} states.");
        }
        catch (InvalidDataException broken) { OnScreenLog.AddError(broken.Message); } // a stiff patron is better than none
        Run(ActionDataLoaded());
    }

    public SimBodyData? getActionsData(int index) => index < actionsData.Length ? actionsData[index] : null;

    /// <summary>Hides the player's controller models before the scene goes.</summary>
    public void ONSceneReload() => characterController.OrNull()?.SetControllersVisible(false);

    private void OnLevelInitialised()
    {
        GameGlobeData.isGameManagerReady = true;
        GameGlobeData.CasualDialogPlaying = false;
        GameGlobeData.canApplyEndlessModeLimit = false;
        players = [];
        _scoreManager = Get<ScoreManager>();
        characterController = CameraRigs.trackingBase.OrNull()?.GetBelow<VRCharacterController>();
        characterController?.SetControllersVisible(false);
        if (boundFightArea.Exists()) Object.Position = boundFightArea.Position;
        CameraRigs.RpgCamera?.Follow(rules.cameraFollows ? CameraRigs.trackingBase : Object);
        if (rules.firstSight is { } sight) CameraRigs.RpgCamera?.LookFirst(sight);
        if (CameraRigs.ActiveCamera.OrNull() is { } eyes) eyes.far = rules.sight;
        if (GameGlobeData.isNetwork) BeMortal();
        if (Conduit.IsHost) Conduit.Instantiate(ConduitPrefabs.MultiplayerGlobal, default, Quaternion.Identity);
        PlayerCharacterSelection.instance.OrNull()?.InitCharacters();
        if (GameGlobeData.currentScene == GameScene.DebugItems) SceneLoader.Instance.CallSetLoadingScreenVisibleState(false);
    }

    /// <summary>In company everybody can be hurt again in each place, and whoever relied on it reads so.</summary>
    private static void BeMortal()
    {
        if (!GameGlobeData.GetGodModeOn()) return;
        GameGlobeData.SetGodModeOn(false);
        Scenes.Find<Comings>()?.TellWhetherItHurts(false);
    }

    private IEnumerator<Wait> ActionDataLoaded()
    {
        if (++_currLoadingDataIndex < actionDataFiles.Length)
        {
            loadActionData(_currLoadingDataIndex);
            yield break;
        }
        changeGameState(GameState.OutSide);
        playerBip.OrNull()?.initCharacter(getActionsData(0)!);
        yield return Wait.Frame;
        yield return Wait.Frame;
        Run(callFirstNotification());
        foreach (var enemy in currentSceneEnemies.ToArray())
            if (enemy.Exists()) enemy.initCharacter(getActionsData(1)!);
        if (GameGlobeData.currentScene != GameScene.MainMenu) BeginVenue();
        if (Conduit.IsHost) Run(ShareScore());
        if (Conduit.IsGuest) Run(AskForGameInfo());
    }

    private void BeginVenue()
    {
        GameGlobeData.bodyIsDisplayed = true;
        startDisablePolice();
        playerBip.OrNull()?.showBody();
        playerBip.OrNull()?.HideHead(true);
        if (NotificationsManager.instance.OrNull()?.IsNotificationLocked(NotificationTitle.GRABITEM) == true)
            Run(Notify(NotificationTitle.GRABITEM, after: 30));
        changeGameState(playerBip.OrNull()?.isNetworked == true ? GameState.Fighting : GameState.Starting);
        ResetPlayerAreaPosition(GameGlobeData.getPlayerInitialPosition(GameGlobeData.isNetwork ? GameGlobeData.multiplayerID : 0));
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.BARS);
    }

    public void ResetPlayerAreaPosition(SceneObject tfm) => transferPlayerPosition(tfm.Position, tfm.Rotation, true);

    /// <summary>Puts the play area somewhere else, and the body with it or not.</summary>
    public void transferPlayerPosition(Vector3 pos, Quaternion qua, bool movePuppet)
    {
        CameraRigs.SetCameraTfm(pos, qua);
        if (!movePuppet || !playerBip.Exists()) return;
        playerBip.setRootPosition(pos, qua);
        characterController.OrNull()?.ResetLimberTimer();
    }

    private IEnumerator<Wait> callFirstNotification()
    {
        yield return Wait.Seconds(2);
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.WELCOME);
        yield return Wait.Seconds(2);
        if (GameState != GameState.GameEnd) startDisablePolice(); // whoever comes late finds it there
    }

    private static IEnumerator<Wait> Notify(NotificationTitle title, float after)
    {
        yield return Wait.Seconds(after);
        NotificationsManager.instance.OrNull()?.CallNotification(title);
    }
}
