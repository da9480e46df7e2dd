namespace LastOrders;

/// <summary>Something in a thing that is used up: drink, shots, gas, a battery. Friends see for themselves how; whoever comes late is told.</summary>
public interface ISupply
{
    /// <summary>Share of what was in it.</summary>
    float Left { get; set; }
}
