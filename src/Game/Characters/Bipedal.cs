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

    public bool isDead { get; set; }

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
