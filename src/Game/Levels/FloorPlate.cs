namespace LastOrders;

/// <summary>Whoever stands on it for a moment is somewhere else.</summary>
[Heeds(Layers.PlayerRole)]
public sealed class FloorPlate : Component
{
    private const float Delay = 0.5f; // seconds

    public Vector3 target;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.IsPlayerTrunk && other.Object.GetAbove<PlayerBip>() is { isNetworked: false }) GameManager.instance.OrNull()?.MovePlayerAreaToTarget(target, Delay);
    }
}
