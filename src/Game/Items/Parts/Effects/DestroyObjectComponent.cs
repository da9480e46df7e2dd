namespace LastOrders;

/// <summary>Takes parts of the item away for good.</summary>
public sealed class DestroyObjectComponent : ItemComponent
{
    public List<SceneObject> targetsToDestroy = [];

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        foreach (var target in targetsToDestroy) target.Destroy();
    }
}
