namespace LastOrders;

/// <summary>
/// The joint between hand and thing. For the player at this machine it hangs on the tracked controller, which never shakes, and
/// the arm follows the thing; for others it hangs on the hand.
/// </summary>
public sealed partial class EntityGrabber
{
    /// <summary>Where in the hand a thing's grab point comes to lie. Its parent stands in the hand as a controller does.</summary>
    public SceneObject? attachSocket;

    /// <summary>Of what it holds: where it took it. Until the thing lies in the hand, another grip may be nearer.</summary>
    public SceneObject? Grip => grip.OrNull();

    private const float Club = 1; // kg, from which a thing strikes by its weight

    private GrabJoint? _grabJoint;
    private SceneObject? controllerAttachSocket, fakeIKTarget, grip;

    /// <summary>Where the wrist belongs while its hand holds something: it moves with the thing.</summary>
    public SceneObject? Wrist => fakeIKTarget.OrNull();

    public GrabJoint? GetGrabJoint() => _grabJoint;
    public SceneObject GetAttachSocket() => controllerAttachSocket.OrNull() ?? attachSocket.OrNull() ?? Object;

    private Snag? snag;
    private LegsAside? legsAside;

    protected override void OnBeforeSolver()
    {
        _grabJoint?.Follow(GetCurrentGrabbableEntity()?.IsTouching == true);
        (legsAside ??= new(this)).Advance();
        if (playerBip.OrNull() is { isNetworked: false }) (snag ??= new(this)).Advance();
    }

    protected override void OnDestroyed() => _grabJoint?.Destroy();

    /// <summary>The socket keeps its place in the hand, but from now on moves with the controller.</summary>
    public void UpdateGrabberPalmPosition()
    {
        if (!ShouldUseHandGrabIK() || _playerControllerNetworkPoint.OrNull()?.Object is not { } controller) return;
        if (attachSocket.OrNull() is not { Parent: { } grip } socket) return;
        controllerAttachSocket ??= controller.Add(new SceneObject("Controller Socket"));
        controllerAttachSocket.LocalPosition = Vector3.Transform(socket.Position - grip.Position, Quaternion.Conjugate(grip.Rotation));
        controllerAttachSocket.LocalRotation = socket.LocalRotation;
    }

    private bool IsFriends => playerBip.OrNull() is { isNetworked: true };
    private bool ShouldUseHandGrabIK() => SettingsManager.instance.useHandGrabIK && playerBip.OrNull() is { isNetworked: false };
    private bool ShouldUseHandGrabIK(GrabbableEntity entity) => ShouldUseHandGrabIK() && entity.itemGrabData is not { ignoreArmIK: true };

    private void BuildGrabJoint()
    {
        UpdateGrabberPalmPosition();
        _grabJoint = new GrabJoint(GetAttachSocket());
    }

    private void CreateGrabJoint(GrabbableEntity entity)
    {
        grip = entity.GetClosestGrabPoint(Object, playerHand);
        entity.SetRigidbodyIsKinematic(true);
        entity.ApplyGrab();
        if (entity.itemGrabData is null or { useJoint: true })
        {
            IgnoreCollisionWithScenarioBehaviour(entity);
            JointToConnect(entity);
        }
        entity.SetRigidbodyIsKinematic(false);
    }

    /// <summary>
    /// Connects the thing as if it lay in the hand already and puts it back where it was: the joint then draws it in.
    /// </summary>
    private void JointToConnect(GrabbableEntity entity)
    {
        if (entity.rigidbody.OrNull() is not { } body || _grabJoint is null) return;
        var thing = body.Object;
        var (position, rotation) = (thing.Position, thing.Rotation);
        var data = entity.itemGrabData;
        if (grip is { } point)
        {
            ZUPUtils.GetBaseItemSnappingPosition(GetAttachSocket(), thing, point, out var inHand, out var turned);
            // it is gripped as it lies
            if (data is { snapRotation: false }) (inHand, turned) = (position + GetAttachSocket().Position - point.Position, rotation);
            thing.SetPose(data is null or { snapPosition: true } ? inHand : position, turned);
        }
        bool isClub = data is null or { use: ItemUse.Strike or ItemUse.Carry } && body.Mass >= Club || thing.HasBelow<Swung>();
        _grabJoint.Connect(body, data?.objectGrabStrength ?? 1, byMiddle: !isClub,
            onWheels: data is { use: ItemUse.Carry } && thing.Has<Wheels>());
        if (ShouldUseHandGrabIK(entity)) LetArmFollow(thing);
        else if (IsFriends && attachSocket.OrNull()?.Parent is { } wrist) Mark(wrist, thing);
        thing.SetPose(position, rotation);
    }

    private void LetArmFollow(SceneObject thing)
    {
        if (playerBip.OrNull()?.controlIK.OrNull() is not { } ik || _playerControllerNetworkPoint.OrNull()?.Object is not { } controller) return;
        AimArm(ik, Mark(controller, thing), afterPhysics: true);
    }

    /// <summary>From now on the thing knows where in it the wrist belongs.</summary>
    private SceneObject Mark(SceneObject wrist, SceneObject thing)
    {
        fakeIKTarget = new SceneObject("FakeIK");
        fakeIKTarget.SetPose(wrist.Position, wrist.Rotation);
        thing.Add(fakeIKTarget, keepWorldPose: true);
        return fakeIKTarget;
    }

    private void ReleaseIK()
    {
        fakeIKTarget.OrNull()?.Destroy();
        fakeIKTarget = null;
        if (IsFriends) SolveAgain(false);
        else if (playerBip.OrNull()?.controlIK.OrNull() is { } ik && _playerControllerNetworkPoint.OrNull() is { } controller)
            AimArm(ik, controller.Object, afterPhysics: false);
    }

    private void AimArm(TrackedBodyIK ik, SceneObject target, bool afterPhysics)
    {
        if (IsLeft) ik.LeftHand = target;
        else ik.RightHand = target;
        SolveAgain(afterPhysics);
    }

    /// <summary>In the picture the arm reaches for the thing, wherever its muscles are.</summary>
    public void SolveAgain(bool afterPhysics)
    {
        if (playerBip.OrNull()?.iKAfterPhysics.OrNull() is not { } after) return;
        if (IsLeft) after.updateLeft = afterPhysics;
        else after.updateRight = afterPhysics;
    }

    // What a hand holds lies within the hand and against the arm, so they pass through each other, and for a moment longer.

    public delegate void OnIgnoreCollision(Collider collider, bool ignore);

    /// <summary>Seconds after the release. What is large hasn't left the arm by then, and would be thrown down by it.</summary>
    private const float UntilFree = 0.1f, FreeAtLast = 0.5f;

    /// <summary>Colliders of one arm; the hand has one for its open and one for its closed shape.</summary>
    public sealed record PlayerArm(Collider? lowArmCollider = null, Collider? handOpenedCollider = null, Collider? handClosedCollider = null);

    public PlayerArm playerArm = new();

    /// <summary>A collider of the hand that is off while it holds something.</summary>
    public Collider? objectCollider;

    private Routine? _enableObjectColliderInstance, _reenableCollisionWithEntityRoutine;

    public event OnIgnoreCollision? onIgnoreCollision;

    public void PlayerIgnoreCollisionsWithEntityExtern(GrabbableEntity entity, bool value, bool ignoreWithPuppet)
    {
        foreach (var collider in entity.colliders) PlayerIgnoreCollisionsWithCollider(collider, value, ignoreWithPuppet);
    }

    public void PlayerIgnoreCollisionsWithCollider(Collider? collider, bool value, bool ignoreWithPuppet)
    {
        if (!collider.Exists() || collider.IsTrigger) return;
        onIgnoreCollision?.Invoke(collider, value);
        foreach (var part in new[] { playerArm.lowArmCollider, playerArm.handOpenedCollider, playerArm.handClosedCollider })
            if (part.Exists()) Physics.Ignore(collider, part, value);
        if (ignoreWithPuppet) playerBip.OrNull()?.SetObjectIgnoreCollisionWithPuppet(collider, value);
    }

    /// <summary>Cancels the return of collisions with what was just let go; they stay off.</summary>
    public void BreakReenableCollisionWithEntityRoutine()
    {
        _reenableCollisionWithEntityRoutine?.Stop();
        _reenableCollisionWithEntityRoutine = null;
    }

    private void CallIgnoreCollisionWithEntity(GrabbableEntity target, bool value)
    {
        if (_reenableCollisionWithEntityRoutine is not null)
        {
            BreakReenableCollisionWithEntityRoutine();
            if (target != _lastGrabbableEntity) PlayerIgnoreCollisionsWithEntity(_lastGrabbableEntity, false);
        }
        PlayerIgnoreCollisionsWithEntity(target, value);
    }

    private void PlayerIgnoreCollisionsWithEntity(GrabbableEntity? entity, bool value)
    {
        if (entity.Exists() && entity != _currentGrabbableEntity) PlayerIgnoreCollisionsWithEntityExtern(entity, value, true);
    }

    private void StopIgnoreCollisionWithEntity()
    {
        float end = Time.Now + FreeAtLast;
        MeetAgain();

        void MeetAgain() => _reenableCollisionWithEntityRoutine = Later(UntilFree, () =>
        {
            if (Time.Now < end && _lastGrabbableEntity is { } thing && (IsAtTheArm(thing) || otherHandEntityGrabber.OrNull()?.IsAtTheArm(thing) == true))
            {
                MeetAgain();
                return;
            }
            _reenableCollisionWithEntityRoutine = null;
            PlayerIgnoreCollisionsWithEntity(_lastGrabbableEntity, false);
        });
    }

    private bool IsAtTheArm(GrabbableEntity thing)
    {
        if (thing.GrabType != GrabbableEntity.GrabbableType.Object || !thing.Exists()) return false;
        foreach (var part in new[] { playerArm.lowArmCollider, playerArm.handOpenedCollider, playerArm.handClosedCollider })
            if (part.Exists() && thing.colliders.Any(own => own.Exists() && !own.IsTrigger && own.Bounds.Overlaps(part.Bounds))) return true;
        return false;
    }

    /// <summary>The player's body remembers it: who is knocked out has no hands until he is up again.</summary>
    private Routine Later(float seconds, Action call) => (playerBip.OrNull() ?? (Component)this).After(seconds, call);

    private void ReenableHandObjectCollider()
    {
        if (!objectCollider.Exists()) return;
        _enableObjectColliderInstance?.Stop();
        objectCollider.Enabled = false;
        handPoint.OrNull()?.SetClosedHandPunchColliderEnabled(true);
    }

    private void CallEnableHandObjectCollider()
    {
        _enableObjectColliderInstance?.Stop();
        _enableObjectColliderInstance = Later(UntilFree, () =>
        {
            if (objectCollider.Exists()) objectCollider.Enabled = true;
        });
    }

    // Dragging people: they go limp in the hand and fall when the last hand lets go.

    private const float UntilClear = 0.7f; // seconds

    private void GrabEnemy(GrabbableEntity part)
    {
        if (part.enemyBip.OrNull() is not { } npc) return;
        npc.BeGrabbed(Object, GameManager.instance.OrNull()?.networkState ?? "");
        if (playerBip.Exists()) npc.ignoreCollisionWithOtherBipedal(playerBip, true);
    }

    private void EndEnemyGrab(GrabbableEntity part)
    {
        if (part.enemyBip.OrNull() is not { } npc) return;
        if (playerBip.Exists()) Later(UntilClear, () => Meet(npc));
        npc.BeReleased(Object);
    }

    /// <summary>Flying away or dropping, whom the hand held has left the player's body: from now on they touch again.</summary>
    private void Meet(EnemyBip npc)
    {
        if (npc.Exists() && playerBip.Exists() && !npc.isDrag) npc.ignoreCollisionWithOtherBipedal(playerBip, false);
    }
}
