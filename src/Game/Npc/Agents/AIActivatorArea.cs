namespace LastOrders;

/// <summary>Round somebody with an agent: a player or a thing that comes into it wakes his muscles.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands, Layers.PropsLayer)]
public sealed class AIActivatorArea : Component
{
    public required AIBip owner;

    protected override void OnTriggerEnter(Collider other)
    {
        if (owner is { characterIsReady: true } && owner.Exists() && (other.Object.IsPlayerCore || other.Object.IsProp)) owner.WakeUp();
    }
}
