namespace LastOrders;

/// <summary>Steps, circles to his place in the ring, and looks for an opening; or he is led by somebody who does that for him.</summary>
public sealed class Circles(EnemyBip whose) : Doing(whose)
{
    public override bool Has(PlayerBip target) => whose.isControlling
        || !target.isFallDown && whose.State == EnemyState.Combat && Night.GameState is GameState.Starting or GameState.Fighting;

    public override bool Update(PlayerBip target)
    {
        if (whose.isControlling) whose.setDirectionWithTargetPosition(target.GetRootPosition());
        else whose.DecideCombat(target);
        return true;
    }
}
