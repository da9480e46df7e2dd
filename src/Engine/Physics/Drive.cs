namespace LastOrders.Engine;

/// <summary>Spring, damper and highest force (or torque) with which a drive pulls.</summary>
public readonly record struct Drive(float Spring, float Damper, float MaxForce = float.PositiveInfinity);
