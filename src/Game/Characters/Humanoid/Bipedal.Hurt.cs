namespace LastOrders;

/// <summary>Reeling from a hit.</summary>
public partial class Bipedal
{
    private const float FadeToHurt = 0.2f, HatShare = 0.6f;
    private const float LongestHurt = 100, SecondsPerForce = 0.05f;
    private const float HipSpring = 4000, HipDamper = 400; // N/m, N·s/m

    public HitFeedback? hurtFeedback;
    public float hurtTimer;

    /// <summary>Seconds after which even a hard hit is over, and after which a fallen body may get up.</summary>
    public float maximumHitStunTime = 1.5f;

    /// <summary>Hurt by damage that has already cost him life and pushed him.</summary>
    public virtual void startHurtFromDamage(bool fromNetwork, HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange) =>
        new Blow(feedback, feedback.feedbackARB!.Object.Position) { IsReplayed = fromNetwork, IsSilent = true, Stops = false, Damage = 0, Impulse = default }.Land();

    public virtual void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange)
    {
        isFallDown = false;
        controller!.gotoState(BipedalActions.hurt, true);
        if (marionette!.Mode == MarionetteMode.Kinematic)
        {
            Run(WakeMuscles(() => startHurt(feedback, reset, source, ignoreAnimChange)));
            return;
        }
        hurtFeedback = feedback.Copy();
        hurtTimer = 0;
        isHurting = true;
        marionette.BlendTime = startHurtBlendTime;
        LoseHold();
        if (!ignoreAnimChange)
        {
            currentAnimation = "GetHit08";
            animator!.CrossFadeFixed(currentAnimation, FadeToHurt);
        }
        if (feedback.feedbackARB == controller.head && controller.head is not null) LoseHat(feedback.force);
    }

    /// <summary>A body that is carried or just woken can't be pushed: it gets its muscles back, and the blow one step later.</summary>
    private IEnumerator<Wait> WakeMuscles(Action blow)
    {
        marionette!.BlendTime = 0;
        marionette.Mode = MarionetteMode.Active;
        do yield return Wait.Step;
        while (!marionette.IsSetUp);
        blow();
    }

    /// <summary>At once: held for one step longer, the pose would swallow most of the blow.</summary>
    private void LoseHold()
    {
        if (characterType == CharacterType.player) return;
        actingThroughPhysics = true;
        marionette!.PinWeight = 0;
        marionette.InternalCollisions = true;
    }

    private void LoseHat(Vector3 force)
    {
        removeHat(force * HatShare);
        Object.Root.GetBelow<CharacterProp>(inactive: true)?.TakeItOff();
    }

    /// <summary>Each frame while he reels.</summary>
    public virtual void updateWhenHurting()
    {
        if (isInAir || hurtFeedback is not { } hit || isKeepHurting) return;
        if (hit.rootExternalForceKp > 0) behaviour!.rootExternalForceKp = hit.rootExternalForceKp;
        if (hit.rootExternalForceKd > 0) behaviour!.rootExternalForceKd = hit.rootExternalForceKd;
        if (hit.rootExternalTorqueKp > 0) behaviour!.rootExternalTorqueKp = hit.rootExternalTorqueKp;
        if (hit.rootExternalTorqueKd > 0) behaviour!.rootExternalTorqueKd = hit.rootExternalTorqueKd;
        if (!enableAutoEndHurt || isNetworked) return;

        hurtTimer += Time.Delta;
        bool isOver = hurtTimer > maximumHitStunTime;
        if (hit.damage > 0)
        {
            if (isOver || hurtTimer > SecondsPerForce * hit.force.Length() && isStableStanding) endHurt();
            else if (hurtTimer > LongestHurt && !isFallDown) endHurt();
        }
        else if (isOver && !isFallDown) endHurt();
    }

    public virtual void endHurt()
    {
        if (hurtFeedback is { isLookHit: true }) setLookState(HeadLookState.none, null, default);
        ReleaseHands();
        hurtFeedback = null;
        hurtTimer = 0;
        isHurting = false;
        marionette!.BlendTime = defaultBlendTime;
        emotionSystem.OrNull()?.resetEmotions();
        if (!isFallDown) startStand(true);
    }

    /// <summary>Legs don't fold up under somebody who reels. Never on somebody who lies: it would lift him by the hips.</summary>
    private void HoldUpHips()
    {
        var hips = controller!.root;
        float bent = controller.legLength - Vector3.Distance(hips.Object.Position, controller.standFootBasePosition);
        if (bent <= 0) return;
        float rise = Vector3.Dot(hips.getCMVelocity(), SimGlobals.upAxis);
        hips.body!.AddForce(SimGlobals.upAxis * (bent * HipSpring - rise * HipDamper));
    }
}
