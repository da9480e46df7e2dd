namespace LastOrders;

/// <summary>How the night goes, told by the others: loading, the fight's beginning and end, the score.</summary>
public sealed partial class GameManager
{
    private Routine? hostEndLoadingRoutineInstance;

    /// <summary>On the host, somebody has come in.</summary>
    public event Action? OnNewConnection;

    /// <summary>A guest knows how the host's night stands.</summary>
    public bool receivedGameInfo { get; private set; }

    private bool isHostsNightEndless;

    /// <summary>Whoever is beaten comes again. That is the host's choice.</summary>
    public bool IsEndless => Conduit.IsGuest ? isHostsNightEndless : GameGlobeData.GetEndlessModeOn();

    public override void Connected(Connection connection)
    {
        OnScreenLog.Add("ConnectedEvent");
        if (Conduit.IsHost) OnNewConnection?.Invoke();
    }

    // Loading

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
        if (received.IsFromSelf || !GameGlobeData.isLoading || !GameGlobeData.isNetwork) return;
        if (received.CurrentScene != (int)GameGlobeData.currentScene && GameGlobeData.currentScene != GameScene.DebugItems) return;
        if (hostEndLoadingRoutineInstance is { IsDone: false }) return; // he says so every second
        OnScreenLog.Add("HostEndLoading Received");
        hostEndLoadingRoutineInstance = Run(SceneLoader.Instance.OnHostEndLoadingEvent((GameScene)received.CurrentScene));
    }

    /// <summary>As soon as the host hears him, a guest asks how the night stands.</summary>
    private IEnumerator<Wait> AskForGameInfo()
    {
        while (Conduit.IsGuest && !receivedGameInfo)
        {
            ClientRequestGameInfo.Post(GlobalTargets.OnlyServer);
            yield return Wait.RealSeconds(0.5f);
        }
    }

    public override void OnEvent(ClientRequestGameInfo received)
    {
        if (!Conduit.IsHost) return;
        SendGameInfo();
        SendWeaponsModeEvent(GameGlobeData.GetWeaponsModeOn());
        SendDiscoveries();
        TellScore(again: true); // he hasn't heard it
        Scenes.Find<FireSupression>()?.TellLatecomer();
    }

    public override void OnEvent(ServerSendGameInfo received)
    {
        if (!Conduit.IsGuest || !Enum.IsDefined((GameState)received.gameState) || !Enum.IsDefined((GameScene)received.CurrentScene)) return;
        bool hasJustCome = !receivedGameInfo;
        if (hasJustCome) defeatedEnemies = Math.Max(0, received.beaten); // until he hears the next score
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

    public override void OnEvent(ScenarioEntity received)
    {
        if (!received.IsFromSelf) ServerScenarioConduitEntitysLoaded = received.serverScenarioConduitEntitysLoaded;
    }

    // The fight and its end

    public override void OnEvent(BossStartAnticipation received)
    {
        if (!received.IsFromSelf && received.IsFromHost && GameState <= GameState.PlayerKO) callBoss();
    }

    public override void OnEvent(GameEndEvent received)
    {
        if (!received.IsFromSelf && (received.IsFromHost || KnockOut.areAllPlayersDefeated())) EndGame(false);
    }

    public override void OnEvent(GameFinishEvent received)
    {
        if (!Conduit.IsGuest || GameState == GameState.GameEnd || !Enum.IsDefined((GameScene)received.currentScene)) return;
        var scene = (GameScene)received.currentScene;
        ForgetLosses();
        changeGameState(GameState.GameEnd);
        PlayBGSound(BGAudioClips.celebration);
        PlayerProgressionManager.instance.OrNull()?.updateBarFinish();
        _scoreManager.OrNull()?.BarFinished(true);
        policeCarComing();
        GameGlobeData.setBarIsFinished(scene, true);
        GetUpForTheCheer();
        OfferAnotherGo();
    }

    /// <summary>Guests who want another go, by peer.</summary>
    private readonly HashSet<int> wishes = [];

    private const float ReadsOn = 8; // real seconds
    private float lastWish;

    /// <summary>All of them want to, and the host has had time to read his board, or to decide otherwise.</summary>
    private bool GuestsGoOn => wishes.Count > 0 && wishes.Count >= Conduit.Connections.Count && Time.RealNow > lastWish + ReadsOn;

    /// <summary>Nobody ends a night that is still on. When it is over, the host reads who wants to go on; with all of them it soon begins.</summary>
    public override void OnEvent(RestartGame received)
    {
        if (!Conduit.IsHost || GameState != GameState.GameEnd || received.IsFromSelf || !wishes.Add(received.Sender)) return;
        lastWish = Time.RealNow;
        CountWishes();
    }

    /// <summary>His wish goes with him, and nobody waits for him.</summary>
    public override void Disconnected(Connection connection)
    {
        if (wishes.Remove(connection.Slot) || wishes.Count > 0) CountWishes();
    }

    private void CountWishes()
    {
        int all = Conduit.Connections.Count;
        if (all > 0) foreach (var board in _scoreManager.OrNull()?.Scoreboard ?? []) board.TellWishes(wishes.Count, all);
    }

    /// <summary>A guest stands before his door.</summary>
    public override void OnEvent(BossStartFight received)
    {
        if (Conduit.IsHost && !received.IsFromSelf) BossManager.instance.OrNull()?.StartBossFightIntro();
    }

    // The score belongs to all: guests report to the host, and he tells everybody how it stands.

    private (int Hits, int KOs, int Beaten) toldScore;

    private IEnumerator<Wait> ShareScore()
    {
        while (Conduit.IsHost)
        {
            if (GameState != GameState.GameEnd) TellScore(); // what is struck later stands on nobody's board
            yield return Wait.RealSeconds(Tally.Late / 2);
        }
    }

    private void TellScore(bool again = false)
    {
        var score = (ScoreManager.GameHits, ScoreManager.GameKOs, defeatedEnemies);
        if (!Conduit.IsHost || score == toldScore && !again) return;
        toldScore = score;
        sendUpdateScore(Time.RealNow - ScoreManager.StartGameTime, score.GameHits, score.GameKOs, defeatedEnemies);
    }

    /// <summary>By peer: blows that a guest has struck and may count.</summary>
    private readonly int[] blowsToCount = new int[Session.Most];

    public override void OnEvent(AddHitScore received)
    {
        if (!Conduit.IsHost || blowsToCount[received.Sender] == 0) return;
        blowsToCount[received.Sender]--;
        _scoreManager.OrNull()?.AddHit();
    }

    public override void OnEvent(UpdateScoreEvent received)
    {
        if (!Conduit.IsGuest) return;
        defeatedEnemies = received.round; // whoever comes late hasn't seen them all fall
        _scoreManager.OrNull()?.updateScore(received.time, received.hits, received.kos, received.round);
        KnockOut.LieDownAgain();
    }

    public override void OnEvent(DiscoveryFoundEvent received)
    {
        if (received.IsFromSelf) return;
        var whose = received.IsFromHost ? null : Teller(received); // the host also sees what his guests' things do, and whom they fell
        DiscoveryManager.DiscoveryFound((DiscoveryID)received.discoveryID, true, whose);
    }

    public override void OnEvent(UpdateDiscoveryFound received)
    {
        if (Conduit.IsGuest) _scoreManager.OrNull()?.updateDiscoveryFound(received.discovery ?? "");
    }

    public override void OnEvent(OnFinalScoreboardDown received)
    {
        if (!received.IsFromSelf) _scoreManager.OrNull()?.OnAllBarsClosed();
    }

    public override void OnEvent(SetWeaponsMode received)
    {
        if (!received.IsFromSelf) GameGlobeData.TakeWeaponsMode(received.isWeaponsModeOn);
    }
}
