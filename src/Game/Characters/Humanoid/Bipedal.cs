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

    protected const float defaultBlendTime = 0.2f, startHurtBlendTime = 0, forceResetBlendtime = 1; // seconds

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

    /// <summary>Near to him; set by content.</summary>
    public SceneObject? nearCollider;

    /// <summary>Stands for him while his muscles are off.</summary>
    public SceneObject? disabledCharacterColliderObject;

    public CharacterType characterType;

    /// <summary>In the pelvis' space, and the world direction in which he was put down.</summary>
    public Vector3 leftAxis = -Vector3.UnitX, upAxis = Vector3.UnitY, frontAxis = Vector3.UnitZ, initalFront;

    /// <summary>Where things are worn.</summary>
    public SceneObject? hatPoint, hat, glassPoint, maskPoint, nosePoint, mouthPoint, leftFootPoint, rightFootPoint;

    public SphereCollider? mouthCollider;
    public Action? OnDragStart, OnDragEnd;

    /// <summary>Mirrors somebody who is simulated elsewhere.</summary>
    public bool isNetworked;

    // What he is doing
    public bool characterIsReady, actingThroughPhysics, forceRagdoll, isAttacking, isDefense, isHurting, isMoveing, isJumping, isInWater, isVigilance;
    public bool isStanding, isStableStanding, isInAir, isDragging, isFallDown, isWalkToAim, isRunningAway;
    public bool canFallDown = true, isKeepFalldown, isKeepHurting, snapToGround = true, keepAboveFloor = true, enableAutoEndHurt = true;

    /// <summary>The state that the animator was last asked for, and that of his guard; empty means "IdleDefense".</summary>
    public string currentAnimation = "", defenseIdle = "";

    public DefenseWalkDirection currWalkDirection;

    /// <summary>Lines not said yet on the way home.</summary>
    public List<int> CrawlingBackDialogIndex = [];

    private bool _useCwRigidbodiesVelocityLimit = true;
    private float _cwRigidbodiesVelocityLimit = 20;

    public int getCurrentStateID() => controller?.currentStateID ?? -1;
    public void SetUseCwRigidbodiesVelocityLimit(bool use) => _useCwRigidbodiesVelocityLimit = use;
    public bool GetUseCwRigidbodiesVelocityLimit() => _useCwRigidbodiesVelocityLimit;
    public void SetCwRigidbodiesVelocityLimit(float limit) => _cwRigidbodiesVelocityLimit = limit;
    public float GetCwRigidbodiesVelocityLimit() => _cwRigidbodiesVelocityLimit;

    public virtual IKVMCController? getController() => controller;
    public virtual bool ForceFullRagdoll() => forceRagdoll;

    /// <summary>Told when another of his limbs hits somebody.</summary>
    public virtual void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp) { }

    /// <summary>Told when a segment runs into anything that isn't his.</summary>
    public virtual void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp) { }

    public virtual void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles) { }
    public virtual void setIsDragging(bool drag) { }

    public bool CharacterNameContains(string text) => Object.Root.Name.Contains(text, StringComparison.OrdinalIgnoreCase);
}
