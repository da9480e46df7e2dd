namespace LastOrders;

/// <summary>Slows the item down by a share, or gives it another speed.</summary>
public sealed class SpeedChangeComponent : ItemComponent
{
    /// <summary>Unset, it only loses some percent.</summary>
    public Vector3? newVelocity;
    public float reductionPercentage = 15;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (rb.OrNull() is not { } body) return;
        body.IsKinematic = false;
        body.Velocity = newVelocity ?? body.Velocity * (100 - reductionPercentage) / 100;
    }
}
