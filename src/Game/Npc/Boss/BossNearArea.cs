namespace LastOrders;

/// <summary>Round the machine: whoever comes into it has been seen, and is watched from then on.</summary>
public sealed class BossNearArea : Component
{
    public required AIAgent agent;

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag == "playerTrunk" && other.Object.Root.GetBelow<PlayerBip>() is { } player) agent.SeeEnemy(player);
    }
}
