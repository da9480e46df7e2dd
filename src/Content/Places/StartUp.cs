namespace LastOrders.Content;

/// <summary>The scenes between the program's start and the street.</summary>
public static class StartUp
{
    /// <summary>What lives as long as the program.</summary>
    public static readonly Template[] Globals =
    [
        new("SceneLoader", static () => new SceneObject("SceneLoader", new SceneLoader { MinimumLoadingScreenSeconds = 0 })),
        new("PlayerProgressionManager", static () => new SceneObject("", new PlayerProgressionManager())),
    ];

    /// <summary>Show the pages that explain the game, though the player may know it.</summary>
    public static bool ShowPages;

    /// <summary>Straight into a scene, as if the player had come there before.</summary>
    public static void Open(string scene)
    {
        foreach (var template in Globals) Scenes.KeepAcrossScenes(template.Make());
        GameGlobeData.cameraHeightReady = GameGlobeData.inputEnable = true;
        Scenes.Load(scene);
    }

    public static void Splash(Scene scene) => scene.Add(new SceneObject("WaitForSplash", new WaitForSplash()));

    public static void Setup(Scene scene) => scene.Add(
    [
        new SceneObject("GlobalInit", new GlobalInit { GlobalPf = Globals }),
        new SceneObject("LoadLevelPostSetup", new LoadLevelPostSetup { LevelName = "Networking", CompletedSetup = !ShowPages }),
    ]);

    public static void Networking(Scene scene) => scene.Add(new SceneObject("MultiplayerManager", new MultiplayerManager()));

    public static void Loading(Scene scene) { }
}
