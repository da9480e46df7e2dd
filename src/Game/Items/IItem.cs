namespace LastOrders;

/// <summary>Anything that can be held.</summary>
public interface IItem
{
    void SnapTurnItem();
}
