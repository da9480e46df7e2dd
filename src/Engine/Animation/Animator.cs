namespace LastOrders.Engine;

/// <summary>Plays the clips of a figure by state name.</summary>
public sealed class Animator : Component
{
    /// <summary>0 freezes the pose.</summary>
    public float Speed { get; set; } = 1;

    public bool IsInState(string state) => false;
}
