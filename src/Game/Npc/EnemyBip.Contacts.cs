namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>From farther away a spray is only wet.</summary>
    private const float SprayRange = 8;

    /// <summary>Somebody who flies into others at this speed hurts them.</summary>
    private const float ThrownSpeed = 5;

    private const uint Scenery = 1u << Layers.Default | 1u << Layers.Scene;

    /// <summary>He has hit the floor once, audibly.</summary>
    private bool isHitGround;

    public override void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles)
    {
        if (!Object.IsActive) SetMarionetteActivated(true, false);
        if (particles.Name.Contains("Water") && !improvingPhysics) Run(ImprovePhysics(5));
        if (Hurts(particles, hitBody))
        {
            bool extinguisher = particles.Name.Contains("Fire_Extinguisher");
            if (!isHurting && !isFallDown && (extinguisher || Vector3.Distance(particles.Position, hitBody.Object.Position) < SprayRange))
                BeSprayed(hitBody, particles);
        }
        else if (!isNetworked && particles.Tag is "ReactionCausingParticle" or "PepperSpray"
            && particles.Get<ReactionContainer>()?.reactionData is { } reaction) PlayReaction(reaction, particles.Parent!);
        reactionSystem.DelegateOnParticleCollision(hitBody, particles);
    }

    private static bool Hurts(SceneObject particles, CWRigidBody hitBody) => particles.Tag == "HitCausingParticle"
        || particles.Name.Contains("Fire_Extinguisher") || particles.Name.Contains("Vomit") || particles.Name.Contains("Leaf")
        || particles.Name.Contains("HairSpray") && !hitBody.bodyName.Contains("Leg");

    private void BeSprayed(CWRigidBody hitBody, SceneObject particles)
    {
        Manager.StartCombat();
        if (particles.Name.Contains("Vomit"))
        {
            punchPlayer = particles.Root.GetBelow<PlayerBip>() ?? punchPlayer;
            if (!isNetworked && role == EnemyRole.Bride) DiscoveryManager.DiscoveryFound(DiscoveryID.Bluez);
        }
        startHurt(new HitFeedback { feedbackARB = hitBody, hasHit = true }, false, null, false);
    }

    public override void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp)
    {
        base.ResponseHitLimbsFeedback(feedback, cp);
        if (feedback.feedbackARB is { } limb && !limb.bodyName.Contains("Foot") && cp.collider2.OrNull() is { } other)
        {
            if (other.Object.Tag == "ground") HitGround(feedback);
            else if ((Scenery >> other.Object.Layer & 1) != 0) Bump();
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
        var record = new HitFeedback
        {
            feedbackARB = limb, force = force, localPos = limb.getLocalCoordinatesPoint(cp.cp), damage = Math.Clamp(force.Length() * 0.5f, 5, 30),
        };
        new Blow(record, cp.cp) { Sound = SoundManager.SoundType.Body, Damage = thrown.isDragging ? record.damage : 0 }.Land();
    }
}
