namespace LastOrders;

/// <summary>
/// The physical body of a player. It never reads a device: its head and hands reach for tracked points, and its muscles follow
/// that pose, so that arms and trunk meet people and things. Each concern has its own file.
/// </summary>
public partial class PlayerBip : Bipedal
{
    /// <summary>Whoever plays at this computer; null until he has a body.</summary>
    public static PlayerBip? Local => GameManager.instance.OrNull()?.playerBip.OrNull();

    /// <summary>Whose limb that is, who had the thing last, or who has sent that patron flying.</summary>
    public static PlayerBip? WhoMoved(SceneObject cause) => cause.GetAbove<GrabbableEntity>()?.GetLastEntityGrabber().OrNull()?.playerBip
        ?? cause.Root.GetBelow<PlayerBip>() ?? cause.Root.GetBelow<EnemyBip>()?.punchPlayer;

    /// <summary>A body that is caught somewhere this far from its eyes is fetched.</summary>
    private const float LeftBehind = 2;

    public PlayerControllerNetwork? playerHeadController, playerLeftHandController, playerRightHandController,
        playerLeftFootController, playerRightFootController;

    /// <summary>Poses the body from the tracked points.</summary>
    public TrackedBodyIK? controlIK;

    /// <summary>Corrects the arms after the muscles have moved them.</summary>
    public LimberArmAfterPhysics? iKAfterPhysics;

    public EntityGrabber? leftTEntityGrabber, rightEntityGrabber;

    /// <summary>Tells the other players of this one; none while he plays alone.</summary>
    public PlayerNetwork? network;
    public HeadPoint? headPoint;

    /// <summary>At the player's head: what he says comes from there.</summary>
    public AudioSource? Voice;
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

    protected override void OnFrame()
    {
        base.OnFrame();
        if (isFallDown) LetGoOfTracking();
    }

    protected override void OnLateFrame()
    {
        if (!characterIsReady) return;
        if (isFallDown)
        {
            if (!isNetworked) CheckRevive(); // a copy is told
        }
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

    // What is poured over the face is drunk.

    private const int Remembered = 3;

    /// <summary>The latest first. From one bottle one drinks once, until three others have been poured.</summary>
    public readonly List<SceneObject> recentDrinks = [];

    private const float Swallows = 0.5f, SwallowsAgain = 1.2f; // seconds after the first drop, and from one mouthful to the next
    private float swallowsNext;

    private PlayerDrinkManager? drinkManager;

    public PlayerDrinkManager MagicManager => drinkManager ??= Object.GetOrAdd<PlayerDrinkManager>();

    public bool isHaveThisDrinkObject(SceneObject obj) => recentDrinks.Contains(obj);
    public void MakeDrunk(SceneObject? drinks, bool isSelf) => MagicManager.ConsumeDrink(drinks, isSelf);

    public override void ResponsParticleCollision(CWRigidBody crb, SceneObject obj)
    {
        if (obj.IsExtinguisher || obj.IsVomit || isNetworked) return;
        if (crb != controller?.head && crb != controller?.torso) return;
        if (obj.Tag != "alcoholParticles") return;
        Swallow(crb);
        if (isHaveThisDrinkObject(obj)) return;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Pouring, crb.Object, "Pouring");
        recentDrinks.Insert(0, obj);
        if (recentDrinks.Count > Remembered) recentDrinks.RemoveAt(Remembered);
        MagicManager.ConsumeDrink(obj, true);
        BodyDeeds.playerMakeDrunkEvent(this);
    }

    /// <summary>For as long as the player drinks, and also from a bottle that no longer counts.</summary>
    private void Swallow(CWRigidBody crb)
    {
        if (Time.Now < swallowsNext) return;
        swallowsNext = Time.Now + SwallowsAgain;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Gulp, crb.Object.Position, 1, Swallows);
        MagicManager.Feel();
    }
}
