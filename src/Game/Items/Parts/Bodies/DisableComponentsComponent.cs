namespace LastOrders;

/// <summary>Takes abilities away for good, here or on guests alone.</summary>
public sealed class DisableComponentsComponent : ItemComponent
{
    public Component[] components = [];
    public bool onlyForClient;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (onlyForClient && !IsGuest) return;
        foreach (var component in components) component.OrNull()?.Destroy();
    }
}
