namespace LastOrders;

/// <summary>Passes events on to other components and calls, at most so many times.</summary>
public sealed class GenericItemComponentActivator : ItemComponent
{
    public int activationLimit = int.MaxValue;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (Activations < activationLimit) base.ActivateComponent(fromNetwork);
    }
}
