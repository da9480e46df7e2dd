using System.Text;

namespace LastOrders;

/// <summary>Who one is, and with whom.</summary>
public sealed partial class CellphoneController
{
    /// <summary>What the wardrobe shows.</summary>
    public CustomizationItemsType shownAccessories { get; private set; }

    public void ShowAccessories(CustomizationItemsType type)
    {
        shownAccessories = type;
        SwitchSubMenu(PhoneSubMenuType.Accessories);
    }

    public void SelectCharacter(PlayerSelectCell cell)
    {
        if (cell.id == GameGlobeData.currentPlayerCharacterID) return;
        if (GameGlobeData.isNetwork && GameManager.instance.OrNull()?.players.Exists(player =>
            player.OrNull()?.network.OrNull()?.characterId == cell.id) == true)
        {
            ShowAlertMenu(YOX_LanguageSystem.GetText("ID_MENU_UI_PLAYEREXIST", "this player is existing in the room"), true, Icon.Person);
            return;
        }
        AnalyticsManager.Instance.OrNull()?.SendChangeCharacterEvent(cell.id);
        if (Conduit.IsGuest) GameGlobeData.ChooseAt(GameGlobeData.hostPlayerID, cell.id);
        else GameGlobeData.currentSelectedCharacter = cell.id;
        bool wasOut = owner is { isPhoneVisible: true };
        Close();
        PlayerCharacterSelection.instance.OrNull()?.switchPlayerCharacter(cell.id, wasOut);
    }

    private string seenAbout = "", seenTaken = "";

    /// <summary>Friends change, too, and who shares a picture with one of them can't be him.</summary>
    private void WatchWhoIsWho()
    {
        if (GameManager.instance.OrNull() is not { } night || Screen.IsTouched) return;
        string now = string.Join(' ', night.players.Select(static player => player.OrNull() is { isNetworked: true, network: { } his } ? his.characterId : -1));
        if (now == seenTaken) return;
        seenTaken = now;
        Refresh();
    }

    /// <summary>The list grows and shrinks while one looks at it.</summary>
    private void WatchWhoIsAbout()
    {
        if (Lobby.instance.OrNull() is not { } lobby || Screen.IsTouched) return;
        lobby.Look();
        int awaited = lobby.People.Count(static who => MultiplayerManager.instance.OrNull()?.IsAwaited(who.Id) == true);
        string now = $"{string.Join('|', lobby.People)}{Conduit.Connections.Count} {awaited} {MatesPage.OpenMatches(lobby)}";
        if (now == seenAbout) return;
        seenAbout = now;
        Refresh();
    }

    /// <summary>Opens the own bar to others.</summary>
    public void StartFight()
    {
        SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_LOADING", "Loading..."));
        GameGlobeData.invitingFriend = false; // strangers are welcome
        MultiplayerManager.instance.OrNull()?.connectHost(MultiplayerManager.StartMultiplayer);
    }

    /// <summary>What the player is writing, and where.</summary>
    private (Wanted What, TextField Line)? typing;

    public bool IsWriting => currentMenu == PhoneMenuType.Typing;

    /// <summary>Where one comes back to from the present page.</summary>
    public PhoneMenuType? PageAbove => IsWriting ? typing!.Value.What.from : PhonePages.Above(currentMenu);

    public void AskForText(Wanted wanted)
    {
        typing = (wanted, new TextField { Text = wanted.start, isMarked = wanted.isWrittenAnew });
        ReleaseButtons(); // the player may begin at once
        SwitchMenu(PhoneMenuType.Typing);
    }

    /// <summary>What the player wrote outlives a page that is built anew.</summary>
    internal SceneObject BuildTyping()
    {
        var (wanted, old) = typing!.Value;
        var line = new TextField { Text = old.Text, isMarked = old.isMarked, most = wanted.most, takes = wanted.takes, size = new(290, 34), fills = true };
        typing = (wanted, line);
        return TypingPage.Build(this, wanted, line);
    }

    public void TextDone()
    {
        var (wanted, line) = typing!.Value;
        string text = line.Text.Trim();
        if (text == "" && !wanted.mayBeEmpty) return;
        SwitchMenu(wanted.from);
        wanted.done(text);
    }

    /// <summary>How the others call the player, from the next game on.</summary>
    public void AskForName() =>
        AskForText(new(PhoneParts.Say("ID_PHONE_NAME", "Your name"), GameGlobeData.playerName, 16, ChangeName) { isWrittenAnew = true });

    public void ChangeName(string name)
    {
        MultiplayerManager.Rename(name);
        Refresh();
    }

    /// <summary>Whoever types the same word finds the same bar. An empty line forgets it.</summary>
    public void AskForGroup() => AskForText(new(PhoneParts.Say("ID_PHONE_GROUP", "Your group's word"), MultiplayerManager.GroupWord, 24, word =>
    {
        MultiplayerManager.GroupWord = word;
        Refresh();
        if (word == "") return;
        SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_CONNECTING", "Connecting..."));
        MultiplayerManager.instance.OrNull()?.MeetTheGroup();
    })
    { mayBeEmpty = true, isWrittenAnew = true });

    public void CopyAddress()
    {
        Clipboard.Copy(Lobby.OwnAddress);
        ShowAlertMenu($"{PhoneParts.Say("ID_PHONE_COPIED", "Copied. Send it to a friend:")} {Lobby.OwnAddress}", true, Icon.Globe);
    }

    /// <summary>Into a bar whose address somebody has told the player.</summary>
    public void AskForAddress() => AskForText(new(PhoneParts.Say("ID_PHONE_ADDRESS", "Whose bar?"), Preferences.GetString(AddressKey), 60, address =>
    {
        if (address.AsSpan().ContainsAny(".:") && !UdpLine.IsAddress(address))
        {
            ShowAlertMenu(PhoneParts.Say("ID_TABLET_NOADDRESS", "That is no such address."), true, Icon.Cross);
            return;
        }
        Preferences.Set(AddressKey, address);
        SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_CONNECTING", "Connecting..."));
        MultiplayerManager.instance.OrNull()?.connectHost(MultiplayerManager.RoadTo(address));
    }, static letter => letter.IsAscii && (Rune.IsLetterOrDigit(letter) || ".:-[]".Contains((char)letter.Value)))
    { isWrittenAnew = true });

    private const string AddressKey = "ZUP_Last_Address";

    public void DisconnectStart() =>
        ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_DISCONNECT_MP", "Do you want to disconnect?"), AlertType.ConfirmExit, true);

    public static void Disconnect()
    {
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.intentional);
        SceneLoader.Instance.DisconnectAndReturnToMenu();
    }
}
