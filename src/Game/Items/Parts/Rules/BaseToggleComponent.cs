namespace LastOrders;

/// <summary>Keeps something on while it is on itself, or the other way round; from the beginning.</summary>
public abstract class BaseToggleComponent : ItemComponent
{
    public bool enableOnComponentActivate = true;

    protected override void OnCreated()
    {
        base.OnCreated();
        UpdateActivationState();
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        UpdateActivationState();
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        UpdateActivationState();
    }

    protected abstract void OnTargetSetActivate(bool val);

    private void UpdateActivationState() => OnTargetSetActivate(isActivated == enableOnComponentActivate);
}
