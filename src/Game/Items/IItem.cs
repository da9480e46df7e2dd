namespace LastOrders;

/// <summary>Anything that can be held.</summary>
public interface IItem
{
    void SnapTurnItem();

    /// <summary>Patrons notice it when it comes near.</summary>
    bool EnableInteractionWithEnemies => true;
}
