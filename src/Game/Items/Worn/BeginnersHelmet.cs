namespace LastOrders;

/// <summary>
/// Whoever hasn't won much yet comes in with something on his head that takes the first blows for him. Later it takes half of them, and only
/// where he hasn't won yet: each place is harder than the one before.
/// </summary>
public sealed class BeginnersHelmet : Component
{
    public required Template helmet;

    protected override void OnFrame()
    {
        if (PlayerBip.Local is not { characterIsReady: true, playerHeadController: { hatPoint: not null } head } player)
            return;
        Enabled = false;
        int takes = PlayerProgressionManager.IsForBeginners ? VenueRules.Here.mercies : IsNewHere ? (VenueRules.Here.mercies + 1) / 2 : 0;
        if (takes == 0) return;
        var made = Conduit.Spawn(helmet, head.Object.Position, head.Object.Rotation) ?? helmet.Make(head.Object.Position, head.Object.Rotation);
        var hat = made.GetBelow<HelmetProp>()!; // friends see the host's
        hat.hitPoints = takes;
        hat.PutOn(player);
    }

    private static bool IsNewHere => PlayerProgressionManager.instance.OrNull() is { knowsHisWay: false } && GameManager.IsByHimself
        && !GameGlobeData.getBarIsFinished(GameGlobeData.currentScene);
}
