namespace LastOrders;

/// <summary>A lift that one takes from the street: its doors run open for whoever comes up to it, and shut behind him.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands)]
public sealed class ElevatorEnter : Component
{
    public required SceneObject leftDoor, rightDoor;
    public AudioClip? ding;

    /// <summary>Shows above the doors where it is; it comes down for the first who wants it, and then waits here.</summary>
    public SpinBehaviour? needle;

    /// <summary>Keeps passers-by away while it is shut and nobody stands before it.</summary>
    public SceneObject? navMeshObstacle;

    /// <summary>Out of order while a sign hangs before it.</summary>
    public bool isLocked;

    public bool isOpen { get; private set; }

    private const float Seconds = 1, Patience = 0.3f;
    private float lastSeen;
    private bool isSomebodyThere;
    private static readonly (float Left, float Right) Open = (6, -5), Shut = (-34, 38); // degrees about the middle of the cabin

    protected override void OnStart() => (leftDoor.LocalRotation, rightDoor.LocalRotation) = (Turned(Shut.Left), Turned(Shut.Right));

    protected override void OnTriggerEnter(Collider other)
    {
        if (!other.Object.IsPlayerTrunk) return;
        (isSomebodyThere, lastSeen) = (true, Time.Now);
        navMeshObstacle?.SetActive(false); // also while it is locked: he has to reach the sign
        if (isLocked || isOpen) return;
        isOpen = true;
        Turn(Open);
        needle?.StartSpinRoutine();
        SoundManager.instance.OrNull()?.playSound(ding, leftDoor.Position, 1);
    }

    /// <summary>Somebody who has just broken the sign stands there already, and won't enter again.</summary>
    protected override void OnTriggerStay(Collider other) => OnTriggerEnter(other);

    /// <summary>He has left when no part of him is there any more, not with the first that is out.</summary>
    protected override void OnFrame()
    {
        if (!isSomebodyThere || Time.Now - lastSeen < Patience) return;
        isSomebodyThere = false;
        navMeshObstacle?.SetActive(true);
        if (!isOpen) return;
        isOpen = false;
        Turn(Shut);
    }

    private void Turn((float Left, float Right) to)
    {
        Tween.TurnLocal(leftDoor, Turned(to.Left), Seconds).Ease = Eases.InOutSine;
        Tween.TurnLocal(rightDoor, Turned(to.Right), Seconds).Ease = Eases.InOutSine;
    }

    private static Quaternion Turned(float degrees) => Yaw.Turn(float.DegreesToRadians(degrees));
}
