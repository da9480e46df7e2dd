namespace LastOrders;

/// <summary>
/// The level manager: one in every scene that is played, the street included. It knows who is there and what the night is at, ends it, and
/// tells friends so. Who comes in, who fights, how a player walks or goes down is left to its parts.
/// </summary>
[Order(-100)] // the wave list must exist before the opening cast is taken from it
public sealed partial class GameManager : PeerListener
{
    public delegate void OnGameChangeState(GameState state);
    public delegate void OnGamePaused(bool isGamePaused);
    public delegate void OnSnapTurn();

    public static GameManager? instance;

    /// <summary>The movement files as they were read: 0 for the player, 1 for the patrons, 2 for a boss.</summary>
    public static SimBodyData?[] actionsData = [];

    /// <summary>Names of the movement files below "assets", in the order of <see cref="actionsData"/>.</summary>
    public string[] actionDataFiles = [];

    /// <summary>In the order of <see cref="BGAudioClips"/>.</summary>
    public AudioClip[] bgAudioClips = [];
    public AudioSource? bgAudioSource;
    public JukeboxPlayerBase? RadioPlayer;

    /// <summary>Two doors that are shut when their local yaw is 180 degrees.</summary>
    public SceneObject? doorLeft, doorRight;
    public SceneObject? policeCar;

    /// <summary>Its box is where people fight; +z points from the player's side into the room.</summary>
    public SceneObject? boundFightArea;
    public SceneObject? streetSideArea;

    /// <summary>Where patrons come in, where the beaten crawl to and where they are gone.</summary>
    public SceneObject? EnemySpawnPos, nearTheDoorPos, outTheBarPos;

    public readonly List<IgnoreCollisionComponentReference> ignoreCollisionComponentReferences = [];

    /// <summary>Where the door is too far, the beaten crawl into a corner: one each.</summary>
    public List<Vector3> alleyCrawlPositions = [];

    public PlayerBip? playerBip;
    public VRCharacterController? characterController;
    public ScoreManager? _scoreManager;
    public VenueRules rules = new();

    /// <summary>The venue moves its patrons between several spots, and only those close to the player get angry.</summary>
    public bool hasSpecialEnemySpawn;

    public KnockOut KnockOut { get; }
    public PlayArea PlayArea { get; }
    public FightArea FightArea { get; }
    public Quarrel Quarrel { get; }
    public Waves Waves { get; }
    public Chatter Chatter { get; }
    public GamePause Pause { get; }
    public ItemControllers ItemControllers { get; } = new();

    /// <summary>Who holds what is grabbed now: "self" or "otherPlayer".</summary>
    public string networkState = "";

    /// <summary>The beaten lose what makes them grabbable only while nobody looks.</summary>
    public bool deadStateOutOfSight = true;

    static GameManager() => World.Renews(typeof(GameManager));

    public GameManager() =>
        (KnockOut, PlayArea, FightArea, Quarrel, Waves, Chatter, Pause) =
            (new(this), new(this), new(this), new(this), new(this), new(this), new(this));

    protected override void OnCreated()
    {
        instance = this;
        Object.GetOrAdd<MinigameManager>();
        Object.GetOrAdd<BossManager>();
        GameEventPublisher.LevelInitialised += OnLevelInitialised;
    }

    protected override void OnStart()
    {
        AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(LevelEventType.StartLevel);
        Waves.initEnemyList();
        GameGlobeData.isGamePaused = false;
        KnockOut.resetKOCountdown();
        Time.Scale = 1;
        Run(Chatter.EnemyDialogueRoutine());
    }

    protected override void OnFrame()
    {
        UpdateDevelopmentKeys();
        ReportIfItNeverEnds();
    }

    protected override void OnStep() => PlayArea.Step();

    protected override void OnFocus(bool focused) => Pause.SetGamePause(Object, !focused);

    protected override void OnDestroyed()
    {
        GameEventPublisher.LevelInitialised -= OnLevelInitialised;
        if (instance == this) instance = null;
        Time.Scale = 1; // somebody may leave in the middle of the slow motion
        GameGlobeData.isGameManagerReady = false;
        characterController.OrNull()?.ForgetControllers();
        characterController = null;
    }

    protected override void OnQuit() => NotificationsManager.instance.OrNull()?.saveNotifications();

    // Who and what is in the venue. The lists only refer to what they hold, so entries may be gone by the time they are read.

    public List<PlayerBip> players = [];

    /// <summary>Patrons that take part in the night and haven't left.</summary>
    public List<EnemyBip> currentAliveEnemies = [];

    /// <summary>How often each has been beaten here tonight, by name: whoever comes back still looks it.</summary>
    public Dictionary<string, int> KnockOuts { get; } = [];

    /// <summary>Every patron until his object is gone, and every <see cref="Extra"/>.</summary>
    public List<EnemyBip> currentSceneEnemies = [];

    /// <param name="pid">Not used: a player is known by his body.</param>
    public void AddPlayerToList(PlayerBip pl, int pid)
    {
        if (players.Contains(pl)) return;
        players.Add(pl);
        if (GameState is >= GameState.Fighting and < GameState.GameEnd) pl.turns.Arrive();
        UpdatePlayerListOnNetwork();
    }

    /// <summary>Takes a body away with everything that tracked it. The rig's own feet go only with the local one.</summary>
    /// <param name="pid">Not used: a player is known by his body.</param>
    public void RemovePlayerCharacter(PlayerBip? pl, int pid)
    {
        if (pl.Exists()) RemoveBody(pl);
        players.RemoveAll(static gone => !gone.Exists());
        UpdatePlayerListOnNetwork();
        KnockOut.OnSomebodyGone();
    }

    private void RemoveBody(PlayerBip pl)
    {
        foreach (var proxy in new[] { pl.playerHeadController, pl.playerLeftHandController, pl.playerRightHandController,
                     pl.playerLeftFootController, pl.playerRightFootController })
            proxy.OrNull()?.Object.Destroy();
        if (pl == playerBip)
        {
            characterController.OrNull()?.footLeftPoint.OrNull()?.Object.Destroy();
            characterController.OrNull()?.footRightPoint.OrNull()?.Object.Destroy();
        }
        if (players.Remove(pl)) pl.Object.Root.Destroy();
    }

    private void UpdatePlayerListOnNetwork() => MultiplayerGlobal.instance.OrNull()?.SetPlayers(players);

    public void AddSceneEnemy(EnemyBip enemy)
    {
        AddAliveEnemy(enemy);
        Waves.Known.Add(enemy.id);
        if (!currentSceneEnemies.Contains(enemy)) currentSceneEnemies.Add(enemy);
    }

    public void AddAliveEnemy(EnemyBip enemy)
    {
        if (enemy.role != EnemyRole.Extra && !currentAliveEnemies.Contains(enemy)) currentAliveEnemies.Add(enemy);
    }

    /// <summary>A friend's copy of him hasn't been counted out before, as he was at the host's.</summary>
    public void RemoveSceneEnemy(EnemyBip enemy)
    {
        currentSceneEnemies.Remove(enemy);
        if (enemy.isNetworked) currentAliveEnemies.Remove(enemy);
    }

    /// <summary>Somebody is out: his defeat counts, the next one may come in, and the night may be over.</summary>
    public void RemoveAliveEnemy(EnemyBip enemy)
    {
        if (enemy.role == EnemyRole.Extra) return; // an extra was there for himself: in a street nobody would be left, and that would be a victory
        bool wasHere = currentAliveEnemies.Remove(enemy);
        if (wasHere && enemy is { isDead: false, femaleRunningAway: false, isNetworked: false }) enemy.CountKnockOut(); // by a fall, not by a blow
        enemy.AddScoreForDefeat();
        Waves.CallStartCheckEnemyFight();
        checkBarisFinished(false);
        Quarrel.UpdateAggressionString();
    }

    public EnemyBip? getEnemyWithID(int id) => GetEnemyBip(id, true);

    public EnemyBip? GetEnemyBip(int id, bool aliveEnemies)
    {
        foreach (var patron in aliveEnemies ? currentAliveEnemies : currentSceneEnemies)
            if (patron.Exists() && patron.id == id) return patron;
        return null;
    }

    // Short cuts for whoever works on the game; they do nothing without the development switch.

    private static readonly (Key Key, Action<GameManager> Do)[] developmentKeys =
    [
        (Key.Digit1, static _ => Time.Scale = Math.Max(0, MathF.Round(Time.Scale - 0.1f, 1))),
        (Key.Digit2, static _ => Time.Scale = MathF.Round(Time.Scale + 0.1f, 1)),
        (Key.Digit0, static _ => SceneLoader.LoadScene(GameScene.DebugItems, 0)),
        (Key.Digit5, static manager => manager.CallVictory()),
        (Key.Digit6, static manager => manager.SendEverybodyHome()),
        (Key.B, static _ => GameGlobeData.bodyIsDisplayed = !GameGlobeData.bodyIsDisplayed),
        (Key.G, static manager => manager.WarpToGaze()),
        (Key.H, static _ => FigureTools.Toggle()),
        (Key.O, static _ => GameGlobeData.setAllBarsFinished(false)),
    ];

    private void UpdateDevelopmentKeys()
    {
        if (!GameGlobeData.debugMode || GameGlobeData.isLoading || playerBip.OrNull() is { isPhoneVisible: true }) return; // he may be writing
        foreach (var (key, act) in developmentKeys)
            if (Input.WentDown(key)) act(this);
    }

    private void WarpToGaze()
    {
        if (CameraRigs.cameraTransform.OrNull() is { } eye
            && Physics.Ray(eye.Position, eye.Forward, 200, out var spot, Layers.Mask(Layers.Scene))) PlayArea.MovePlayerAreaToTarget(spot.Point, 0);
    }

    private void SendEverybodyHome()
    {
        foreach (var enemy in currentAliveEnemies.ToArray())
        {
            if (!enemy.Exists()) continue;
            RemoveAliveEnemy(enemy);
            enemy.Object.Root.Destroy();
        }
        if (BossManager.instance.OrNull() is { activateBoss: true, bossCount: 0 } boss)
        {
            boss.bossCount = 1;
            callBoss();
        }
    }
}
