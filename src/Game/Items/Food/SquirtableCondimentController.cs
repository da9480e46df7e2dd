namespace LastOrders;

/// <summary>A bottle that is squeezed. Glue knows where it came from, or it would stick to its own spout.</summary>
public sealed class SquirtableCondimentController : PhysicalGunController
{
    protected override void startFire()
    {
        base.startFire();
        if (bullet.OrNull()?.Get<SuperGlueGlobLogic>() is { } glob) glob.SuperGlueObj = Object;
    }
}
