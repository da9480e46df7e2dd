namespace LastOrders;

/// <summary>What shoots, stabs, binds and goes off. It is believed to whoever holds it.</summary>
public sealed class WeaponDeeds : PeerListener
{
    public static void sendGunShootStart(Component gun) => GunShootStart.Post(EntityOf(gun));

    public override void OnEvent(GunShootStart received)
    {
        if (On<GunController>(received.gun) is { } gun && IsHeldBy(received, gun)) gun.OnTryFire(sendNetworkMessage: false);
    }

    public static void sendPlayerReleasedTrigger(Component gun) => PlayerReleaseTrigger.Post(EntityOf(gun));

    public override void OnEvent(PlayerReleaseTrigger received)
    {
        if (On<GunController>(received.gun) is { } gun && IsHeldBy(received, gun)) gun.OnTriggerReleased(sendNetworkMessage: false);
    }

    public static void sendTaserShootStart(Component taser, Bipedal target) => TaserShootStart.Post(EntityOf(taser), EntityOf(target));

    /// <summary>Somebody hangs on the wires of a friend's taser. Here, too.</summary>
    public override void OnEvent(TaserShootStart received)
    {
        if (On<LiveWire>(received.taser) is { } wire && IsHeldBy(received, wire.controller!)
            && VictimOf(received.target) is { controller.torso: { } chest } touched)
        {
            touched.WakeUp();
            wire.Shock(touched, chest);
        }
        if (On<TaserController>(received.taser) is not { } taser || !IsHeldBy(received, taser) || VictimOf(received.target) is not { } victim) return;
        victim.WakeUp();
        taser.SetShootingBip(victim);
        taser.OnTryFire(sendNetworkMessage: false);
        taser.startTaserEffect();
    }

    public static void SendHookAction(bool isStartHook) => hookAction.Post(isStartHook);

    /// <summary>A friend pulls the trigger of the hook in his hand, or lets go of it.</summary>
    public override void OnEvent(hookAction received)
    {
        foreach (var hook in Scenes.FindAll<grapplingHook>())
        {
            if (!IsHeldBy(received, hook)) continue;
            if (received.isStartHook) hook.OnTryFire(sendNetworkMessage: false);
            else hook.Claw.endHookDelegate();
        }
    }

    public static void SendMegaphoneState(Bipedal enemy, Component megaphone) => MegaphoneState.Post(EntityOf(enemy), EntityOf(megaphone));

    public override void OnEvent(MegaphoneState received)
    {
        if (On<Megaphone>(received.megaphone) is { } megaphone && IsHeldBy(received, megaphone.Get<objectController>()!)
            && VictimOf(received.enemy) is { isNetworked: false } victim)
            Run(megaphone.MakeEnemyReact(victim));
    }

    public static void SendHandCuffLock(Bipedal enemy, string bodyName, Component handCuff) =>
        HandCuffLock.Post(EntityOf(enemy), EntityOf(handCuff), bodyName);

    public override void OnEvent(HandCuffLock received)
    {
        if (On<HandCuff>(received.handCuff) is not { } cuffs) return;
        if (received.IsFromHost || IsHeldBy(received, cuffs.Get<objectController>()!) && VictimOf(received.enemy) is { } victim
            && IsAt(received, victim.GetRootPosition())) Run(Lock(cuffs, received.enemy, received.bodyName ?? ""));
    }

    private static IEnumerator<Wait> Lock(HandCuff cuffs, ConduitEntity? whom, string arm)
    {
        if (!IsThere(whom)) yield return UntilHeIsThere(whom);
        if (!IsThere(whom) || !cuffs.Exists() || VictimOf(whom) is not { isDead: false } victim) yield break;
        victim.WakeUp();
        cuffs.LockFromNetwork(victim, arm);
    }

    private static bool IsThere(ConduitEntity? whom) => VictimOf(whom) is { characterIsReady: true };

    /// <summary>Whoever has just come has yet to build him.</summary>
    private static Wait UntilHeIsThere(ConduitEntity? whom)
    {
        const float patience = 15; // real seconds
        return ConduitUtils.Until(() => IsThere(whom), patience);
    }

    /// <param name="bodyName">What it sticks in; empty when it is drawn out again.</param>
    public static void SendDartHitEnemy(Component dart, Bipedal bip, string bodyName, Vector3 position, Quaternion rotation) =>
        DartHitEnemy.Post(EntityOf(dart), EntityOf(bip), bodyName, position, rotation);

    public override void OnEvent(DartHitEnemy received)
    {
        if (On<Sword>(received.dart) is { } sword && IsBelieved(received, sword))
            Run(Stab(sword, received.bipedal, received.bodyName ?? "", received.position, received.rotation));
        if (On<DartGrab>(received.dart) is not { } dart || On<Bipedal>(received.bipedal)?.getBodyByName(received.bodyName ?? "") is not { } part
            || !CanHaveMet(received, dart, part)) return;
        var back = Quaternion.Conjugate(part.Object.Rotation);
        dart.startStab(part.Object, Vector3.Transform(received.position - part.Object.Position, back), back * received.rotation);
    }

    /// <summary>Whoever threw it knows best whom it has met, unless it was nowhere near.</summary>
    private static bool CanHaveMet(NetworkEvent told, DartGrab dart, CWRigidBody part) => told.IsFromHost
        || (Teller(told) is { } thrower && dart.Thrower == thrower && Evidence.Supports(told.Sender, thrower, part.Object));

    /// <summary>Into whoever is near enough. Without a limb it is out again.</summary>
    private static IEnumerator<Wait> Stab(Sword sword, ConduitEntity? whom, string part, Vector3 at, Quaternion turn)
    {
        if (whom.Exists() && !IsThere(whom)) yield return UntilHeIsThere(whom);
        if (!sword.Exists() || VictimOf(whom) is not { } victim) yield break;
        if (part == "") sword.StickFromNetwork(null, at, turn);
        else if (victim.getBodyByName(part) is { } limb && IsNear(limb.Object.Position, sword.Object.Position, Reach))
        {
            victim.WakeUp();
            sword.StickFromNetwork(limb, at, turn);
        }
    }

    /// <summary>Its victim hangs there by it, or no longer.</summary>
    public static void SendBladeInWall(Sword blade, bool sticks, Vector3 position, Quaternion rotation) =>
        BladeInWall.Post(EntityOf(blade), EntityOf(blade.Victim), sticks, position, rotation);

    public override void OnEvent(BladeInWall received)
    {
        if (On<Sword>(received.blade) is { } sword && IsBelieved(received, sword))
            Run(Nail(sword, received.victim, received.sticks, received.position, received.rotation));
    }

    private static IEnumerator<Wait> Nail(Sword sword, ConduitEntity? whom, bool sticks, Vector3 at, Quaternion turn)
    {
        if (whom.Exists() && !IsThere(whom)) yield return UntilHeIsThere(whom);
        if (sword.Exists() && IsNear(at, sword.Object.Position, Reach)) sword.NailFromNetwork(sticks, at, turn);
    }

    private static bool IsBelieved(NetworkEvent told, Sword sword) => told.IsFromHost || IsHeldBy(told, sword.Get<objectController>()!);

    public static void SendPinDetached(Component grenade) => PinDetached.Post(EntityOf(grenade));

    /// <summary>What goes off at the next knock does so for whoever comes late, too, and he can draw a blade out of somebody.</summary>
    public override void Met(Connection newcomer)
    {
        foreach (var sword in Scenes.FindAll<Sword>())
        {
            if (sword.Wound is not { } wound) continue;
            var stab = DartHitEnemy.Create();
            (stab.dart, stab.bipedal, stab.bodyName) = (EntityOf(sword), EntityOf(sword.Victim), wound.Limb.bodyName);
            (stab.position, stab.rotation, stab.TargetConnection) = (wound.At, sword.Object.Rotation, newcomer);
            stab.Send();
            if (sword.Hole is not { } hole || !sword.IsNail) continue;
            var nail = BladeInWall.Create();
            (nail.blade, nail.victim, nail.sticks) = (EntityOf(sword), EntityOf(sword.Victim), true);
            (nail.position, nail.rotation, nail.TargetConnection) = (hole, sword.Object.Rotation, newcomer);
            nail.Send();
        }
        foreach (var grenade in Scenes.FindAll<GrenadeController>())
        {
            if (grenade.isPinAttached || EntityOf(grenade) is not { } shared) continue;
            var told = PinDetached.Create();
            (told.grenadeController, told.TargetConnection) = (shared, newcomer);
            told.Send();
        }
    }

    /// <summary>By whoever holds it, or by somebody beside him.</summary>
    public override void OnEvent(PinDetached received)
    {
        if (On<GrenadeController>(received.grenadeController) is { } grenade && IsAt(received, grenade.Object.Position)) grenade.LosePin();
    }

    public static void sendStartFireworkBurn(Component firework) => startFireworkBurn.Post(EntityOf(firework));

    /// <summary>A candle that was thrown may have lit it, too.</summary>
    public override void OnEvent(startFireworkBurn received)
    {
        if (On<Firework>(received.firework) is { } firework
            && (received.IsFromHost || Evidence.Supports(received.Sender, Teller(received), firework.Object))) firework.StartBurn();
    }

    public static void sendStartFireworkShoot(Component firework) => startFireworkShoot.Post(GlobalTargets.AllClients, EntityOf(firework));

    public override void OnEvent(startFireworkShoot received) => On<Firework>(received.firework)?.Shoot();

    public static void sendStartCandleShoot(Component firework) => startCandleShoot.Post(GlobalTargets.AllClients, EntityOf(firework));

    public override void OnEvent(startCandleShoot received) => On<Firework>(received.firwork)?.Shoot();
}
