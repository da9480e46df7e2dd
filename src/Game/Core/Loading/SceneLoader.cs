namespace LastOrders;

/// <summary>
/// Makes every change of scene, behind a loading screen that takes the player's hands off the game. One for the whole process.
/// </summary>
public sealed partial class SceneLoader : GlobalEventListener
{
    private const string MenuScene = "SP_MainMenu";

    public static SceneLoader? SceneLoaderInstance;

    /// <summary>An almost empty scene that stands in while the old one is gone and the new one isn't there.</summary>
    public string LoadingSceneName = "Loading";

    /// <summary>Least seconds between the start of a load and the new scene.</summary>
    public float MinimumLoadingScreenSeconds = 1;

    /// <summary>Raised when a load toward a venue or the street begins.</summary>
    public EventList OnLoadEvent = new();

    /// <summary>The name of the <see cref="GameScene"/> that is being loaded.</summary>
    public string destinationName = "";

    public float Progress { get; private set; }

    /// <summary>Of the last place that was loaded alone.</summary>
    public SceneLoad? SceneLoadingOperation { get; private set; }

    static SceneLoader() => World.Renews(typeof(SceneLoader));

    public static SceneLoader Instance => SceneLoaderInstance.OrNull()
        ?? Scenes.Find<SceneLoader>() ?? Scenes.Add(new SceneObject("SceneLoader", new SceneLoader())).Get<SceneLoader>()!;

    /// <summary>The scene of a venue; the street for one that hasn't been built.</summary>
    public static string GetLevelName(GameScene scene) =>
        LevelOf(scene)?.sceneName ?? MenuScene;

    /// <summary>Every place, in the order of the street.</summary>
    public static LevelData[] Levels => (levels ??= Resources.Load<LevelLoaderData>("LQLevels")?.levels) ?? [];

    private static LevelData[]? levels; // asked for in every frame

    public static LevelData? LevelOf(GameScene scene) => Array.Find(Levels, level => level.scene == scene);

    /// <summary>Where an evening in this town begins.</summary>
    public static GameScene FirstVenue => Array.Find(Levels, static level => level.countsForTheEnd)?.scene ?? GameScene.MainMenu;

    public static void LoadScene(GameScene scene, float delay)
    {
        Instance.destinationName = scene.ToString();
        Instance.OnLoadEvent.Invoke();
        GameGlobeData.currentScene = scene;
        if (GameGlobeData.isNetwork) LoadConduitScene(scene);
        else LoadSinglePlayerScene(scene, delay);
    }

    public static void LoadSinglePlayerScene(GameScene scene, float delay) => LoadSinglePlayerScene(GetLevelName(scene), delay, false);

    /// <summary>A load that is still under way ends here; its screen is taken over.</summary>
    /// <param name="delay">Not waited for: the loading screen has a least time of its own.</param>
    /// <param name="isModernbarMainMenu">Makes no difference: there is one street.</param>
    public static void LoadSinglePlayerScene(string name, float delay, bool isModernbarMainMenu)
    {
        OnScreenLog.Add("Calling loadScene");
        Preferences.Save();
        InputManager.clearControl();
        Instance.StopAll();
        Instance.Run(Instance.InnerLoad(name));
    }

    protected override void OnCreated()
    {
        if (SceneLoaderInstance != this) SceneLoaderInstance.OrNull()?.Object.Destroy();
        SceneLoaderInstance = this;
        Scenes.KeepAcrossScenes(Object);
    }

    private IEnumerator<Wait> InnerLoad(string name)
    {
        var operation = SceneLoadingOperation = Scenes.LoadSlowly(name); // its files are read while the old place still fades
        operation.AllowActivation = false;
        yield return Wait.For(Run(SetLoadingScreenVisibleState(true)));
        Scenes.Load(LoadingSceneName);
        if (GameGlobeData.loadConduitOnStartup && !GameGlobeData.doneInitialConduitSetup)
        {
            yield return Wait.Seconds(0.1f);
            yield return Wait.For(Run(ConduitUtils.preloadAssets(false)));
        }

        float earliest = Time.RealNow + MinimumLoadingScreenSeconds;
        for (Progress = 0; operation.Progress < 0.88f; Progress = operation.Progress) yield return Wait.Frame;
        Progress = 1;
        while (Time.RealNow < earliest) yield return Wait.Frame;
        operation.AllowActivation = true;
        yield return Wait.For(operation);
        if (operation.Scene is null)
        {
            if (name == MenuScene) PostRepCameraController.OrNull()?.Object.GetBelow<LoadingScreen>()?.GiveUp();
            else BackToTheStreet(name);
            yield break;
        }
        yield return Wait.RealSeconds(0.5f);
        while (MeshLoader.IsAnyLoading) yield return Wait.Frame;
        yield return Wait.For(Run(SetLoadingScreenVisibleState(false)));
    }

    /// <summary>A place that can't be opened costs that place alone.</summary>
    public static void BackToTheStreet(string from)
    {
        OnScreenLog.AddError($"'{from}' could not be opened: back to the street.");
        LoadScene(GameScene.MainMenu, 0);
    }

    // The loading screen: black, a spinner, black again, and the new place.

    private const float Fade = 0.4f, FadeAndABreath = 0.5f; // seconds

    public VRPostReprojection? PostRepCameraController;
    public bool isLoadingScreenVisible = true;

    private bool isInitialSetupDone;

    /// <summary>The loading screen is there, or on its way.</summary>
    public bool HidesEverything => isLoadingScreenVisible && isInitialSetupDone;

    public void CallSetLoadingScreenVisibleState(bool val) => Run(SetLoadingScreenVisibleState(val));

    /// <summary>The first request always acts, later ones only on a change.</summary>
    public IEnumerator<Wait> SetLoadingScreenVisibleState(bool val)
    {
        OnScreenLog.Add($"Calling SetLoadScreen visible: {val}");
        if (isLoadingScreenVisible == val && isInitialSetupDone)
        {
            OnScreenLog.Add($"Loading screen already with visibility {val}");
            yield break;
        }
        bool isBlackAlready = val && !isInitialSetupDone; // the program starts without a picture
        isInitialSetupDone = true;
        if (CameraRigs.instance.OrNull() is not { } rig)
        {
            OnScreenLog.Add("CameraRig is null, aborting loadingScreen routine");
            yield break;
        }
        PostRepCameraController = PostRepCameraController.OrNull() ?? Scenes.Find<VRPostReprojection>();
        if (val) Take();
        else GiveBack();
        if (!val && World.Current.HasWindow) Memory.Settle(); // takes a moment, which nobody shall spend before a black picture

        if (!isBlackAlready)
        {
            rig.FadeToBlack(Fade);
            yield return Wait.Seconds(FadeAndABreath);
        }
        if (val)
        {
            PostRepCameraController.OrNull()?.ActivateBusySpinner();
            PlayerBip.Local?.OpenCellphone(false, true);
        }
        else
        {
            PostRepCameraController.OrNull()?.DeactivateBusySpinner();
            LetThePlayerWalk();
        }
        rig.FadeToTransparent(Fade);
        yield return Wait.Seconds(FadeAndABreath);
    }

    /// <summary>The player has read that the connection was lost.</summary>
    public void ReturnFromConnectionError()
    {
        isLoadingScreenVisible = true;
        CallSetLoadingScreenVisibleState(false);
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none);
    }

    private void Take()
    {
        if (SoundManager.instance.OrNull() is { } sounds) sounds.Run(sounds.StopMusicDelay(Fade));
        CameraRigs.setRPGCameraEnabled(false);
        GameGlobeData.enableMovement = GameGlobeData.inputEnable = false;
        GameGlobeData.isLoading = isLoadingScreenVisible = true;
    }

    private void GiveBack()
    {
        AudioMixer.Master.Fade(1, Fade);
        if (CameraRigs.thirdPersonCameraModeEnabled) After(1.5f, static () => CameraRigs.setRPGCameraEnabled(true));
        GameGlobeData.isLoading = isLoadingScreenVisible = false;
        GameGlobeData.inputEnable = true;
    }

    private void LetThePlayerWalk()
    {
        if (GameGlobeData.HadConnectionError())
        {
            PSVR_ConnectionErrorMessage.setConnectionErrorVisible(true);
            return;
        }
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none);
        if (GameGlobeData.cameraHeightReady) GameGlobeData.enableMovement = true;
        // the player has turned to another window while the place was read, and its level manager wasn't there to hear it
        if (!World.Current.HasFocus && GameManager.instance.OrNull() is { } level) level.Pause.SetGamePause(level.Object, true);
    }
}

/// <summary>Which scene a venue is played in. What has no row leads back to the street.</summary>
public sealed class LevelLoaderData
{
    public LevelData[] levels = [];
}

/// <param name="number">The player's progress there is stored under it.</param>
/// <param name="countsForTheEnd">Nobody has beaten the town before he has beaten this place.</param>
public sealed record LevelData(GameScene scene, string sceneName, int number, bool countsForTheEnd);
