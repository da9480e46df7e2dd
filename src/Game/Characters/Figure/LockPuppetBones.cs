namespace LastOrders;

/// <param name="lockChildren">Everything that hangs on it, too.</param>
public readonly record struct BoneToLock(SceneObject bone, bool lockChildren);

/// <summary>Nails some segments of a body to where they are.</summary>
public sealed class LockPuppetBones : Component
{
    public List<BoneToLock> bonesToLock = [];
    public bool isLocked;
    private readonly List<RigidBody> rigidbodies = [];
    private readonly List<Vector3> lockPositions = [];

    public void SetBonesLocked(bool value)
    {
        if (isLocked == value) return;
        isLocked = value;
        lockPositions.Clear();
        foreach (var body in rigidbodies)
        {
            body.StaysKinematic = value;
            if (body.Get<CWRigidBody>() is { } segment) segment.immuneToImpacts = value;
            if (value) lockPositions.Add(body.Object.Position);
        }
    }

    protected override void OnCreated()
    {
        foreach (var (bone, lockChildren) in bonesToLock)
            rigidbodies.AddRange(lockChildren ? bone.GetAllBelow<RigidBody>(inactive: true) : bone.Get<RigidBody>() is { } own ? [own] : []);
    }

    protected override void OnStep()
    {
        for (int i = 0; i < lockPositions.Count; i++) rigidbodies[i].Teleport(lockPositions[i], rigidbodies[i].Object.Rotation);
    }
}
