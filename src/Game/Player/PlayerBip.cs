namespace LastOrders;

/// <summary>
/// The physical body of a player. It never reads a device: its head and hands reach for tracked points, and its muscles follow
/// that pose, so that arms and trunk meet people and things. Each concern has its own file.
/// </summary>
public partial class PlayerBip : Bipedal
{
    /// <summary>Whoever plays at this computer; null until he has a body.</summary>
    public static PlayerBip? Local => GameManager.instance.OrNull()?.playerBip.OrNull();

    /// <summary>A body that is caught somewhere this far from its eyes is fetched.</summary>
    private const float LeftBehind = 2;

    public PlayerControllerNetwork? playerHeadController, playerLeftHandController, playerRightHandController,
        playerLeftFootController, playerRightFootController;

    /// <summary>Poses the body from the tracked points.</summary>
    public TrackedBodyIK? controlIK;

    /// <summary>Corrects the arms after the muscles have moved them.</summary>
    public LimberArmAfterPhysics? iKAfterPhysics;

    public EntityGrabber? leftTEntityGrabber, rightEntityGrabber;

    /// <summary>Tells the other players of him; none while he plays alone.</summary>
    public PlayerNetwork? network;
    public HeadPoint? headPoint;

    /// <summary>At his head: what his friends say comes from there, and how he himself sounds to them.</summary>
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

    // What is seen of the body, and how large it is.

    private static readonly string[] SeenFromOutside = ["face", "hair", "hands"];

    /// <summary>The body's picture.</summary>
    public SkinView? skin;

    /// <summary>The bones that grow with the height setting.</summary>
    public SceneObject[] hands = [], foreArms = [];

    public HeightAdjust? heightController;
    public bool headIsShow = true, bodyIsShow = true;

    /// <summary>Makes the hands that only he himself sees; from outside, and for others, the body's simple ones do.</summary>
    public Func<SkinView>? makeOwnHands;

    private SkinView? ownHands;

    /// <summary>The hands that are seen most: his own before his eyes, for others those of the body.</summary>
    public SkinView SeenHands => ownHands.OrNull() ?? skin!;

    /// <summary>True: somebody sees him from outside, if only for one picture.</summary>
    public event Action<bool>? HeadShown;

    /// <summary>Others see it, and the player himself from outside.</summary>
    public void ShowHead(bool isForce)
    {
        if (headIsShow && !isForce) return;
        headIsShow = true;
        HeadShown?.Invoke(true);
        foreach (string part in SeenFromOutside) skin.OrNull()?.Show(part);
        if (ownHands.Exists()) ownHands.IsShown = false;
    }

    /// <summary>Nobody sees his own face.</summary>
    public void HideHead(bool isForce)
    {
        if (!headIsShow && !isForce) return;
        headIsShow = false;
        HeadShown?.Invoke(false);
        foreach (string part in SeenFromOutside) skin.OrNull()?.Hide(part);
        ownHands ??= makeOwnHands?.Invoke();
        if (ownHands.Exists()) ownHands.IsShown = bodyIsShow;
    }

    /// <summary>Not before the height is known: the body would stand beside its eyes.</summary>
    public void showBody()
    {
        if (bodyIsShow || !GameGlobeData.cameraHeightReady) return;
        bodyIsShow = true;
        if (skin.Exists()) skin.IsShown = true;
        if (ownHands.Exists()) ownHands.IsShown = !headIsShow;
    }

    public void hideBody()
    {
        if (!bodyIsShow) return;
        bodyIsShow = false;
        if (skin.Exists()) skin.IsShown = false;
        if (ownHands.Exists()) ownHands.IsShown = false;
    }

    public void setPlayerScale(Vector3 sc)
    {
        Object.LocalScale = sc;
        if (animator is not null) animator.Object.LocalScale = animator.View.Object.LocalScale = sc;
        network.OrNull()?.SendPlayerHeightEvent(sc.X);
    }

    public void setArmLengthMultiplier(float v)
    {
        if (controlIK.Exists()) controlIK.LeftArmLength = controlIK.RightArmLength = v;
    }

    public void setLegLenghtMultiplier(float v)
    {
        if (controlIK.Exists()) controlIK.LegLength = v;
    }

    public void setHandScaleMultiplier(float v) => Grow(hands, v);
    public void setForeArmScaleMultiplier(float v) => Grow(foreArms, v);

    /// <summary>The hands have other proportions now, so what they hold must lie in them anew.</summary>
    public void OnHeightAdjustEnd() => Run(ZUPUtils.MethodAfter(() =>
    {
        if (isNetworked) return;
        leftTEntityGrabber.OrNull()?.UpdateGrabberPalmPosition();
        rightEntityGrabber.OrNull()?.UpdateGrabberPalmPosition();
    }, Wait.Seconds(1)));

    private static void Grow(SceneObject[] bones, float v)
    {
        foreach (var bone in bones) bone.LocalScale = new Vector3(v);
    }

    private float closeUntil;

    /// <summary>He strikes with his head: nobody can give way so fast.</summary>
    public bool IsComingClose => Time.Now < closeUntil;

    /// <summary>Everybody keeps out of his way; for a moment he gets nearer than they like.</summary>
    public void ComeClose(float seconds)
    {
        closeUntil = Time.Now + seconds;
        if (animator?.Object.Get<NavAgent>() is not { Enabled: true } room) return;
        room.Enabled = false;
        After(seconds, () => room.Enabled = true);
    }

    /// <summary>A friend says something just now.</summary>
    public bool isTalking;

    // What the hands show and hold.

    public HandGestureController? handGesture;

    /// <summary>What he wears.</summary>
    public PlayerCostumization? costumization;

    /// <summary>The fingertips that press buttons.</summary>
    public Collider? LeftTouchCollider, RightTouchCollider;

    public void SetHandGesture(PlayerHand playerHand, HandGestures gesture, bool inputOverridable) =>
        handGesture.OrNull()?.Apply(playerHand == PlayerHand.LeftHand ? GestureHand.Left : GestureHand.Right, gesture);

    public HandGestures GetHandGesture(PlayerHand playerHand) =>
        handGesture.OrNull() is not { } gestures ? HandGestures.None
        : playerHand == PlayerHand.LeftHand ? gestures.currentLeft : gestures.currentRight;

    public Collider? getTouchCollider(PlayerHand playerHand) =>
        (playerHand == PlayerHand.LeftHand ? LeftTouchCollider : RightTouchCollider).OrNull();

    public Shins? shins;

    /// <summary>Of the full walking speed, with what the hands hold and the legs push: a person on the floor is heavier than a table in the arms.</summary>
    public float Pace
    {
        get
        {
            const float Person = 0.6f, Halves = 40; // kg
            float pace = shins.OrNull()?.Pace ?? 1;
            return Math.Min(pace, Math.Min(Under(leftTEntityGrabber), Under(rightEntityGrabber)));

            static float Under(EntityGrabber? hand) => hand.OrNull()?.GetCurrentGrabbableEntity() is not { } held ? 1
                : held.GrabType == GrabbableEntity.GrabbableType.Body ? Person : Halves / (Halves + (held.rigidbody.OrNull()?.Mass ?? 0));
        }
    }

    /// <summary>In either hand.</summary>
    public bool HoldsSomething =>
        leftTEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null || rightEntityGrabber.OrNull()?.GetCurrentGrabbableEntity() is not null;

    public bool IsHoldingSomethingOnBothHands() => Grabbers.Count(static g => g.GetCurrentGrabbableEntity() is not null) == 2;
    public SceneObject? GetHoldingItem() =>
        Grabbers.Select(static g => g.GetGrabJoint()?.GetAttachedConnectedBody()?.Object).FirstOrDefault(static o => o is not null);

    /// <summary>Whichever hand holds this lets it go, if it wants to go.</summary>
    public void ReleaseObject(SceneObject? obj)
    {
        foreach (var grabber in Grabbers)
            if (obj.Exists() && grabber.GetCurrentGrabbableEntity()?.Object == obj) grabber.OpenHand(ForceDropObject.dontForce, true);
    }

    /// <summary>What the hands hold passes through each other for a second, so that the second thing doesn't knock the first one away.</summary>
    public IEnumerator<Wait> IgnoreHoldingObjectsCollision()
    {
        var held = Grabbers.Select(static g => g.GetCurrentGrabbableEntity()).ToArray();
        if (held is not [{ } left, { } right]) yield break;
        var (a, b) = (left.Object.GetAllBelow<Collider>(), right.Object.GetAllBelow<Collider>());
        if (Draws(left, right) || Draws(right, left))
        {
            // A bow's string feels its arrow at once. The rest passes for good: in a second it may be drawn, and would be caught.
            foreach (var one in a)
                foreach (var other in b) Physics.Ignore(one, other, !one.IsTrigger && !other.IsTrigger);
            yield break;
        }
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a, b, true);
        yield return Wait.Seconds(1);
        ZUPUtils.IgnoreCollisionBetweenColliderArray(a.Where(Existence.Exists), b.Where(Existence.Exists), false);

        static bool Draws(GrabbableEntity bow, GrabbableEntity thing) => bow.Object.GetBelow<IDrawn>()?.Takes(thing) == true;
    }

    /// <summary>The left one first.</summary>
    public IEnumerable<EntityGrabber> Grabbers
    {
        get
        {
            if (leftTEntityGrabber.Exists()) yield return leftTEntityGrabber;
            if (rightEntityGrabber.Exists()) yield return rightEntityGrabber;
        }
    }

    private void OpenHands(ForceDropObject force)
    {
        foreach (var grabber in Grabbers)
            if (grabber.GetCurrentGrabbableEntity() is not null) grabber.OpenHand(force, true);
    }

    /// <summary>What he has in his hands and on his head stays, or nobody could ever take it again; and whoever he drags is free.</summary>
    public void LeaveEverything()
    {
        OpenHands(ForceDropObject.force);
        foreach (var thing in BaseWearable.Of(this).ToArray()) thing.ResetProp();
    }

    // Arms that catch blows.

    private const string Guarding = "playerTrunk_Hand", Resting = "playerTrunk_Arm";

    /// <summary>A blow was caught on this arm.</summary>
    public event Action<PlayerHand>? Blocked;

    public void Block(CWRigidBody arm) => Blocked?.Invoke(arm.bodyName.StartsWith('l') ? PlayerHand.LeftHand : PlayerHand.RightHand);

    /// <summary>Tracked arms always catch blows. Where keys move them, only raised ones do: resting hands would save him by pure chance.</summary>
    public void RaiseGuard(PlayerHand hand, bool up)
    {
        string side = hand == PlayerHand.LeftHand ? "l" : "r";
        foreach (string part in (ReadOnlySpan<string>)["Hand", "LowerArm"])
            if (getBodyByName(side + part) is { } arm) arm.Object.Tag = up ? Guarding : Resting;
    }

    public override bool isGuarding => RaisedHand is not null;

    /// <summary>One that would catch a blow now.</summary>
    public CWRigidBody? RaisedHand =>
        getBodyByName("rHand") is { Object.Tag: Guarding } right ? right : getBodyByName("lHand") is { Object.Tag: Guarding } left ? left : null;

    // What is poured over the face is drunk.

    private const int Remembered = 3;

    /// <summary>The latest first. From one bottle one drinks once, until three others have been poured.</summary>
    public readonly List<SceneObject> recentDrinks = [];

    private const float Swallows = 0.5f; // seconds after the first drop

    private PlayerDrinkManager? drinkManager;

    public PlayerDrinkManager MagicManager => drinkManager ??= Object.GetOrAdd<PlayerDrinkManager>();

    public bool isHaveThisDrinkObject(SceneObject obj) => recentDrinks.Contains(obj);
    public void MakeDrunk(SceneObject? drinks, bool isSelf) => MagicManager.ConsumeDrink(drinks, isSelf);

    public override void ResponsParticleCollision(CWRigidBody crb, SceneObject obj)
    {
        if (obj.IsExtinguisher || obj.IsVomit || isNetworked) return;
        if (crb != controller?.head && crb != controller?.torso) return;
        if (isHaveThisDrinkObject(obj) || obj.Tag != "alcoholParticles") return;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Pouring, crb.Object, "Pouring");
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Gulp, crb.Object.Position, 1, Swallows);
        recentDrinks.Insert(0, obj);
        if (recentDrinks.Count > Remembered) recentDrinks.RemoveAt(Remembered);
        MagicManager.ConsumeDrink(obj, true);
        GameManager.instance.OrNull()?.playerMakeDrunkEvent(this);
    }
}
