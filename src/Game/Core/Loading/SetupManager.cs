namespace LastOrders;

/// <summary>The first thing that runs: it opens the start-up as soon as there is a picture.</summary>
public sealed class WaitForSplash : Component
{
    protected override void OnStart() => Scenes.LoadSlowly("Setup");
}

/// <summary>Makes what lives as long as the program, the first time a scene carries it.</summary>
public sealed class GlobalInit : Component
{
    public Template[] GlobalPf = [];

    private static bool _createdGlobals;

    static GlobalInit() => World.Renews(typeof(GlobalInit));

    public static void Init(IEnumerable<Template> globals)
    {
        if (_createdGlobals) return;
        _createdGlobals = true;
        foreach (var template in globals) Scenes.KeepAcrossScenes(template.Make());
    }

    protected override void OnCreated()
    {
        Init(GlobalPf);
        Object.Destroy();
    }
}

/// <summary>Shows the pages of the start-up one after the other, each until it is done.</summary>
public sealed class SetupManager : Component
{
    private const string DoneKey = "ZUP_Greeted";

    /// <summary>The start-up shall show them.</summary>
    public static bool IsWanted { get; set; }

    /// <summary>The player has been through them once.</summary>
    public static bool WasGreeted
    {
        get => Preferences.GetInt(DoneKey) != 0;
        set => Preferences.Set(DoneKey, value ? 1 : 0);
    }

    static SetupManager() => World.Renews(typeof(SetupManager));

    public SetupPage[] pages = [];
    public SceneObject? playerPosition;

    protected override void OnStart()
    {
        foreach (var page in pages) page.Object.SetActive(false);
        Run(ShowPages());
    }

    private IEnumerator<Wait> ShowPages()
    {
        if (playerPosition is not null) CameraRigs.SetCameraTfm(playerPosition);
        CameraRigs.instance.OrNull()?.FadeToTransparent(0.5f);
        foreach (var page in pages)
        {
            page.Object.SetActive(true);
            yield return Wait.Frame; // one press turns one page
            yield return Wait.Until(() => page.IsDone);
            page.Object.SetActive(false);
        }
        (WasGreeted, IsWanted) = (true, false);
        Preferences.SaveSoon();
        GameEventPublisher.PublishSetupComplete();
    }

    /// <summary>Once more, from the middle of a game; all lessons begin anew with it.</summary>
    public static void Repeat()
    {
        IsWanted = true;
        Lessons.Forget();
        CameraRigs.instance.OrNull()?.FadeToBlack(0.4f);
        SceneLoader.Instance.After(0.5f, static () => Scenes.Load("Setup"));
    }
}

/// <summary>Leads from the start-up to the game: at once, or when the player has been through its pages.</summary>
public sealed class LoadLevelPostSetup : Component
{
    public string LevelName = "";

    /// <summary>The pages are skipped.</summary>
    public bool CompletedSetup;

    protected override void OnStart()
    {
        if (CompletedSetup) StartLoad();
        else GameEventPublisher.SetupComplete += StartLoad;
    }

    protected override void OnDestroyed() => GameEventPublisher.SetupComplete -= StartLoad;

    private void StartLoad()
    {
        GameEventPublisher.SetupComplete -= StartLoad;
        OnScreenLog.Add("LoadLevelPostSetup - StartLoad");
        if (MultiplayerManager.instance.Exists()) SceneLoader.LoadScene(GameScene.MainMenu, 0); // the player had been playing
        else Scenes.LoadSlowly(LevelName);
    }
}
