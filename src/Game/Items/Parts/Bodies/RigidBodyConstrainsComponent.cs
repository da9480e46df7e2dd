namespace LastOrders;

/// <summary>Keeps the item from turning about some axes while it is on.</summary>
public sealed class RigidBodyConstrainsComponent : BaseToggleComponent
{
    public Freeze freeze;

    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is { } body) body.Freeze = on ? freeze : Freeze.None;
    }
}
