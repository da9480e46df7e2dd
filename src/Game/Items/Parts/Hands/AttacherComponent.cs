/*
 * Joins the item to the nearest body that qualifies among an event's targets, by putting a
 * JointManager on that body's object. ActivateComponent picks, IsFree filters, Join connects, and
 * Hold prepares a patron. However a joint ends, its break event leads to Freed, which drops the
 * entry, notes the time and has LetGo undo what Hold did. If the component still exists on an
 * active object, it switches itself off once no joint is left.
 */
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
        if (_attachedTimes >= attachedTimesToConsider || _currentJointManagers.Count >= maxConnectedBodies || rb.OrNull() is not { } own) return;
        // Each target is traced up to a RigidBody; the item's own is left out, and distance is
        // measured from this component's object.
        var body = Objects(target).Select(static o => o.GetAbove<RigidBody>()).Where(b => b is not null && b != own && IsFree(b.Object))
            .MinBy(b => Vector3.Distance(b!.Object.Position, Object.Position));
        if (body is null) return;
        Join(body, own);
        // Reached only after a join, so an event without a usable target doesn't count as an
        // activation.
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        // Freed removes entries as the joints are destroyed, so the loop runs over a copy.
        if (breakJointsOnDeactivated)
            foreach (var joint in _currentJointManagers.Values.ToArray()) joint.DestroyNow();
        base.DeactivateComponent(target);
    }

    /// <summary>
    /// A thing that was never freed counts as freed at minus infinity, so the wait doesn't hold it
    /// back. With timeForReattach 15, one freed at second 100 is refused until the clock is past
    /// 115.
    /// </summary>
    private bool IsFree(SceneObject thing) =>
        !_currentJointManagers.ContainsKey(thing) && Time.Now - freed.GetValueOrDefault(thing, float.NegativeInfinity) > timeForReattach
        && (targetFilter is null || targetFilter.FilterTarget(thing) is not null);

    private void Join(RigidBody body, RigidBody own)
    {
        var thing = body.Object;
        if (snapToPosition) body.Teleport(Object.Position, thing.Rotation);
        // Shifts the item so that this component's object, not the body's origin, lands on the
        // thing: body at x 2, this object at 3, thing at 10 gives 2 + 10 - 3 = 9.
        if (baseItemSnapToTarget) own.Teleport(own.Object.Position + thing.Position - Object.Position, own.Object.Rotation);
        if (dropItemOnAttach) thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);

        var enemy = thing.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;
        // Comes after the snapping, since JointManager takes the distance at its start as the rest
        // distance that limitDistance is added to.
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
        // Stands before the check below, so a patron is released even when this component is gone
        // or its object inactive.
        if (joint.attachedEnemy.OrNull() is { } enemy) LetGo(enemy, joint);
        if (!this.Exists() || !Object.IsActive) return;
        if (blockDisappearWhileAttached && baseItem is not null) baseItem.canBeDestroyedOffCamera = true;
        Raise(onAttacherBreak, new[] { thing });
        if (_currentJointManagers.Count == 0) DeactivateComponent();
    }

    private void LetGo(EnemyBip enemy, JointManager joint)
    {
        // Does nothing if Hold didn't subscribe, as removing an absent handler has no effect.
        enemy.OnMoveToNextSpot -= joint.BreakThisJoint;
        enemy.RemoveIgnoreEnemyStuckCheckObject(joint);
        if (!baseItem.Exists()) return;
        foreach (var collider in baseItem.Object.GetAllBelow<Collider>()) enemy.SetObjectIgnoreCollisionWithPuppet(collider, false);
    }
}
