namespace LastOrders;

/// <summary>
/// What things do elsewhere, replayed here. Whatever a hand does with a thing needs nothing of this: its copy is held by a copy of that
/// hand, and is told of the same buttons.
/// </summary>
public sealed partial class GameManager
{
    private static T? On<T>(ConduitEntity? entity) where T : class => entity.OrNull()?.Object.GetBelow<T>(inactive: true);

    public override void OnEvent(ExplodeObject received)
    {
        if (received.IsFromSelf || On<ExploderObject>(received.expObject) is not { } exploder || !MayBreak(received, exploder)) return;
        On<objectController>(received.expObject)?.BreakItem();
        exploder.Explode();
    }

    /// <summary>A guest breaks what he had in his hand, or what is near him.</summary>
    private bool MayBreak(NetworkEvent told, ExploderObject thing)
    {
        if (told.IsFromHost) return true;
        var by = players.Find(player => player.OrNull()?.network?.entity?.Owner == told.Sender);
        return by is not null && (thing.Get<GrabbableEntity>()?.GetLastEntityGrabber()?.playerBip == by
            || IsNear(by.getPlayerHeadPosition(), thing.Object.Position, Reach));
    }

    public override void OnEvent(ClientSnapTurn received)
    {
        if (Conduit.IsHost) On<IItem>(received.Object)?.SnapTurnItem();
    }

    public override void OnEvent(startChampagneShoot received)
    {
        if (!received.IsFromSelf && On<objectController>(received.champagne) is { } bottle) Run(bottle.startPlayJetParticles(bottle.jetParticlesAudioDelay));
    }

    public override void OnEvent(SnapGrabbableItem received)
    {
        if (!received.IsFromSelf && On<SnapGrabbableItemComponent>(received.SnapGrabbableItemComponent) is { } holder
            && On<SnappableGrabbableItem>(received.SnappableGrabbableItem) is { } item) holder.ReceiveSnapFromNetwork(item, received.Snapped);
    }

    // The house

    public override void OnEvent(ChandelierFall received)
    {
        if (!received.IsFromSelf && received.IsFromHost) On<ChandelierController>(received.chandelier)?.MakeChandelierFall();
    }

    public override void OnEvent(FireSupressionStart received)
    {
        if (!received.IsFromSelf) GameGlobeData.startFireSuppression = true;
    }
}
