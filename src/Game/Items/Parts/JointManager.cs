namespace LastOrders;

/// <summary>
/// One joint of an <see cref="AttacherComponent"/>, on whichever of the two carries it. It ends by force, by time or by distance, and then says so.
/// </summary>
public sealed class JointManager : Component
{
    public required SceneObject TargetObject, AttacherObject;

    /// <summary>Who hangs there, and through whom he passes meanwhile.</summary>
    public EnemyBip? attachedEnemy;
    public Bipedal? holder;

    /// <summary>Seconds until it ends by itself; 0 is never.</summary>
    public float timeToBreakJoint;

    /// <summary>How much farther apart both may be than at first, and for how many seconds.</summary>
    public float limitDistance = float.PositiveInfinity, requiredTimeAboveLimitDistance;

    /// <summary>N that tear it, and from when on (seconds).</summary>
    public float breakForce = float.PositiveInfinity, delayToSetBreakForce = 1;

    /// <summary>A hand that takes what hangs there has it.</summary>
    public bool leavesToHands;

    /// <summary>Both go on striking each other.</summary>
    public bool areSolid;

    /// <summary>Bodies that count so many times their weight as long as they are joined.</summary>
    public (RigidBody Body, float Times)[] masses = [];

    private static readonly List<JointManager> known = [];

    static JointManager() => World.OnFresh(known.Clear);

    private readonly List<(Collider, Collider)> passing = [];
    private FixedJoint? _fixedJoint;
    private float restDistance, since, stretched;

    public event Action<JointManager>? OnManagedJointBreakAction;

    private float Distance => Vector3.Distance(TargetObject.Position, AttacherObject.Position);

    /// <summary>
    /// Whether both hang together already by others that hang between them. A second way round would want them elsewhere, and whirl all of them
    /// about until they fly apart. Straps that hold one person by several limbs want the same.
    /// </summary>
    public static bool AreTogether(SceneObject one, SceneObject other)
    {
        var (from, to) = (Whole(one), Whole(other));
        HashSet<SceneObject> reached = [from];
        for (int before = 0; before < reached.Count;)
        {
            before = reached.Count;
            foreach (var hold in known)
            {
                if (!hold.TargetObject.Exists() || !hold.AttacherObject.Exists()) continue;
                var (hangs, holds) = (Whole(hold.TargetObject), Whole(hold.AttacherObject));
                if ((hangs, holds) == (from, to) || (hangs, holds) == (to, from)) continue;
                if (reached.Contains(hangs)) reached.Add(holds);
                else if (reached.Contains(holds)) reached.Add(hangs);
            }
        }
        return reached.Contains(to);
    }

    /// <summary>Somebody sticks to that thing, and goes where it goes.</summary>
    public static bool HoldsSomebody(SceneObject item) =>
        known.Exists(hold => hold.attachedEnemy.Exists() && hold.AttacherObject.OrNull()?.Root == item.Root);

    /// <summary>A person is one, whatever limb it is, or his nose, and with all that sticks in him.</summary>
    private static SceneObject Whole(SceneObject part) => part.Get<Clinging>()?.Ground.OrNull() is { } ground ? Whole(ground)
        : part.Get<CWRigidBody>()?.ownerBipedal?.Object.Root ?? (part.Has<PropLocation>() ? part.Root : part);

    /// <summary>As both stand at this moment.</summary>
    public void Connect(RigidBody other)
    {
        _fixedJoint = Object.Add(new FixedJoint { CollideConnected = areSolid });
        _fixedJoint.Connected = other;
        _fixedJoint.Broken += BreakThisJoint;
        foreach (var (body, times) in masses) if (times != 1) body.Mass *= times;
    }

    protected override void OnCreated() => known.Add(this);
    protected override void OnStart() => restDistance = Distance;

    protected override void OnFrame()
    {
        since += Time.Delta;
        if (!AttacherObject.Exists() || !TargetObject.Exists() || (timeToBreakJoint > 0 && since > timeToBreakJoint)
            || (leavesToHands && TargetObject.Get<GrabbableEntity>() is { IsGrabbed: true })
            || Whole(AttacherObject) == Whole(TargetObject)) // it clings to him since a friend has seen it do so: each hold would push the other on
        {
            BreakThisJoint();
            return;
        }
        if (since > delayToSetBreakForce && _fixedJoint.Exists()) _fixedJoint.BreakForce = breakForce;
        stretched = Distance > restDistance + limitDistance ? stretched + Time.Delta : 0;
        if (stretched > requiredTimeAboveLimitDistance) BreakThisJoint();
    }

    /// <summary>What hangs on the same item passes through each other.</summary>
    public void OnNewJointConnected(JointManager newer)
    {
        foreach (var own in TargetObject.GetAllBelow<Collider>())
            foreach (var other in newer.TargetObject.GetAllBelow<Collider>())
            {
                Physics.Ignore(own, other);
                passing.Add((own, other));
            }
    }

    public void BreakThisJoint() => Destroy();

    protected override void OnDestroyed()
    {
        known.Remove(this);
        _fixedJoint.OrNull()?.Destroy();
        foreach (var (body, times) in masses) if (times != 1 && body.Exists()) body.Mass /= times;
        foreach (var (own, other) in passing) if (own.Exists() && other.Exists()) Physics.Ignore(own, other, false);
        OnManagedJointBreakAction?.Invoke(this);
    }
}
