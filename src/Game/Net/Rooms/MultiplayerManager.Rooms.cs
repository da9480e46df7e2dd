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
    private readonly Dictionary<ulong, float> invited = [];

    /// <summary>He has been called over just now, and hasn't answered.</summary>
    public bool IsAwaited(ulong whom) => invited.TryGetValue(whom, out float since) && Time.RealNow - since < ForAGuest;

    /// <summary>A search is under way: the phone's keys wait for it.</summary>
    public bool sessionListUpdating { get; private set; }

    private static CellphoneController? Phone => GameManager.instance.OrNull()?.playerBip.OrNull()?.phoneMenu.OrNull();

    /// <summary>Looks at once, and then every few seconds: he may only just be opening, or somebody may leave.</summary>
    private IEnumerator<Wait> ClientLookForHostRoutine(ulong host)
    {
        if (Lobby.instance.OrNull() is not { } lobby)
        {
            ConnectFailed();
            yield break;
        }
        yield return ConduitUtils.Until(() => Seen() || lobby.Hosts.Any() && !IsWanted(), ForRooms);
        for (int look = 1; look <= MostLooks; look++)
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
        ConnectFailed();

        bool IsWanted() => lobby.Find(host)?.Room is { IsFull: false };
        bool Seen()
        {
            lobby.Look();
            return IsWanted() && lobby.WayTo(host) is not null;
        }
    }

    public void CallJoinRandomRoomRoutine()
    {
        if (sessionListUpdating || Lobby.instance.OrNull() is null) return;
        sessionListUpdating = true;
        Run(JoinRandomRoomRoutine(Lobby.instance!));
    }

    private IEnumerator<Wait> JoinRandomRoomRoutine(Lobby lobby)
    {
        Phone?.SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_LOOKING", "Looking for a fight..."));
        yield return ConduitUtils.Until(() =>
        {
            lobby.Look();
            return Rooms().Length > 0;
        }, UPDATE_SESSION_TIMEOUT);
        sessionListUpdating = false;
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
        Phone?.ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_INVITING", "Inviting..."), true, Icon.Mates);
        toInvite = whom;
        invited[whom] = Time.RealNow;
        if (GameGlobeData.isNetwork)
        {
            Lobby.instance.OrNull()?.Invite(whom);
            return;
        }
        GameGlobeData.WaitingToInviteFriend = GameGlobeData.invitingFriend = true;
        connectHost(StartMultiplayer);
    }

    /// <summary>The place stands, with this player as its host.</summary>
    public void OnBarIsOpen()
    {
        if (!GameGlobeData.WaitingToInviteFriend) return;
        GameGlobeData.WaitingToInviteFriend = false;
        Lobby.instance.OrNull()?.Invite(toInvite);
    }

    /// <summary>His phone rings, and asks: as soon as he is ready for it, if that bar is still open then.</summary>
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

    /// <summary>He may have closed, or left, since he asked.</summary>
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
        GameManager.instance.OrNull()?.playerBip.OrNull()?.OpenCellphone(true, true);
        if (question is { } type) Phone?.ShowAlertMenu(text, type, true);
        else Phone?.ShowAlertMenu(text, true, Icon.Cross);
    }

    public void JoinInvitedGame()
    {
        if (inviting?.Room is not { } room) return;
        Phone?.SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_CONNECTING", "Connecting..."));
        connectHost(room.Name);
    }
}
