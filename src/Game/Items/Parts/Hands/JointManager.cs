namespace LastOrders;

/// <summary>One joint of an <see cref="AttacherComponent"/>, on what hangs there. It ends by force, by time or by distance, and then says so.</summary>
public sealed class JointManager : Component
{
    public RigidBody? attacher;
    public EnemyBip? attachedEnemy;

    /// <summary>Seconds until it ends by itself; 0 is never.</summary>
    public float timeToBreakJoint;

    /// <summary>How much farther apart both may be than at first, and for how many seconds.</summary>
    public float limitDistance = float.PositiveInfinity, requiredTimeAboveLimitDistance;

    /// <summary>N that tear it, and from when on (seconds).</summary>
    public float breakForce = float.PositiveInfinity, delayToSetBreakForce = 1;

    private FixedJoint? _fixedJoint;
    private float restDistance, since, stretched;

    public event Action<JointManager>? OnManagedJointBreakAction;

    private float Distance => Vector3.Distance(Object.Position, attacher!.Object.Position);

    protected override void OnStart()
    {
        restDistance = Distance;
        _fixedJoint = Object.Add(new FixedJoint { Connected = attacher });
        _fixedJoint.Broken += BreakThisJoint;
        if (attachedEnemy is not null) attachedEnemy.SetAttacherIsAttached(true);
    }

    protected override void OnFrame()
    {
        since += Time.Delta;
        if (!attacher.Exists() || (timeToBreakJoint > 0 && since > timeToBreakJoint))
        {
            BreakThisJoint();
            return;
        }
        if (since > delayToSetBreakForce && _fixedJoint.Exists()) _fixedJoint.BreakForce = breakForce;
        stretched = Distance > restDistance + limitDistance ? stretched + Time.Delta : 0;
        if (stretched > requiredTimeAboveLimitDistance) BreakThisJoint();
    }

    public void BreakThisJoint() => Destroy();

    protected override void OnDestroyed()
    {
        _fixedJoint.OrNull()?.Destroy();
        attachedEnemy.OrNull()?.SetAttacherIsAttached(false);
        OnManagedJointBreakAction?.Invoke(this);
    }
}
