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
        if (GameGlobeData.isNetwork && GameManager.instance.OrNull()?.players.Exists(player => player.OrNull()?.network.OrNull()?.characterId == cell.id) == true)
        {
            ShowAlertMenu(YOX_LanguageSystem.GetText("ID_MENU_UI_PLAYEREXIST", "this player is existing in the room"), true, Icon.Person);
            return;
        }
        GameGlobeData.currentSelectedCharacter = cell.id;
        AnalyticsManager.Instance.OrNull()?.SendChangeCharacterEvent(cell.id);
        Close();
        PlayerCharacterSelection.instance.OrNull()?.switchPlayerCharacter(cell.id);
    }

    /// <summary>None where nobody knows any.</summary>
    public IFriends? friends;

    public void Invite(Friend friend)
    {
        ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_INVITING", "Inviting..."), true, Icon.Mates);
        friends?.Invite(friend);
    }

    /// <summary>Opens the own bar to others.</summary>
    public void StartFight()
    {
        SetLoadingOnline(PhoneParts.Say("ID_CELLPHONE_MENU_LOADING", "Loading..."));
        (GameGlobeData.invitingFriend, isLoading) = (false, false);
        MultiplayerManager.instance.OrNull()?.connectHost(MultiplayerManager.StartMultiplayer);
    }

    public void DisconnectStart() => ShowAlertMenu(PhoneParts.Say("ID_CELLPHONE_MENU_DISCONNECT_MP", "Do you want to disconnect?"), AlertType.ConfirmExit, true);

    public static void Disconnect()
    {
        GameGlobeData.SetDisconnectionState(GameGlobeData.DisconnectionState.intentional);
        SceneLoader.Instance.DisconnectAndReturnToMenu();
    }
}
