namespace LastOrders;

/// <summary>
/// What things do by themselves, and what is put on and off heads. Whatever a hand does with a thing needs nothing of this: its copy is held by a
/// copy of that hand, and is told of the same buttons.
/// </summary>
public sealed class ThingDeeds : PeerListener
{
    public static void sendExplodeObjectEvent(Component obj) => ExplodeObject.Post(EntityOf(obj), EntityOf(obj)?.Object.Position ?? default);

    public override void OnEvent(ExplodeObject received)
    {
        if (On<ExploderObject>(received.expObject) is not { } exploder || !received.IsFromHost && !MayBreak(Teller(received), exploder)) return;
        // Thrown, it is still on its way here: it bursts over whom it has met.
        if (exploder.destroySelf && IsNear(exploder.Object.Position, received.position, Reach / 2)) exploder.Object.Position = received.position;
        On<objectController>(received.expObject)?.BreakItem();
        exploder.Explode();
    }

    /// <summary>A guest breaks what he had in his hand, what is near him, or what he shoots at. Whether others would believe that it was him.</summary>
    /// <param name="farAt">Share of his reach: who asks for himself leaves room for what the host sees otherwise.</param>
    public static bool MayBreak(PlayerBip? by, ExploderObject thing, float farAt = 1) =>
        by.Exists() && (thing.Get<GrabbableEntity>()?.GetLastEntityGrabber()?.playerBip == by
            || IsNear(by, thing.Object.Position, Reach * farAt) || HasShot(by));

    internal static bool HasShot(PlayerBip player) => new[] { player.leftTEntityGrabber, player.rightEntityGrabber }
        .Any(static hand => hand.OrNull()?.GetCurrentGrabbableEntity()?.objectController is GunController { HasShotLately: true });

    /// <summary>Asks the host to turn what a guest holds.</summary>
    public static void sendClientSnapTurn(Component held) => ClientSnapTurn.Post(GlobalTargets.OnlyServer, EntityOf(held));

    public override void OnEvent(ClientSnapTurn received)
    {
        if (Conduit.IsHost && On<IItem>(received.Object) is { } item && HadIt(received, (Component)item)) item.SnapTurnItem();
    }

    /// <summary>A shaken bottle sprays.</summary>
    public static void sendStartChampagneShoot(Component champagne) => startChampagneShoot.Post(EntityOf(champagne));

    public override void OnEvent(startChampagneShoot received)
    {
        if (On<objectController>(received.champagne) is { } bottle && IsHeldBy(received, bottle))
            Run(bottle.startPlayJetParticles(bottle.jetParticlesAudioDelay));
    }

    public static void SendBeesChose(Bipedal victim) => BeesChose.Post(GlobalTargets.AllClients, EntityOf(victim));

    public override void OnEvent(BeesChose received)
    {
        if (VictimOf(received.victim) is { } victim) BeeSwarmLogic.GoFor(victim);
    }

    public static void SendSnapGrabbableItem(Component snapGrabbableItemComponent, Component snappableGrabbableItem, bool snapped) =>
        SnapGrabbableItem.Post(EntityOf(snapGrabbableItemComponent), EntityOf(snappableGrabbableItem), snapped);

    public override void OnEvent(SnapGrabbableItem received)
    {
        if (On<SnapGrabbableItemComponent>(received.SnapGrabbableItemComponent) is { } holder
            && On<SnappableGrabbableItem>(received.SnappableGrabbableItem) is { } item && HadIt(received, item))
            holder.ReceiveSnapFromNetwork(item, received.Snapped);
    }

    /// <summary>What all items of one controller choose by: guests have no controllers.</summary>
    public static void SendRandomIndex(int index) => BaseItemEventControllerRandomIndex.Post(GlobalTargets.AllClients, index);

    public override void OnEvent(BaseItemEventControllerRandomIndex received)
    {
        if (received.IsFromHost && GameManager.instance.OrNull() is { } room) room.ItemControllers.Told = received.Index;
    }

    // Heads; each peer decides for those whom it moves.

    /// <param name="prop">None for the hat that somebody came with.</param>
    public static void SendBipedalPropWear(Bipedal character, Component? prop) => BipedalPropWear.Post(EntityOf(character), EntityOf(prop));

    public override void OnEvent(BipedalPropWear received)
    {
        if (On<Bipedal>(received.character) is not { isNetworked: true } wearer
            || !received.IsFromHost && received.character!.Owner != received.Sender) return;
        if (received.prop is null) wearer.hat?.PutOnAgain();
        if (On<BaseWearable>(received.prop) is not { } worn || worn.isBeingWorn && worn.currentCharacter == wearer) return;
        worn.SetPropUser(wearer);
        if (wearer is PlayerBip) worn.OnPlayerWear();
        else worn.OnEnemyWear();
    }

    /// <inheritdoc cref="SendBipedalPropWear"/>
    public static void SendBipedalPropPickOff(Bipedal? character, Component? prop) => BipedalPropPickOff.Post(EntityOf(character), EntityOf(prop));

    public override void OnEvent(BipedalPropPickOff received)
    {
        if (!received.IsFromHost && received.character.OrNull()?.Owner != received.Sender) return;
        var worn = On<BaseWearable>(received.prop);
        if (worn is { isBeingWorn: true }) worn.ResetProp();
        else if (On<Bipedal>(received.character)?.hat is { IsOn: true } own && (worn is null || own.Is(worn))) own.Vanish();
    }

    // The house

    public static void SendChandelierFall(Component chandelier) => ChandelierFall.Post(EntityOf(chandelier));

    public override void OnEvent(ChandelierFall received)
    {
        if (received.IsFromHost) On<ChandelierController>(received.chandelier)?.MakeChandelierFall();
    }

    /// <param name="since">Seconds that it has rained already, for whoever comes late.</param>
    public static void SendFireSuppressionStart(float since = 0)
    {
        if (!Conduit.IsRunning) return;
        OnScreenLog.Add("FireSupressionStart Host Send");
        FireSupressionStart.Post(false, since);
    }

    /// <summary>Whose glass a guest has broken, the host knows.</summary>
    public override void OnEvent(FireSupressionStart received)
    {
        if (!received.IsFromHost || GameGlobeData.fireSuppressionCount > 0) return;
        if (Scenes.Find<FireSupression>() is { } sprinklers) sprinklers.since = received.since is > 0 and < 60 ? received.since : 0;
        GameGlobeData.startFireSuppression = true;
        GameGlobeData.fireSuppressionCount++;
    }
}
