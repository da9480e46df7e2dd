namespace LastOrders;

/// <summary>Hangs where it was glued, in the end for good.</summary>
public sealed class GluePhysicsControlComponent : PhysicsControlComponent
{
    private bool permanentlyAttachedToScene;

    public void SetPermanentlyAttached()
    {
        OnTargetSetActivate(false);
        permanentlyAttachedToScene = true;
    }

    protected override void OnTargetSetActivate(bool on)
    {
        if (!permanentlyAttachedToScene) base.OnTargetSetActivate(on);
    }
}
