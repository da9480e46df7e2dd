namespace LastOrders;

/// <summary>He slips out of the way, ducks, or takes it on his arms, until that movement is over.</summary>
public sealed class Dodges(EnemyBip whose) : Doing(whose)
{
    /// <summary>See <see cref="BipedalActionController.startDodge"/>.</summary>
    public void Start(string clip)
    {
        whose.currWalkDirection = DefenseWalkDirection.none;
        whose.isDefense = true;
        whose.controller?.gotoState(BipedalActions.punch1, true);
        if (clip != "") whose.switchAnimation(clip, (int)BipedalActions.punch1, true, 0, 0);
    }

    public override bool Has(PlayerBip target) => whose.isDefense;

    public override bool Update(PlayerBip target)
    {
        if (!whose.IsAnimationOver()) return true;
        whose.isDefense = false;
        whose.startDefenseStand(true);
        return false;
    }
}
