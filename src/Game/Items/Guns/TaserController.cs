namespace LastOrders;

/// <summary>
/// Shocks one after the other. While the trigger is held it feels along the muzzle for somebody near enough; he dances until it is let
/// go, he gets away, or three seconds are over, and then he lies down.
/// </summary>
public sealed class TaserController : GunController
{
    private const float Feels = 0.1f;       // seconds
    private const float Farthest = 10;      // units that it feels
    private const float Slack = 1;          // units that he may get away
    private const float Costs = 50, Felt = 15; // life; as his balance feels it
    private const float Width = 0.2f;

    private static readonly uint Alive = Layers.Mask(Layers.EnemyRole, Layers.Character);

    /// <summary>Units.</summary>
    public float taserDistance = 4;

    /// <summary>Seconds, for somebody who was awake.</summary>
    public float taserMaxDuration = 3;

    /// <summary>Renewed for as long as it lasts.</summary>
    public ReactionData? reactionData;

    /// <summary>Its two wires.</summary>
    public Material? wire;

    private Bipedal? shootingBip;
    private SceneObject? fireParticle, farEnd;
    private SceneObject[] wires = [];
    private Routine? fireRoutineCheck, shock;

    protected override bool LeavesHoles => false;

    public void SetShootingBip(Bipedal? targetBip) => shootingBip = targetBip;

    /// <summary>Friends are told of an empty pull, and then whom it has: their copy looks for nobody itself.</summary>
    public override void OnTryFire(bool sendNetworkMessage) => base.OnTryFire(sendNetworkMessage && currentBulletCount <= 0);

    /// <summary>A charge is gone when somebody has been shocked, not when the trigger is pulled.</summary>
    protected override void onStartFire()
    {
        isFiring = true;
        Sound(fireSound, loop: true); // also while it has nobody
        fireRoutineCheck?.Stop();
        fireRoutineCheck = Run(fireRoutine());
    }

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(Feels);
        Fired();
        while (isFiring)
        {
            if (!shootingBip.Exists() && CanFire) Feel();
            if (shootingBip.OrNull() is { } victim)
            {
                if (!victim.IsReacting && reactionData is not null) victim.PlayReaction(reactionData);
                if (AwayFrom(victim) > taserDistance + Slack) break;
                entityGrabber.OrNull()?.Recoil(0.05f);
            }
            yield return Wait.Seconds(Feels);
        }
        StopTaser();
    }

    private void Feel()
    {
        if (!Physics.SphereCast(muzzle.Position, Width, muzzle.Forward, Farthest, out var hit, Alive)) return;
        checkHitRaycast(hit);
        if (shootingBip is null) return;
        startTaserEffect();
        if (CanFire) WeaponDeeds.sendTaserShootStart(this, shootingBip);
    }

    protected override void checkHitRaycast(RayHit hit)
    {
        if (Vector3.Distance(hit.Point, Object.Position) <= taserDistance) base.checkHitRaycast(hit);
    }

    protected override void OnActiveEnemyHit(RayHit hit, CWRigidBody part)
    {
        if (shootingBip.Exists() || part.ownerBipedal.OrNull() is not { } victim) return;
        shootingBip = victim;
        shock = Run(TaserDurationRoutine(victim));
    }

    protected override void OnInactiveEnemyHit(RayHit hit, CWRigidBody head)
    {
        if (shootingBip.Exists() || head.ownerBipedal.OrNull() is not { } sleeper) return;
        sleeper.WakeUp();
        shootingBip = sleeper;
    }

    private IEnumerator<Wait> TaserDurationRoutine(Bipedal victim)
    {
        yield return Wait.Seconds(taserMaxDuration);
        if (!isFiring || shootingBip != victim) yield break;
        StopTaser();
        OnTriggerReleased(sendNetworkMessage: true);
    }

    /// <summary>An arc and two wires from the muzzle to the victim's chest. Another peer's taser is told whom it has.</summary>
    public void startTaserEffect()
    {
        if (fireParticle.Exists() || shootingBip.OrNull() is not { controller: { } body } victim || firePrefab is null) return;
        var chest = body.torso.Object;
        if (gunSound is { IsPlaying: false }) Sound(fireSound, loop: true);
        (fireParticle, farEnd) = LightningConduit.Tie(firePrefab, muzzle, chest);
        wires = [.. new[] { -0.06f, 0.06f }.Select(side => Scenes.Add(new SceneObject("wire", new Rope
        {
            from = new Pin(muzzle, new(side, 0, 0)), to = new Pin(farEnd!, new(side * 3, 0, 0)), Length = AwayFrom(victim) + Slack, points = 8,
            thickness = 0.02f, massPerUnit = 0.02f,
            layers = 0, material = wire, look = new Tube.Look(0.012f, Sides: 4),
        })))];
    }

    private void StopTaser()
    {
        endFire();
        shock?.Stop();      // or it would end the next one
        (fireRoutineCheck, shootingBip, shock) = (null, null, null);
    }

    /// <summary>The current ends: whoever hung on the wires falls.</summary>
    private void endFire()
    {
        if (shootingBip.OrNull() is { controller.root: { } hips } victim)
        {
            currentBulletCount--;
            victim.StopReaction();
            new Blow(new HitFeedback { feedbackARB = hips, damage = Felt }, hips.Object.Position)
            {
                By = entityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing, Damage = Costs, Answer = BlowAnswer.Fall, IsSilent = true,
                IsReplayed = GameGlobeData.isNetwork, // each peer hears that the trigger was let go, and fells his own copy
            }.Land();
        }
        gunSound.OrNull()?.Stop();
        foreach (var part in (SceneObject?[])[fireParticle, farEnd, .. wires]) part.OrNull()?.Destroy();
        (fireParticle, farEnd, wires) = (null, null, []);
    }

    protected override void OnDestroyed()
    {
        if (fireParticle.Exists()) StopTaser();
        base.OnDestroyed();
    }

    private float AwayFrom(Bipedal victim) => Vector3.Distance(victim.controller!.root.Object.Position, Object.Position);
}
