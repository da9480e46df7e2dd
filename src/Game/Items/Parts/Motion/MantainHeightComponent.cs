namespace LastOrders;

/// <summary>Keeps a body at one height, right above or below itself.</summary>
public sealed class MantainHeightComponent : ItemComponent
{
    public float targetHeight = 5;
    public RigidBody? rigidbody;

    protected override void OnFrame()
    {
        if ((rigidbody ?? rb).OrNull() is { } body) body.Object.Position = Object.Position with { Y = targetHeight };
    }
}
