namespace LastOrders;

/// <summary>A spark from a nozzle: as soon as it is there, the gas of the same thing can catch fire.</summary>
public sealed class FlammableGasActivatorProjectileLogic : Component
{
    public bool doDestroyWhenDone;

    protected override void OnStart()
    {
        Object.Root.GetBelow<FlammableGasLogic>()?.ActivateFlammableGas();
        if (doDestroyWhenDone) Object.Destroy();
    }
}
