namespace LastOrders;

/// <summary>
/// The joint between hand and thing. For the player at this machine it hangs on the tracked controller, which never shakes, and
/// the arm follows the thing; for others it hangs on the hand.
/// </summary>
public sealed partial class EntityGrabber
{
    /// <summary>Where in the hand a thing's grab point comes to lie. Its parent stands in the hand as a controller does.</summary>
    public SceneObject? attachSocket;

    private GrabJoint? _grabJoint;
    private SceneObject? controllerAttachSocket, fakeIKTarget;

    public GrabJoint? GetGrabJoint() => _grabJoint;
    public SceneObject GetAttachSocket() => controllerAttachSocket.OrNull() ?? attachSocket.OrNull() ?? Object;

    protected override void OnBeforeSolver() => _grabJoint?.Follow(GetCurrentGrabbableEntity()?.IsTouching == true);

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

    private bool ShouldUseHandGrabIK() => SettingsManager.instance.useHandGrabIK && playerBip.OrNull() is { isNetworked: false };
    private bool ShouldUseHandGrabIK(GrabbableEntity entity) => ShouldUseHandGrabIK() && entity.itemGrabData is not { ignoreArmIK: true };

    private void BuildGrabJoint()
    {
        UpdateGrabberPalmPosition();
        _grabJoint = new GrabJoint(GetAttachSocket());
    }

    private void CreateGrabJoint(GrabbableEntity entity)
    {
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
        if (entity.GetClosestGrabPoint(Object, playerHand) is { } point)
        {
            ZUPUtils.GetBaseItemSnappingPosition(GetAttachSocket(), thing, point, out var inHand, out var turned);
            thing.SetPose(data is null or { snapPosition: true } ? inHand : position, data is null or { snapRotation: true } ? turned : rotation);
        }
        _grabJoint.Connect(body, data?.objectGrabStrength ?? 1);
        if (ShouldUseHandGrabIK(entity)) LetArmFollow(thing);
        thing.SetPose(position, rotation);
    }

    private void LetArmFollow(SceneObject thing)
    {
        if (playerBip.OrNull()?.controlIK.OrNull() is not { } ik || _playerControllerNetworkPoint.OrNull()?.Object is not { } controller) return;
        fakeIKTarget = new SceneObject("FakeIK");
        fakeIKTarget.SetPose(controller.Position, controller.Rotation);
        thing.Add(fakeIKTarget, keepWorldPose: true);
        AimArm(ik, fakeIKTarget, afterPhysics: true);
    }

    private void ReleaseIK()
    {
        fakeIKTarget.OrNull()?.Destroy();
        fakeIKTarget = null;
        if (playerBip.OrNull()?.controlIK.OrNull() is { } ik && _playerControllerNetworkPoint.OrNull() is { } controller)
            AimArm(ik, controller.Object, afterPhysics: false);
    }

    private void AimArm(TrackedBodyIK ik, SceneObject target, bool afterPhysics)
    {
        var after = playerBip!.iKAfterPhysics.OrNull();
        if (IsLeft) ik.LeftHand = target;
        else ik.RightHand = target;
        if (after is null) return;
        if (IsLeft) after.updateLeft = afterPhysics;
        else after.updateRight = afterPhysics;
    }
}
