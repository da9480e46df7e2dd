using static LastOrders.CellphoneColorSchemeType;
using static LastOrders.PhoneParts;

namespace LastOrders;

/// <summary>Somebody one knows.</summary>
/// <param name="status">One of the words that <see cref="FriendState"/> has a colour for.</param>
public sealed record Friend(string id, string name, FriendState status, string? face = null);

public enum FriendState { Offline, Online, Joined }

/// <summary>Where friends come from, and how they are called over.</summary>
public interface IFriends
{
    IReadOnlyList<Friend> All { get; }
    void Invite(Friend friend);
}

/// <summary>With whom one plays, and how one gets there.</summary>
internal static class MatesPage
{
    public static SceneObject Build(CellphoneController phone)
    {
        bool isOnline = GameGlobeData.isNetwork;
        var here = isOnline ? GameManager.instance.OrNull()?.players.Where(static player => player.OrNull()?.network is not null).Select(Mate).ToArray() ?? [] : [];
        var friends = phone.friends?.All.OrderByDescending(static friend => friend.status).ThenBy(static friend => friend.name, StringComparer.Ordinal).ToArray() ?? [];
        return PhonePages.Page(phone, Say("ID_PHONE_MATES", "Mates"),
        [
            isOnline ? Card(PhoneParts.Row(Sticker(Icon.Cross, Red), Say("ID_PHONE_GOOFFLINE", "Go offline"), $"{Say("ID_MENU_CURRENTROOMS_CONNECTEDPLAYERS", "Connected players:")} {here.Length}",
                    Sign(Icon.Next, 20, aux2), pressed: phone.DisconnectStart))
                : Card(
                    PhoneParts.Row(Sticker(Icon.Dice, Purple), Say("ID_PHONE_HOST", "Start a fight"), null, Sign(Icon.Next, 20, aux2), pressed: phone.StartFight),
                    PhoneParts.Row(Sticker(Icon.Globe, Blue), Say("ID_PHONE_JOIN", "Join a fight"), null, Sign(Icon.Next, 20, aux2), pressed: phone.AskForAddress),
                    PhoneParts.Row(Sticker(Icon.Person, Orange), Say("ID_PHONE_NAME", "Your name"), GameGlobeData.playerName == "" ? null : GameGlobeData.playerName,
                        Sign(Icon.Next, 20, aux2), pressed: phone.AskForName)),
            .. here.Concat(friends).Select(friend => FriendRow(phone, friend)),
            here.Length + friends.Length > 0 ? null : Text(Say("ID_PHONE_NOMATES", "Nobody about. Enemies are easier to find."), 22, aux2, Align.Centre, 90),
        ]);
    }

    private static Friend Mate(PlayerBip player) => new("", player.network!.state?.nameString ?? "", FriendState.Joined,
        PlayerCharacterSelection.instance!.characters[player.network.characterId].characterPrefab.Name);

    private static SceneObject FriendRow(CellphoneController phone, Friend friend)
    {
        var (colour, word) = friend.status switch
        {
            FriendState.Joined => (Blue, Say("ID_FRIENDROW_JOINED", "Joined")),
            FriendState.Online => (Green, Say("ID_CELLPHONE_MENU_STATUSONLINE", "Online")),
            _ => (Grey, Say("ID_CELLPHONE_MENU_STATUSOFFLINE", "Offline")),
        };
        var state = Beside(20, 6, new SceneObject("dot", new PictureView { size = new(10, 10), rounding = 5, colour = colour }), Text(word, 19, aux2));
        var invite = friend.status == FriendState.Online ? Key(Say("ID_PHONE_INVITE", "Invite"), () => phone.Invite(friend), height: 42).Width(100) : null;
        var face = friend.face is { } who ? Face(who, 50, colour) : Sticker(Icon.Person, colour, 50);
        var card = Card(0, new(10, 5, 12, 5), Beside(54, 12, face, Column(1, Text(friend.name, 25, room: 27, weight: 0.04f), state), invite));
        card.Get<Stack>()!.opacity = friend.status == FriendState.Offline ? 0.5f : 1;
        return card;
    }
}
