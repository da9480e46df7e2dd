namespace LastOrders;

/// <param name="bone">A segment.</param>
/// <param name="lockChildren">And all that hang on it.</param>
public readonly record struct BoneToLock(string bone, bool lockChildren = false);

/// <summary>Keeps parts of a body where they are, whatever strikes or pulls them. The rest of it can be knocked about meanwhile.</summary>
public sealed class LockPuppetBones : Component
{
    public required Bipedal whose;
    public BoneToLock[] bonesToLock = [];

    private readonly List<RigidBody> rigidbodies = [];
    private readonly List<(Vector3 Place, Quaternion Turn)> lockPositions = [];

    public bool isLocked { get; private set; }

    public void SetBonesLocked(bool value)
    {
        if (isLocked == value) return;
        isLocked = value;
        if (rigidbodies.Count == 0)
            foreach (var (bone, all) in bonesToLock)
                if (whose.getBodyByName(bone) is { } segment) Collect(segment, all);
        lockPositions.Clear();
        foreach (var body in rigidbodies)
        {
            body.StaysKinematic = value;
            if (value) lockPositions.Add((body.Object.Position, body.Object.Rotation));
        }
    }

    private void Collect(CWRigidBody segment, bool all)
    {
        if (!rigidbodies.Contains(segment.body!)) rigidbodies.Add(segment.body!);
        if (!all) return;
        foreach (var joint in segment.cJoints) Collect(joint.child!, true);
    }

    protected override void OnStep()
    {
        for (int i = 0; i < lockPositions.Count; i++)
        {
            rigidbodies[i].StaysKinematic = true; // a pause in between ends with all bodies loose
            rigidbodies[i].MoveTo(lockPositions[i].Place, lockPositions[i].Turn);
        }
    }

    protected override void OnDisabled() => SetBonesLocked(false);
}
