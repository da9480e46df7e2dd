namespace LastOrders;

/// <summary>The only way onto the roof.</summary>
public sealed class RooftopElevator : Component
{
    public static RooftopElevator? instance;

    static RooftopElevator() => World.Renews(typeof(RooftopElevator));

    public bool isOpen;

    protected override void OnCreated() => instance = this;
}
