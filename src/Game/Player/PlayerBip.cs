namespace LastOrders;

/// <summary>
/// The physical body of a player. It never reads a device: its head and hands reach for tracked points, and its muscles follow
/// that pose, so that arms and trunk meet people and things. Each concern has its own file.
/// </summary>
public partial class PlayerBip : Bipedal
{
    /// <summary>A body that is caught somewhere this far from its eyes is fetched.</summary>
    private const float LeftBehind = 2;

    public PlayerControllerNetwork? playerHeadController, playerLeftHandController, playerRightHandController,
        playerLeftFootController, playerRightFootController;

    /// <summary>Poses the body from the tracked points.</summary>
    public TrackedBodyIK? controlIK;

    /// <summary>Corrects the arms after the muscles have moved them.</summary>
    public LimberArmAfterPhysics? iKAfterPhysics;

    public EntityGrabber? leftTEntityGrabber, rightEntityGrabber;
    public HeadPoint? headPoint;
    public SceneObject? mouth;

    /// <summary>Raised and lowered by what one drinks; a blow's force counts it three times.</summary>
    public int playerStrengthLevel;

    protected override void OnCreated()
    {
        base.OnCreated();
        characterType = CharacterType.player;
        iKAfterPhysics ??= Object.Root.GetBelow<LimberArmAfterPhysics>(inactive: true);
    }

    public override void startCharacter()
    {
        base.startCharacter();
        startStand(true);
        timesPickedUpAfterFall = 0;
        enableHurt = true;
        headIsShow = true;
        if (isNetworked) ShowHead(true);
        else
        {
            GameManager.instance.OrNull()?.characterController.OrNull()?.SetControllersVisible(false);
            if (CameraRigs.currentlyShowingThirdPersonCam) ShowHead(false);
            else HideHead(false);
        }
    }

    public void UpdateHeadTarget(SceneObject target) => controlIK!.Head = target;
    public void UpdateLeftHandTarget(SceneObject target) => controlIK!.LeftHand = target;
    public void UpdateRightHandTarget(SceneObject target) => controlIK!.RightHand = target;

    /// <summary>The legs aren't tracked: they step by themselves.</summary>
    public void StartPlayerTracking()
    {
        controlIK!.PositionWeight = 1;
        setLimberLegTrackingEnabled(false);
    }

    public void setLimberLegTrackingEnabled(bool en) => controlIK!.LegWeight = en ? 1 : 0;

    public Vector3 getPlayerHeadPosition() => controller?.head.OrNull()?.Object.Position ?? Object.Position;
    public HeadPoint? GetHeadPoint() => headPoint;
    public int getPlayerStrengthLevel() => playerStrengthLevel;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isFallDown) LetGoOfTracking();
    }

    protected override void OnLateFrame()
    {
        if (!characterIsReady || isNetworked) return;
        if (isFallDown) CheckRevive();
        else if (bodyIsShow && playerHeadController.Exists()
            && Vector3.Distance(getPlayerHeadPosition(), playerHeadController.Object.Position) > LeftBehind) marionette!.Rebuild();
    }

    /// <summary>The body falls freely instead of reaching for the hands.</summary>
    private void LetGoOfTracking()
    {
        if (!controlIK.Exists()) return;
        controlIK.PositionWeight = 0;
        controlIK.Enabled = false;
    }
}
