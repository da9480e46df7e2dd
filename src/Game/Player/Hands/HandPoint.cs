namespace LastOrders;

/// <summary>
/// A physical hand: measures how fast it moves, and turns running into people into punches and slaps. Where the settings give
/// that job to the hand's damage dealer, it only lets the result be felt.
/// </summary>
public sealed partial class HandPoint : Component
{
    public DamageDealer? damageDealer;
    public EntityGrabber? entityGrabber;
    public bool handIsClosed;

    /// <summary>Metres a second within the play area, smoothed.</summary>
    public Vector3 handVelocity;

    /// <summary>The tracked controller of this hand.</summary>
    public SceneObject? handInput;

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
            var body = GameManager.instance.OrNull()?.playerBip.OrNull();
            handInput = (entityGrabber.IsLeft ? body?.playerLeftHandController : body?.playerRightHandController).OrNull()?.Object;
            entityGrabber.onIgnoreCollision += SetObjectIgnoreCollisionWithHands;
            _motionController = GameManager.instance.OrNull()?.characterController.OrNull()?.GetMotionController(entityGrabber);
        }
        IgnoreBodyCollisions();
    }

    protected override void OnStep() => UpdateHandVelocity(Time.Delta);

    /// <summary>Only what the arm does counts: walking, turning or being carried adds nothing.</summary>
    public void UpdateHandVelocity(float dt)
    {
        if (dt <= 0 || !handInput.Exists() || !CameraRigs.trackingBase.Exists()) return;
        var area = CameraRigs.trackingBase;
        prevPos = currPos;
        currPos = Vector3.Transform(handInput.Position - area.Position, Quaternion.Conjugate(area.Rotation));
        var velocity = Vector3.Transform((currPos - prevPos) / dt, area.Rotation);
        handVelocity = Vector3.Lerp(handVelocity, velocity, Math.Clamp(dt * Smoothing, 0, 1));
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
}
