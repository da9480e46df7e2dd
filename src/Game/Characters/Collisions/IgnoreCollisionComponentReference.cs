namespace LastOrders;

/// <summary>Colliders that an <see cref="IgnoreCollisionComponent"/> of the same number lets pass.</summary>
public sealed class IgnoreCollisionComponentReference : Component
{
    public int id;
    public Collider[] colliders = [];

    protected override void OnStart() => GameManager.instance.OrNull()?.AddIgnoreCollisionComponentReference(this);
}
