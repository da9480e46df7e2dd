namespace LastOrders.Engine;

/// <summary>What the player takes along to other programs. The window knows how.</summary>
public static class Clipboard
{
    public static Action<string> Copy { get; set; } = static _ => { };
}
