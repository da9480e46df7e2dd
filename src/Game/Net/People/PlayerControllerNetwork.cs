namespace LastOrders;

public enum PlayerControlType { head, leftHand, rightHand, leftFoot, rightFoot }

/// <summary>
/// One tracked point of a player: it follows its device with a fixed offset and knows how fast it moves. Played together, its
/// pose is carried to the others; alone, it belongs to nobody else.
/// </summary>
[Order(-50)] // hands and bodies read it in the same step
public sealed class PlayerControllerNetwork : EntityEventListener<IControllerObject>
{
    public PlayerControlType type;

    /// <summary>In the device's frame; degrees about x, y and z.</summary>
    public Vector3 puppetOculusPositionOffset, puppetOculusRotationOffset;

    /// <summary>The offsets in use; a change of character carries them over.</summary>
    public Vector3 currentOffsetPosition, currentOffsetRotation;

    /// <summary>The tracked device that this point follows.</summary>
    public SceneObject? controller;

    /// <summary>The body's grabber of this hand.</summary>
    public EntityGrabber? entityGrabber;

    /// <summary>Where a head wears things.</summary>
    public SceneObject? glassPoint, maskPoint, hatPoint, mouthPoint, nosePoint;

    /// <summary>Called once, when the owner's body is known.</summary>
    public EventList OnPlayerBipSynced = new();

    private const float Patience = 15; // real seconds

    /// <summary>What of a fallen friend this hand holds.</summary>
    public SceneObject? GrabObject { get; private set; }

    public bool isGrabbingBody { get; private set; }

    /// <summary>What pulls, where the fallen one plays.</summary>
    public PlayerDrag? grabJoint;

    private readonly Samples samples = new(SettingsManager.instance.linearRegressionValues);
    private Vector3 previousPosition;
    private Quaternion previousRotation;
    private float lastPositionTime;
    private PlayerBip? owner;

    /// <summary>Where it is by now, as its owner has told. While this game stood still he may have walked far, and his copy has yet to follow.</summary>
    public Vector3 Newest => state is { transform: { IsKnown: true, Position: var told } } ? told : Object.Position;

    public Vector3 velocity { get; private set; }
    public Vector3 angularVelocity { get; private set; }

    public PlayerBip? OwnerPlayer
    {
        get => owner;
        set
        {
            if (owner == value) return;
            owner = value;
            if (!value.Exists()) return;
            OnPlayerBipSynced.Invoke();
            OnPlayerBipSynced.Clear();
        }
    }

    /// <summary>The body takes the point, and the point its hand or its mouth.</summary>
    public void SetOwnerPlayer(PlayerBip body)
    {
        OwnerPlayer = body;
        if (type == PlayerControlType.head) body.mouth = mouthPoint;
        entityGrabber = type switch
        {
            PlayerControlType.leftHand => body.leftTEntityGrabber,
            PlayerControlType.rightHand => body.rightEntityGrabber,
            _ => null,
        };
    }

    /// <summary>Copies the offsets that the template gives.</summary>
    public void UpdateOffsets() =>
        (currentOffsetPosition, currentOffsetRotation) = (puppetOculusPositionOffset, puppetOculusRotationOffset);

    /// <summary>Where the hand will be when the picture shows it.</summary>
    public Vector3 GetPosition()
    {
        var settings = SettingsManager.instance;
        return settings.useLinearRegressionForPosition
            ? Object.Position + samples.Slope * (World.StepSeconds * settings.framesToExtrapolatePosition)
            : Object.Position;
    }

    public Vector3 GetVelocity() => SettingsManager.instance.useLinearRegressionForVelocity ? samples.Slope : velocity;

    // Played together.

    protected internal override void Attached()
    {
        state!.transform.Bound = Object;
        if (entity!.IsOwner) state.isControl = type <= PlayerControlType.rightHand;
        else HandDeeds.SendPlayerControllerNetworkSync(this, null, request: true);
    }

    /// <summary>Somebody has just learnt of this hand: whose it is, whether it is a fist, what it holds, and whether that runs.</summary>
    public void SendPlayerControllerNetworkSync()
    {
        if (entity is { IsOwner: true }) GameManager.instance.OrNull()?.Run(Answer());
    }

    private IEnumerator<Wait> Answer()
    {
        yield return ConduitUtils.Until(() => OwnerPlayer.Exists(), Patience);
        if (!this.Exists() || !OwnerPlayer.Exists()) yield break;
        HandDeeds.SendPlayerControllerNetworkSync(this, OwnerPlayer, request: false);
        if (entityGrabber.OrNull() is not { } hand) yield break;
        if (hand.GetCurrentGrabbableEntity() is { fixture: GrabbableEntity.Fixture.None } held)
            HandDeeds.SendStartGrabEntity(this, held);
        if (hand.IsHandClosed) HandDeeds.SendCloseHand(this);
        if (hand.IsTriggerDown) HandDeeds.SendTriggerHandInput(this, true);
        if (hand.GetCurrentGrabbableEntity()?.objectController.OrNull() is GunController { IsShooting: true } gun)
            WeaponDeeds.sendGunShootStart(gun);
    }

    /// <summary>Takes a fallen friend by a segment, to pull him to his feet.</summary>
    /// <param name="grip">In the segment's space.</param>
    public void TryGrabPlayerBody(CWRigidBody segment, Vector3 grip)
    {
        if (isGrabbingBody || segment.ownerBipedal is not PlayerBip { isFallDown: true } friend) return;
        (isGrabbingBody, GrabObject) = (true, segment.Object);
        DragDeeds.playerStartDrag(friend, this, segment.bodyName, default, grip);
    }

    public void endDrag()
    {
        if (isGrabbingBody && GrabObject.OrNull()?.Get<CWRigidBody>()?.ownerBipedal is PlayerBip friend)
            DragDeeds.playerEndDrag(friend, this);
        (isGrabbingBody, GrabObject) = (false, null);
    }

    protected override void OnStart()
    {
        UpdateOffsets();
        (previousPosition, previousRotation) = (Object.Position, Object.Rotation);
        samples.Fill(Time.Now, Object.Position);
    }

    protected override void OnStep()
    {
        UpdateHandPositions();
        if (SettingsManager.instance.velocityPooling == VelocityPoolingType.fixedUpdate) UpdateVelocities(World.StepSeconds);
    }

    /// <summary>After the devices, before the body that hangs on this point takes its pose.</summary>
    protected override void OnAnimate()
    {
        UpdateHandPositions();
        if (SettingsManager.instance.velocityPooling == VelocityPoolingType.update) UpdateVelocities(Time.Delta);
    }

    private void UpdateHandPositions()
    {
        if (!controller.Exists()) return;
        var turn = currentOffsetRotation * (MathF.PI / 180);
        Object.SetPose(controller.Position + Vector3.Transform(currentOffsetPosition, controller.Rotation),
            Quaternion.Normalize(controller.Rotation * Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z)));
    }

    /// <param name="dt">Seconds since the last sample; a hand that stood still in a physics step gives none.</param>
    private void UpdateVelocities(float dt)
    {
        if (SettingsManager.instance.velocityPooling == VelocityPoolingType.fixedUpdate)
        {
            if (Vector3.Distance(Object.Position, previousPosition) < 0.001f) return;
            (dt, lastPositionTime) = (Time.Now - lastPositionTime, Time.Now);
        }
        if (dt <= 0) return; // time stands still
        velocity = ZUPUtils.GetTransformVelocity(Object.Position, previousPosition, dt);
        angularVelocity = ZUPUtils.GetTransformAngularVelocity(previousRotation, Object.Rotation, dt) * SettingsManager.instance.angularVelocityMultiplier;
        (previousPosition, previousRotation) = (Object.Position, Object.Rotation);
        samples.Push(Time.Now, Object.Position);
    }

    /// <summary>The last moments of a hand, from which its speed is judged.</summary>
    private sealed class Samples(int count)
    {
        private readonly List<float> times = [];
        private readonly List<Vector3> positions = [];

        /// <summary>Leaves the newest out: it may be half a movement.</summary>
        public Vector3 Slope
        {
            get
            {
                var slope = ZUPUtils.GetPredictedVariation(times, positions, 0, count - 1);
                return float.IsFinite(slope.X + slope.Y + slope.Z) ? slope : Vector3.Zero;
            }
        }

        public void Fill(float time, Vector3 position)
        {
            for (int i = 0; i < count; i++)
            {
                times.Add(time);
                positions.Add(position);
            }
        }

        public void Push(float time, Vector3 position)
        {
            times.RemoveAt(0);
            positions.RemoveAt(0);
            times.Add(time);
            positions.Add(position);
        }
    }
}
