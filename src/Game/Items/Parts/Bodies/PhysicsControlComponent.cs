namespace LastOrders;

/// <summary>Falls and flies while it is on; otherwise it hangs in the air.</summary>
public class PhysicsControlComponent : BaseToggleComponent
{
    protected override void OnTargetSetActivate(bool on)
    {
        if (rb.OrNull() is { } body) body.IsKinematic = !on;
    }
}
