namespace LastOrders;

/// <summary>Breaks at the first strike that counts.</summary>
public sealed class BreakOnHitLayer : DamageOnHitLayer
{
    protected override int GetDamageVal(Contact contact) => 100_000;
}
