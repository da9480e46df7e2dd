namespace LastOrders;

/// <summary>
/// The level manager: one in every scene that is played, the street included. It owns the venue's state and lists, and the
/// routines that bring patrons in and end the night. Each concern has its own file.
/// </summary>
[Order(-100)] // the wave list must exist before the opening cast is taken from it
public sealed partial class GameManager : GlobalEventListener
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
    public AudioSource? RadioPlayer;

    /// <summary>Two doors that are shut when their local yaw is 180 degrees.</summary>
    public SceneObject? doorLeft, doorRight;
    public SceneObject? policeCar;

    /// <summary>Its box is where people fight; +z points from the player's side into the room.</summary>
    public SceneObject? boundFightArea;
    public SceneObject? streetSideArea;

    /// <summary>Where patrons come in, where the beaten crawl to and where they are gone.</summary>
    public SceneObject? EnemySpawnPos, nearTheDoorPos, outTheBarPos;
    public List<SceneObject> alleyCrawlPositions = [];

    public PlayerBip? playerBip;
    public VRCharacterController? characterController;
    public ScoreManager? _scoreManager;
    public float playerSpeedMultiplier = 1;

    /// <summary>Who holds what is grabbed now: "self" or "otherPlayer".</summary>
    public string networkState = "";

    /// <summary>The beaten lose what makes them grabbable only while nobody looks.</summary>
    public bool deadStateOutOfSight = true;

    static GameManager() => World.Renews(typeof(GameManager));

    protected override void OnCreated()
    {
        instance = this;
        Object.GetOrAdd<MinigameManager>();
        Object.GetOrAdd<BossManager>();
        GameEventPublisher.LevelInitialised += OnLevelInitialised;
    }

    protected override void OnStart()
    {
        initEnemyList();
        GameGlobeData.isGamePaused = false;
        startedKOCount = false;
        Time.Scale = 1;
        Run(EnemyDialogueRoutine());
    }

    protected override void OnFrame() => UpdateDevelopmentKeys();

    protected override void OnStep() => ApplyQueuedMovement();

    protected override void OnFocus(bool focused) => SetGamePause(Object, !focused);

    protected override void OnDestroyed()
    {
        GameEventPublisher.LevelInitialised -= OnLevelInitialised;
        if (instance == this) instance = null;
        Time.Scale = 1; // somebody may leave in the middle of the slow motion
        NotificationsManager.instance.OrNull()?.saveNotifications();
        GameGlobeData.isGameManagerReady = false;
        characterController.OrNull()?.ForgetControllers();
        characterController = null;
    }

    protected override void OnQuit() => NotificationsManager.instance.OrNull()?.saveNotifications();
}
