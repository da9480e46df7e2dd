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

    /// <summary>A patron comes to hang there by his collar, his back to what is behind it.</summary>
    public SceneObject? snappingTransform;

    /// <summary>Only who is off his feet already, and as long as he is joined he stays so.</summary>
    public bool makeEnemyRagdoll;

    /// <summary>What a hand holds is left to it.</summary>
    public bool dontAttachOnGrabbledItens;

    /// <summary>Nobody hangs in two places.</summary>
    public bool dontAttachOnAlreadyAttachedEnemies;

    /// <summary>Seconds until it ends by itself in company, where the others wait for him; 0 as always.</summary>
    public float timeToBreakJointInCompany;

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
        var body = Objects(target).Select(BodyOf).Where(b => b is not null && b != own && IsFree(b.Object))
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

    /// <summary>Whatever of him has come near, it is his collar that hangs there.</summary>
    private RigidBody? BodyOf(SceneObject met) =>
        snappingTransform is not null && met.GetAbove<CWRigidBody>()?.ownerBipedal is EnemyBip whole ? whole.getBodyByName("torso")?.body : met.GetAbove<RigidBody>();

    private bool MayHang(SceneObject thing) => thing.Get<CWRigidBody>()?.ownerBipedal is not EnemyBip who
        || !(makeEnemyRagdoll && who is { isFallDown: false, isHurting: false, actingThroughPhysics: false }) && !(dontAttachOnAlreadyAttachedEnemies && who.IsAttached);

    private bool IsFree(SceneObject thing) =>
        MayHang(thing) && !(dontAttachOnGrabbledItens && thing.Get<GrabbableEntity>() is { IsGrabbed: true }) && !_currentJointManagers.ContainsKey(thing) && !freed.ContainsKey(thing) && (targetFilter is null || targetFilter.FilterTarget(thing) is not null);

    private void Join(RigidBody body, RigidBody own)
    {
        var thing = body.Object;
        if (snapToPosition) body.Teleport(Object.Position, thing.Rotation);
        if (baseItemSnapToTarget) own.Teleport(own.Object.Position + thing.Position - Object.Position, own.Object.Rotation);
        if (dropItemOnAttach) thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);

        var enemy = thing.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;
        if (enemy is not null && snappingTransform is { } place) HangUp(enemy, thing, place);
        var joint = thing.Add(new JointManager
        {
            attacher = own, attachedEnemy = enemy, timeToBreakJoint = GameGlobeData.isNetwork && timeToBreakJointInCompany > 0 ? timeToBreakJointInCompany : timeToBreakJoint, breakForce = breakForce, delayToSetBreakForce = delayToSetBreakForce,
            limitDistance = limitDistance, requiredTimeAboveLimitDistance = requiredTimeAboveLimitDistance,
        });
        joint.OnManagedJointBreakAction += Freed;
        _currentJointManagers[thing] = joint;
        _attachedTimes++;
        if (blockDisappearWhileAttached && baseItem is not null) baseItem.canBeDestroyedOffCamera = false;
        if (enemy is not null) Hold(enemy, joint);
        Raise(onAttacherJoin, new[] { thing });
    }

    /// <summary>All of him, turned and moved until his collar is there.</summary>
    private static void HangUp(EnemyBip enemy, SceneObject chest, SceneObject place)
    {
        const float Collar = 0.75f; // units from the middle of the chest
        enemy.character!.loadReducedStateFromFile("poses/hung.txt", enemy.GetRootPosition(), enemy.animator!.Object.Rotation);
        var turn = Rotations.Facing(place.Forward) * Quaternion.Conjugate(Yaw.Turn(Yaw.Of(enemy.animator!.Object.Rotation)));
        var upright = Quaternion.Identity;
        if (Vector3.Cross(Vector3.Transform(chest.Up, turn), Vector3.UnitY) is var axis && axis.Length() > 0.01f)
            upright = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), float.DegreesToRadians(MathLib.Angle(Vector3.Transform(chest.Up, turn), Vector3.UnitY)));
        turn = upright * turn;
        var (from, to) = (chest.Position + chest.Up * Collar, place.Position);
        foreach (var muscle in enemy.marionette!.Muscles)
        {
            var part = muscle.Body.Object;
            muscle.Body.Teleport(to + Vector3.Transform(part.Position - from, turn), turn * part.Rotation);
            (muscle.Body.Velocity, muscle.Body.AngularVelocity) = (default, default);
        }
    }

    private void Hold(EnemyBip enemy, JointManager joint)
    {
        if (makeEnemyRagdoll)
        {
            enemy.startFallDown("Idle", true, BipedalActions.fall_down);
            enemy.isKeepFalldown = true;
            enemy.OnDragStart += joint.BreakThisJoint; // somebody takes him down
        }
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
        if (makeEnemyRagdoll)
        {
            enemy.isKeepFalldown = false;
            enemy.OnDragStart -= joint.BreakThisJoint;
        }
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
