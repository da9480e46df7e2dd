namespace LastOrders;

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
