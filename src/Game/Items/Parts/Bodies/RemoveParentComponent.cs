namespace LastOrders;

/// <summary>A part of the item goes its own way.</summary>
public sealed class RemoveParentComponent : ItemComponent
{
    public SceneObject? target;

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        target.OrNull()?.SetParent(null);
    }
}
