using LastOrders.Online;
using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>With whom one plays, who else is about, and how one gets together.</summary>
internal static class MatesPage
{
    public static SceneObject Build(CellphoneController phone)
    {
        bool isOnline = GameGlobeData.isNetwork;
        var lobby = Lobby.instance.OrNull();
        lobby?.Look();
        var here = isOnline ? GameManager.instance.OrNull()?.players.Where(static player => player.OrNull()?.network is not null).ToArray() ?? [] : [];
        var about = lobby?.People.Where(who => !IsHere(who.Id)).OrderBy(static who => who.Room is null or { IsFull: true })
            .ThenBy(static who => who.Name, StringComparer.OrdinalIgnoreCase).ToArray() ?? [];
        var away = lobby?.Friends.Where(friend => lobby.Find(friend.Id) is null && !IsHere(friend.Id)).ToArray() ?? [];
        return PhonePages.Page(phone, Say("ID_PHONE_MATES", "Mates"),
        [
            isOnline ? Card(
                    Leads(Icon.Cross, Red, Say("ID_PHONE_GOOFFLINE", "Go offline"), phone.DisconnectStart,
                    $"{Say("ID_MENU_CURRENTROOMS_CONNECTEDPLAYERS", "Connected players:")} {here.Length}"))
                : Card(
                    Leads(Icon.Dice, Purple, Say("ID_PHONE_HOST", "Start a fight"), phone.StartFight),
                    Leads(Icon.Fist, Red, Say("ID_PHONE_ANYFIGHT", "Any fight will do"),
                        static () => MultiplayerManager.instance.OrNull()?.CallJoinRandomRoomRoutine(), OpenMatches(lobby)),
                    Leads(Icon.Globe, Blue, Say("ID_PHONE_ADDRESS", "Join by address"), phone.AskForAddress),
                    Leads(Icon.Mates, Green, Say("ID_PHONE_GROUP", "Your group's word"), phone.AskForGroup,
                        MultiplayerManager.GroupWord == "" ? null : MultiplayerManager.GroupWord)),
            Card(
                Switch(Sticker(Icon.Mic, Teal), Say("ID_MODE_CHAT", "Voice chat"), null, CellphoneController.IsOn(ModeType.MultiplayerChat),
                    on => phone.SelectMode(ModeType.MultiplayerChat, on)),
                PhoneParts.Row(Sticker(Icon.Person, Orange), Say("ID_PHONE_NAME", "Your name"), GameGlobeData.playerName,
                    Press(Plate(44, 14, aux3, Sign(Icon.Dice, 26, aux1)).Width(48),
                    () => phone.ChangeName(Nicknames.New(GameGlobeData.playerName)), aux3), pressed: phone.AskForName),
                PhoneParts.Row(Sticker(Icon.Globe, Teal), Say("ID_PHONE_COPYADDRESS", "Copy my address"), pressed: phone.CopyAddress)),
            .. here.Select(static player =>
                Row(player.network!.characterId, player.network.state?.nameString ?? "", Blue, Say("ID_FRIENDROW_JOINED", "Joined"))),
            .. about.Select(Row),
            .. away.Select(static friend => Faint(Row(friend.Face, friend.Name, Grey, Say("ID_CELLPHONE_MENU_STATUSOFFLINE", "Offline")))),
            here.Length + about.Length + away.Length > 0 ? null
                : Text(Say("ID_PHONE_NOMATES", "Nobody about. Enemies are easier to find."), 22, aux2, Align.Centre, 90),
        ]);

        bool IsHere(ulong id) => Array.Exists(here, player => player.network!.state?.chatID == $"{id}");
    }

    /// <summary>How many there are, or why that isn't known. A host's guests say where they are, too: that is no other fight.</summary>
    public static string OpenMatches(Lobby? lobby)
    {
        int count = lobby?.Hosts.Where(static who => who.Room!.IsForStrangers).DistinctBy(static who => who.Host).Count() ?? 0;
        if (count == 0 && lobby is { HasJustAsked: true }) return Say("ID_MENU_CURRENTROOMS_FIND", "Looking for matches...");
        if (lobby is null || lobby.IsCutOff && !lobby.People.Any()) return Say("ID_MENU_CURRENTROOMS_OFFLINE", "Offline");
        return $"{Say("ID_MENU_CURRENTROOMS_OPENMATCHES2", "Open Matches:")} {count}";
    }

    private static SceneObject Leads(Icon icon, Vector4 colour, string title, Action pressed, string? detail = null) =>
        PhoneParts.Row(Sticker(icon, colour), title, detail, Sign(Icon.Next, 20, aux2), pressed: pressed);

    /// <summary>Whose bar is open one goes there, into a friend's also when it isn't for strangers; everybody else one calls over.</summary>
    private static SceneObject Row(Somebody who)
    {
        bool isBusy = who.Room is { IsFull: true } || who.Room is { IsForStrangers: false } && !IsFriend(who.Host);
        bool isAwaited = MultiplayerManager.instance.OrNull()?.IsAwaited(who.Id) == true;
        string place = isAwaited ? Say("ID_FRIENDROW_WAITINGJOIN", "Waiting Join")
            : isBusy ? Say("ID_FRIENDROW_BUSY", "Busy") : Enum.TryParse<GameScene>(who.Place, out var scene) ? CellphoneController.NameOf(scene)
                : Say("ID_FRIENDROW_AVAILABLE", "Available");
        bool canJoin = who.Room is not null && !isBusy && !GameGlobeData.isNetwork, canCall = !Conduit.IsGuest
            && (!Conduit.IsHost || Conduit.Connections.Count < Session.Most - 1);
        var key = canJoin ? Key(Say("ID_PHONE_JOINHIM", "Join"), () => MultiplayerManager.instance.OrNull()?.Join(who), loud: false, height: 42)
            : canCall && !isBusy && who.Host == who.Id
                ? Key(Say("ID_PHONE_INVITE", "Invite"), () => MultiplayerManager.instance.OrNull()?.inviteFriend(who.Id), loud: false, height: 42) : null;
        return Row(who.Face, who.Name, isAwaited || isBusy ? Blue : Green, AddressAmongNamesakes(who) ?? place, key?.Width(100));
    }

    /// <summary>Two of one name are told apart by what they can copy from their own phones; who is reached through a relay has nothing to read.</summary>
    private static string? AddressAmongNamesakes(Somebody who) =>
        who.Room is { Address: { Length: > 0 and < 24 } address }
        && Lobby.instance.OrNull()?.People.Any(other => other.Id != who.Id && string.Equals(other.Name, who.Name, StringComparison.OrdinalIgnoreCase)) == true
            ? address : null;

    private static bool IsFriend(ulong host) => Lobby.instance.OrNull()?.Friends.Any(friend => friend.Id == host) == true;

    private static SceneObject Row(int face, string name, Vector4 colour, string state, SceneObject? key = null)
    {
        var people = PlayerCharacterSelection.instance.OrNull()?.characters;
        string? figure = people is not null && face >= 0 && face < people.Count ? people[face].characterPrefab.Name : null;
        var picture = figure is not null ? Face(figure, 50, colour) : Sticker(Icon.Person, colour, 50);
        if (name == "") name = figure ?? "?"; // who hasn't given one is called by his looks
        var below = Beside(20, 6, new SceneObject("dot", new PictureView { size = new(10, 10), rounding = 5, colour = colour }), Text(state, 19, aux2));
        return Card(0, new(10, 5, 12, 5), Beside(54, 12, picture, Column(1, Text(name, 25, room: 27, weight: 0.04f), below), key));
    }

    private static SceneObject Faint(SceneObject row)
    {
        row.Get<Stack>()!.opacity = 0.5f;
        return row;
    }
}
