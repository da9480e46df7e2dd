namespace LastOrders;

/// <summary>A clip, and perhaps a fall afterwards. What got into his eyes shuts them.</summary>
public class SimpleReactionData : ReactionData
{
    private bool IsInHisEyes => name.Contains("ReactionCausingParticle");

    public override void OnReactionStart(EnemyBip _enemy, object[] args)
    {
        if (IsInHisEyes) SetEyesShut(_enemy, true);
    }

    public override void OnReactionStop(EnemyBip _enemy, bool naturalEnd)
    {
        if (IsInHisEyes) SetEyesShut(_enemy, false);
        CheckFallAfterReaction(_enemy);
    }
}
