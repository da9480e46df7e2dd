namespace LastOrders;

/// <summary>A place to be sick into, for those who make it there. The first one is a stunt.</summary>
public sealed class OverSideCollider : Component
{
    private bool wasHit;

    protected override void OnParticleHit(SceneObject other)
    {
        if (wasHit || !other.Name.Contains("Vomit")) return;
        wasHit = true;
        DiscoveryManager.DiscoveryFound(DiscoveryID.Headz);
    }
}
