namespace LastOrders;

public enum PositionOnGround { snapTo, Ignore }

/// <summary>A physical humanoid: the player's body and every patron.</summary>
public class Bipedal : Component
{
    public enum CharacterType { enemy, player, boss }

    public CharacterType characterType;
    public Marionette? marionette;
    public bool characterIsReady, isDragging, actingThroughPhysics;
    public float hurtTimer, standUpTimer;
    public HitFeedback? hurtFeedback;
    public Animator? animator;
    public NavAgent? agent;
    public EmotionSystem? emotionSystem;
    public bool isNetworked, isFallDown, isHurting, isRunningAway, isWalkToAim;
    public float life = 100;
    public Character? character;
    public IKVMCController? controller;
    public Vector3 OriginalPosition;
    public Quaternion OriginalRotation = Quaternion.Identity;

    protected const float defaultBlendTime = 0.2f, forceResetBlendtime = 1;

    public PositionOnGround groundPositioning;
    public HeadLookState lookState;
    public SceneObject? lookObject, nearCollider, disabledCharacterColliderObject, mouthPoint;
    public Vector3 lookLocalPos;
    public Component? bipedIK;
    public LookAtIK? lookik;
    public DefenseWalkDirection currWalkDirection;
    public string currentAnimation = "", defenseIdle = "";
    public bool isAttacking, isDefense, isMoveing, isStanding, isInAir, hasScored, canFallDown = true, keepAboveFloor = true, forceRagdoll;
    public float maxLife = 100;
    public Action? OnDragStart, OnDragEnd;
    protected readonly List<int> CrawlingBackDialogIndex = [];

    public bool isDead { get; set; }

    public virtual void CheckInAir() { }
    public virtual bool ShouldFallDownFromAir() => false;
    public virtual bool ShouldFallDownFromAngle() => false;
    public virtual float GetFloorHeight() => 0;
    public virtual void OnReturnFromPhysicsControl() { }
    public virtual void ResponsParticleCollision(CWRigidBody hitBody, SceneObject particles) { }
    public virtual void startDefenseStand(bool isCross) { }
    public virtual void startDefenseWalk(DefenseWalkDirection direction, bool isForce, bool isControlled) { }
    public virtual void startStandUp(int standUpId) { }
    public virtual void walkToAimEnd() => isWalkToAim = false;
    public virtual void switchAnimation(string state, int actionID, bool isCross, int layer, float normal) => currentAnimation = state;
    public virtual void startHurtFromDamage(bool fromNetwork, HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange) =>
        startHurt(feedback, reset, source, ignoreAnimChange);
    public void setLookState(HeadLookState state, SceneObject? target, Vector3 localPoint) => (lookState, lookObject, lookLocalPos) = (state, target, localPoint);
    public void setDirectionWithTargetPosition(Vector3 point) { }
    public void ResetRotation() { }
    public void SetDead() => isDead = true;
    public int getCurrentStateID() => 0;
    public bool IsPuppetStuck() => false;

    protected override void OnCreated() { }
    protected override void OnFrame() { }
    public virtual void initCharacter(SimBodyData statesData)
    {
        startCharacter();
        characterIsReady = true;
    }

    public virtual void startCharacter() { }
    public virtual void setLife(float num, bool add) { }
    public virtual void AddScoreForDefeat() { }
    public virtual void OnReceiveDamage(Damage damage, CWRigidBody hitBodyPart) { }
    public virtual void startHurt(HitFeedback feedback, bool reset, SceneObject? source, bool ignoreAnimChange) { }
    public virtual void updateWhenHurting() { }
    public virtual void endHurt() { }
    public virtual void setIsDragging(bool drag) { }
    public virtual void ResponseHitOthersFeedback(HitFeedback feedback, ContactPointInfo cp) { }
    public virtual void ResponseHitLimbsFeedback(HitFeedback feedback, ContactPointInfo cp) { }
    public CWRigidBody? getBodyByName(string name) => null;
    public void syncAnimator() { }
    public void startStand(bool isIdle) { }
    public void SetObjectIgnoreCollisionWithPuppet(Collider target, bool ignore) { }
    public void ignoreCollisionWithOtherBipedal(Bipedal other, bool ignore) { }
    public virtual void StartWalkToAim(Vector3 destination, string animation) { }
    public virtual void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState) => isFallDown = true;
    public virtual void resetBodyVelocity() { }
    public void SetUseCwRigidbodiesVelocityLimit(bool use) { }
    public void setKinematic(bool isKinematic) { }
    public void setRootPosition(Vector3 position, Quaternion rotation) => Object.Root.SetPose(position, rotation);
    public Vector3 GetRootPosition() => Object.Root.Position;
    public void SetOriginalTransform(Vector3 position, Quaternion rotation, PositionOnGround ground) =>
        (OriginalPosition, OriginalRotation) = (position, rotation);

    /// <summary>Takes a line out of a shuffled bag of line numbers, which is filled again when it is empty.</summary>
    public int getDialogIndex(List<int> bag, int lines) => 0;
}
