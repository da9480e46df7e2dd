namespace LastOrders;

/// <summary>The blow itself: what counts as one, how hard it is and what it does.</summary>
public sealed partial class HandPoint
{
    /// <summary>Against somebody who fights, a contact counts as this much faster.</summary>
    private const float InCombat = 1.5f;

    private const float LeastHandSpeed = 1; // m/s

    /// <summary>Copied into the two limits below before the first frame.</summary>
    public float minPunchSpeedPuppet = 1.5f, minSlapSpeedPuppet = 6.5f;

    /// <summary>How fast a closed and an open hand must meet somebody (m/s).</summary>
    public float minHitSpeedPunch = 1.5f, minHitSpeedSlap = 6;

    /// <summary>Real seconds from one hit to the next.</summary>
    public float hitDelayTime = 0.25f;

    /// <summary>Force for each m/s of the hand, and the most that a blow can have (N·s, and life).</summary>
    public float baseAttackForcePuppet = 16, baseMaxForce = 50, baseMaxDamage = 20;

    /// <summary>What each level of strength adds to the factors of force and damage.</summary>
    public float strenghtLevelForceChange = 3, strenghtLevelDamageChange = 2;

    private float currentMaxForce, currentMaxDamage;
    private bool canHit = true;
    private Routine? hitDelayRoutineInstance;

    /// <summary>A blow landed on somebody.</summary>
    public event Action<Contact, HitFeedback>? Landed;

    public float GetForceMultiplier() => strenghtLevelForceChange * Strength + 1;
    public float GetDamageMultiplier() => strenghtLevelDamageChange * Strength + 1;
    public float getBaseAttackForce() => baseAttackForcePuppet * GetForceMultiplier() - 4;

    private int Strength => ownerPlayer.OrNull()?.playerStrengthLevel ?? 0;

    /// <summary>Strength counts three times: in the force, in its limit and after it.</summary>
    public Vector3 GetAttackForce()
    {
        var force = handVelocity * getBaseAttackForce();
        float length = force.Length();
        if (length > currentMaxForce) force *= currentMaxForce / length;
        return force * GetForceMultiplier();
    }

    public float GetAttackDamage(Vector3 force)
    {
        float damage = force.Length();
        return damage < 1 ? 1 : Math.Min(damage, Math.Max(currentMaxDamage, 1));
    }

    /// <summary>The damage that the hand would do now.</summary>
    public float GetAttackDamage() => GetAttackDamage(GetAttackForce());

    public bool CanPunch(float combatSpeedMultiplier, float contactSpeed) =>
        canHit && (handIsClosed ? minHitSpeedPunch : minHitSpeedSlap) < combatSpeedMultiplier * contactSpeed;

    protected override void OnContactBegin(Contact contact)
    {
        if (SettingsManager.instance.newPunchSystem || GameGlobeData.isGamePaused) return;
        if (entityGrabber.OrNull() is not { } grabber || grabber.IsAttached() || ownerPlayer.OrNull() is not { isNetworked: false } owner) return;
        if (!canHit || !contact.Other.Object.Tag.Contains("enemyTrunk")) return;
        if (contact.Other.Object.Get<CWRigidBody>() is not { } segment || segment.ownerBipedal.OrNull() is not { } victim) return;
        bool isInCombat = victim is IEnemy enemy && enemy.isInCombat();
        if (handVelocity.Length() <= LeastHandSpeed || !CanPunch(isInCombat ? InCombat : 1, contact.RelativeVelocity.Length())) return;
        Punch(victim, segment, owner, contact);
    }

    private void Punch(Bipedal victim, CWRigidBody segment, PlayerBip owner, Contact contact)
    {
        CallHitDelayRoutine();
        currentMaxForce = GetForceMultiplier() * baseMaxForce;
        currentMaxDamage = GetDamageMultiplier() * baseMaxDamage;
        var force = GetAttackForce();
        var feedback = new HitFeedback
        {
            // an arm in the way doesn't save the body behind it
            feedbackARB = segment.bodyName.Contains("Arm") ? victim.controller?.torso ?? segment : segment,
            worldPos = contact.Point,
            force = force,
            damage = GetAttackDamage(force),
        };
        SetHitFeedbackSpringValues(feedback, segment.bodyName);

        DealDamageToEnemy(victim, feedback, segment);
        Landed?.Invoke(contact, feedback);
        _motionController.OrNull()?.Vibrate(feedback.damage >= 10 ? VibrationForce.Medium : VibrationForce.Light, _duration);
    }

    private void SetHitFeedbackSpringValues(HitFeedback feedback, string bodyName)
    {
        (feedback.bodySpringKp, feedback.bodySpringKd) = bodyName.Contains("LowArm") || bodyName.Contains("LowerArm") ? (100, 10) : (600, 30);
        if (Strength <= 0) return;
        (feedback.rootExternalForceKp, feedback.rootExternalForceKd) = (50, 10);
        (feedback.rootExternalTorqueKp, feedback.rootExternalTorqueKd) = (10, 80);
    }

    private void DealDamageToEnemy(Bipedal victim, HitFeedback feedback, CWRigidBody segment) =>
        new Blow(feedback, feedback.worldPos) { By = ownerPlayer, Scores = true, Stunts = victim.IsBelow(segment) ? [DiscoveryID.Nutz] : [] }.Land();

    /// <summary>In real time, so that slow motion doesn't disarm anybody; on the level manager, so that it outlives a hidden hand.</summary>
    private void CallHitDelayRoutine()
    {
        hitDelayRoutineInstance?.Stop();
        canHit = false;
        hitDelayRoutineInstance = GameManager.instance.OrNull()?.Run(ZUPUtils.MethodAfter(() => canHit = true, Wait.RealSeconds(hitDelayTime)));
    }
}
