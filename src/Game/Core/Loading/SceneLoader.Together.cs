namespace LastOrders;

/// <summary>
/// Loading together: everybody sees the loading screen before the host leaves, the networking layer takes all of them along, and nobody
/// sees the new place before the host's night runs.
/// </summary>
public sealed partial class SceneLoader
{
    // Real seconds for what others owe; after that the night goes on without it.
    private const float ForGuests = 15, ForThePlace = 60, ForTheHost = 35, ForPatrons = 15;

    private int readyClients;
    private bool conduitLoadingDone;
    private Routine? hostEndLoadingRoutineInstance;

    /// <summary>Where the host is going: a guest is still where he was, but his loading screen already shows it.</summary>
    public GameScene? announced;

    /// <summary>The name of the host who takes him there.</summary>
    public string? leader;

    /// <summary>On the way to a host who hasn't said yet where he is.</summary>
    public bool IsLookingForAHost { get; private set; }

    /// <summary>On the way to another place, or to another host.</summary>
    public bool Loading { get; private set; }

    public static void LoadConduitScene(GameScene scene) => LoadConduitScene(GetLevelName(scene), 0);

    /// <summary>Only the host does; a load that is still under way ends here.</summary>
    /// <param name="delay">Not used.</param>
    public static void LoadConduitScene(string name, float delay)
    {
        Instance.StopAll();
        Instance.SendHostStartLoadingEvent();
        Preferences.Save();
        Instance.readyClients = 0;
        Instance.Run(Instance.InnerLoadConduit(name));
    }

    /// <summary>A guest goes to his host.</summary>
    /// <param name="delay">Not used.</param>
    public static void LoadConduitSceneConnect(string host, float delay)
    {
        OnScreenLog.Add("LoadConduitSceneConnect");
        Instance.StopAll();
        Instance.Run(Instance.InnerConnectConduit(host));
    }

    public void SendHostStartLoadingEvent()
    {
        if (!Conduit.IsHost) return;
        OnScreenLog.Add("Sending host start loading event");
        HostStartLoading.Post(false, (int)GameGlobeData.currentScene);
    }

    /// <summary>A guest sees nothing but his loading screen now.</summary>
    public void OnClientFadeCompleteEvent() => readyClients++;

    /// <summary>The host stands in the place: he says so every second, as somebody may still be on his way.</summary>
    public void SendHostEndLoadingEvent()
    {
        if (!Conduit.IsHost) return;
        StopHostEndLoadingEvent();
        MultiplayerManager.instance.OrNull()?.OnBarIsOpen();
        hostEndLoadingRoutineInstance = Run(HostEndLoadingRoutine());
    }

    public void StopHostEndLoadingEvent() => hostEndLoadingRoutineInstance?.Stop();

    /// <summary>A guest has heard that the host's night runs.</summary>
    public IEnumerator<Wait> OnHostEndLoadingEvent(GameScene currentScene)
    {
        if (GameGlobeData.currentScene != GameScene.DebugItems)
            yield return ConduitUtils.Until(() => !Loading && currentScene == GameGlobeData.currentScene && HasPatrons, ForPatrons);
        CallSetLoadingScreenVisibleState(false);
    }

    /// <summary>The street is open without any: its people come when somebody stays.</summary>
    private static bool HasPatrons => GameGlobeData.currentScene == GameScene.MainMenu || CharacterSpawnManager.instance.OrNull() is null or { characters: [] }
        || GameManager.instance.OrNull()?.currentAliveEnemies.Count > 0;

    private IEnumerator<Wait> InnerLoadConduit(string name)
    {
        StopHostEndLoadingEvent();
        (Loading, Progress, conduitLoadingDone) = (true, 0, false);
        yield return Wait.For(Run(SetLoadingScreenVisibleState(true)));
        yield return ConduitUtils.Until(() => readyClients >= ZUPUtils.GetNumOfConnections(), ForGuests);
        Conduit.LoadScene(name);
        yield return ConduitUtils.Until(() => conduitLoadingDone, ForThePlace);
        Loading = false;
        yield return Wait.RealSeconds(0.5f);
        yield return Wait.For(Run(SetLoadingScreenVisibleState(false)));
    }

    private IEnumerator<Wait> HostEndLoadingRoutine()
    {
        yield return Wait.Until(static () => !GameGlobeData.isLoading);
        while (Conduit.IsHost && GameGlobeData.isNetwork && !GameGlobeData.isLoading)
        {
            HostEndLoading.Post(false, (int)GameGlobeData.currentScene);
            yield return Wait.RealSeconds(1);
        }
    }

    private IEnumerator<Wait> InnerConnectConduit(string host)
    {
        (Loading, Progress) = (true, 0);
        IsLookingForAHost = true;
        yield return Wait.For(Run(SetLoadingScreenVisibleState(true)));
        IsLookingForAHost = false;
        Scenes.Load(LoadingSceneName);
        GameGlobeData.connectingToHost = true;
        OnScreenLog.Add($"[SceneLoader] InnerConnectConduit connecting to host: {host}");
        Conduit.Join(host);
        yield return ConduitUtils.Until(static () => ConduitUtils.GetNumConnections() > 0 || !GameGlobeData.connectingToHost, ForTheHost);
        if (ConduitUtils.GetNumConnections() == 0 && Conduit.IsGuest) MultiplayerManager.instance.OrNull()?.ConnectFailed();
    }

    public override void SceneLoadLocalBegin(string scene)
    {
        if (Conduit.IsGuest && Array.Find(Levels, level => level.sceneName == scene) is { } place)
            PostRepCameraController.OrNull()?.Object.GetBelow<LoadingScreen>()?.Show(place.scene);
    }

    public override void SceneLoadLocalDone(string scene)
    {
        conduitLoadingDone = true;
        if (Conduit.IsGuest) (Loading, GameGlobeData.connectingToHost) = (false, false);
    }

    /// <summary>A host takes his friends back to the street. A guest goes there alone, and so does a host who has no street: alone he reads why.</summary>
    public override void SceneLoadLocalFailed(string scene)
    {
        if (Conduit.IsHost && scene != MenuScene) BackToTheStreet(scene);
        else MultiplayerManager.instance.OrNull()?.ConnectFailed();
    }

    // Back to the street, alone.

    public void DisconnectAndReturnToMenu()
    {
        OnScreenLog.Add("[DisconnectAndReturnToMenu] Called");
        if (Conduit.IsRunning && GameGlobeData.isNetwork)
        {
            GameGlobeData.isNetwork = false; // what follows is no failure
            MultiplayerManager.instance.OrNull()?.CallIntentionalConduitShutdown();
        }
        ReturnToMenu();
    }

    public void ReturnToMenu()
    {
        Loading = GameGlobeData.connectingToHost = false;
        OnLoadEvent.Invoke();
        GameGlobeData.currentScene = GameScene.MainMenu;
        MultiplayerManager.instance.OrNull()?.InitSinglePlayer();
    }
}
