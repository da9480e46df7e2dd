namespace LastOrders;

/// <summary>On his way to a place, be it his in the ring or the door.</summary>
public sealed class Walks(EnemyBip whose) : Doing(whose)
{
    public override bool Has(PlayerBip target) => whose.isWalkToAim;

    public override bool Update(PlayerBip target) => true;
}
