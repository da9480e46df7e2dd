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

    /// <summary>A guest breaks what he had in his hand, what is near him, or what he shoots at.</summary>
    private bool MayBreak(NetworkEvent told, ExploderObject thing)
    {
        if (told.IsFromHost) return true;
        return MayBreak(Teller(told), thing);
    }

    /// <summary>Whether others would believe that it was him.</summary>
    /// <param name="farAt">Share of his reach: who asks for himself leaves room for what the host sees otherwise.</param>
    public bool MayBreak(PlayerBip? by, ExploderObject thing, float farAt = 1)
    {
        return by.Exists() && (thing.Get<GrabbableEntity>()?.GetLastEntityGrabber()?.playerBip == by
            || IsNear(by.getPlayerHeadPosition(), thing.Object.Position, Reach * farAt) || HasShot(by));
    }

    private static bool HasShot(PlayerBip player) => new[] { player.leftTEntityGrabber, player.rightEntityGrabber }
        .Any(static hand => hand.OrNull()?.GetCurrentGrabbableEntity()?.objectController is GunController { HasShotLately: true });

    public override void OnEvent(ClientSnapTurn received)
    {
        if (Conduit.IsHost) On<IItem>(received.Object)?.SnapTurnItem();
    }

    public override void OnEvent(startChampagneShoot received)
    {
        if (!received.IsFromSelf && On<objectController>(received.champagne) is { } bottle && IsHeldBy(received, bottle))
            Run(bottle.startPlayJetParticles(bottle.jetParticlesAudioDelay));
    }

    public override void OnEvent(BeesChose received)
    {
        if (VictimOf(received.victim) is { } victim) BeeSwarmLogic.GoFor(victim);
    }

    public override void OnEvent(SnapGrabbableItem received)
    {
        if (!received.IsFromSelf && On<SnapGrabbableItemComponent>(received.SnapGrabbableItemComponent) is { } holder
            && On<SnappableGrabbableItem>(received.SnappableGrabbableItem) is { } item) holder.ReceiveSnapFromNetwork(item, received.Snapped);
    }

    // What shoots and goes off. Guns and pins are believed to whoever holds them.

    public override void OnEvent(GunShootStart received)
    {
        if (!received.IsFromSelf && On<GunController>(received.gun) is { } gun && IsHeldBy(received, gun)) gun.OnTryFire(sendNetworkMessage: false);
    }

    /// <summary>He has somebody on his wires. Here, too.</summary>
    public override void OnEvent(TaserShootStart received)
    {
        if (!received.IsFromSelf && On<LiveWire>(received.taser) is { } wire && IsHeldBy(received, wire.controller!)
            && VictimOf(received.target) is { controller.torso: { } chest } touched)
        {
            touched.WakeUp();
            wire.Shock(touched, chest);
        }
        if (received.IsFromSelf || On<TaserController>(received.taser) is not { } taser || !IsHeldBy(received, taser)
            || VictimOf(received.target) is not { } victim) return;
        victim.WakeUp();
        taser.SetShootingBip(victim);
        taser.OnTryFire(sendNetworkMessage: false);
        taser.startTaserEffect();
    }

    public override void OnEvent(MegaphoneState received)
    {
        if (!received.IsFromSelf && On<Megaphone>(received.megaphone) is { } megaphone
            && VictimOf(received.enemy) is { isNetworked: false } victim) Run(megaphone.MakeEnemyReact(victim));
    }

    /// <summary>He pulls the trigger of the hook in his hand, or lets go of it.</summary>
    public override void OnEvent(hookAction received)
    {
        if (received.IsFromSelf) return;
        foreach (var hook in Scenes.FindAll<grapplingHook>())
        {
            if (!IsHeldBy(received, hook)) continue;
            if (received.isStartHook) hook.OnTryFire(sendNetworkMessage: false);
            else hook.Claw.endHookDelegate();
        }
    }

    public override void OnEvent(HandCuffLock received)
    {
        if (received.IsFromSelf || On<HandCuff>(received.handCuff) is not { } cuffs) return;
        if (received.IsFromHost || IsHeldBy(received, cuffs.Get<objectController>()!)) Run(Lock(cuffs, received.enemy, received.bodyName ?? ""));
    }

    /// <summary>Whoever has just come has yet to build him.</summary>
    private static IEnumerator<Wait> Lock(HandCuff cuffs, ConduitEntity? whom, string arm)
    {
        const float patience = 15; // real seconds
        if (!IsThere()) yield return ConduitUtils.Until(IsThere, patience);
        if (!IsThere() || !cuffs.Exists() || VictimOf(whom) is not { isDead: false } victim) yield break;
        victim.WakeUp();
        cuffs.LockFromNetwork(victim, arm);

        bool IsThere() => VictimOf(whom) is { characterIsReady: true };
    }

    public override void OnEvent(PlayerReleaseTrigger received)
    {
        if (!received.IsFromSelf && On<GunController>(received.gun) is { } gun && IsHeldBy(received, gun)) gun.OnTriggerReleased(sendNetworkMessage: false);
    }

    public override void OnEvent(PinDetached received)
    {
        if (!received.IsFromSelf) On<GrenadeController>(received.grenadeController)?.LosePin();
    }

    public override void OnEvent(startFireworkBurn received)
    {
        if (!received.IsFromSelf) On<Firework>(received.firework)?.StartBurn();
    }

    public override void OnEvent(startFireworkShoot received)
    {
        if (!received.IsFromSelf) On<Firework>(received.firework)?.Shoot();
    }

    public override void OnEvent(startCandleShoot received)
    {
        if (!received.IsFromSelf) On<Firework>(received.firwork)?.Shoot();
    }

    public override void OnEvent(DartHitEnemy received)
    {
        if (!received.IsFromSelf && On<Sword>(received.dart) is { } sword) Stab(sword, received);
        if (received.IsFromSelf || On<DartGrab>(received.dart) is not { } dart
            || On<Bipedal>(received.bipedal)?.getBodyByName(received.bodyName ?? "") is not { } part) return;
        var back = Quaternion.Conjugate(part.Object.Rotation);
        dart.startStab(part.Object, Vector3.Transform(received.position - part.Object.Position, back), back * received.rotation);
    }

    /// <summary>Into whoever is near enough. Without a limb it is out again.</summary>
    private static void Stab(Sword sword, DartHitEnemy told)
    {
        if (!told.IsFromHost && !IsHeldBy(told, sword.Get<objectController>()!)) return;
        if (VictimOf(told.bipedal) is not { } victim) return;
        if (string.IsNullOrEmpty(told.bodyName)) sword.StickFromNetwork(null, told.position, told.rotation);
        else if (victim.getBodyByName(told.bodyName) is { } part && IsNear(part.Object.Position, sword.Object.Position, Reach))
        {
            victim.WakeUp();
            sword.StickFromNetwork(part, told.position, told.rotation);
        }
    }

    // What is put on and off heads; each peer decides for those whom it moves.

    public override void OnEvent(BipedalPropWear received)
    {
        if (received.IsFromSelf || On<Bipedal>(received.character) is not { isNetworked: true } wearer
            || !received.IsFromHost && received.character!.Owner != received.Sender) return;
        if (received.prop is null) wearer.hat?.PutOnAgain();
        if (On<BaseWearable>(received.prop) is not { } worn || worn.isBeingWorn && worn.currentCharacter == wearer) return;
        worn.SetPropUser(wearer);
        if (wearer is PlayerBip) worn.OnPlayerWear();
        else worn.OnEnemyWear();
    }

    public override void OnEvent(BipedalPropPickOff received)
    {
        if (received.IsFromSelf || !received.IsFromHost && received.character.OrNull()?.Owner != received.Sender) return;
        var worn = On<BaseWearable>(received.prop);
        if (worn is { isBeingWorn: true }) worn.ResetProp();
        else if (On<Bipedal>(received.character)?.hat is { IsOn: true } own && (worn is null || own.Is(worn))) own.Vanish();
    }

    private static bool IsHeldBy(NetworkEvent told, objectController thing) =>
        thing.entityGrabber.OrNull()?.playerBip.OrNull()?.network?.entity?.Owner == told.Sender;

    // The house

    public override void OnEvent(ChandelierFall received)
    {
        if (!received.IsFromSelf && received.IsFromHost) On<ChandelierController>(received.chandelier)?.MakeChandelierFall();
    }

    /// <summary>The glass breaks here as well, and sets it off by itself.</summary>
    public override void OnEvent(FireSupressionStart received)
    {
        if (received.IsFromSelf || GameGlobeData.fireSuppressionCount > 0) return;
        if (Scenes.Find<FireSupression>() is { } sprinklers) sprinklers.since = received.since is > 0 and < 60 ? received.since : 0;
        GameGlobeData.startFireSuppression = true;
        GameGlobeData.fireSuppressionCount++;
    }
}
