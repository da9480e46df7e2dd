namespace LastOrders;

/// <summary>For builders only: without their switch there is no such thing.</summary>
public sealed class DestroyIfPackage : Component
{
    protected override void OnStart()
    {
        if (!GameGlobeData.debugMode) Object.Destroy();
    }
}
