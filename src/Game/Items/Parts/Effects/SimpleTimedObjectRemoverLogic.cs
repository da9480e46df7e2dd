namespace LastOrders;

/// <summary>Lasts some seconds.</summary>
public sealed class SimpleTimedObjectRemoverLogic : Component
{
    public float secondsToWaitUntilDestruction = 1;

    protected override void OnStart() => Object.Destroy(after: secondsToWaitUntilDestruction);
}
