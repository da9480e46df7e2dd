namespace LastOrders;

/// <summary>How the settings stand before the player has touched them.</summary>
public static class SaveSettings
{
    public const float HeightDefault = 50;
    public const bool IndestructibleWeaponsDefault = false;
    public const bool MagicPotionsDefault = true;
    public const bool GodModeDefault = false;
    public const bool EndlessLevelDefault = false;
    public const bool SnapTurnDefault = true;
    public const bool TriggerHoldDefault = true;
    public const bool MultiplayerChatDefault = true;
    public const bool DeveloperModeDefault = false;
}
