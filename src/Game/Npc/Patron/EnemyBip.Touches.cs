namespace LastOrders;

/// <summary>What meets him that is no blow: sprays, the floor, and others who fly through the room.</summary>
public partial class EnemyBip
{
    /// <summary>From farther away a spray is only wet.</summary>
    private const float SprayRange = 8;

    /// <summary>Somebody who flies into others at this speed hurts them.</summary>
    private const float ThrownSpeed = 5, Floors = 7; // units a second: nobody stays on his feet when a whole man flies at him

    private const uint Scenery = 1u << Layers.Default | 1u << Layers.Scene;

    /// <summary>He has hit the floor once, audibly.</summary>
    private bool isHitGround;

    public override void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles)
    {
        if (!Object.IsActive) WakeUp();
        if (particles.IsWater) watchdog.SweepLimbs(5);
        if (Hurts(particles, hitBody))
        {
            bool extinguisher = particles.IsExtinguisher;
            if (IsInControl && (extinguisher || Vector3.Distance(particles.Position, hitBody.Object.Position) < SprayRange))
                BeSprayed(hitBody, particles);
        }
        else if (!isNetworked && particles.IsIrritant
            && particles.Get<ReactionContainer>()?.reactionData is { } reaction)
        {
            punchPlayer = SenderOf(particles) ?? punchPlayer;
            PlayReaction(reaction, particles.Parent!);
        }
        reactionSystem.DelegateOnParticleCollision(hitBody, particles);
    }

    private static bool Hurts(SceneObject particles, CWRigidBody hitBody) => particles.Tag == "HitCausingParticle"
        || particles.IsExtinguisher || particles.IsVomit || particles.Name.Contains("Leaf")
        || particles.Name.Contains("HairSpray") && !hitBody.IsLeg;

    private void BeSprayed(CWRigidBody hitBody, SceneObject particles)
    {
        Manager.StartCombat();
        if (particles.IsVomit && !isNetworked && role == EnemyRole.Bride) DiscoveryManager.DiscoveryFound(DiscoveryID.Bluez, whose: SenderOf(particles));
        if (SenderOf(particles) is { } sender)
        {
            punchPlayer = striker = sender;
            isGrazed = isFemale && (sender.MeansSomebodyElse(this, BlowKind.Thing) || IsInTheThickOfIt(sender));
            Excuse(isGrazed);
            SetTargetPlayer(sender, true);
        }
        startHurt(new HitFeedback { feedbackARB = hitBody, hasHit = true }, false, null, false);
    }

    /// <summary>Whoever holds what it comes out of, or whose mouth that is.</summary>
    private static PlayerBip? SenderOf(SceneObject particles) =>
        particles.GetAbove<GrabbableEntity>()?.GetCurrentEntityGrabber().OrNull()?.playerBip.OrNull() ?? particles.Root.GetBelow<PlayerBip>();

    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitLimbsFeedback(feedback, cp);
        if (feedback.feedbackARB is { } limb && !limb.IsFoot && cp.collider2.OrNull() is { } other)
        {
            if (other.Object.IsGround) HitGround(feedback);
            else if ((Scenery >> other.Object.Layer & 1) != 0 && doings.Now == circles) circles.Bump();
            else if (!isHurting && other.Body.OrNull()?.Get<CWRigidBody>() is { ownerBipedal: EnemyBip { hitenable: true } thrown } segment
                && thrown != this && cp.v.Length() > ThrownSpeed) BeHitBy(thrown, segment, limb, cp);
        }
        reactionSystem.DelegateOnPuppetCollisionEnter(feedback, cp);
    }

    private void HitGround(HitFeedback feedback)
    {
        if (isHitGround || !isFallDown || !actingThroughPhysics || feedback.force.Length() <= 5) return;
        isHitGround = true;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.BodyFalling, (nearCollider ?? Object).Position);
    }

    private void BeHitBy(EnemyBip thrown, CWRigidBody segment, CWRigidBody limb, ContactPointInfo cp)
    {
        var force = cp.v * (segment.body?.Mass ?? 1);
        float cost = Blow.Cost(force, Blow.ByBody);
        new Blow(limb, cp.cp, force, cost)
        {
            Sound = SoundManager.SoundType.Body, Damage = thrown.isDragging ? cost : 0,
            Answer = !thrown.isDragging && cp.v.Length() > Floors ? BlowAnswer.Fall : BlowAnswer.Reel,
        }.Land();
    }
}
