using LastOrders.Online;

namespace LastOrders;

/// <summary>The ways into somebody's bar: a host one knows, any fight at all, and invitations.</summary>
public sealed partial class MultiplayerManager
{
    private const float UPDATE_SESSION_TIMEOUT = 8, ForRooms = 10, BetweenLooks = 5; // real seconds
    private const int MostLooks = 10;
    private const float ForAGuest = 30; // real seconds
    private const float Fresh = 2, ForAnAnswer = 4; // real seconds that an invitation holds without a look, and for the look

    private Somebody? inviting;
    private ulong toInvite;
    private readonly Dictionary<ulong, (string Name, float Since)> invited = [];

    /// <summary>A friend who has been called over just now, and hasn't answered.</summary>
    public bool IsAwaited(ulong whom) => invited.TryGetValue(whom, out var guest) && Time.RealNow - guest.Since < ForAGuest;

    private Routine? search;
    private bool sessionListUpdating => search is { IsDone: false };

    private static CellphoneController? Phone => PlayerBip.Local?.phoneMenu.OrNull();

    /// <summary>Looks at once, and then every few seconds: the host may only just be opening. Whoever finds a full bar reads that.</summary>
    private IEnumerator<Wait> ClientLookForHostRoutine(ulong host)
    {
        if (Lobby.instance.OrNull() is not { } lobby)
        {
            ConnectFailed();
            yield break;
        }
        yield return ConduitUtils.Until(() => Seen() || IsFull() || lobby.Hosts.Any() && !IsWanted(), ForRooms);
        for (int look = 1; look <= MostLooks && !IsFull(); look++)
        {
            if (Seen())
            {
                OnScreenLog.Add("Found host, connecting!");
                SceneLoader.LoadConduitSceneConnect($"{host}@{lobby.WayTo(host)}", 0);
                yield break;
            }
            OnScreenLog.Add($"[ClientLookForHost]  Search attempt {look}");
            if (look > 1 && !lobby.Hosts.Any()) break;
            yield return ConduitUtils.Until(Seen, BetweenLooks);
        }
        if (IsFull())
        {
            string name = lobby.Find(host)!.Name;
            AppReady.RequestReadyCallback(() => Tell($"{name}: {PhoneParts.Say("ID_FRIENDROW_BUSY", "Busy")}"), "connection");
            BackToTheStreet();
        }
        else ConnectFailed();

        bool IsFull() => !lobby.HasJustAsked && lobby.Find(host)?.Room is { IsFull: true };
        bool IsWanted() => lobby.Find(host)?.Room is { IsFull: false };
        bool Seen()
        {
            lobby.Look();
            return IsWanted() && lobby.WayTo(host) is not null;
        }
    }

    /// <summary>Before a name, where else a host's number or address stands.</summary>
    private const string SomebodyCalled = "called ";

    private const float BetweenGroupLooks = 2, ForAName = 6, ForTwins = 30; // real seconds

    /// <summary>How one comes to where somebody said to come.</summary>
    /// <param name="where">An address, a player's name or number, or a group's word. The own number opens the own bar.</param>
    public static string RoadTo(string where)
    {
        bool isAddress = where.AsSpan().ContainsAny(".:") || where == "localhost";
        if (!isAddress && where == $"{Lobby.Me.Id}") return StartMultiplayer;
        return $"{GameGlobeData.RoomInvitePrefix}_{(isAddress || ulong.TryParse(where, out _) ? "" : SomebodyCalled)}{where}";
    }

    /// <summary>One goes where he plays; he needn't be the host there. A name that nobody has is a group's word.</summary>
    private IEnumerator<Wait> LookForName(string name)
    {
        Somebody? found = null;
        yield return ConduitUtils.Until(() =>
        {
            Lobby.instance.OrNull()?.Look();
            return (found = Lobby.instance.OrNull()?.Named(name)) is { Place.Length: > 0 };
        }, ForAName);
        if (found is not null)
        {
            GameGlobeData.hostPlayerID = $"{found.Host}";
            Run(ClientLookForHostRoutine(found.Host));
            yield break;
        }
        GroupWord = name;
        MeetTheGroup();
    }

    /// <summary>To where those are who have typed the same word, or will be.</summary>
    public void MeetTheGroup()
    {
        if (GroupRoom != "") connectHost(GroupRoom);
    }

    /// <summary>Looks for the group's room a few times, then opens it. How often is left to chance, so that two friends don't open it at once.</summary>
    private IEnumerator<Wait> LookForTheGroup()
    {
        string room = GameGlobeData.currentConnectHost;
        SceneLoader.Instance.PostRepCameraController.OrNull()?.Object.GetBelow<LoadingScreen>()?.Tell(YOX_LanguageSystem.Format("ID_GROUP_LOOKING",
            "Looking for \"{0}\". If nobody is there yet, your bar opens for them.", GroupWord));
        for (int looks = Whim.Range(2, MostLooks); looks > 0; looks--)
        {
            yield return ConduitUtils.Until(() => Opened(room) is not null, BetweenGroupLooks);
            if (Opened(room) is not { } host) continue;
            SceneLoader.LoadConduitSceneConnect(host, 0);
            yield break;
        }
        GameGlobeData.hostPlayerID = "";
        InitMultiPlayerHost();
        yield return ConduitUtils.Until(() => HasTwin(room), ForTwins);
        if (HasTwin(room)) connectHost(room);
    }

    /// <summary>Somebody else opened the same room at the same time. Whoever has the greater number goes over, if nobody has come to him.</summary>
    private bool HasTwin(string room)
    {
        if (GameGlobeData.isLoading || !Conduit.IsHost || RoomName != room || Conduit.Connections.Count > 0) return false;
        Lobby.instance.OrNull()?.Look();
        return Lobby.instance.OrNull()?.Hosts.Any(other => other.Room!.Name == room && other.Id < Lobby.Me.Id) == true;
    }

    /// <returns>How the group's room is reached; null while nobody has opened it.</returns>
    private static string? Opened(string room)
    {
        if (Lobby.instance.OrNull() is not { } lobby) return null;
        lobby.Look();
        return lobby.Hosts.FirstOrDefault(host => host.Room!.Name == room) is { } found && lobby.WayTo(found.Id) is { } way ? $"{found.Id}@{way}" : null;
    }

    public void CallJoinRandomRoomRoutine()
    {
        if (!sessionListUpdating && Lobby.instance.OrNull() is { } lobby) search = Run(JoinRandomRoomRoutine(lobby));
    }

    /// <summary>The player has changed his mind, and shall not be carried off from whatever he does instead.</summary>
    public void StopLooking() => search?.Stop();

    private IEnumerator<Wait> JoinRandomRoomRoutine(Lobby lobby)
    {
        Phone?.SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_LOOKING", "Looking for a fight..."));
        yield return ConduitUtils.Until(() =>
        {
            lobby.Look();
            return Rooms().Length > 0;
        }, UPDATE_SESSION_TIMEOUT);
        if (Rooms() is { Length: > 0 } rooms)
        {
            Phone?.SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_CONNECTING", "Connecting..."));
            connectHost(Whim.Pick(rooms).Room!.Name);
        }
        else Phone?.ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_NOFIGHT", "Found no fights! Start a new one?"), AlertType.JoinNotServer, true);

        Somebody[] Rooms() => [.. lobby.Hosts.Where(static host => host.Room!.IsForStrangers)];
    }

    /// <summary>Whoever is alone opens his bar first, for friends only; the invitation leaves when it is open.</summary>
    public void inviteFriend(ulong whom)
    {
        if (IsParty)
        {
            Phone?.ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_PARTYCANTINVITE", "Unable to invite friends while in party"), true, Icon.Mates);
            return;
        }
        Phone?.ShowAlertMenu(Inviting, true, Icon.Mates);
        toInvite = whom;
        invited[whom] = (Lobby.instance.OrNull()?.Find(whom)?.Name ?? "", Time.RealNow);
        if (GameGlobeData.isNetwork)
        {
            Lobby.instance.OrNull()?.Invite(whom);
            return;
        }
        GameGlobeData.WaitingToInviteFriend = GameGlobeData.invitingFriend = true;
        connectHost(StartMultiplayer);
    }

    private static string Inviting => PhoneParts.Say("ID_CELLPHONE_MENU_INVITING", "Inviting...");

    /// <summary>Nobody waits for him any longer.</summary>
    public void TakeRefusal(ulong guest)
    {
        if (!invited.Remove(guest, out var who)) return;
        StopInviting();
        if (who.Name != "") Scenes.Find<Comings>()?.TellWhoStaysAway(who.Name);
    }

    /// <summary>The friend comes, or he doesn't: the phone no longer says that he is being called.</summary>
    private static void StopInviting()
    {
        if (Phone is { currentMenu: PhoneMenuType.Alert } phone && phone.alert.text == Inviting) phone.ButtonOK();
    }

    /// <summary>The place stands, with this player as its host.</summary>
    public void OnBarIsOpen()
    {
        if (IsParty && Conduit.Connections.Count == 0) Scenes.Find<Comings>()?.TellThatNobodyIsHere(GroupWord);
        if (!GameGlobeData.WaitingToInviteFriend) return;
        GameGlobeData.WaitingToInviteFriend = false;
        Lobby.instance.OrNull()?.Invite(toInvite);
    }

    /// <summary>The player's phone rings, and asks: as soon as he is ready for it, if that bar is still open then.</summary>
    public void TakeInvitation(Somebody from)
    {
        if (from.Room is null) return;
        float came = Time.RealNow;
        AppReady.RequestReadyCallback(() =>
        {
            if (Time.RealNow - came < Fresh) AskWhetherToCome(from);
            else Run(AskIfStillOpen(from));
        }, $"invitation {from.Id}");
    }

    private void AskWhetherToCome(Somebody from)
    {
        inviting = from;
        Tell($"{PhoneParts.Say("ID_PHONE_INVITED", "Invite received from")} {from.Name}", AlertType.InviteReceived);
    }

    /// <summary>Asks the player only if the bar is still open: his friend may have closed it, or left, since he sent the invitation.</summary>
    private IEnumerator<Wait> AskIfStillOpen(Somebody from)
    {
        yield return ConduitUtils.Until(IsOpen, ForAnAnswer);
        if (IsOpen()) AppReady.RequestReadyCallback(() => AskWhetherToCome(from), $"invitation {from.Id}");

        bool IsOpen()
        {
            Lobby.instance.OrNull()?.Look();
            return Lobby.instance.OrNull()?.Find(from.Id)?.Room is { IsFull: false };
        }
    }

    /// <summary>Takes the phone out for it.</summary>
    private static void Tell(string text, AlertType? question = null)
    {
        var player = PlayerBip.Local;
        bool wasOut = player is { isPhoneVisible: true };
        player?.OpenCellphone(true, true);
        if (question is { } type)
        {
            if (Phone is { } phone) phone.cameToAsk = !wasOut;
            Phone?.ShowAlertMenu(text, type, true);
        }
        else Phone?.ShowAlertMenu(text, true, Icon.Cross);
    }

    public void RefuseInvitation()
    {
        if (inviting is not null) Lobby.instance.OrNull()?.Refuse(inviting.Id);
        inviting = null;
    }

    public void JoinInvitedGame()
    {
        if (inviting is not null) Join(inviting);
    }

    public void Join(Somebody host)
    {
        if (host.Room is not { } room) return;
        Phone?.SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_CONNECTING", "Connecting..."));
        connectHost(room.Name);
    }
}
