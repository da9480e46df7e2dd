namespace LastOrders;

/// <summary>A guest's copy of a thing is half as wide and deep: what the host lets through shall not be stuck here.</summary>
public sealed class AdjustClientCollider : Component
{
    protected override void OnStart()
    {
        if (Conduit.IsGuest && Get<BoxCollider>() is { } box) box.Size *= new Vector3(0.5f, 1, 0.5f);
    }
}
