namespace LastOrders;

/// <summary>What all controllers agree on.</summary>
public static class SimGlobals
{
    /// <summary>Which leg carries the body.</summary>
    public const int LEFT_STANCE = 0, RIGHT_STANCE = 1;

    /// <summary>Seconds of one step of every controller.</summary>
    public const float dt = World.StepSeconds;

    public static Vector3 upAxis = Vector3.UnitY;

    static SimGlobals() => World.Renews(typeof(SimGlobals));
}
