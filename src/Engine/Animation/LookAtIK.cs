namespace LastOrders.Engine;

/// <summary>Turns head and eyes to something.</summary>
public sealed class LookAtIK : Component
{
    public float Weight { get; set; }
    public SceneObject? Target { get; set; }
}
