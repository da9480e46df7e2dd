namespace LastOrders;

/// <summary>What can be switched under Settings. The last ones are for headsets.</summary>
public enum ModeType { None, Weapon, Magic, God, Endless, SnapRotation, TriggerHold, MultiplayerChat, SpectatorCamera }

/// <summary>What the settings do.</summary>
public sealed partial class CellphoneController
{
    private const string DeveloperKey = "ZUP_DEVELOPER_MODE";
    private const int unlockSecretButtonsTarget = 5; // presses; the next one opens the back room
    private const float EndlessPause = 3, EndlessDelay = 1.2f; // seconds

    private int unlockSecretButtonsCount;
    private float endlessAt = -EndlessPause;

    /// <summary>The next key that is pressed shall do this.</summary>
    public DeskAction? awaitedKey { get; private set; }

    /// <summary>Of the desk that the player sits at.</summary>
    public DeskKeys? Keys { get; set; }

    public bool ShowsSecrets => Preferences.GetInt(DeveloperKey, SaveSettings.DeveloperModeDefault ? 1 : 0) == 1;

    public static bool IsOn(ModeType mode) => mode switch
    {
        ModeType.Weapon => GameGlobeData.GetWeaponsModeOn(),
        ModeType.Magic => GameGlobeData.GetMagicModeOn(),
        ModeType.God => GameGlobeData.GetGodModeOn(),
        ModeType.Endless => GameGlobeData.GetEndlessModeOn(),
        ModeType.SnapRotation => GameGlobeData.snapRotation,
        ModeType.TriggerHold => GameGlobeData.triggerHold,
        ModeType.MultiplayerChat => GameGlobeData.GetMultiplayerChatOn(),
        _ => false,
    };

    public void SelectMode(ModeType mode, bool on)
    {
        switch (mode)
        {
            case ModeType.Weapon:
                if (!Fray.IsOn) FadeFor(mode, on); // others would strike meanwhile
                GameGlobeData.SetWeaponsModeOn(on);
                if (GameGlobeData.isNetwork) GameManager.instance.OrNull()?.SendWeaponsModeEvent(on);
                break;
            case ModeType.Magic:
                GameGlobeData.SetMagicModeOn(on);
                if (on) MagicManager.instance.OrNull()?.EnableCurrentMagic();
                else MagicManager.instance.OrNull()?.DisableCurrentMagic();
                break;
            case ModeType.God:
                GameGlobeData.SetGodModeOn(on);
                if (Conduit.IsHost) GameManager.SendGodMode(on);
                break;
            case ModeType.Endless: SelectEndless(on); break;
            case ModeType.SnapRotation: GameGlobeData.snapRotation = on; break;
            case ModeType.TriggerHold: GameGlobeData.triggerHold = on; break;
            case ModeType.MultiplayerChat: GameGlobeData.SetMultiplayerChatSettingOn(on); break;
            case ModeType.SpectatorCamera: GameGlobeData.SetSpectatorCameraOn(on); break;
        }
    }

    private static void FadeFor(ModeType mode, bool on)
    {
        CameraRigs.instance.OrNull()?.fadeOverlayTo(new Vector4(0, 0, 0, 1), 1, true, 2);
        string name = mode == ModeType.Weapon
            ? PhoneParts.Say("ID_MODE_WEAPON", "Unbreakable things") : PhoneParts.Say("ID_MODE_ENDLESS", "The night never ends");
        Interlude.Say(on ? YOX_LanguageSystem.Format("ID_MODE_ON", "\"{0}\" is on now.", name)
            : YOX_LanguageSystem.Format("ID_MODE_GOD_OFF", "\"{0}\" is off now.", name));
    }

    /// <summary>The night begins anew: other rules hold from the first patron on.</summary>
    private void SelectEndless(bool on)
    {
        if (Conduit.IsGuest || Time.RealNow - endlessAt < EndlessPause) return;
        endlessAt = Time.RealNow;
        FadeFor(ModeType.Endless, on);
        SceneLoader.Instance.After(EndlessDelay, () =>
        {
            GameGlobeData.SetEndlessModeOn(on);
            SceneLoader.LoadScene(GameGlobeData.currentScene, 0);
        });
    }

    /// <summary>The next key that is pressed is for this action. Asked for another one meanwhile, the first keeps its key.</summary>
    public void AskForKey(DeskAction action)
    {
        awaitedKey = action;
        Refresh();
    }

    /// <summary>True if a key was waited for: then it does nothing else. Escape leaves things as they are.</summary>
    public bool TakeKey()
    {
        if (awaitedKey is not { } action) return false;
        foreach (var key in Enum.GetValues<Key>())
        {
            if (!Input.WentDown(key)) continue;
            awaitedKey = null;
            if (key != Key.Escape) Keys?.Change(action, key);
            Refresh();
            break;
        }
        return true;
    }

    /// <summary>Whoever taps the version often enough is shown the back room.</summary>
    public void ShowSecretButtons()
    {
        if (unlockSecretButtonsCount > unlockSecretButtonsTarget || unlockSecretButtonsCount++ < unlockSecretButtonsTarget) return;
        Preferences.Set(DeveloperKey, 1);
        AnalyticsManager.Instance.OrNull()?.SendSettingsEvent(SettingEventType.ChangedDeveloperMode, true);
        Refresh();
    }

    private int tapsOnTools;

    /// <summary>Enough taps on the word "Tools" switch debug mode on, with the builders' keys.</summary>
    public void TapTools()
    {
        if (++tapsOnTools < unlockSecretButtonsTarget || GameGlobeData.debugMode) return;
        GameGlobeData.debugMode = true;
        Refresh();
    }

    /// <summary>Who is told of what happens in the game: nobody, a file, an address that the player writes, and nobody again.</summary>
    public void NextListener()
    {
        if (AnalyticsManager.Listener != AnalyticsManager.ToFile)
        {
            AnalyticsManager.Listener = AnalyticsManager.Listener == "" ? AnalyticsManager.ToFile : "";
            Refresh();
            return;
        }
        AskForText(new(PhoneParts.Say("ID_DEBUG_ADDRESS", "An address of yours (https)"), "https://", 200, address =>
        {
            AnalyticsManager.Listener = AnalyticsManager.IsAddress(address) ? address : "";
            Refresh();
        })
        { from = PhoneMenuType.Debug });
    }

    public void ShowTheRopes()
    {
        Close();
        SetupManager.Repeat();
    }

    /// <summary>Every prize announces itself, one after another, and so does what comes with them.</summary>
    public void ShowAllUnlocks()
    {
        foreach (string id in (string[])[.. PlayerProgressionManager.Prizes, "ID_EE_FOUNDALL", "ID_UNLOCK_ALL"])
            ReceiveNotification(new Notification { TitleID = id });
        foreach (var title in (NotificationTitle[])[NotificationTitle.ENDLESSMODE, NotificationTitle.BARCLOSED, NotificationTitle.NPCCUSTOMIZATION])
            NotificationsManager.instance.OrNull()?.Repeat(title);
    }
}
