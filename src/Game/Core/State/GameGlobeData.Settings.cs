namespace LastOrders;

/// <summary>The player's stored settings.</summary>
public static partial class GameGlobeData
{
    /// <summary>What was stored, once it has been read: -1 before.</summary>
    public static int multiplayerChatIsOn = -1;

    /// <summary>The settings page of the phone has been opened.</summary>
    public static bool settingsClicked
    {
        get => IsOn("ZUP_Settings_Clicked", false);
        set => Switch("ZUP_Settings_Clicked", value);
    }

    public static bool triggerHold
    {
        get => IsOn("ZUP_Trigger_Hold1", SaveSettings.TriggerHoldDefault);
        set => Switch("ZUP_Trigger_Hold1", value);
    }

    public static bool snapRotation
    {
        get => IsOn("ZUP_Snap_Rotation", SaveSettings.SnapTurnDefault);
        set => Switch("ZUP_Snap_Rotation", value);
    }

    public static bool GetMultiplayerChatOn()
    {
        if (multiplayerChatIsOn < 0) multiplayerChatIsOn = IsOn("ZUP_Multiplayer_Chat", SaveSettings.MultiplayerChatDefault) ? 1 : 0;
        return multiplayerChatIsOn == 1;
    }

    public static void SetMultiplayerChatSettingOn(bool isOn)
    {
        multiplayerChatIsOn = isOn ? 1 : 0;
        Switch("ZUP_Multiplayer_Chat", isOn);
    }

    /// <summary>Weapons that never wear out.</summary>
    public static bool GetWeaponsModeOn() => IsOn("ZUP_Weapons_Mode", SaveSettings.IndestructibleWeaponsDefault);

    public static void SetWeaponsModeOn(bool isOn) => Switch("ZUP_Weapons_Mode", isOn);

    public static bool GetMagicModeOn() => IsOn("ZUP_Magic_Mode", SaveSettings.MagicPotionsDefault);

    public static void SetMagicModeOn(bool isOn) => Switch("ZUP_Magic_Mode", isOn);

    public static bool GetGodModeOn() => isGodModeOn = IsOn("ZUP_God_Mode", SaveSettings.GodModeDefault);

    public static void SetGodModeOn(bool isOn)
    {
        isGodModeOn = isOn;
        Switch("ZUP_God_Mode", isOn);
        OnScreenLog.Add($"Is God Mode On: {isOn}");
    }

    public static bool PlayerCanBeDamaged() => !GetGodModeOn() && !isGamePaused;

    public static bool GetEndlessModeOn() => IsOn("ZUP_Endless_Mode", SaveSettings.EndlessLevelDefault);

    public static void SetEndlessModeOn(bool isOn)
    {
        canApplyEndlessModeLimit = false;
        Switch("ZUP_Endless_Mode", isOn);
        OnScreenLog.Add($"Is Endless Mode On: {isOn}");
    }

    /// <summary>The slider of the height calibration, 0 to 100.</summary>
    public static float GetPlayerHeight() => Preferences.GetFloat("ZUP_Height", SaveSettings.HeightDefault);

    public static void SetPlayerHeight(float height) => Preferences.Set("ZUP_Height", height);

    /// <summary>The game always starts without the spectator's camera.</summary>
    public static bool getSpectatorCameraOn() => false;

    public static void SetSpectatorCameraOn(bool isOn)
    {
        Switch("ZUP_Spectator_Cam", isOn);
        CameraRigs.instance.OrNull()?.setSpectatorCameraMode(isOn);
    }

    private static bool IsOn(string key, bool fallback) => Preferences.GetInt(key, fallback ? 1 : 0) == 1;

    private static void Switch(string key, bool isOn) => Preferences.Set(key, isOn ? 1 : 0);
}
