namespace LastOrders;

/// <summary>Knows who plays, and starts the game for him. One for the whole process.</summary>
public sealed class MultiplayerManager : GlobalEventListener
{
    public static MultiplayerManager? instance;

    static MultiplayerManager() => World.Renews(typeof(MultiplayerManager));

    /// <summary>Logs the player in; the answer starts the game.</summary>
    public void Init()
    {
        OnScreenLog.Add("MultiplayerManager Init");
        Run(LogIn());
    }

    public void InitSinglePlayer()
    {
        GameGlobeData.currentConnectHost = GameGlobeData.hostPlayerID = "";
        GameGlobeData.currRoomID = 0;
        GameGlobeData.SetIsNetwork(false);
        GameGlobeData.multiPlayerRole = MultiPlayerRole.server;
        SceneLoader.LoadSinglePlayerScene(GameGlobeData.currentScene, 0);
    }

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Scenes.KeepAcrossScenes(Object);
    }

    protected override void OnStart()
    {
        if (instance == this) Init();
    }

    /// <summary>Nobody needs an account to play alone: he is who the machine says he is.</summary>
    private IEnumerator<Wait> LogIn()
    {
        yield return Wait.Frame;
        GameGlobeData.playerID = 1;
        GameGlobeData.playerName = Environment.UserName;
        InitSinglePlayer();
    }
}
