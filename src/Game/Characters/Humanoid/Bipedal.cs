namespace LastOrders;

public enum PositionOnGround { snapTo, Ignore }

/// <summary>
/// A physical humanoid: the player's body and every patron. Mostly its bodies follow the animated clip; hit, dragged or fallen it
/// is nothing but a body that fights for its balance. Everything turns on one number, the pin weight of its marionette.
/// </summary>
[Order(10)]
public partial class Bipedal : Component
{
    public enum CharacterType { enemy, player, boss }

    protected const float defaultBlendTime = 0.2f, startHurtBlendTime = 0; // seconds

    // What it is made of
    public Character? character;
    public IKVMCController? controller;
    public BehaviourController? behaviour;
    public SceneObject? rootTansform;
    public BodyIK? bipedIK;
    public LookAtIK? lookik;
    public EmotionSystem? emotionSystem;
    public NavAgent? agent;
    public Animator? animator;
    public Marionette? marionette;
    public ActionEditor? actionEditor;
    public DragBodies? dragBody;

    /// <summary>His own muscles, if he isn't like the others.</summary>
    public BipedalActionsObject? ownActions;

    /// <summary>What he lies on, beside his segments: see <see cref="Girth"/>.</summary>
    internal Collider[] girth = [];

    /// <summary>Near to him; set by content.</summary>
    public SceneObject? nearCollider;

    /// <summary>Stands for him while his muscles are off.</summary>
    public SceneObject? disabledCharacterColliderObject;

    public CharacterType characterType;

    /// <summary>In the pelvis' space, and the world direction in which he was put down.</summary>
    public Vector3 leftAxis = -Vector3.UnitX, upAxis = Vector3.UnitY, frontAxis = Vector3.UnitZ, initalFront;

    /// <summary>Where things are worn.</summary>
    public SceneObject? hatPoint, glassPoint, maskPoint, nosePoint, mouthPoint, leftFootPoint, rightFootPoint;

    /// <summary>The one with which he came, if he did.</summary>
    public OwnHat? hat { get; private set; }

    /// <summary>What comes to it is offered: see <see cref="ValidateMouthPoint"/>.</summary>
    public SphereCollider? mouthCollider;

    public Action? OnDragStart, OnDragEnd;

    /// <summary>Mirrors somebody who is simulated elsewhere.</summary>
    public bool isNetworked;

    private static readonly List<Bipedal> known = [];

    static Bipedal() => World.OnFresh(known.Clear);

    /// <summary>All in the world, parked or not.</summary>
    public static Listed<Bipedal> Known => new(known);

    public Touching touching { get; }

    public Bipedal() => touching = new Touching(this);

    /// <summary>Brings hands or feet to a thing, for whoever doesn't care how they lie there: see <see cref="Touching.Lay"/>.</summary>
    /// <param name="place">In the thing's space; in the world without one.</param>
    public void setHandTouchState(HandTouchState state, SceneObject? thing, Vector3 place, HandTouchMode mode) => touching.Ask(state, thing, place, mode);

    /// <summary>Kept for whoever wants to watch a body from outside: nobody does yet.</summary>
    public HandTouchState getHandTouchState() => touching.State;

    /// <summary>Players have none: their limbs follow their own.</summary>
    private MuscleCurves? curves;

    /// <summary>He has been put together: before, nothing can be done to him.</summary>
    public bool characterIsReady { get; private set; }

    // What he is doing. A dodge uses the muscles of a blow: isAttacking is true meanwhile, too.
    public bool isAttacking, isDefense, isHurting, isFallDown;
    public bool isMoveing { get; protected set; }
    public bool isJumping { get; private set; }
    public bool isDragging { get; protected set; }
    public bool isWalkToAim { get; private set; }

    /// <summary>He had been beaten already when something changed his life.</summary>
    public bool isRunningAway { get; protected set; }

    // How he stands, as each frame finds him
    public bool isStanding { get; private set; }
    public bool isStableStanding { get; private set; }
    public bool isInAir { get; protected set; }
    public bool isInWater;

    /// <summary>He is a body that falls and balances, and doesn't follow his clip.</summary>
    public bool actingThroughPhysics;

    // What others make of him: a balloon, a cuff, a current, a place
    public bool forceRagdoll, isKeepFalldown, isKeepHurting, canFallDown = true, keepAboveFloor = true, snapToGround = true, enableAutoEndHurt = true;

    /// <summary>His blow is on its way, and no dodge.</summary>
    public bool IsStriking => isAttacking && !isDefense;

    /// <summary>Up there his balance finds no floor: a blow makes him reel, but until he falls he keeps his hold.</summary>
    public bool isPropped;

    /// <summary>He neither reels nor lies there: what his limbs do is his own will, be it on all fours.</summary>
    public bool IsInControl => !isHurting && !isFallDown;

    /// <summary>And his body follows his movement: he doesn't stagger, hang or fly.</summary>
    public bool IsSteady => IsInControl && !actingThroughPhysics;

    /// <summary>The state that the animator was last asked for, and that of his guard; empty means "IdleDefense".</summary>
    public string currentAnimation = "", defenseIdle = "";

    public DefenseWalkDirection currWalkDirection;

    private bool _useCwRigidbodiesVelocityLimit = true;
    private float _cwRigidbodiesVelocityLimit = 20;

    public int getCurrentStateID() => controller?.currentStateID ?? -1;
    public void SetUseCwRigidbodiesVelocityLimit(bool use) => _useCwRigidbodiesVelocityLimit = use;
    public bool GetUseCwRigidbodiesVelocityLimit() => _useCwRigidbodiesVelocityLimit;
    public void SetCwRigidbodiesVelocityLimit(float limit) => _cwRigidbodiesVelocityLimit = limit;
    public float GetCwRigidbodiesVelocityLimit() => _cwRigidbodiesVelocityLimit;

    /// <summary>His arms are up, and catch fists that would otherwise go on to the body behind them.</summary>
    public virtual bool isGuarding => false;

    public virtual IKVMCController? getController() => controller;
    public virtual bool ForceFullRagdoll() => forceRagdoll;

    /// <summary>Told when another of his limbs hits somebody.</summary>
    public virtual void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp) { }

    /// <summary>Told when a segment runs into anything that isn't his.</summary>
    public virtual void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp) { }

    public virtual void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles) { }
    public virtual void setIsDragging(bool drag) { }

    // Putting the body together, and finding its parts.

    protected override void OnCreated()
    {
        known.Add(this);
        cwRigidBodies = [.. Object.Root.GetAllBelow<CWRigidBody>(inactive: true)];
        setLife(maxLife, false);
        actionEditor ??= Get<ActionEditor>();
        dragBody ??= Get<DragBodies>();
        SimGlobals.upAxis = Vector3.UnitY;
        if (agent.Exists()) agent.Enabled = false;
        SetOriginalPosition(Object.Root.Position, PositionOnGround.snapTo);
        OriginalRotation = Object.Root.Rotation;
    }

    protected override void OnDestroyed() => known.Remove(this);

    /// <summary>The end of the limb with which he strikes, while it is on its way.</summary>
    public virtual CWRigidBody? Striking => null;

    /// <summary>How far his blow has come: 0 as he begins it, 1 when it arrives; 0 also while none is coming.</summary>
    public virtual float BlowComing => 0;

    /// <summary>He has made up his mind to strike, and shows or says so.</summary>
    public virtual bool MeansToStrike => false;

    /// <summary>What a player may mean who aims a blow at him: parts, and how large they are about their middle.</summary>
    public virtual (CWRigidBody Part, float Radius)[] AimPoints => controller is not { } parts ? []
        : aimPoints ??= [(parts.head, HeadRadius), (parts.torso, 0.42f), (parts.belly, 0.42f), (getBodyByName("lLowerLeg")!, 0.3f),
        (getBodyByName("rLowerLeg")!, 0.3f)];

    public const float HeadRadius = 0.36f;

    private (CWRigidBody, float)[]? aimPoints; // asked for in every frame

    /// <summary>Builds figure, controller and planner over the segments, once the states of his kind have been read.</summary>
    public virtual void initCharacter(SimBodyData statesData)
    {
        var figure = character = new Character { ownerObject = Object, name = "Bipedal" };
        foreach (string name in SimBodyData.bipBodies)
        {
            var segment = getBodyByName(name) ?? throw new InvalidOperationException($"{this} has no segment '{name}'.");
            if (name == "pelvis") figure.setRootCRB(segment, name);
            else figure.addArticulatedRigidBody(segment, name);
            segment.onCollisionEnterHandler += ResponseHitLimbsFeedback;
            segment.onParticleCollisionHandler += ResponsParticleCollision;
        }
        figure.setRootCJT(getJointByName("root", out var muscle)!, muscle!, "root");
        foreach (string name in SimBodyData.bipJoints) figure.addJoint(getJointByName(name, out muscle)!, muscle!, name);
        figure.computeMass();
        figure.setLocalAxis(leftAxis, upAxis, frontAxis, initalFront);
        if (disabledCharacterColliderObject.OrNull()?.Get<Collider>() is { } placeholder)
            foreach (var segment in figure.arbs) IgnoreBetween(segment, placeholder, true);

        if (bipedIK.Exists()) bipedIK.Enabled = true;
        controller = new IKVMCController(figure) { statesData = ownActions?.LoadActionData() ?? statesData, bipedIK = bipedIK, lookIK = lookik };
        if (animator!.Get<JointTurns>() is { } turns) curves = new MuscleCurves(controller, turns);
        actionEditor?.setController(controller);
        controller.onStartNewState += ResponseStartNewStateEvent;
        controller.onCurrentStateEnded += ResponseStateEndedEvent;
        behaviour = controller.behaviour = new BehaviourController(figure, controller);
        behaviour.initializeDefaultParameters();
        behaviour.conTransitionPlan();
        startCharacter();
        characterIsReady = true;
    }

    public virtual void startCharacter() { }

    public CWRigidBody? getBodyByName(string name) => FindMuscle(name)?.Body.Get<CWRigidBody>();

    public CWJoint? getJointByName(string name, out Muscle? muscle)
    {
        int joint = SimBodyData.getJointIndex(name);
        muscle = name == "root" ? FindMuscle("pelvis") : joint >= 0 ? FindMuscle(SimBodyData.bipBodies[joint + 1]) : null;
        return muscle?.Body.Get<CWJoint>();
    }

    private Muscle? FindMuscle(string name)
    {
        if (marionette is null) return null;
        foreach (var muscle in marionette.Muscles)
            if (muscle.Name == name) return muscle;
        return null;
    }

    /// <summary>Spread evenly over all segments.</summary>
    public void setTotalMass(float total)
    {
        foreach (var segment in character!.arbs) segment.body!.Mass = total / character.arbs.Count;
    }

    public void restoreMass()
    {
        foreach (var segment in character!.arbs) segment.body!.Mass = segment.mass;
    }

    /// <summary>Freezes him where he is, whatever happens to him meanwhile.</summary>
    public void setKinematic(bool isKinematic)
    {
        if (character is null) return; // still being put together
        foreach (var segment in character.arbs) segment.body!.StaysKinematic = isKinematic;
    }

    public virtual void resetBodyVelocity()
    {
        if (character is null) return;
        foreach (var segment in character.arbs) segment.body!.Velocity = segment.body.AngularVelocity = default;
    }

    // Where he is, where he began, and how he is put elsewhere.

    private const float HeldAfterTeleport = 0.2f; // seconds
    private const float LongestFall = 100;
    private const float StuckDistance = 2, OutOfSyncDistance = 2.5f, OutOfSyncHeight = 3;

    public PositionOnGround groundPositioning;
    public Vector3 OriginalPosition;
    public Quaternion OriginalRotation = Quaternion.Identity;

    private RayHit floorRaycast;

    /// <summary>Feels the floor for his feet while he follows his clip. Players have none.</summary>
    internal FloorIK? floor;

    /// <summary>Height of the floor below him. A bench or a table over which he only leans, with his feet beside it, is none.</summary>
    public virtual float GetFloorHeight()
    {
        if (!SettingsManager.instance.UseRaycastToFloorOnEnemies) return OriginalPosition.Y;
        var hips = rootTansform.OrNull()?.Position ?? Object.Position;
        if (!actingThroughPhysics && !isFallDown && animator.Exists()) hips = animator.Object.Position with { Y = hips.Y }; // they come after him
        if (floor?.LevelAt(hips) is { } level) return level;
        if (!FindFloor(hips)) return 0;
        if (isFallDown || controller is null || floorRaycast.Point.Y < HighestStep) return floorRaycast.Point.Y;
        return FindFloor(hips with { Y = HighestStep }) ? floorRaycast.Point.Y : 0;
    }

    private bool FindFloor(Vector3 from) => Physics.Ray(from, -SimGlobals.upAxis, LongestFall, out floorRaycast, Layers.Mask(Layers.Scene));

    /// <summary>Height up to which he could put a foot on something from where he stands.</summary>
    private float HighestStep => MathF.Min(controller!.lFoot.getWorldBottomPosition().Y, controller.rFoot.getWorldBottomPosition().Y) + 1.2f;

    /// <summary>Units that his hips are above where they are when he stands with straight legs; negative when he bends them.</summary>
    public float Raised => controller is null ? 0 : controller.root.Object.Position.Y - GetFloorHeight() - controller.legLength;

    private void SetOriginalPosition(Vector3 position, PositionOnGround ground)
    {
        groundPositioning = ground;
        OriginalPosition = ground == PositionOnGround.snapTo ? position with { Y = GetFloorHeight() } : position;
    }

    public void SetOriginalTransform(Vector3 position, Quaternion rotation, PositionOnGround ground)
    {
        SetOriginalPosition(position, ground);
        OriginalRotation = rotation;
    }

    public void ResetRotation() => animator!.Object.Rotation = OriginalRotation;

    /// <summary>The animator goes where the hips are, on the floor.</summary>
    public void syncAnimator()
    {
        if (!snapToGround || controller is null) return;
        animator!.Object.Position = controller.root.Object.Position with { Y = GetFloorHeight() };
    }

    /// <summary>Of the hips.</summary>
    public Vector3 GetRootPosition() => character?.rootCRB?.Object.Position ?? Object.Root.Position;

    /// <summary>Puts him elsewhere, upright and at rest.</summary>
    public void setRootPosition(Vector3 position, Quaternion rotation)
    {
        Object.Root.SetPose(position, rotation);
        if (animator.Exists())
        {
            (animator.Object.LocalPosition, animator.Object.LocalRotation) = (default, Quaternion.Identity);
            if (agent is { IsRunning: true }) agent.Warp(animator.Object.Position);
        }
        if (character is null) return;
        foreach (var segment in character.arbs)
        {
            segment.body!.Velocity = segment.body.AngularVelocity = default;
            segment.body.IsKinematic = true;
            (segment.Object.LocalPosition, segment.Object.LocalRotation) = (segment.initialLocalPos, segment.initialLocalRot);
        }
        marionette!.Rebuild();
        After(HeldAfterTeleport, LetBodiesGo);
        if (!characterIsReady) return;
        setRBStateFromEngine();
        controller!.updateDAndV();
        controller.desiredHeading = character.getHeading();
    }

    private void LetBodiesGo()
    {
        foreach (var segment in character!.arbs) segment.body!.IsKinematic = marionette is not { Mode: MarionetteMode.Active };
    }

    // The walking picture and the physical body belong together; caught on furniture, they part.

    private Vector3 FromAgentToHips => marionette!.Muscles[0].Body.Object.Position - (agent.OrNull()?.Object ?? animator!.Object).Position;

    public float HorizontalPuppetToColliderDistance() => (FromAgentToHips with { Y = 0 }).Length();
    private float VerticalPuppetToColliderDistance() => MathF.Abs(FromAgentToHips.Y);
    public bool isCharacterUnderground() => character?.rootCRB is { } hips && hips.Object.Position.Y < 0;
    public bool IsPuppetStuck() => character?.rootCRB is not null && HorizontalPuppetToColliderDistance() > StuckDistance;

    public bool IsMarionetteOutOfSync() => character?.rootCRB is not null && (isCharacterUnderground()
        || HorizontalPuppetToColliderDistance() > OutOfSyncDistance || VerticalPuppetToColliderDistance() > OutOfSyncHeight);
}
