namespace LastOrders;

/// <summary>What befalls people's bodies: blows, falls, drink.</summary>
public sealed class BodyDeeds : PeerListener
{
    private const float HitsBeside = 5;                   // units
    private const float MostDamage = 100, MostForce = 2000; // of 100; N·s

    /// <summary>By peer: blows that he has struck and may count.</summary>
    private readonly int[] blowsToCount = new int[Session.Most];

    /// <param name="floors">Nobody keeps his feet: where he lives he would only reel from what he is told.</param>
    /// <param name="unmeant">It was for somebody else, or an accident: nobody takes it amiss.</param>
    /// <param name="borne">He strikes on all the same.</param>
    public static void sendEnemyStartHurt(IEnemy bip, string bodyName, HitFeedback hitfeedback, Vector3 hitPosition,
        bool floors = false, bool unmeant = false, bool borne = false)
    {
        if (!Conduit.IsRunning) return;
        var enemy = EntityOf(bip as Component);
        if (!borne) enemy?.Get<EnemyNetwork>()?.OnNetworkedEnemyStartDamage(isOwnBlow: true);
        EnemyStartHurt.Post(enemy, bodyName, hitfeedback.damage, hitfeedback.force, hitPosition,
            EntityOf(bip.getTargetPlayer() ?? PlayerBip.Local), hitfeedback.bodySpringKp, hitfeedback.bodySpringKd,
            hitfeedback.rootExternalForceKp, hitfeedback.rootExternalForceKd, hitfeedback.rootExternalTorqueKp, hitfeedback.rootExternalTorqueKd,
            floors, unmeant, borne);
    }

    public override void OnEvent(EnemyStartHurt received)
    {
        var patron = On<EnemyBip>(received.enemy);
        if (VictimOf(received.enemy) is not { characterIsReady: true } victim) return;
        if (victim.getBodyByName(received.bodyName ?? "") is not { } segment) return;
        if (!IsPossible(received, segment, received.point, received.force, received.damage)) return;
        if (Conduit.IsHost && !Evidence.SupportsBlow(received.Sender, Teller(received), segment.Object)) return; // who takes life here, looks twice
        if (!received.borne) victim.isAttacking = false;
        if (patron is not null)
        {
            blowsToCount[received.Sender]++;
            patron.WakeUp();
            if (!received.borne) patron.network.OrNull()?.OnNetworkedEnemyStartDamage(isOwnBlow: false);
        }
        var hit = new HitFeedback
        {
            feedbackARB = segment, force = received.force, damage = received.damage,
            rootExternalForceKp = received.rootExternalForceKp, rootExternalForceKd = received.rootExternalForceKd,
            rootExternalTorqueKp = received.rootExternalTorqueKp, rootExternalTorqueKd = received.rootExternalTorqueKd,
        };
        bool isFloored = patron is { isNetworked: true, isFallDown: true }; // by this very blow: the patron's fall is told first, and reeling would end it
        var striker = On<PlayerBip>(received.punchPlayer);
        var sting = segment.IsHead && received.force == default && !victim.isDead ? Projectiles.StingOf(striker) : null;
        bool hasLanded = new Blow(hit, received.point)
        {
            By = striker, IsReplayed = true, IsAccident = received.unmeant, IsBorne = received.borne,
            Answer = isFloored || sting is not null ? BlowAnswer.Nothing : received.floors && !victim.isNetworked ? BlowAnswer.Fall : BlowAnswer.Reel,
        }.Land();
        if (hasLanded && sting is not null) ProjectileBehavior.Sting(victim, sting);
    }

    private static readonly string[] punches =
        ["fp_off_punch_l_upper", "fp_off_punch_r_upper", "fp_off_punch_l_down", "fp_off_punch_r_down", "fp_off_punch_l_hook", "fp_off_punch_r_hook"];

    /// <summary>For show, from a friend whose fists nobody follows: his body strikes by itself.</summary>
    public override void OnEvent(PlayerPunchPc received)
    {
        const float Lasts = 0.8f; // seconds
        if (On<PlayerBip>(received.player) is not { isNetworked: true, isFallDown: false } friend || (uint)received.punchID >= punches.Length) return;
        friend.controller!.gotoState(BipedalActions.punch1, true);
        friend.switchAnimation(punches[received.punchID], (int)BipedalActions.punch1, false, 0, 0);
        friend.After(Lasts, () => { if (!friend.isFallDown) friend.startStand(true); });
    }

    /// <summary>Whether a guest has struck a blow that hasn't been counted yet. Now it is.</summary>
    public bool Count(int peer)
    {
        if (blowsToCount[peer] == 0) return false;
        blowsToCount[peer]--;
        return true;
    }

    public static void startPlayerHurt(PlayerBip pl, string bodyName, float power, Vector3 force, Vector3 point) =>
        PlayerStartHurt.Post(EntityOf(pl), bodyName, power, force, point);

    public override void OnEvent(PlayerStartHurt received)
    {
        if (On<PlayerBip>(received.player) is not { characterIsReady: true } player) return;
        if (player.getBodyByName(received.bodyName ?? "") is not { } segment) return;
        if (!IsPossible(received, segment, received.point, received.force, received.power) || !IsAt(received, segment.Object.Position)) return;
        new Blow(segment, received.point, received.force, received.power) { By = Teller(received), IsReplayed = true }.Land();
    }

    private static bool IsPossible(NetworkEvent told, CWRigidBody segment, Vector3 point, Vector3 force, float damage) =>
        told.IsFromHost || damage is >= 0 and <= MostDamage && force.Length() <= MostForce && IsNear(segment.Object.Position, point, HitsBeside);

    public static void EnemyStartFalldown(EnemyBip bip) =>
        EnemyStartFallDown.Post(GlobalTargets.AllClients, EntityOf(bip), EntityOf(bip.punchPlayer));

    public override void OnEvent(EnemyStartFallDown received)
    {
        if (On<EnemyBip>(received.enemy) is not { characterIsReady: true, isNetworked: true } patron) return;
        if (!patron.isFallDown && On<PlayerBip>(received.punchPlayer) is { isNetworked: false } me) me.resetBloodEffect(true);
        EnemyNetwork.LieDown(patron);
    }

    /// <summary>Somebody who was pulled to his feet has all his life back.</summary>
    public static void SendPlayerResetHealth(PlayerBip pl) => PlayerResetHealth.Post(EntityOf(pl));

    public override void OnEvent(PlayerResetHealth received) => On<PlayerBip>(received.player)?.setLife(100, false);

    public static void playerMakeDrunkEvent(PlayerBip pl) => PlayerMakeDrunk.Post(EntityOf(pl));

    public override void OnEvent(PlayerMakeDrunk received) => On<PlayerBip>(received.player)?.MakeDrunk(null, false);

    public static void SendPlayerBarf(PlayerBip pb, Vector3 virtualPos, int vomitId) => PlayerBarf.Post(EntityOf(pb), vomitId, virtualPos);

    public override void OnEvent(PlayerBarf received) =>
        On<PlayerBip>(received.PlayerEntity)?.MagicManager.StartBarf(received.vomitId, received.virtualPosition);

    public static void SendEnemyBarf(EnemyBip enemyBip, int vomitId) => EnemyBarf.Post(EntityOf(enemyBip), vomitId);

    public override void OnEvent(EnemyBarf received)
    {
        if (received.IsFromHost) On<EnemyBip>(received.EnemyEntity)?.StartBarf(received.vomitId);
    }

    public override void OnEvent(PlayerTalkingStatus received)
    {
        if (On<PlayerBip>(received.player) is { } speaker) speaker.isTalking = received.isTalking;
    }
}
