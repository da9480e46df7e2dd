namespace LastOrders;

/// <summary>Shows or hides something when it is switched on, and turns that round when it is switched off.</summary>
public sealed class SimpleObjectActivatorComponent : ItemComponent
{
    public SceneObject? target;
    public bool setActive = true;

    public override void ActivateComponent(bool fromNetwork)
    {
        target.OrNull()?.SetActive(setActive);
        base.ActivateComponent(fromNetwork);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        target.OrNull()?.SetActive(!setActive);
        base.DeactivateComponent(fromNetwork);
    }
}
