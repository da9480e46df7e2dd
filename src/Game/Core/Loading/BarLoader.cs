namespace LastOrders;

/// <summary>A door between places: whoever walks into it is somewhere else half a second later.</summary>
[Heeds(Layers.PlayerRole, Layers.EnemyRole)]
public sealed class BarLoader : Component
{
    public GameScene destination = GameScene.MainMenu;
    public bool isBarExit;
    public bool isLocked;

    /// <summary>Played across the load when this door's venue is entered.</summary>
    public AudioClip? loadSceneEffect;

    private static float waited = float.MinValue;

    private bool changingScene, isAsking;

    static BarLoader() => World.Renews(typeof(BarLoader));

    /// <summary>A guest stands in a door and wonders: he goes where the host goes.</summary>
    public static bool WaitsForTheHost => Time.RealNow - waited < 1;

    private static BarLoader? exit;

    /// <summary>The player has gone back to the street by a place's own door before.</summary>
    public static bool HasLedOut { get; private set; }

    /// <summary>Some steps more, and the player is out on the street.</summary>
    public static bool IsBefore(PlayerBip player)
    {
        const float Near = 5; // units
        if (exit.OrNull() is not { isLocked: false } door || player.headPoint.OrNull()?.Object is not { } eyes) return false;
        var way = door.WayFrom(eyes.Position);
        return way.Length() < Near && Vector3.Dot(MathLib.Direction(way), MathLib.Direction(eyes.Forward with { Y = 0 })) > 0.7f;
    }

    /// <summary>Along the floor; nothing from within.</summary>
    private Vector3 WayFrom(Vector3 place)
    {
        var bounds = Get<Collider>()!.Bounds;
        return (Vector3.Clamp(place, bounds.Min, bounds.Max) - place) with { Y = 0 };
    }

    /// <summary>Areas feel only the player's arms, and those reach in while he turns round before it, or hands something over.</summary>
    private bool IsIn(PlayerBip player)
    {
        const float Chest = 0.8f; // units
        return WayFrom(player.GetRootPosition()).Length() < Chest;
    }

    public void LoadBar(PlayerBip? player)
    {
        if (!player.Exists())
        {
            OnScreenLog.AddError("Player null on LoadBar");
            return;
        }
        if (player.isNetworked)
        {
            if (Conduit.IsHost && !isBarExit) Scenes.Find<Comings>()?.SeeInADoor(player, destination);
            return;
        }
        if (isBarExit && (Conduit.IsGuest || WouldEndTheNightForFriends)) Ask(player);
        else if (Conduit.IsGuest) waited = Time.RealNow;
        else LoadBarConfig();
    }

    /// <summary>They go where the host goes, also in the middle of a fight.</summary>
    private static bool WouldEndTheNightForFriends =>
        Conduit.IsHost && Conduit.Connections.Count > 0 && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd };

    /// <summary>Once each time the player comes to the door. When the night is over the phone stays away, and a board asks.</summary>
    private void Ask(PlayerBip player)
    {
        isAsking |= ComesForAFriend(player);
        if (isAsking) return;
        isAsking = true;
        bool wasOut = player.isPhoneVisible;
        player.OpenCellphone(true, true);
        if (player is not { isPhoneVisible: true, phoneMenu: { } phone })
        {
            Scenes.Find<PauseMenu>()?.Open();
            return;
        }
        phone.cameToAsk = !wasOut;
        if (Conduit.IsGuest) phone.DisconnectStart();
        else phone.Teleport(destination);
    }

    /// <summary>Somebody lies here whom he may help up: he doesn't want to leave, and needs his hands.</summary>
    private static bool ComesForAFriend(PlayerBip player)
    {
        const float Near = 6; // units
        return GameManager.instance.OrNull()?.players.Exists(other => other.Exists() && other != player && other.isFallDown
            && Vector3.Distance(other.GetRootPosition(), player.GetRootPosition()) < Near) == true;
    }

    protected override void OnStart()
    {
        if (loadSceneEffect is not null) SceneLoader.Instance.OnLoadEvent.Add(PlayAcrossTheLoad);
        if (!isBarExit) return;
        exit = this;
        BossManager.instance?.onBossFightStart.Add(LockOnBossStart);
        BossManager.instance?.onBossDefeat.Add(UnlockOnBossEnd);
    }

    /// <summary>Nobody walks out on him.</summary>
    private void LockOnBossStart() => isLocked = true;

    private void UnlockOnBossEnd() => isLocked = changingScene;

    protected override void OnDestroyed()
    {
        SceneLoader.SceneLoaderInstance.OrNull()?.OnLoadEvent.Remove(PlayAcrossTheLoad);
        BossManager.instance.OrNull()?.onBossFightStart.Remove(LockOnBossStart);
        BossManager.instance.OrNull()?.onBossDefeat.Remove(UnlockOnBossEnd);
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (GameGlobeData.isLoading || changingScene || isLocked) return;
        if (other.Object.Layer == Layers.PlayerRole)
        {
            if (PlayerBip.Local is { isFallDown: true }) isAsking = true; // a player who is helped up here hasn't come to leave
            else if (other.Object.GetAbove<PlayerBip>() is { } player && PlayerBip.Local.Exists() && IsIn(player)) LoadBar(player);
        }
        else if (isBarExit && other.Object.Layer == Layers.EnemyRole) LetOut(other.Object.Root.GetBelow<EnemyBip>());
    }

    /// <summary>A door that is unlocked takes in whoever waits in it.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (other.Object.Layer == Layers.PlayerRole) OnTriggerEnter(other);
    }

    /// <summary>A No holds until the player has gone some steps away: arms swing out of the door and in again while he stands there.</summary>
    protected override void OnFrame()
    {
        const float Away = 3; // units, more than an arm's length
        if (isAsking && PlayerBip.Local?.headPoint.OrNull()?.Object is { } eyes && WayFrom(eyes.Position).Length() > Away) isAsking = false;
    }

    private void LoadBarConfig()
    {
        HasLedOut |= isBarExit;
        if (isBarExit) AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(LevelEventType.WalkOut);
        CameraRigs.currentlyShowingThirdPersonCam = false;
        if (!isBarExit) GameGlobeData.setBarIsFinished(destination, false);
        isLocked = true;
        GameManager.instance.OrNull()?.ONSceneReload();
        Run(CallChangeScene());
    }

    private IEnumerator<Wait> CallChangeScene()
    {
        if (changingScene) yield break;
        changingScene = true;
        yield return Wait.Seconds(0.5f);
        SceneLoader.LoadScene(destination, 0);
    }

    /// <summary>Somebody who has crawled this far gets up and goes home.</summary>
    private static void LetOut(EnemyBip? enemy)
    {
        if (enemy is not { isNetworked: false, State: EnemyState.GoingToBarExit } || enemy.animator?.IsInState("Crawl") != true) return;
        enemy.EndWalkToAim();
        enemy.SetState(EnemyState.LeavingLevel, false);
        enemy.startStandUp((int)BipedalActions.standup1);
    }

    private void PlayAcrossTheLoad()
    {
        SceneLoader.Instance.OnLoadEvent.Remove(PlayAcrossTheLoad);
        if (SceneLoader.Instance.destinationName != destination.ToString()) return;
        const float Hush = 0.5f; // seconds until all that sounded here has faded and stopped
        var voice = new AudioSource { Clip = loadSceneEffect };
        var sound = Scenes.Add(new SceneObject("Door sound", voice));
        Scenes.KeepAcrossScenes(sound);
        voice.After(Hush, voice.Play);
        sound.Destroy(Hush + loadSceneEffect!.Seconds);
    }
}
