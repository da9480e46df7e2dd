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

    protected override void OnCreated()
    {
        if (!_createdGlobals)
        {
            _createdGlobals = true;
            foreach (var template in GlobalPf) Scenes.KeepAcrossScenes(template.Make());
        }
        Object.Destroy();
    }
}

/// <summary>Shows the pages of the start-up one after the other; a press turns them.</summary>
public sealed class SetupManager : Component
{
    public SceneObject[] pages = [];
    public SceneObject? playerPosition;

    protected override void OnStart()
    {
        foreach (var page in pages) page.SetActive(false);
        Run(ShowPages());
    }

    private IEnumerator<Wait> ShowPages()
    {
        if (playerPosition is not null) CameraRigs.SetCameraTfm(playerPosition);
        CameraRigs.instance.OrNull()?.FadeToTransparent(0.5f);
        foreach (var page in pages)
        {
            page.SetActive(true);
            yield return Wait.Frame; // one press turns one page
            yield return Wait.Until(IsTurned);
            page.SetActive(false);
        }
        GameEventPublisher.PublishSetupComplete();
    }

    /// <summary>A new player doesn't know yet that his mouse buttons are fists.</summary>
    private static bool IsTurned() => InputManager.AnyTriggerPressed() || InputManager.AnyMenuPressed()
        || Input.WentDown(Key.MouseLeft) || Input.WentDown(Key.PadSouth);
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
        Scenes.LoadSlowly(LevelName);
    }
}
