namespace LastOrders;

/// <summary>
/// A physical hand: measures how fast it moves, and turns running into people into punches and slaps. Where the settings give
/// that job to the hand's damage dealer, it only lets the result be felt.
/// </summary>
public sealed class HandPoint : Component
{
    /// <summary>It puts something on somebody, or aims past him, and doesn't mean to strike: not with what it holds either.</summary>
    public bool isGentle;

    /// <summary>It reaches for something, or comes back with it: whoever stands beside that isn't meant.</summary>
    public bool isFetching;

    /// <summary>It goes where its owner goes, or is raised for a throw, and strikes nobody: what it holds may brush the furniture.</summary>
    public bool isAtRest;

    /// <summary>Quick and light: what friends hold clinks, and stays whole. Only known of this player's own hands.</summary>
    public bool isJab;

    /// <summary>For whom its blow is; a friend's face is only struck on purpose.</summary>
    public Bipedal? meant
    {
        get;
        set
        {
            if (value.Exists()) hasMet = false;
            field = value;
        }
    }

    public DamageDealer? damageDealer;
    public EntityGrabber? entityGrabber;
    public bool handIsClosed;

    /// <summary>Metres a second within the play area, smoothed.</summary>
    public Vector3 handVelocity;

    /// <summary>The tracked controller of this hand.</summary>
    public SceneObject? handInput => entityGrabber.OrNull()?.GetPlayerControllerNetworkPoint().OrNull()?.Object;

    public PlayerBip? ownerPlayer;
    public VibrationForce _vibrationForce = VibrationForce.Medium;

    /// <summary>Frames that a vibration lasts.</summary>
    public float _duration = 3;

    private const float Smoothing = 10; // a second

    private RigidBody? rb;
    private Collider? closedHandCollider;
    private Collider[] handColliders = [];
    private Vector3 prevPos, currPos;
    private BaseMotionController? _motionController;

    protected override void OnCreated()
    {
        rb = Get<RigidBody>();
        ownerPlayer = Object.Root.GetBelow<PlayerBip>(inactive: true);
        if (!SettingsManager.instance.newPunchSystem || !ownerPlayer.Exists()) return;
        if (damageDealer.Exists()) damageDealer.onDamageResult += OnHandDamageResult;
        ownerPlayer.OnPlayerDeath += DisableHandDamageDealer;
        ownerPlayer.OnPlayerRevive += EnableHandDamageDealer;
    }

    protected override void OnEnabled()
    {
        canHit = true;
        if (!entityGrabber.Exists()) return;
        entityGrabber.OnCloseHandAction += OnCloseHand;
        entityGrabber.OnOpenHandAction += OnOpenHand;
        entityGrabber.OnStartGrabAction += EnableClosedHandPunchCollider;
        entityGrabber.OnEndGrabAction += DisableClosedHandPunchCollider;
    }

    protected override void OnDisabled()
    {
        if (!entityGrabber.Exists()) return;
        entityGrabber.OnCloseHandAction -= OnCloseHand;
        entityGrabber.OnOpenHandAction -= OnOpenHand;
        entityGrabber.OnStartGrabAction -= EnableClosedHandPunchCollider;
        entityGrabber.OnEndGrabAction -= DisableClosedHandPunchCollider;
    }

    protected override void OnStart()
    {
        minHitSpeedPunch = minPunchSpeedPuppet;
        minHitSpeedSlap = minSlapSpeedPuppet;
        handColliders = [.. Object.GetAllBelow<Collider>(inactive: true)];
        closedHandCollider = Get<CapsuleCollider>();
        if (entityGrabber.Exists())
        {
            entityGrabber.onIgnoreCollision += SetObjectIgnoreCollisionWithHands;
            if (ownerPlayer is { isNetworked: false })
                _motionController = GameManager.instance.OrNull()?.characterController.OrNull()?.GetMotionController(entityGrabber);
        }
        IgnoreBodyCollisions();
    }

    protected override void OnStep() => UpdateHandVelocity(Time.Delta);

    /// <summary>What carries the arm about. A friend's play area isn't known here; his head does as well.</summary>
    private SceneObject? Carrier => ownerPlayer.OrNull() is { isNetworked: true, playerHeadController: { } head } ? head.Object : CameraRigs.trackingBase;

    private const float Fastest = 100; // units a second: a friend was put elsewhere, and we hear of his hands and his head one after the other

    /// <summary>Only what the arm does counts: walking, turning or being carried adds nothing.</summary>
    public void UpdateHandVelocity(float dt)
    {
        if (dt <= 0 || !handInput.Exists() || Carrier.OrNull() is not { } area) return;
        prevPos = currPos;
        currPos = Vector3.Transform(handInput.Position - area.Position, Quaternion.Conjugate(area.Rotation));
        var velocity = Vector3.Transform((currPos - prevPos) / dt, area.Rotation);
        if (ownerPlayer is { isNetworked: true } && velocity.Length() > Fastest) velocity = default;
        handVelocity = Vector3.Lerp(handVelocity, velocity, Math.Clamp(dt * Smoothing, 0, 1));
        SeeWhetherItMeetsAnybody();
    }

    private const float Swinging = 7.5f; // units a second: on its way back it is slower
    private const float Wielding = 4.5f; // what is long turns about it: the hand is slower when that lands, and slower still while it raises it

    private const float FollowsThrough = 0.8f; // seconds

    private bool swings, hasMet;
    private float swungUntil;

    /// <summary>It is on its way to somebody, with whatever it holds.</summary>
    public bool Swings => swings;

    /// <summary>What it holds strikes with the arm behind it.</summary>
    public bool Wields => swings || !isGentle && handVelocity.Length() > Wielding;

    /// <summary>It swings, or has just done so: what hangs on a chain in it comes later.</summary>
    public bool HasSwung => Time.Now < swungUntil;

    /// <summary>It hasn't yet met anybody, and somebody is meant.</summary>
    public bool IsAwaited => !hasMet && meant.Exists();

    /// <summary>A swing that ends without having hit anybody still tries the patience of those beside it.</summary>
    private void SeeWhetherItMeetsAnybody()
    {
        bool swung = swings;
        swings = entityGrabber.OrNull() is { IsHandClosed: true } && !isGentle && handVelocity.Length() > Swinging;
        if (swings) swungUntil = Time.Now + FollowsThrough;
        if (swings && !swung) hasMet = false;
        else if (swung && !swings && !hasMet && ownerPlayer.OrNull() is { isFallDown: false } boxer)
            Patience.Try(boxer, Object.Position,
                isArmed: entityGrabber.OrNull()?.GetCurrentGrabbableEntity() is { GrabType: GrabbableEntity.GrabbableType.Object });
    }

    public void OnCloseHand() => handIsClosed = true;
    public void OnOpenHand() => handIsClosed = false;

    public void SetObjectIgnoreCollisionWithHands(Collider col, bool shouldIgnore)
    {
        foreach (var own in handColliders)
            if (own.Exists()) Physics.Ignore(col, own, shouldIgnore);
    }

    /// <summary>True turns the hand's collider off, for as long as it grabs.</summary>
    public void SetClosedHandPunchColliderEnabled(bool value)
    {
        if (closedHandCollider.Exists()) closedHandCollider.Enabled = !value;
    }

    public void EnableClosedHandPunchCollider() => SetClosedHandPunchColliderEnabled(true);
    public void DisableClosedHandPunchCollider() => SetClosedHandPunchColliderEnabled(false);

    public void DisableHandDamageDealer() => damageDealer!.Enabled = false;
    public void EnableHandDamageDealer() => damageDealer!.Enabled = true;

    public void OnHandDamageResult(Damage.DamageResult result, Damage damage)
    {
        if (ownerPlayer.OrNull() is not { isNetworked: false }) return;
        bool landed = result == Damage.DamageResult.Success;
        SoundManager.instance.OrNull()?.PlaySound(landed ? SoundManager.SoundType.Body : SoundManager.SoundType.blockArm, damage.position);
        if (landed) _motionController.OrNull()?.Vibrate(_vibrationForce, _duration);
    }

    private void IgnoreBodyCollisions()
    {
        foreach (var own in handColliders)
            foreach (var other in Object.Root.GetAllBelow<Collider>())
                if (own != other) Physics.Ignore(own, other);
    }

    // The blow itself: what counts as one, how hard it is and what it does.

    /// <summary>Against somebody who fights, a contact counts as this much faster.</summary>
    private const float InCombat = 1.5f;

    private const float LeastHandSpeed = 1; // units a second
    private const float Shrugged = 0.3f;    // of the force: so weak is a blow felt that hardly hurts the player, as he strikes on

    /// <summary>Copied into the two limits below before the first frame.</summary>
    public float minPunchSpeedPuppet = 1.5f, minSlapSpeedPuppet = 6.5f;

    /// <summary>How fast a closed and an open hand must meet somebody (units a second).</summary>
    public float minHitSpeedPunch, minHitSpeedSlap;

    /// <summary>Real seconds from one hit to the next.</summary>
    public float hitDelayTime = 0.25f;

    /// <summary>Force for each unit a second of the hand, and the most that a blow can have (N·s, and life).</summary>
    public float baseAttackForcePuppet = 16, baseMaxForce = 50, baseMaxDamage = 20;

    /// <summary>What each level of strength adds to the factors of force and damage.</summary>
    public float strenghtLevelForceChange = 3, strenghtLevelDamageChange = 2;

    private float currentMaxForce, currentMaxDamage;
    private bool canHit = true;
    private Routine? hitDelayRoutineInstance;

    /// <summary>A blow landed on somebody, of the fist or of what it holds.</summary>
    public event Action<Contact, HitFeedback>? Landed;

    public float GetForceMultiplier() => strenghtLevelForceChange * Strength + 1;
    public float GetDamageMultiplier() => strenghtLevelDamageChange * Strength + 1;
    public float getBaseAttackForce() => baseAttackForcePuppet * GetForceMultiplier() - 4; // 12 for a usual arm, 60 for a strong one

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
        if (!canHit || isGentle) return;
        if (contact.Other.Object.IsPlayerTrunk) StrikeFriend(owner, contact);
        if (!contact.Other.Object.IsEnemyTrunk) return;
        if (contact.Other.Object.Get<CWRigidBody>() is not { } segment || segment.ownerBipedal.OrNull() is not { } victim) return;
        bool isInCombat = victim is IEnemy enemy && enemy.isInCombat();
        if (handVelocity.Length() <= LeastHandSpeed || !CanPunch(isInCombat ? InCombat : 1, contact.RelativeVelocity.Length())) return;
        Punch(victim, segment, contact);
    }

    /// <summary>Where four fight side by side their arms meet all the time: that hurts nobody.</summary>
    private void StrikeFriend(PlayerBip owner, Contact contact)
    {
        if (!swings || contact.Other.Object.Get<CWRigidBody>() is not { partType: BodyPartType.Head } head || head.ownerBipedal != meant) return;
        CallHitDelayRoutine();
        currentMaxForce = GetForceMultiplier() * baseMaxForce;
        var force = GetAttackForce();
        var feedback = new HitFeedback { feedbackARB = head, force = force, damage = Blow.Cost(force, Blow.ByFist) };
        owner.ResponseHitOthersFeedback(feedback, new ContactPointInfo { cp = contact.Point, collider2 = contact.Other });
        if (feedback.hasHit) Feel(contact, feedback);
    }

    private void Punch(Bipedal victim, CWRigidBody segment, Contact contact)
    {
        CallHitDelayRoutine();
        currentMaxForce = GetForceMultiplier() * baseMaxForce;
        currentMaxDamage = GetDamageMultiplier() * baseMaxDamage;
        var force = GetAttackForce();
        var feedback = new HitFeedback { feedbackARB = Blow.BehindArm(segment), force = force, damage = GetAttackDamage(force) };
        if (Strength > 0)
        {
            (feedback.rootExternalForceKp, feedback.rootExternalForceKd) = (50, 10);
            (feedback.rootExternalTorqueKp, feedback.rootExternalTorqueKd) = (10, 80);
        }
        if (DealDamageToEnemy(victim, feedback, segment, contact.Point).IsBorne) feedback.force *= Shrugged;
        Feel(contact, feedback);
    }

    /// <summary>A blow has landed, of the fist or of what it holds: the hand stops, trembles and throws sparks.</summary>
    public void Feel(Contact contact, HitFeedback feedback)
    {
        hasMet = true;
        Landed?.Invoke(contact, feedback);
        HitStop.After(feedback);
        var (force, longer) = feedback.Weight switch
        {
            BlowWeight.Light => (VibrationForce.Light, 1),
            BlowWeight.Full => (VibrationForce.Medium, 2),
            _ => (VibrationForce.Hard, 4),
        };
        _motionController.OrNull()?.Vibrate(force, _duration * longer);
    }

    private Blow DealDamageToEnemy(Bipedal victim, HitFeedback feedback, CWRigidBody segment, Vector3 at)
    {
        var blow = new Blow(feedback, at)
        {
            By = ownerPlayer, Met = segment, Scores = true, Stunts = victim.IsBelow(segment, at) ? [DiscoveryID.Nutz] : [],
        };
        blow.Land();
        return blow;
    }

    /// <summary>In real time, so that slow motion doesn't disarm anybody; on the level manager, so that it outlives a hidden hand.</summary>
    private void CallHitDelayRoutine()
    {
        hitDelayRoutineInstance?.Stop();
        canHit = false;
        hitDelayRoutineInstance = GameManager.instance.OrNull()?.Run(ZUPUtils.MethodAfter(() => canHit = true, Wait.RealSeconds(hitDelayTime)));
    }
}
