namespace LastOrders;

/// <summary>What the player's device asks for, as actions.</summary>
public static class InputManager
{
    public static bool AnyTriggerPressed() => false;
    public static bool AnyMenuPressed() => false;

    /// <summary>What the player presses for these two, as boards name it.</summary>
    public static string NameOfTrigger() => "Enter";
    public static string NameOfMenu() => "Tab";
}
