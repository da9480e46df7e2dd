namespace LastOrders;

/// <summary>A piece of furniture that bursts into its pieces, a frame after the blow.</summary>
public sealed class DestructibleObject : DestructibleObjectBase
{
    public override void Explode(Vector3 force)
    {
        if (!hasExploded) Break(force);
    }

    public override void ExplodeActivate(Vector3 force)
    {
        if (exploderObj.Exists()) Run(BurstLater(force));
    }

    private IEnumerator<Wait> BurstLater(Vector3 force)
    {
        yield return Wait.Until(() => !isExploding);
        exploderObj.OrNull()?.Explode(force);
    }
}
