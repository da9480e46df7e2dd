namespace LastOrders;

/// <summary>Takes the item's weight away while it is off, and can hold it quite still and let everything pass through it.</summary>
public sealed class BodyGravityControlComponent : BaseToggleComponent
{
    public bool withoutVelocity;

    /// <summary>Off, or only felt, while there is no weight.</summary>
    public Collider[] passable = [], felt = [];

    private Routine? holding;

    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is not { } body) return;
        body.UseGravity = on;
        foreach (var collider in passable) collider.Enabled = on;
        foreach (var collider in felt) collider.IsTrigger = !on;
        holding?.Stop();
        if (!on && withoutVelocity) holding = baseItem.OrNull()?.Run(ZUPUtils.MethodLoop(() => (body.Velocity, body.AngularVelocity) = (default, default)));
    }
}
