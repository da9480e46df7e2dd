using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Sticks the item to bodies that the event brings, thing or patron, until the joint gives way or this is switched off.</summary>
public sealed class AttacherComponent : ItemComponent
{
    /// <summary>Whom it may stick to, and to how many at once.</summary>
    public ItemComponentTargetFilter? targetFilter;
    public int maxConnectedBodies = 1;

    /// <summary>So often in its life; and seconds until it takes the same one again.</summary>
    public int attachedTimesToConsider = int.MaxValue;
    public float timeForReattach = 15;

    /// <summary>The other one comes to it, or it comes to the other one.</summary>
    public bool snapToPosition, baseItemSnapToTarget;

    /// <inheritdoc cref="JointManager.breakForce"/>
    public float breakForce = float.PositiveInfinity, delayToSetBreakForce = 1;

    /// <inheritdoc cref="JointManager.timeToBreakJoint"/>
    public float timeToBreakJoint;

    /// <inheritdoc cref="JointManager.limitDistance"/>
    public float limitDistance = float.PositiveInfinity, requiredTimeAboveLimitDistance;

    /// <summary>A patron comes free when he walks off.</summary>
    public bool enemyCanBreakJointToMove = true;

    public bool breakJointsOnDeactivated = true, dropItemOnAttach, blockDisappearWhileAttached;
    public ActivationEventType onAttacherJoin = OnAttacherJoin, onAttacherBreak = OnAttacherBreak;

    private readonly Dictionary<SceneObject, JointManager> _currentJointManagers = [];
    private readonly Dictionary<SceneObject, float> freed = [];
    private int _attachedTimes;

    public override void ActivateComponent(object? target)
    {
        foreach (var (thing, since) in freed)
            if (!thing.Exists() || Time.Now - since > timeForReattach) freed.Remove(thing);
        if (_attachedTimes >= attachedTimesToConsider || _currentJointManagers.Count >= maxConnectedBodies || rb.OrNull() is not { } own) return;
        var body = Objects(target).Select(static o => o.GetAbove<RigidBody>()).Where(b => b is not null && b != own && IsFree(b.Object))
            .MinBy(b => Vector3.Distance(b!.Object.Position, Object.Position));
        if (body is null) return;
        Join(body, own);
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        if (breakJointsOnDeactivated)
            foreach (var joint in _currentJointManagers.Values.ToArray()) joint.DestroyNow();
        base.DeactivateComponent(target);
    }

    private bool IsFree(SceneObject thing) =>
        !_currentJointManagers.ContainsKey(thing) && !freed.ContainsKey(thing) && (targetFilter is null || targetFilter.FilterTarget(thing) is not null);

    private void Join(RigidBody body, RigidBody own)
    {
        var thing = body.Object;
        if (snapToPosition) body.Teleport(Object.Position, thing.Rotation);
        if (baseItemSnapToTarget) own.Teleport(own.Object.Position + thing.Position - Object.Position, own.Object.Rotation);
        if (dropItemOnAttach) thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);

        var enemy = thing.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;
        var joint = thing.Add(new JointManager
        {
            attacher = own, attachedEnemy = enemy, timeToBreakJoint = timeToBreakJoint, breakForce = breakForce, delayToSetBreakForce = delayToSetBreakForce,
            limitDistance = limitDistance, requiredTimeAboveLimitDistance = requiredTimeAboveLimitDistance,
        });
        joint.OnManagedJointBreakAction += Freed;
        _currentJointManagers[thing] = joint;
        _attachedTimes++;
        if (blockDisappearWhileAttached && baseItem is not null) baseItem.canBeDestroyedOffCamera = false;
        if (enemy is not null) Hold(enemy, joint);
        Raise(onAttacherJoin, new[] { thing });
    }

    private void Hold(EnemyBip enemy, JointManager joint)
    {
        enemy.AddIgnoreEnemyStuckCheckObject(joint);
        foreach (var collider in baseItem!.Object.GetAllBelow<Collider>()) enemy.SetObjectIgnoreCollisionWithPuppet(collider, true);
        if (enemyCanBreakJointToMove) enemy.OnMoveToNextSpot += joint.BreakThisJoint;
    }

    private void Freed(JointManager joint)
    {
        var thing = _currentJointManagers.First(pair => pair.Value == joint).Key;
        _currentJointManagers.Remove(thing);
        freed[thing] = Time.Now;
        if (joint.attachedEnemy.OrNull() is { } enemy) LetGo(enemy, joint);
        if (!this.Exists() || !Object.IsActive) return;
        if (blockDisappearWhileAttached && baseItem is not null) baseItem.canBeDestroyedOffCamera = true;
        Raise(onAttacherBreak, new[] { thing });
        if (_currentJointManagers.Count == 0) DeactivateComponent();
    }

    private void LetGo(EnemyBip enemy, JointManager joint)
    {
        enemy.OnMoveToNextSpot -= joint.BreakThisJoint;
        enemy.RemoveIgnoreEnemyStuckCheckObject(joint);
        if (!baseItem.Exists()) return;
        foreach (var collider in baseItem.Object.GetAllBelow<Collider>()) enemy.SetObjectIgnoreCollisionWithPuppet(collider, false);
    }
}

/// <summary>Hangs the item on whatever the event is about, for as long as it is on.</summary>
public sealed class AttachAsChildComponent : ItemComponent
{
    /// <summary>Its own place comes to lie on the target's.</summary>
    public bool snapToTransform;

    /// <summary>Raised with what it hangs on.</summary>
    public ActivationEventType? eventToCall;

    private Clinging? hold;

    public override void ActivateComponent(object? target)
    {
        if (Objects(target) is not [var ground, ..] || !ground.Exists()) return;
        var thing = baseItem!.Object;
        baseItem.grabbableEntity?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);
        if (snapToTransform)
        {
            ZUPUtils.GetBaseItemSnappingPosition(ground, thing, Object, out var position, out var rotation);
            thing.SetPose(position, rotation);
        }
        hold ??= thing.Add(new Clinging());
        hold.StickTo(ground);
        if (eventToCall is { } type) Raise(type, new[] { ground });
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        hold?.ComeOff();
        base.DeactivateComponent(fromNetwork);
    }
}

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
