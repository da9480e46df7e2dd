namespace LastOrders;

/// <summary>What the player's device asks for, as actions.</summary>
public static class InputManager
{
    public static bool AnyTriggerPressed() => false;
    public static bool AnyMenuPressed() => false;
}
