using static LastOrders.PhoneParts;

namespace LastOrders;

public enum AlertType
{
    InviteFriend, JoinNotServer, JoinNotServerOnline, InviteNotServer, InviteReceived, InviteError, Notification, NoBtnNotafication,
    ConfirmExit, ConnectionError, Teleport, ConfirmDelete, ResetFaces, Quit,
}

/// <summary>What one page asks or tells: a face or an icon, a name, a sentence.</summary>
/// <param name="who">Whose face, by the name of his picture.</param>
/// <param name="isGrave">What a Yes does can't be undone: it has to be chosen.</param>
public sealed record Question(string title, string text, bool hasYesNo, bool hasOK, Icon icon = Icon.Bubble, string? who = null, bool isGrave = false);

/// <summary>Questions, and what happens when the player says yes.</summary>
public sealed partial class CellphoneController
{
    /// <summary>What shall happen when OK is pressed; forgotten afterwards.</summary>
    public event Action? onButtonOKClicked;

    private GameScene teleportDestiny;

    /// <summary>It has come out by itself, to ask: after a No it goes away again.</summary>
    public bool cameToAsk;

    public AlertType currAlertType { get; private set; }
    public Question alert { get; private set; } = new("", "", false, true);

    public void ShowAlertMenu(string text, bool isOKRequired, Icon icon = Icon.Bubble) => Ask(new("", text, false, isOKRequired, icon), true);

    public void ShowAlertMenu(string text, AlertType type, bool haveSound)
    {
        currAlertType = type;
        Ask(type switch
        {
            // The name stands alone: within a sentence half the languages would have to bend it.
            AlertType.Teleport => new(NameOf(teleportDestiny), text, true, false, Icon.Taxi, "Earl"),
            AlertType.ConfirmDelete => new(Say("ID_PHONE_DELETE", "Forget everything"), text, true, false, Icon.Trash, isGrave: true),
            AlertType.Quit => new(Say("ID_PHONE_QUIT", "Call it a night"), text, true, false, Icon.Pint),
            AlertType.ResetFaces => new("", text, true, false, Icon.Person, isGrave: true),
            _ => new("", text, true, false, Icon.Mates),
        }, haveSound);
    }

    public void ShowAlertMenu(Notification notification) =>
        Ask(new(notification.GetTranslatedTitle(), notification.GetTranslatedDescription(), false, true, Icon.Bubble, notification.sender), true);

    /// <summary>Something is on its way; the page changes by itself when it is there.</summary>
    public void SetLoadingOnline(string text) => ShowAlertMenu(text, false, Icon.Dice);

    public void ButtonOK()
    {
        var calls = onButtonOKClicked;
        onButtonOKClicked = null;
        calls?.Invoke();
        SwitchMenu(lastMenu);
    }

    public void ButtonNo()
    {
        onButtonOKClicked = null;
        MultiplayerManager.instance.OrNull()?.StopLooking();
        if (alert.hasYesNo && currAlertType == AlertType.InviteReceived) MultiplayerManager.instance.OrNull()?.RefuseInvitation();
        SwitchMenu(lastMenu);
        if (cameToAsk) Close();
    }

    /// <summary>In a door it has come out by itself, and somebody comes to fight him: nobody is struck behind a question that he hasn't asked for.</summary>
    private void MakeWay()
    {
        bool asksInADoor = cameToAsk && currentMenu == PhoneMenuType.Alert && currAlertType is (AlertType.ConfirmExit or AlertType.Teleport);
        if (asksInADoor && !GameGlobeData.isGamePaused && Fray.IsUponHim) Close();
    }

    public void ButtonYes()
    {
        switch (currAlertType)
        {
            case AlertType.Teleport: SceneLoader.LoadScene(teleportDestiny, 0); break;
            case AlertType.ConfirmDelete: DeleteSave(); break;
            case AlertType.ConfirmExit: Disconnect(); break;
            case AlertType.Quit: World.Current.LeavingAsked = true; break;
            case AlertType.ResetFaces:
                Faces.Reset();
                SwitchMenu(PhoneMenuType.NPC);
                break;
            case AlertType.JoinNotServer: StartFight(); break;
            case AlertType.InviteReceived: MultiplayerManager.instance.OrNull()?.JoinInvitedGame(); break;
        }
    }

    /// <summary>Asks before the taxi leaves.</summary>
    public void Teleport(GameScene scene)
    {
        teleportDestiny = scene;
        bool isAlone = !Conduit.IsHost || Conduit.Connections.Count == 0;
        bool loses = GameGlobeData.currentScene is not (GameScene.MainMenu or GameScene.DebugItems)
            && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd };
        ShowAlertMenu((isAlone, loses) switch
        {
            (true, true) => Say("ID_PHONE_TRAVEL", "Shall we? This night won't count."),
            (true, false) => Say("ID_PHONE_TRAVEL_FREE", "Shall we?"),
            (false, true) => Say("ID_PHONE_TRAVEL_ALL", "Your friends come along, and this night won't count. Shall we?"),
            _ => Say("ID_PHONE_TRAVEL_ALL_FREE", "Your friends come along. Shall we?"),
        }, AlertType.Teleport, true);
    }

    public void ConfirmDelete() => ShowAlertMenu(Say("ID_CELLPHONE_MENU_CONFIRMDELETE", "Missing text"), AlertType.ConfirmDelete, true);

    public void ConfirmQuit() => ShowAlertMenu(QuitQuestion, AlertType.Quit, true);

    public static string QuitQuestion => Say("ID_PHONE_QUIT_SURE", "Leave the game? Whatever you have won stays yours.");

    /// <summary>Also what is kept in memory: it would be written back at the next win.</summary>
    public static void DeleteSave()
    {
        Preferences.DeleteAll();
        NotificationsManager.instance.OrNull()?.resetNotifications();
        ScoreManager.Forget();
        PlayerProgressionManager.instance.OrNull()?.Forget();
        GameGlobeData.Forget();
        Lobby.instance.OrNull()?.ForgetFriends();
        Faces.Reset();
        Preferences.Save();
        SceneLoader.LoadScene(GameScene.MainMenu, 0);
    }

    public static string NameOf(GameScene scene) => Say($"ID_SCENE_{scene.ToString().ToUpperInvariant()}", scene.ToString());

    private void Ask(Question question, bool isHeard)
    {
        alert = question;
        if (isHeard) StartVibrate(NotificationType.Discrete);
        SwitchMenu(PhoneMenuType.Alert);
    }
}
