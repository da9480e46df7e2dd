namespace LastOrders;

/// <summary>
/// Joins the tracked head and hands to the player's body. After a spawn or a teleport the body stays hidden for a moment,
/// until it stands in its new place.
/// </summary>
[Order(50)]
public sealed class VRCharacterController : Component
{
    private const float SolverOff = 0.1f, BodyHidden = 0.5f; // seconds

    /// <summary>The tracked head and hands. Each hand carries a motion controller.</summary>
    public SceneObject? headSet, handController1, handController2;

    /// <summary>The points that follow them, made with each body.</summary>
    public PlayerControllerNetwork? headPoint, handLeftPoint, handRightPoint, footLeftPoint, footRightPoint;

    public BaseMotionController? leftMotionController, rightMotionController;
    public PlayerBip? player;
    public TrackedBodyIK? characterIK;
    public float limberTimer;

    private Routine? showing;

    protected override void OnCreated()
    {
        SetupControllers();
        Scenes.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroyed() => Scenes.SceneLoaded -= OnSceneLoaded;

    private void OnSceneLoaded(Scene scene) => SetupControllers();

    public void SetupControllers()
    {
        leftMotionController = handController1.OrNull()?.Get<BaseMotionController>();
        rightMotionController = handController2.OrNull()?.Get<BaseMotionController>();
    }

    /// <summary>The level ends; the next one finds them again.</summary>
    public void ForgetControllers()
    {
        leftMotionController = rightMotionController = null;
        player = null;
    }

    public void PossessCharacter(PlayerBip playerBip)
    {
        player = playerBip;
        characterIK = playerBip.controlIK;
        SetupPlayerCharacter();
    }

    public void SetupPlayerCharacter()
    {
        if (player.OrNull() is not { } body) return;
        Connect(leftMotionController, body.leftTEntityGrabber, handLeftPoint);
        Connect(rightMotionController, body.rightEntityGrabber, handRightPoint);
        if (headPoint.Exists()) headPoint.controller = headSet;
        UpdateFloatingHandsTracking();
        body.StartPlayerTracking();
    }

    /// <summary>The body looks and reaches for the tracked points.</summary>
    public void UpdateFloatingHandsTracking()
    {
        if (player.OrNull() is not { } body) return;
        if (handLeftPoint.Exists()) body.UpdateLeftHandTarget(handLeftPoint.Object);
        if (handRightPoint.Exists()) body.UpdateRightHandTarget(handRightPoint.Object);
        if (headPoint.Exists()) body.UpdateHeadTarget(headPoint.Object);
    }

    private static void Connect(BaseMotionController? motion, EntityGrabber? grabber, PlayerControllerNetwork? point)
    {
        if (!motion.Exists() || !grabber.Exists() || !point.Exists()) return;
        point.controller = motion.Object;
        motion.InitController(grabber);
        if (GameManager.instance.OrNull() is not { } level) return;
        level.Pause.onGamePaused -= motion.OnGamePaused;
        level.Pause.onGamePaused += motion.OnGamePaused;
    }

    public BaseMotionController? GetMotionController(EntityGrabber entityGrabber) => entityGrabber.playerHand switch
    {
        PlayerHand.RightHand => rightMotionController.OrNull(),
        PlayerHand.LeftHand => leftMotionController.OrNull(),
        _ => null,
    };

    public void SetControllersVisible(bool isVisible)
    {
        leftMotionController.OrNull()?.SetVisible(isVisible);
        rightMotionController.OrNull()?.SetVisible(isVisible);
    }

    /// <summary>The body has been put somewhere: it vanishes until its legs have found the floor.</summary>
    public void ResetLimberTimer()
    {
        showing?.Stop();
        showing = null;
        if (characterIK.Exists()) characterIK.Enabled = false;
        limberTimer = 0;
        player.OrNull()?.hideBody();
    }

    /// <summary>The body turns with the play area; after a jump it starts afresh.</summary>
    public void TurnBody(float degrees)
    {
        if (!characterIK.Exists()) return;
        characterIK.Object.Rotation = Yaw.Turn(float.DegreesToRadians(degrees)) * characterIK.Object.Rotation;
        if (MathF.Abs(degrees) > 5) characterIK.Reset();
    }

    protected override void OnLateFrame()
    {
        if (!GameGlobeData.isGameManagerReady || player.OrNull() is not { isFallDown: false } body) return;
        limberTimer += Time.Delta;
        if (limberTimer > SolverOff && characterIK.OrNull() is { Enabled: false }) showing ??= Run(EnableLimber(body));
        if (leftMotionController.Exists()) UpdateHandGesture(body, PlayerHand.LeftHand, leftMotionController.Object.Right);
        if (rightMotionController.Exists()) UpdateHandGesture(body, PlayerHand.RightHand, -rightMotionController.Object.Right);
    }

    private IEnumerator<Wait> EnableLimber(PlayerBip body)
    {
        yield return Wait.Seconds(BodyHidden);
        showing = null;
        if (!body.Exists() || !characterIK.Exists()) yield break;
        characterIK.Enabled = true;
        characterIK.Reset();
        body.marionette.OrNull()?.Rebuild();
        body.showBody();
        body.HideHead(true);
    }

    // A fist turned on its back says what everybody understands.

    private const float Upright = 0.8660254f; // 30 degrees
    private const float Meant = 0.3f;         // seconds: a blow or a head-butt turns the fists in passing, too

    private readonly float[] turnedFor = new float[2];

    /// <param name="backOfHand">Where the back of the hand points.</param>
    private void UpdateHandGesture(PlayerBip body, PlayerHand hand, Vector3 backOfHand)
    {
        var grabber = hand == PlayerHand.LeftHand ? body.leftTEntityGrabber : body.rightEntityGrabber;
        var shown = body.GetHandGesture(hand);
        ref float seconds = ref turnedFor[hand == PlayerHand.LeftHand ? 0 : 1];
        bool isSaid = seconds >= Meant && shown == HandGestures.Finger;
        bool isTurned = backOfHand.Y > Upright && characterIK.OrNull() is { Enabled: true } && grabber.OrNull()?.IsAttached() == false;
        if (isSaid && !isTurned) body.SetHandGesture(hand, HandGestures.Fist, false);
        seconds = isTurned && (isSaid || shown == HandGestures.Fist) ? seconds + Time.Delta : 0;
        if (seconds < Meant || isSaid) return;
        body.SetHandGesture(hand, HandGestures.Finger, false);
        DiscoveryManager.DiscoveryFound(DiscoveryID.Salutz, whose: body);
    }
}
