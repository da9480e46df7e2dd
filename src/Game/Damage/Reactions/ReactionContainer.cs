namespace LastOrders;

/// <summary>On an effect: what its particles do to people.</summary>
public sealed class ReactionContainer : Component
{
    public ReactionData? reactionData;
}
