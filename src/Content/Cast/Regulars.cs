namespace LastOrders.Content;

/// <summary>Who goes to which bar. A patron's number is his place in the list.</summary>
public static class Regulars
{
    public static readonly Template[] ModernBar = [];
}
