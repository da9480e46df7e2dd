namespace LastOrders;

/// <summary>How the night goes when it is played together: loading, what whoever comes late has to know, falls, the end, and another go.</summary>
public sealed partial class GameManager
{
    /// <summary>Nobody else is here, though his door may be open to friends.</summary>
    public static bool IsByHimself => !Conduit.IsRunning || Conduit.IsHost && Conduit.Connections.Count == 0;

    /// <summary>On the host, somebody has come in.</summary>
    public event Action? OnNewConnection;

    public override void Connected(Connection connection)
    {
        OnScreenLog.Add("ConnectedEvent");
        if (Conduit.IsHost) OnNewConnection?.Invoke();
    }

    // Loading

    private Routine? hostEndLoadingRoutineInstance;

    public override void OnEvent(HostStartLoading received)
    {
        if (!Conduit.IsGuest || !Enum.IsDefined((GameScene)received.CurrentScene)) return;
        hostEndLoadingRoutineInstance?.Stop();
        Run(onHostStartLoadingReceived((GameScene)received.CurrentScene));
    }

    private IEnumerator<Wait> onHostStartLoadingReceived(GameScene scene)
    {
        var loader = SceneLoader.Instance;
        loader.leader = players.Find(static player => player.OrNull() is { isNetworked: true, network.entity.Owner: 0 })?.network!.state?.nameString;
        (loader.destinationName, loader.announced) = (scene.ToString(), scene);
        loader.OnLoadEvent.Invoke();
        yield return Wait.For(loader.Run(loader.SetLoadingScreenVisibleState(true)));
        ClientReadyToLoadEvent.Post();
    }

    public override void OnEvent(ClientReadyToLoadEvent received)
    {
        if (Conduit.IsHost) SceneLoader.Instance.OnClientFadeCompleteEvent();
    }

    public override void OnEvent(HostEndLoading received)
    {
        if (!GameGlobeData.isLoading || !GameGlobeData.isNetwork) return;
        if (received.CurrentScene != (int)GameGlobeData.currentScene && GameGlobeData.currentScene != GameScene.DebugItems) return;
        if (hostEndLoadingRoutineInstance is { IsDone: false }) return; // the host says so every second
        OnScreenLog.Add("HostEndLoading Received");
        hostEndLoadingRoutineInstance = Run(SceneLoader.Instance.OnHostEndLoadingEvent((GameScene)received.CurrentScene));
    }

    /// <summary>The host has made everything that stands in the venue from the beginning.</summary>
    public static bool ServerScenarioConduitEntitysLoaded;

    public bool AllEntitiesLoaded() => ScenarioConduitEntityManager.EverythingLoaded && ServerScenarioConduitEntitysLoaded;

    public void SendConduitEntitiesLimit()
    {
        if (!Conduit.IsRunning) return;
        ServerScenarioConduitEntitysLoaded = true;
        ScenarioEntity.Post(true);
    }

    public override void OnEvent(ScenarioEntity received)
    {
        if (received.IsFromHost) ServerScenarioConduitEntitysLoaded = received.serverScenarioConduitEntitysLoaded;
    }

    // Whoever has come late

    /// <summary>A guest knows how the host's night stands.</summary>
    public bool receivedGameInfo { get; private set; }

    private bool isHostsNightEndless;

    /// <summary>Whoever is beaten comes again. That is the host's choice.</summary>
    public bool IsEndless => Conduit.IsGuest ? isHostsNightEndless : GameGlobeData.GetEndlessModeOn();

    /// <summary>As soon as the host hears him, a guest asks how the night stands.</summary>
    private IEnumerator<Wait> AskForGameInfo()
    {
        while (Conduit.IsGuest && !receivedGameInfo)
        {
            ClientRequestGameInfo.Post(GlobalTargets.OnlyServer);
            yield return Wait.RealSeconds(0.5f);
        }
    }

    private Allowance answers;

    /// <summary>All hear the answer: there is no need for one to everybody who asks on and on.</summary>
    public override void OnEvent(ClientRequestGameInfo received)
    {
        if (!Conduit.IsHost || !answers.Take(Time.RealNow, atOnce: 4, aSecond: 2)) return;
        SendGameInfo();
        SendWeaponsModeEvent(GameGlobeData.GetWeaponsModeOn());
        if (GameGlobeData.GetGodModeOn()) SendGodMode(true);
        SendDiscoveries();
        TellScore(again: true); // the guest hasn't heard it
        Scenes.Find<FireSupression>()?.TellLatecomer();
    }

    public void SendGameInfo()
    {
        if (Conduit.IsHost) ServerSendGameInfo.Post(GlobalTargets.AllClients, false, (int)GameState, 0, !GameGlobeData.getBarIsFinished(SceneLoader.FirstVenue),
            (int)GameGlobeData.currentScene, ServerScenarioConduitEntitysLoaded, defeatedEnemies, GameGlobeData.GetEndlessModeOn(),
            DiscoveryManager.Tonight, policeCar.OrNull()?.ActiveSelf == true);
    }

    public override void OnEvent(ServerSendGameInfo received)
    {
        if (!Conduit.IsGuest || !Enum.IsDefined((GameState)received.gameState) || !Enum.IsDefined((GameScene)received.CurrentScene)) return;
        bool hasJustCome = !receivedGameInfo;
        if (hasJustCome) defeatedEnemies = Math.Max(0, received.beaten); // until the next score comes
        (receivedGameInfo, isHostsNightEndless) = (true, received.isEndless);
        if (GameState <= GameState.Starting && received.gameState > (int)GameState.Starting)
        {
            _scoreManager.OrNull()?.NewGame();
            playerBip.OrNull()?.Recover();
        }
        if (hasJustCome) ScoreManager.DiscoverFound = DiscoveryManager.CatchUp(received.moves); // they count for all
        onGameChangeState?.Invoke((GameState)received.gameState);
        bool isOverAlready = GameState != GameState.GameEnd && received.gameState == (int)GameState.GameEnd;
        GameState = (GameState)received.gameState;
        if (isOverAlready && received.arePoliceThere) policeHaveCome();
        if (isOverAlready) Run(ShowHowItWent());
        GameGlobeData.currentScene = (GameScene)received.CurrentScene;
        ServerScenarioConduitEntitysLoaded = received.serverScenarioConduitEntitysLoaded;
    }

    /// <summary>Nobody else can tell for him that he wants another go.</summary>
    private IEnumerator<Wait> ShowHowItWent()
    {
        yield return Wait.Until(static () => !GameGlobeData.isLoading);
        yield return Wait.RealSeconds(1);
        _scoreManager.OrNull()?.ShowToLatecomer();
        OfferAnotherGo();
    }

    public void SendWeaponsModeEvent(bool isWeaponsModeOn) => SetWeaponsMode.Post(isWeaponsModeOn);

    public override void OnEvent(SetWeaponsMode received) => GameGlobeData.TakeWeaponsMode(received.isWeaponsModeOn);

    /// <summary>Whoever spares himself spares his friends.</summary>
    public static void SendGodMode(bool isOn) => SetGodMode.Post(isOn);

    public override void OnEvent(SetGodMode received)
    {
        if (!Conduit.IsGuest || received.isGodModeOn == GameGlobeData.GetGodModeOn()) return;
        GameGlobeData.TakeGodMode(received.isGodModeOn);
        Scenes.Find<Comings>()?.TellWhetherItHurts(received.isGodModeOn);
    }

    // Players fall, and are pulled up.

    public void sendPlayerStartFalldown(PlayerBip pl, Bipedal? punchEnemy, Vector3 pos, Quaternion rot) =>
        PlayerStartFalldown.Post(EntityOf(pl), EntityOf(punchEnemy), pos, rot);

    public override void OnEvent(PlayerStartFalldown received)
    {
        if (On<PlayerBip>(received.player) is { characterIsReady: true } fallen)
            fallen.FallDownBy(VictimOf(received.punchEnemy) ?? On<PlayerBip>(received.punchEnemy));
    }

    public void sendPlayerEndFalldown(PlayerBip pl) => PlayerEndFalldown.Post(EntityOf(pl));

    public override void OnEvent(PlayerEndFalldown received)
    {
        if (On<PlayerBip>(received.player) is { characterIsReady: true } risen) Run(GetUpAtHisPlace(risen));
    }

    public const float GetsUpWithin = 0.25f; // seconds

    /// <summary>A friend's eyes are shown a little late: with them still where he looked on from, his body would crouch there for a moment.</summary>
    private static IEnumerator<Wait> GetUpAtHisPlace(PlayerBip risen)
    {
        float until = Time.Now + GetsUpWithin;
        yield return Wait.Until(() => !risen.Exists() || Time.Now > until
            || risen.playerHeadController.OrNull()?.Object.Position.Y > risen.getPlayerHeadPosition().Y);
        if (!risen.Exists()) yield break;
        risen.EndFallDown();
        risen.showBody();
    }

    // The end

    public void CallBossMessage() => BossStartAnticipation.Post();

    public override void OnEvent(BossStartAnticipation received)
    {
        if (received.IsFromHost && GameState <= GameState.PlayerKO) callBoss();
    }

    public void BossStartFightMessage() => BossStartFight.Post();

    /// <summary>A guest stands before the boss's door.</summary>
    public override void OnEvent(BossStartFight received)
    {
        if (Conduit.IsHost) BossManager.instance.OrNull()?.StartBossFightIntro();
    }

    public void sendGameEndEvent() => GameEndEvent.Post();

    public override void OnEvent(GameEndEvent received)
    {
        if (received.IsFromHost || KnockOut.areAllPlayersDefeated()) EndGame(false);
    }

    public void sendGameFinishEvent() => GameFinishEvent.Post(GlobalTargets.AllClients, (int)GameGlobeData.currentScene);

    public override void OnEvent(GameFinishEvent received)
    {
        if (!Conduit.IsGuest || GameState == GameState.GameEnd || !Enum.IsDefined((GameScene)received.currentScene)) return;
        Win((GameScene)received.currentScene, BGAudioClips.celebration);
    }

    // Another go

    /// <summary>Guests who want it, by peer.</summary>
    private readonly HashSet<int> wishes = [];

    private const float ReadsOn = 8; // real seconds
    private float lastWish;

    /// <summary>All of them want to, and the host has had time to read his board, or to decide otherwise.</summary>
    private bool GuestsGoOn => wishes.Count > 0 && wishes.Count >= Conduit.Connections.Count && Time.RealNow > lastWish + ReadsOn;

    /// <summary>That it was won is known to the host.</summary>
    public void sendRestartEvent(bool win) => RestartGame.Post(GlobalTargets.OnlyServer, win);

    /// <summary>Nobody ends a night that is still on. When it is over, the host reads who wants to go on; with all of them it soon begins.</summary>
    public override void OnEvent(RestartGame received)
    {
        if (!Conduit.IsHost || GameState != GameState.GameEnd || !wishes.Add(received.Sender)) return;
        lastWish = Time.RealNow;
        CountWishes();
    }

    /// <summary>A guest's wish goes with him, and nobody waits for him.</summary>
    public override void Disconnected(Connection connection)
    {
        if (wishes.Remove(connection.Slot) || wishes.Count > 0) CountWishes();
    }

    private void CountWishes()
    {
        int all = Conduit.Connections.Count;
        if (all > 0) foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWishes(wishes.Count, all);
    }
}
