using LastOrders.Online;

namespace LastOrders;

/// <summary>
/// Knows who plays, alone or with whom, and starts the game for him. One for the whole process.
/// <para><see cref="GameGlobeData.currentConnectHost"/> decides: nothing is a game alone, the name of a room or an invitation leads to
/// somebody else's bar, anything else opens the own one to others.</para>
/// </summary>
public sealed partial class MultiplayerManager : GlobalEventListener
{
    public const string StartMultiplayer = "start_multiplayer";
    private const float SERVER_SETUP_TIMEOUT = 10; // real seconds for the networking layer to run

    public delegate void ConduitStartDoneHandler();
    public delegate void ConnectionFailedHandler();

    public static MultiplayerManager? instance;

    /// <summary>On the way to another host: that the layer stops now is no failure.</summary>
    public bool isTryingConnectHost;

    /// <summary>The next login starts a game.</summary>
    public bool ShouldRestartGameMode = true;

    public ConduitStartDoneHandler? conduitStartDoneHandler, conduitStartFailedHandler;
    public ConnectionFailedHandler? connectionFailedHandler;

    static MultiplayerManager() => World.Renews(typeof(MultiplayerManager));

    /// <summary>How friends find this player's bar.</summary>
    public string RoomName { get; private set; } = "";

    public static bool ShouldStartSinglePlayer() => GameGlobeData.currentConnectHost == "";

    public static bool TryingToJoinMatch() => GameGlobeData.currentConnectHost.Contains(GameGlobeData.RoomInvitePrefix, StringComparison.Ordinal)
        || GameGlobeData.currentConnectHost.Contains(GameGlobeData.RoomPrefix, StringComparison.Ordinal);

    public static bool FirstTimeLeavingMultiplayer() => Preferences.GetInt("LeavingMultiplayerForFirstTime") == 0;

    protected override void OnCreated()
    {
        if (instance.Exists())
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Scenes.KeepAcrossScenes(Object);
        conduitStartFailedHandler += static () => TellWhenReady("ID_CELLPHONE_MENU_FAILED", "Failed to connect to network!");
        connectionFailedHandler += static () => TellWhenReady("ID_CELLPHONE_MENU_NOPLAYER", "Failed to connect to player!");
    }

    private static void TellWhenReady(string id, string english) => AppReady.RequestReadyCallback(() => Tell(PhoneParts.Say(id, english)), "connection");

    protected override void OnStart()
    {
        if (instance == this) Init();
    }

    /// <summary>Logs the player in; the answer starts the game.</summary>
    public void Init()
    {
        OnScreenLog.Add("MultiplayerManager Init");
        Run(LogIn());
    }

    /// <summary>Where the name is kept that a player has given himself.</summary>
    public const string NameKey = "ZUP_Player_Name";

    /// <summary>Nobody needs an account to play. Others learn no name that he hasn't chosen: not that of his computer's account.</summary>
    public static void KnowPlayer()
    {
        GameGlobeData.playerID = Lobby.Me.Id;
        Rename(Preferences.GetString(NameKey) is { Length: > 0 } own ? own : Nicknames.New());
    }

    /// <summary>Others hear no name that is longer than they let it be.</summary>
    public static void Rename(string name)
    {
        GameGlobeData.playerName = name = name[..Math.Min(name.Length, Somebody.LongestName)];
        Preferences.Set(NameKey, name);
    }

    /// <summary>Friends who have typed the same word look for the same bar.</summary>
    public static string GroupWord
    {
        get => Preferences.GetString("ZUP_Group");
        set => Preferences.Set("ZUP_Group", value);
    }

    /// <summary>The number of the room in which the group meets; empty without a word.</summary>
    public static string GroupRoom => GroupWord == "" ? "" : Room.NumberFor(GroupWord);

    /// <summary>This game belongs to a group: all of it look for the same room.</summary>
    public static bool IsParty => Room.IsGroup(GameGlobeData.currentConnectHost);

    private IEnumerator<Wait> LogIn()
    {
        yield return Wait.Frame;
        KnowPlayer();
        if (!ShouldRestartGameMode) yield break;
        if (ShouldStartSinglePlayer()) InitSinglePlayer();
        else InitMultiPlayer();
    }

    /// <summary>Leaves the present game for another one.</summary>
    public void connectHost(string hostName)
    {
        isTryingConnectHost = true;
        GameGlobeData.currentConnectHost = hostName;
        if (Conduit.IsRunning) CallIntentionalConduitShutdown();
        GameManager.instance.OrNull()?.ONSceneReload();
        (isTryingConnectHost, ShouldRestartGameMode) = (false, true);
        Init();
    }

    public void InitSinglePlayer()
    {
        GameGlobeData.ReturnToOwnRules();
        GameGlobeData.currentConnectHost = GameGlobeData.hostPlayerID = "";
        GameGlobeData.currRoomID = 0;
        GameGlobeData.multiplayerID = 0;
        GameGlobeData.BeOneself();
        GameGlobeData.SetIsNetwork(false);
        GameGlobeData.multiPlayerRole = MultiPlayerRole.server;
        SceneLoader.LoadSinglePlayerScene(GameGlobeData.currentScene, 0);
        if (GameGlobeData.isLeavingMultiplayer && FirstTimeLeavingMultiplayer() && NotificationsManager.instance.OrNull() is { } messages)
        {
            messages.CallNotification(NotificationTitle.LOCALSOCIAL);
            Preferences.Set("LeavingMultiplayerForFirstTime", 1);
        }
        GameGlobeData.isLeavingMultiplayer = false;
    }

    public void InitMultiPlayer()
    {
        OnScreenLog.Add($"InitMultiplayer {GameGlobeData.currentConnectHost}");
        GameGlobeData.SetIsNetwork(true);
        GameGlobeData.isLeavingMultiplayer = true;
        if (TryingToJoinMatch() || IsParty) InitMultiPlayerClient();
        else InitMultiPlayerHost();
    }

    public void InitMultiPlayerHost()
    {
        GameGlobeData.ReturnToOwnRules();
        GameGlobeData.multiPlayerRole = MultiPlayerRole.server;
        GameGlobeData.multiplayerID = 0;
        GameGlobeData.BeOneself();
        Run(OpenUp());
    }

    public void InitMultiPlayerClient()
    {
        GameGlobeData.multiPlayerRole = MultiPlayerRole.client;
        GameGlobeData.hostPlayerID = GameGlobeData.currentConnectHost[(GameGlobeData.currentConnectHost.IndexOf('_') + 1)..];
        GameGlobeData.multiplayerID = -1;
        GameGlobeData.currentPlayerCharacterID = GameGlobeData.currentSelectedCharacter;
        Run(GoToTheHost());
    }

    private IEnumerator<Wait> OpenUp()
    {
        yield return Wait.For(Run(StartConduitRoutineToLoadScene(PeerRole.Host)));
        if (!Conduit.IsRunning) yield break;
        string prefix = GameGlobeData.invitingFriend ? GameGlobeData.RoomInvitePrefix : GameGlobeData.RoomPrefix;
        RoomName = IsParty ? GameGlobeData.currentConnectHost : $"{prefix}_{GameGlobeData.playerID}";
        OnScreenLog.Add($"[startSetupServer] Setting room {RoomName}");
        SceneLoader.LoadConduitScene(GameGlobeData.currentScene);
    }

    private IEnumerator<Wait> GoToTheHost()
    {
        yield return Wait.For(Run(StartConduitRoutineToLoadScene(PeerRole.Guest)));
        if (!Conduit.IsRunning) yield break;
        if (IsParty) Run(LookForTheGroup());
        else if (GameGlobeData.hostPlayerID.StartsWith(SomebodyCalled, StringComparison.Ordinal))
            Run(LookForName(GameGlobeData.hostPlayerID[SomebodyCalled.Length..]));
        else if (ulong.TryParse(GameGlobeData.hostPlayerID, out ulong host)) Run(ClientLookForHostRoutine(host));
        else SceneLoader.LoadConduitSceneConnect(GameGlobeData.hostPlayerID, 0);
    }

    /// <summary>Behind the loading screen, the layer begins anew.</summary>
    private IEnumerator<Wait> StartConduitRoutineToLoadScene(PeerRole startType)
    {
        if (!SceneLoader.Instance.HidesEverything) CameraRigs.instance.OrNull()?.FadeToBlack(0.5f); // nothing would lift that from the loading screen
        yield return Wait.Seconds(1);
        if (Conduit.IsRunning) CallIntentionalConduitShutdown();
        yield return Wait.For(Run(SceneLoader.Instance.SetLoadingScreenVisibleState(true)));
        yield return Wait.For(Run(ConduitUtils.preloadAssets(false)));
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.none); // that he has left the last game says nothing about this one
        if (startType == PeerRole.Host) Conduit.StartHost();
        else Conduit.StartGuest();
        yield return ConduitUtils.Until(static () => Conduit.IsRunning, SERVER_SETUP_TIMEOUT);
    }

    // What becomes of a game that is played together. An end that somebody asked for is no failure; any other leads back to the
    // street, where the player reads what happened.

    public void CallIntentionalConduitShutdown()
    {
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.intentional);
        Conduit.Shutdown();
    }

    /// <summary>Whoever closes his window says goodbye, or the others would play on against figures that stand still.</summary>
    protected override void OnQuit()
    {
        if (Conduit.IsRunning) CallIntentionalConduitShutdown();
        GameGlobeData.ReturnToOwnRules(); // before they are stored
    }

    public void RestartGameOnError()
    {
        OnScreenLog.Add("Restarting game on error");
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.error);
        SceneLoader.Instance.DisconnectAndReturnToMenu();
    }

    public override void ConduitStartDone()
    {
        conduitStartDoneHandler?.Invoke();
        GameGlobeData.doneInitialConduitSetup = true;
    }

    public override void ConduitStartFailed()
    {
        conduitStartFailedHandler?.Invoke();
        BackToTheStreet();
    }

    public override void ConnectFailed()
    {
        connectionFailedHandler?.Invoke();
        BackToTheStreet();
    }

    /// <summary>What went wrong is read on the phone, not on a board.</summary>
    private static void BackToTheStreet()
    {
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.intentional);
        SceneLoader.Instance.DisconnectAndReturnToMenu();
    }

    public override void ConnectRefused()
    {
        OnScreenLog.Add("CONNECTREFUSED");
        if (IsParty) connectHost(GameGlobeData.currentConnectHost); // looks again: somebody may leave, or he opens another room
        else ConnectFailed();
    }

    public override void ConnectMisunderstood()
    {
        TellWhenReady("ID_CELLPHONE_MENU_OTHERVERSION", "Your friend has another version of the game!");
        BackToTheStreet();
    }

    /// <summary>A guest learns which place in the game is his. He is who he was there last; whoever hasn't chosen isn't the host's twin.</summary>
    public override void Connected(Connection connection)
    {
        if (Conduit.IsHost) StopInviting();
        if (!Conduit.IsGuest) return;
        GameGlobeData.multiplayerID = Session.Current!.Slot;
        int wanted = GameGlobeData.currentPlayerCharacterID, last = GameGlobeData.ChosenAt(GameGlobeData.hostPlayerID);
        if (last >= 0 && MultiplayerGlobal.IsFree(last)) GameGlobeData.currentPlayerCharacterID = last;
        else if (wanted == 0 && !MultiplayerGlobal.IsSurelyFree(wanted, GameGlobeData.multiplayerID))
            GameGlobeData.currentPlayerCharacterID = MultiplayerGlobal.FirstFree(GameGlobeData.multiplayerID);
        int now = GameGlobeData.currentPlayerCharacterID;
        if (now != wanted && now != last && GameGlobeData.HasChosen) Comings.Displaced = wanted;
    }

    public override void ConduitShutdownBegin()
    {
        OnScreenLog.Add($"Conduit ends: {GameGlobeData.disconnectionType}");
        bool isFailure = GameGlobeData.disconnectionType != GameGlobeData.DisconnectionState.intentional && GameGlobeData.isNetwork && !isTryingConnectHost;
        if (isFailure) RestartGameOnError();
    }
}

/// <summary>What every peer knows of the room: its number, and whom the others have chosen to be. The host writes it.</summary>
public sealed class MultiplayerGlobal : EntityEventListener<IGlobalState>
{
    public static MultiplayerGlobal? instance;

    static MultiplayerGlobal() => World.Renews(typeof(MultiplayerGlobal));

    /// <summary>Whom the others are, also while a place is being built. A newcomer hears it before he has a body.</summary>
    public static string Taken { get; internal set; } = "";

    public static bool IsFree(int figure) => !Taken.Split('|').Contains($"{figure}");

    /// <summary>Nobody is it, nor has anybody come so lately that he may still become it.</summary>
    /// <param name="others">So many have come before.</param>
    public static bool IsSurelyFree(int figure, int others) => Taken.Length > 0 && Taken.Split('|').Length >= others && IsFree(figure);

    /// <summary>A character that no friend plays yet, so that nobody is somebody's twin without having chosen it.</summary>
    /// <param name="wanted">Two who come at the same moment want two different ones.</param>
    public static int FirstFree(int wanted) => Enumerable.Range(0, Session.Most).Prepend(wanted).FirstOrDefault(IsFree, wanted);

    /// <summary>The host's own number, by which he is found; 0 when this peer hasn't heard of it.</summary>
    public static ulong Host => instance.OrNull()?.state is { } room && ulong.TryParse(room.roomId, out ulong host) ? host : 0;

    protected internal override void Attached()
    {
        (instance, Object.Name) = (this, "MPGlobal");
        if (!entity!.IsOwner) return;
        GameGlobeData.currRoomID = GameGlobeData.playerID;
        state!.roomId = $"{GameGlobeData.currRoomID}";
    }

    /// <summary>The numbers of all players' characters, in the order in which they came.</summary>
    public void SetPlayers(IEnumerable<PlayerBip> players)
    {
        if (entity is { IsOwner: true, IsAttached: true })
            state!.playerList = Taken = string.Join('|', players.Where(Existence.Exists).Select(static p => p.network.OrNull()?.characterId ?? 0));
    }
}
