namespace LastOrders;

/// <summary>Colliders that a component of the same number lets pass.</summary>
public sealed class IgnoreCollisionComponentReference : Component
{
    public int id;
    public Collider[] colliders = [];
}
