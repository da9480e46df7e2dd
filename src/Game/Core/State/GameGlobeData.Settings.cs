namespace LastOrders;

/// <summary>The player's stored settings.</summary>
public static partial class GameGlobeData
{
    /// <summary>What was stored, once it has been read: -1 before.</summary>
    private static int multiplayerChatIsOn = -1;

    /// <summary>
    /// At a desk, what helps somebody in a headset (turning in steps, keeping a thing only as long as its button is held) is off until the player
    /// chooses it.
    /// </summary>
    private static bool IsAtADesk => CameraRigs.instance.OrNull()?.Get<DesktopDevice>() is { Enabled: true };

    /// <summary>The player has opened the phone's settings, some day.</summary>
    public static bool settingsClicked
    {
        get => IsOn("ZUP_Settings_Clicked", false);
        set => Switch("ZUP_Settings_Clicked", value);
    }

    public static bool triggerHold
    {
        get => IsOn("ZUP_Trigger_Hold1", SaveSettings.TriggerHoldDefault && !IsAtADesk);
        set => Switch("ZUP_Trigger_Hold1", value, SettingEventType.ChangedButtonHold);
    }

    public static bool snapRotation
    {
        get => IsOn("ZUP_Snap_Rotation", SaveSettings.SnapTurnDefault && !IsAtADesk);
        set => Switch("ZUP_Snap_Rotation", value, SettingEventType.ChangedSnapTurn);
    }

    public static bool GetMultiplayerChatOn()
    {
        if (multiplayerChatIsOn < 0) multiplayerChatIsOn = IsOn("ZUP_Multiplayer_Chat", SaveSettings.MultiplayerChatDefault) ? 1 : 0;
        return multiplayerChatIsOn == 1;
    }

    public static void SetMultiplayerChatSettingOn(bool isOn)
    {
        multiplayerChatIsOn = isOn ? 1 : 0;
        Switch("ZUP_Multiplayer_Chat", isOn, SettingEventType.ChangedMultiplayerChat);
    }

    /// <summary>Weapons that never wear out.</summary>
    public static bool GetWeaponsModeOn() => IsOn("ZUP_Weapons_Mode", SaveSettings.IndestructibleWeaponsDefault);

    public static void SetWeaponsModeOn(bool isOn) => Switch("ZUP_Weapons_Mode", isOn, SettingEventType.ChangedIndestructibleWeapons);

    private static bool? ownWeaponsMode, ownGodMode;

    /// <summary>A rule of the night that is played together. The player's own one comes back with <see cref="ReturnToOwnRules"/>.</summary>
    public static void TakeWeaponsMode(bool isOn)
    {
        if (isOn == GetWeaponsModeOn()) return;
        ownWeaponsMode ??= !isOn;
        SetWeaponsModeOn(isOn);
    }

    /// <summary>As with the weapons.</summary>
    public static void TakeGodMode(bool isOn)
    {
        if (isOn == GetGodModeOn()) return;
        ownGodMode ??= !isOn;
        SetGodModeOn(isOn);
    }

    public static void ReturnToOwnRules()
    {
        if (ownWeaponsMode is { } weapons) SetWeaponsModeOn(weapons);
        if (ownGodMode is { } god) SetGodModeOn(god);
        ownWeaponsMode = ownGodMode = null;
    }

    public static bool GetMagicModeOn() => IsOn("ZUP_Magic_Mode", SaveSettings.MagicPotionsDefault);

    public static void SetMagicModeOn(bool isOn) => Switch("ZUP_Magic_Mode", isOn, SettingEventType.ChangedMagicPotions);

    public static bool GetGodModeOn() => IsOn("ZUP_God_Mode", SaveSettings.GodModeDefault);

    public static void SetGodModeOn(bool isOn)
    {
        Switch("ZUP_God_Mode", isOn, SettingEventType.ChangedGodMode);
        OnScreenLog.Add($"Is God Mode On: {isOn}");
    }

    public static bool PlayerCanBeDamaged() => !GetGodModeOn() && !isGamePaused;

    public static bool GetEndlessModeOn() => IsOn("ZUP_Endless_Mode", SaveSettings.EndlessLevelDefault);

    public static void SetEndlessModeOn(bool isOn)
    {
        canApplyEndlessModeLimit = false;
        Switch("ZUP_Endless_Mode", isOn, SettingEventType.ChangedEndlessLevel);
        OnScreenLog.Add($"Is Endless Mode On: {isOn}");
    }

    /// <summary>The slider of the height calibration, 0 to 100.</summary>
    public static float GetPlayerHeight() => Preferences.GetFloat("ZUP_Height", SaveSettings.HeightDefault, 0, 100);

    public static void SetPlayerHeight(float height)
    {
        Preferences.Set("ZUP_Height", height);
        GameEventPublisher.PublishHeightChanged();
    }

    /// <summary>The game always starts without the spectator's camera.</summary>
    public static bool getSpectatorCameraOn() => false;

    public static void SetSpectatorCameraOn(bool isOn)
    {
        Switch("ZUP_Spectator_Cam", isOn, SettingEventType.ChangedSpectatorCamera);
        CameraRigs.instance.OrNull()?.setSpectatorCameraMode(isOn);
    }

    /// <summary>Forgets what was read from the store, so that it is read anew.</summary>
    public static void Forget()
    {
        (multiplayerChatIsOn, loseGameCount, currentPlayerCharacterID) = (-1, 0, 0);
        if (GameTimeManager.instance.OrNull() is { } clock) clock.totalTime = 0;
    }

    private static bool IsOn(string key, bool fallback) => Preferences.GetInt(key, fallback ? 1 : 0) == 1;

    private static void Switch(string key, bool isOn) => Preferences.Set(key, isOn ? 1 : 0);

    private static void Switch(string key, bool isOn, SettingEventType changed)
    {
        Switch(key, isOn);
        AnalyticsManager.Instance.OrNull()?.SendSettingsEvent(changed, isOn);
    }
}
