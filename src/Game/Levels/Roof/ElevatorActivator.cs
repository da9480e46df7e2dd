namespace LastOrders;

/// <summary>Once on everybody's body: a lift opens for it.</summary>
public sealed class ElevatorActivator : Component;
