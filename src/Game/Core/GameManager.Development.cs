namespace LastOrders;

/// <summary>Keys for whoever works on the game; they do nothing without the development switch.</summary>
public sealed partial class GameManager
{
    private void UpdateDevelopmentKeys()
    {
        if (!GameGlobeData.debugMode) return;
    }
}
