namespace LastOrders;

/// <summary>Whoever hasn't won much yet comes in with something on his head that takes the first blows for him.</summary>
public sealed class BeginnersHelmet : Component
{
    public required Template helmet;

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull()?.playerBip.OrNull() is not { characterIsReady: true, playerHeadController: { hatPoint: not null } head } player)
            return;
        Enabled = false;
        if (!PlayerProgressionManager.IsForBeginners) return;
        var hat = helmet.Make(head.Object.Position, head.Object.Rotation).GetBelow<HelmetProp>()!;
        hat.hitPoints = VenueRules.Here.mercies;
        hat.PutOn(player);
    }
}
