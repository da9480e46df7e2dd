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
        new("Lobby", static () => new SceneObject("", new Lobby(), new VoiceChat())),
        new("AnalyticsManager", static () => new SceneObject("", new AnalyticsManager())),
        new("PlayerProgressionManager", static () => new SceneObject("", new PlayerProgressionManager())),
    ];

    /// <summary>What helps most comes first.</summary>
    private static readonly string[] Tips =
    [
        "ID_TIP_GUARD",
        "ID_TIP_SWING",
        "ID_TIP_EDGE",
        "ID_CELLPHONE_NOTIFICATION_4",
        "ID_TIP_WALL",
        "ID_CELLPHONE_NOTIFICATION_32",
        "ID_CELLPHONE_NOTIFICATION_6",
        "ID_CELLPHONE_NOTIFICATION_26",
        "ID_CELLPHONE_NOTIFICATION_10",
    ];

    static StartUp() => World.Renews(typeof(StartUp));

    /// <summary>Show the pages that greet a new player.</summary>
    public static bool ShowPages { get; set; }

    /// <summary>Straight into a scene, as if the player had come there before.</summary>
    public static void Open(string scene)
    {
        foreach (var template in Globals) Scenes.KeepAcrossScenes(template.Make());
        Scenes.KeepAcrossScenes(new SceneObject("MultiplayerManager", new MultiplayerManager { ShouldRestartGameMode = false })); // the phone leads to friends from everywhere
        MultiplayerManager.KnowPlayer();
        PlayerProgressionManager.instance!.knowsHisWay = true;
        GameGlobeData.cameraHeightReady = GameGlobeData.inputEnable = true;
        try
        {
            Scenes.Preload(scene);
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
        foreach (var template in Globals) Scenes.KeepAcrossScenes(template.Make());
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
        scene.Add(new SceneObject("LoadLevelPostSetup", new LoadLevelPostSetup { LevelName = "Networking", CompletedSetup = !ShowPages }));
        if (ShowPages) new WelcomeRoom().Build(scene);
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
        var panel = Page("Connection lost");
        panel.Add(new PSVR_ConnectionErrorMessage());
        return panel;
    }

    /// <summary>A message right before the eyes, and how to go on.</summary>
    internal static SceneObject Page(string text)
    {
        string hint = YOX_LanguageSystem.GetText("ID_SETUP_CONTINUE", "Enter: go on");
        var panel = new SceneObject(text, new TextView { Text = text, size = new(5, 1), height = 0.36f, onTop = true });
        panel.Add(new SceneObject("hint", new TextView { Text = hint, size = new(5, 0.5f), height = 0.24f, onTop = true }) { LocalPosition = new(0, -0.8f, 0) });
        return panel;
    }
}
