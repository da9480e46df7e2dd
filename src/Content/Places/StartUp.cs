namespace LastOrders.Content;

/// <summary>The scenes between the program's start and the street.</summary>
public static class StartUp
{
    /// <summary>What lives as long as the program.</summary>
    public static readonly Template[] Globals =
    [
        PlayerRig.Template,
        new("SceneLoader", static () => new SceneObject("", new SceneLoader { MinimumLoadingScreenSeconds = 0 })),
        new("Spinner", Spinner),
        new("Connection lost", ConnectionLost),
        new("LocalizationManager", static () => new SceneObject("", new LocalizationManager())),
        new("AppReady", static () => new SceneObject("", new AppReady())),
        new("Lobby", static () => new SceneObject("", new Lobby(), new VoiceChat())),
        new("AnalyticsManager", static () => new SceneObject("", new AnalyticsManager())),
        new("PlayerProgressionManager", static () => new SceneObject("", new PlayerProgressionManager())),
    ];

    /// <summary>What helps most comes first.</summary>
    private static readonly string[] Tips =
    [
        "ID_TIP_GUARD",
        "ID_TIP_WEAPON",
        "ID_TIP_SWING",
        "ID_TIP_EDGE",
        "ID_CELLPHONE_NOTIFICATION_4",
        "ID_TIP_WALL",
        "ID_CELLPHONE_NOTIFICATION_32",
        "ID_CELLPHONE_NOTIFICATION_6",
        "ID_CELLPHONE_NOTIFICATION_26",
        "ID_CELLPHONE_NOTIFICATION_10",
    ];

    private const int BreathEvery = 50; // milliseconds

    static StartUp() => World.Renews(typeof(StartUp));

    /// <summary>Straight into a scene, as if the player had come there before.</summary>
    public static void Open(string scene)
    {
        GlobalInit.Init(Globals);
        // the phone leads to friends from everywhere
        Scenes.KeepAcrossScenes(new SceneObject("MultiplayerManager", new MultiplayerManager { ShouldRestartGameMode = false }));
        MultiplayerManager.KnowPlayer();
        PlayerProgressionManager.instance!.knowsHisWay = true;
        GameGlobeData.cameraHeightReady = GameGlobeData.inputEnable = true;
        try
        {
            var reading = Task.Run(() => Scenes.Preload(scene));
            while (Task.WaitAny([reading], BreathEvery) < 0) World.Current.Breathe();
            reading.GetAwaiter().GetResult();
            Scenes.Load(scene);
        }
        catch (Exception broken) when (World.Current.HasWindow)
        {
            Log.Error("Scene", broken.Message);
            SceneLoader.BackToTheStreet(scene);
        }
        CameraRigs.instance.OrNull()?.FadeToTransparent(0.4f);
    }

    /// <summary>Straight into a game with others: one's own, or somebody else's.</summary>
    /// <param name="host">As <see cref="MultiplayerManager"/> understands it.</param>
    public static void Meet(string host, GameScene where)
    {
        GlobalInit.Init(Globals);
        GameGlobeData.cameraHeightReady = true;
        (GameGlobeData.currentConnectHost, GameGlobeData.currentScene) = (host, where);
        Scenes.Load("Networking");
    }

    public static void Splash(Scene scene)
    {
        // The street takes longest to read: it begins before anything else.
        if (World.Current.HasWindow) Task.Run(static () => Model.Load("places/SP_MainMenu.glb"));
        scene.Add(new SceneObject("WaitForSplash", new WaitForSplash()));
    }

    public static void Setup(Scene scene)
    {
        scene.Add(new SceneObject("GlobalInit", new GlobalInit { GlobalPf = Globals }));
        scene.Add(new SceneObject("LoadLevelPostSetup", new LoadLevelPostSetup { LevelName = "Networking", CompletedSetup = !SetupManager.IsWanted }));
        if (SetupManager.IsWanted) new WelcomeRoom().Build(scene);
    }

    public static void Networking(Scene scene) => scene.Add(new SceneObject("MultiplayerManager", new MultiplayerManager()));

    /// <summary>Nothing stands in it: the old place must be gone before the new one is made.</summary>
    public static void Loading(Scene scene) { }

    private static SceneObject Spinner()
    {
        var curtain = new SceneObject("curtain", new LoadingScreen { tips = Tips });
        curtain.SetActive(false);
        var spinner = new SceneObject("", new VRPostReprojection { busySpinner = curtain });
        spinner.Add(curtain);
        return spinner;
    }

    private static SceneObject ConnectionLost()
    {
        var panel = Notice("ID_ERROR_CONNECTION", new(5.2f, 1), "ID_GOON");
        panel.Add(new PSVR_ConnectionErrorMessage());
        return panel;
    }

    /// <summary>A message right before the eyes, on a dark plate.</summary>
    /// <param name="size">Of the words.</param>
    /// <param name="below">How to go on.</param>
    internal static SceneObject Notice(string id, Vector2 size, string? below = null)
    {
        const float Air = 0.35f; // of the words' height, round them
        float line = size.Y / 2.6f, room = below is null ? 0 : line * 1.4f;
        var panel = new SceneObject(id, new PictureView
        {
            size = size + new Vector2(size.Y * Air, size.Y * Air + room), colour = new(0.02f, 0.015f, 0.01f, 1), rounding = line * 0.5f,
            onTop = true,
        });
        panel.Add(Words(id, size, line, new(1, 0.93f, 0.8f, 1), new(0, room / 2)));
        if (below is not null) panel.Add(Words(below, new(size.X, room), line * 0.75f, new(1, 0.72f, 0.35f, 1), new(0, -size.Y / 2)));
        return panel;
    }

    internal static SceneObject Words(string id, Vector2 size, float height, Vector4 colour, Vector2 at, float weight = 0.05f) =>
        new("words", new TextView { size = size, height = height, colour = colour, weight = weight, onTop = true }, new TextTranslator(id))
        {
            LocalPosition = new(at, -0.01f),
        };
}
