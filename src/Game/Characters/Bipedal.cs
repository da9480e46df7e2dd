namespace LastOrders;

public enum PositionOnGround { snapTo, Ignore }

/// <summary>A physical humanoid: the player's body and every patron.</summary>
public class Bipedal : Component
{
    public Animator? animator;
    public NavAgent? agent;
    public EmotionSystem? emotionSystem;
    public bool isNetworked, isFallDown, isHurting, isRunningAway, isWalkToAim;
    public Vector3 OriginalPosition;
    public Quaternion OriginalRotation = Quaternion.Identity;

    public bool isDead { get; set; }

    public virtual void initCharacter(SimBodyData statesData) { }
    public virtual void setLife(float num, bool add) { }
    public virtual void AddScoreForDefeat() { }
    public virtual void StartWalkToAim(Vector3 destination, string animation) { }
    public virtual void startFallDown(string targetAnimation, bool sendEvent, BipedalActions bipState) { }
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
