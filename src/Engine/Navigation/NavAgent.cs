namespace LastOrders.Engine;

/// <summary>Walks over the floor to where it is sent.</summary>
public sealed class NavAgent : Component
{
    public bool IsStopped { get; set; }
    public float Speed { get; set; } = 3.5f;
}
