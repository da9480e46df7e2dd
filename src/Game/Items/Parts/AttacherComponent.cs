using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders;

/// <summary>Sticks the item to bodies that the event brings, thing or patron, until the joint gives way or this is switched off.</summary>
public sealed partial class AttacherComponent : ItemComponent
{
    /// <summary>Whose body carries the joint: what comes, the part that this is on, or the whole item.</summary>
    public enum AttachType { OnOtherObject, OnThisObject, OnBaseItemRigidbody }

    /// <summary>Where a thing comes to hang: by its surface where it was noticed, or by its middle here, a little off here, or at a place of its own.</summary>
    public enum SnappingType { TriggerPosition, AttacherTransform, Offset, TransformObject }

    /// <summary>Which of the two is put where it is at the peer that noticed the touch: what is held, this item, or both.</summary>
    public enum SyncAttachOption { Target, BaseItem, Both }

    /// <summary>Of people, anything or only the head.</summary>
    public enum AttachEnum { Any, Head }

    private static readonly string[] _attachArray = ["", "head"];

    /// <summary>What it may stick to, and to how many at once. What a hand holds can be left to it, also when it only takes it later.</summary>
    public ItemComponentTargetFilter? targetFilter;
    public AttachEnum placeToAttach;
    public int maxConnectedBodies = 1;
    public bool dontAttachOnGrabbledItens;

    /// <summary>The item's main body isn't among it: for a part that has a body of its own.</summary>
    public bool ignoreBaseItemRigidbody;

    /// <summary>Once it has been switched off, it never holds again if it has held so often before.</summary>
    public bool cantBeActivatedAfterDeactivated;
    public int attachedTimesToConsider;

    /// <summary>Seconds until it takes the same one again.</summary>
    public float timeForReattach = 15;

    public AttachType objectToCreateJoint;

    /// <summary>The other one is drawn there by the joint.</summary>
    public bool snapToPosition;
    public SnappingType snappingType;

    /// <summary>
    /// For <see cref="SnappingType.TransformObject"/>: a thing lies there as it does. A patron
    /// comes to hang there by his collar, his back to what is behind it.
    /// </summary>
    public SceneObject? snappingTransform;

    /// <summary>For <see cref="SnappingType.Offset"/>, in the world's directions.</summary>
    public Vector3 snapOffset;

    /// <summary>Before it holds, the item is turned so, and moved so far off the other one: both as that one faces, standing upright.</summary>
    public bool useRotation, useOffsetPosition;
    public Quaternion newRotation = Quaternion.Identity;
    public Vector3 offsetPosition;

    /// <summary>In company both hold each other as they do for the friend who has told of it.</summary>
    public bool syncAttachedPosition;
    public SyncAttachOption syncAttachOption;

    /// <summary>The whole item moves to the other one, until the part that this is on lies there exactly as that does.</summary>
    public bool baseItemSnapToTarget;

    /// <summary>A thing that comes in a hand is taken out of it.</summary>
    public bool dropItemOnAttach;

    /// <summary>
    /// How many times its weight the body counts that carries the joint, and the one that it holds: a light one would be shaken by a heavy one.
    /// </summary>
    public float jointBodyMassMultiplier = 1, conectedJointMass = 1;

    /// <summary>What it takes hold of doesn't slow that body, or else its own, down.</summary>
    public bool resetVelocityAfterAttach;
    public RigidBody? rigidBodyToResetVelocity;

    /// <summary>Both go through each other, and a patron through all of the item.</summary>
    public bool ignoreCollisionBetweenConnectedBodies = true;

    /// <summary>The item isn't cleared away while it holds something.</summary>
    public bool blockDisappearWhileAttached;

    /// <summary>The hold ends by itself after so many seconds: always, only when several play (the others wait), or only for people.</summary>
    public float timeToBreakJoint;
    public bool hasTimeLimit, hasTimeLimitOnMultiplayer, hasTimeLimitOnEnemy;

    /// <inheritdoc cref="JointManager.breakForce"/>
    public float breakForce = float.PositiveInfinity, delayToSetBreakForce = 1;

    /// <inheritdoc cref="JointManager.limitDistance"/>
    public float limitDistance = float.PositiveInfinity, requiredTimeAboveLimitDistance;

    public bool breakJointsOnDeactivated = true;
    public ActivationEventType onAttacherJoin = OnAttacherJoin, onAttacherBreak = OnAttacherBreak;

    private readonly Dictionary<SceneObject, JointManager> _currentJointManagers = [];
    private readonly Dictionary<SceneObject, float> _recentlyBrokenJointObjects = []; // since when
    private int _attachedTimes;
    private bool _alreadyDeactivated;
    private ItemOverlap? heard;

    public override void ActivateComponent(object? target)
    {
        foreach (var (thing, since) in _recentlyBrokenJointObjects)
            if (!thing.Exists() || Time.Now - since > timeForReattach) _recentlyBrokenJointObjects.Remove(thing);
        if (cantBeActivatedAfterDeactivated && _alreadyDeactivated && _attachedTimes >= attachedTimesToConsider) return;
        if (_currentJointManagers.Count >= maxConnectedBodies || rb.OrNull() is not { } own) return;
        var told = News(target);
        var body = Objects(target).Select(BodyOf).Where(b => b is not null && !IsOwn(b, own) && IsFree(b.Object, told))
            .Where(b => !JointManager.AreTogether(own.Object, b!.Object)).MinBy(b => Vector3.Distance(b!.Object.Position, Object.Position));
        if (body is null) return;
        Join(body, own, told);
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        _alreadyDeactivated = true;
        base.DeactivateComponent(target);
        if (breakJointsOnDeactivated) LetAllGo();
    }

    /// <summary>Switched off by another peer it lets go of everything, whatever <see cref="breakJointsOnDeactivated"/> says.</summary>
    public override void DeactivateComponent(bool fromNetwork)
    {
        base.DeactivateComponent(fromNetwork);
        if (fromNetwork) LetAllGo();
    }

    private void LetAllGo()
    {
        foreach (var joint in _currentJointManagers.Values.ToArray()) joint.BreakThisJoint();
    }

    /// <summary>What another peer has told of this touch; null when it was noticed here.</summary>
    private ItemOverlap? News(object? target)
    {
        if (baseItem?.LastOverlap is not { } told || ReferenceEquals(told, heard) || !Objects(target).Any(met => IsOf(met, told.Target))) return null;
        return heard = told;
    }

    /// <summary>Of people, any part will do.</summary>
    private static bool IsOf(SceneObject met, SceneObject? touched) =>
        met == touched || met.Get<CWRigidBody>()?.ownerBipedal is { } whole && touched.OrNull()?.Get<CWRigidBody>()?.ownerBipedal == whole;

    /// <summary>Where a hook has a place for what it holds, people hang there by their chest, whatever limb came near.</summary>
    private RigidBody? BodyOf(SceneObject met) =>
        snappingTransform is not null && met.GetAbove<CWRigidBody>()?.ownerBipedal is EnemyBip whole
            ? whole.getBodyByName("torso")?.body : met.GetAbove<RigidBody>();

    private bool IsOwn(RigidBody body, RigidBody own) => body == own
        || body == baseItem?.mainRigidBody && (ignoreBaseItemRigidbody || objectToCreateJoint == AttachType.OnBaseItemRigidbody);

    private bool IsFree(SceneObject thing, ItemOverlap? told) =>
        !_currentJointManagers.ContainsKey(thing) && !_recentlyBrokenJointObjects.ContainsKey(thing)
        && (thing.Get<CWRigidBody>() is not { ownerBipedal: { } whole } part || MayHang(whole, told)
        && part.Object.Name.Contains(_attachArray[(int)placeToAttach], StringComparison.OrdinalIgnoreCase))
        && !(dontAttachOnGrabbledItens && thing.Get<GrabbableEntity>() is { IsGrabbed: true })
        && (targetFilter is null || targetFilter.FilterTarget(thing) is not null);

    private void Join(RigidBody body, RigidBody own, ItemOverlap? told)
    {
        var thing = body.Object;
        var enemy = thing.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;
        var flies = rigidBodyToResetVelocity.OrNull() ?? own;
        var (flight, spin) = (flies.Velocity, flies.AngularVelocity);
        if (useRotation || useOffsetPosition) Settle(own, thing, Yaw.Turn(Yaw.Of((enemy?.animator?.Object ?? thing).Forward)));
        if (baseItemSnapToTarget) SnapTo(thing);
        if (enemy is not null && snappingTransform is { } place) HangUp(enemy, thing, place);
        if (dropItemOnAttach) thing.Get<GrabbableEntity>()?.GetCurrentEntityGrabber()?.OpenHand(ForceDropObject.force, true);

        var (primary, secondary) = objectToCreateJoint switch
        {
            AttachType.OnOtherObject => (body, own),
            AttachType.OnThisObject => (own, body),
            _ => (baseItem!.mainRigidBody!, body),
        };
        var joint = primary.Object.Add(new JointManager
        {
            TargetObject = thing, AttacherObject = own.Object, attachedEnemy = enemy, timeToBreakJoint = HasTimeLimit(enemy) ? timeToBreakJoint : 0,
            breakForce = breakForce,
            delayToSetBreakForce = delayToSetBreakForce, limitDistance = limitDistance, requiredTimeAboveLimitDistance = requiredTimeAboveLimitDistance,
            leavesToHands = dontAttachOnGrabbledItens || dropItemOnAttach, areSolid = !ignoreCollisionBetweenConnectedBodies,
            masses = [(primary, jointBodyMassMultiplier), (secondary, conectedJointMass)],
        });
        var (at, ownAt) = (Pose(thing), Pose(own.Object));
        if (enemy is null || snappingTransform is null) PoseForJoint(body, own, told);
        joint.Connect(secondary);
        thing.SetPose(at.Position, at.Rotation);
        own.Object.SetPose(ownAt.Position, ownAt.Rotation);
        if (resetVelocityAfterAttach) joint.Run(GoOn(flies, flight, spin));

        foreach (var other in _currentJointManagers.Values) other.OnNewJointConnected(joint);
        joint.OnManagedJointBreakAction += Freed;
        _currentJointManagers[thing] = joint;
        _attachedTimes++;
        if (blockDisappearWhileAttached && baseItem is not null) baseItem.canBeDestroyedOffCamera = false;
        _lastEnemy = enemy;
        if (enemy is not null) Hold(enemy, joint);
        Raise(onAttacherJoin, new[] { thing });
    }

    /// <summary>Once the joint has pulled for the first time.</summary>
    private static IEnumerator<Wait> GoOn(RigidBody body, Vector3 flight, Vector3 spin)
    {
        yield return Wait.Step; // that one is still about to pull
        yield return Wait.Step;
        if (body.Exists()) (body.Velocity, body.AngularVelocity) = (flight, spin);
    }

    private bool HasTimeLimit(EnemyBip? enemy) =>
        hasTimeLimit || hasTimeLimitOnMultiplayer && GameGlobeData.isNetwork || hasTimeLimitOnEnemy && enemy is not null;

    private static (Vector3 Position, Quaternion Rotation) Pose(SceneObject thing) => (thing.Position, thing.Rotation);

    private void Settle(RigidBody own, SceneObject thing, Quaternion facing) =>
        own.Teleport(useOffsetPosition ? thing.Position + Vector3.Transform(offsetPosition, facing) : own.Object.Position, useRotation
            ? facing * newRotation : own.Object.Rotation);

    private void SnapTo(SceneObject thing)
    {
        ZUPUtils.GetBaseItemSnappingPosition(thing, baseItem!.Object, Object, out var position, out var rotation);
        baseItem.mainRigidBody!.Teleport(position, rotation);
    }

    /// <summary>Both stand for this moment as they shall hang together: a joint keeps what it finds, and draws them there.</summary>
    private void PoseForJoint(RigidBody body, RigidBody own, ItemOverlap? told)
    {
        var thing = body.Object;
        if (syncAttachedPosition && told is not null)
        {
            if (syncAttachOption != SyncAttachOption.BaseItem) thing.SetPose(told.TargetPosition, told.TargetRotation);
            if (syncAttachOption != SyncAttachOption.Target) own.Object.SetPose(told.ItemPosition, told.ItemRotation);
        }
        if (snapToPosition)
            thing.SetPose(SnappingPoint(body), snappingType == SnappingType.TransformObject && snappingTransform is not null
                ? snappingTransform.Rotation : thing.Rotation);
    }

    private Vector3 SnappingPoint(RigidBody body) => snappingType switch
    {
        SnappingType.TriggerPosition when baseItem!.TriggerDetection.Position is var met =>
            body.Object.Position + met - (body.Get<Collider>()?.ClosestPoint(met) ?? met),
        SnappingType.Offset => Object.Position + snapOffset,
        SnappingType.TransformObject when snappingTransform is not null => snappingTransform.Position,
        _ => Object.Position,
    };

    private void Freed(JointManager joint)
    {
        var thing = joint.TargetObject;
        _currentJointManagers.Remove(thing);
        _recentlyBrokenJointObjects[thing] = Time.Now;
        if (joint.attachedEnemy.OrNull() is { } enemy) LetGo(enemy, joint);
        if (!this.Exists() || !Object.IsActive) return;
        if (blockDisappearWhileAttached && baseItem is not null && _currentJointManagers.Count == 0) baseItem.canBeDestroyedOffCamera = true;
        Raise(onAttacherBreak, new[] { thing });
        if (_currentJointManagers.Count == 0) DeactivateComponent(fromNetwork: false); // by itself, which doesn't count
    }
}
