namespace LastOrders;

/// <summary>Stands for its object on the network: every peer finds its own copy by it.</summary>
public sealed class ConduitEntity : Component
{
    public bool IsAttached { get; internal set; }
    public bool IsOwner { get; internal set; } = true;
}
