namespace LastOrders;

/// <summary>Where and how two segments met; the normal points to the own one.</summary>
public readonly record struct ContactPointInfo(Vector3 cp, Vector3 n, Vector3 v, Collider? collider1, Collider? collider2);

/// <summary>How a segment moved when it was made.</summary>
public readonly record struct CWRBState(Vector3 position, Quaternion orientation, Vector3 velocity, Vector3 angularVelocity);

public enum CollisionQualityState { low, high, forceHigh }

/// <summary>
/// One segment of a physical body: an arm, the head, a shin. It remembers how it was made, tells its body what it runs into,
/// and takes the damage that is meant for it.
/// </summary>
[Order(-20)]
public class CWRigidBody : Component, IDamageable
{
    private const float MaxSpin = 60; // radians a second

    public DamageReceiver? damageReceiver;
    public CWRBState currentState;
    public BodyPartType partType;

    /// <summary>Of the body, as they were when it was made.</summary>
    public float mass, drag, angularDrag;

    /// <summary>The joint above, and those below.</summary>
    public CWJoint? pJoint;

    /// <inheritdoc cref="pJoint"/>
    public readonly List<CWJoint> cJoints = [];

    public ArticulatedFigure? AFParent;

    /// <summary>Sole of a foot or palm of a hand, in the segment's space; nothing for others.</summary>
    public Vector3 localBottomPosition;

    public string bodyName = "";

    public bool IsHead => bodyName.Contains("head");
    public bool IsHips => bodyName.Contains("pelvis");

    /// <summary>From the shoulder to the wrist.</summary>
    public bool IsArm => bodyName.Contains("Arm");
    public bool IsHand => bodyName.Contains("Hand");

    /// <summary>From the hip to the ankle.</summary>
    public bool IsLeg => bodyName.Contains("Leg");
    public bool IsFoot => bodyName.Contains("Foot");

    public RigidBody? body;
    public Vector3 initialLocalPos;
    public Quaternion initialLocalRot;
    public Bipedal? ownerBipedal;
    public CollisionQualityState collisionQuality;

    public Vector3 getWorldCoordinatesPoint(Vector3 point) => Object.Position + getWorldCoordinatesVector(point);
    public Vector3 getWorldCoordinatesVector(Vector3 vector) => Vector3.Transform(vector, Object.Rotation);
    public Vector3 getLocalCoordinatesPoint(Vector3 point) => getLocalCoordinatesVector(point - Object.Position);
    public Vector3 getLocalCoordinatesVector(Vector3 vector) => Vector3.Transform(vector, Quaternion.Conjugate(Object.Rotation));
    public Vector3 getWorldBottomPosition() => getWorldCoordinatesPoint(localBottomPosition);
    public Vector3 getCMVelocity() => body!.Velocity;

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        body.MaxAngularSpeed = MaxSpin;
        currentState = new(Object.Position, Object.Rotation, body.Velocity, body.AngularVelocity);
        (mass, drag, angularDrag) = (body.Mass, body.Damping, body.AngularDamping);
        (initialLocalPos, initialLocalRot) = (Object.LocalPosition, Object.LocalRotation);
        if (bodyName == "") bodyName = Object.Name;

        ownerBipedal = Object.Root.GetBelow<Bipedal>(inactive: true) ?? throw new InvalidOperationException($"{this} belongs to nobody.");
        ownerBipedal.OnDragStart += OnPuppetForceCollisionQualityHigh;
        ownerBipedal.OnDragEnd += OnPuppetNormalCollisionQuality;
        ownerBipedal.SetUseCwRigidbodiesVelocityLimit(true);
        ownerBipedal.SetCwRigidbodiesVelocityLimit(SettingsManager.instance.puppetBodyMaxVelocity);
        GetReferences();
        if (!SettingsManager.instance.newPunchSystem && damageReceiver is not null)
            damageReceiver.damageVulnerabilities &= ~Damage.SourceType.Player;

        foreach (string bottom in (ReadOnlySpan<string>)["lPelma", "rPelma", "lPalm", "rPalm"])
        {
            if (Object.Child(bottom) is not { } marker) continue;
            localBottomPosition = getLocalCoordinatesPoint(marker.Position);
            break;
        }
        SetBodyPartTypeByName();
    }

    public void GetReferences() => damageReceiver ??= Get<DamageReceiver>();

    public void SetBodyPartTypeByName() => partType =
        bodyName.Contains("hip") || bodyName.Contains("pelvis") ? BodyPartType.Hip
        : bodyName.Contains("LowerLeg") ? BodyPartType.Leg
        : bodyName.Contains("LowerArm") ? BodyPartType.Arm
        : bodyName.Contains("head") ? BodyPartType.Head : BodyPartType.Body;

    public void ReceiveDamage(Damage damage) => ownerBipedal.OrNull()?.OnReceiveDamage(damage, this);
    public void ReceiveDamage(int val) { }
    public void ReceiveDamage(Vector3 force, int damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} takes no effects.");

    // What the segment touches.

    public delegate void CollisionFeedbackHandler(HitFeedback feedback, ContactPointInfo cp);
    public delegate void ParticleFeedbackHandler(CWRigidBody segment, SceneObject particles);

    /// <summary>The latest contact with anything but the own body; none or one.</summary>
    public readonly List<ContactPointInfo> contactPoints = new(1);

    private readonly HitFeedback felt = new(); // limbs touch something all the time

    /// <summary>What it tells is written over by the next contact.</summary>
    public event CollisionFeedbackHandler? onCollisionEnterHandler;
    public event ParticleFeedbackHandler? onParticleCollisionHandler;

    protected override void OnContactBegin(Contact contact)
    {
        if (IsOwn(contact)) return;
        Note(contact); // a quick blow may touch for a single step
        if (onCollisionEnterHandler is null) return;
        float speed = contact.RelativeVelocity.Length();
        felt.feedbackARB = this;
        felt.localPos = getLocalCoordinatesPoint(contact.Point);
        felt.force = contact.RelativeVelocity;
        felt.bodySpringKp = Math.Clamp(580 - 19 * speed, 10, 200);
        felt.bodySpringKd = Math.Clamp(20 - 0.5f * speed, 5, 10);
        felt.rootExternalTorqueKp = Math.Clamp(60 - 2 * speed, 0.0001f, 10);
        felt.rootExternalTorqueKd = Math.Clamp(300 - 10 * speed, 0.0001f, 100);
        felt.damage = Math.Clamp(6.7f * speed - 100, 0, 100);
        onCollisionEnterHandler(felt, Describe(contact));
    }

    protected override void OnContactStay(Contact contact)
    {
        if (!IsOwn(contact)) Note(contact);
    }

    protected override void OnContactEnd(Contact contact) => contactPoints.Clear();
    protected override void OnParticleHit(SceneObject other) => onParticleCollisionHandler?.Invoke(this, other);

    private void Note(Contact contact)
    {
        contactPoints.Clear();
        contactPoints.Add(Describe(contact));
    }

    private bool IsOwn(Contact contact) => contact.Other.Object.Root == Object.Root;

    private static ContactPointInfo Describe(Contact contact) =>
        new(contact.Point, contact.Normal, contact.RelativeVelocity, contact.Own, contact.Other);

    // Keeps the segment in the room, slow enough, and where somebody nailed it.

    private const float FloorSlack = 0.1f;

    public float fixPositionKp, fixPositionKd;
    public Vector3 fixTargetPosition;
    public SceneObject? fixedTarget;

    /// <summary>Lifts it back when it has sunk through the floor.</summary>
    public void ForceAboveGround()
    {
        var at = Object.Position;
        if (at.Y >= GameGlobeData.planeLevel - FloorSlack || ownerBipedal is { keepAboveFloor: false }) return;
        if (VenueRules.Here.isDrop(at)) return;
        body!.Teleport(at with { Y = GameGlobeData.planeLevel + FloorSlack }, Object.Rotation);
        body.Velocity = body.Velocity with { Y = MathF.Max(0, body.Velocity.Y) }; // or it falls through again
    }

    /// <summary>Holds the segment at a speed at which it can't pass through a wall within one step.</summary>
    public void PreventScenarioPenetration()
    {
        if (ownerBipedal is not { } owner || !owner.GetUseCwRigidbodiesVelocityLimit()) return;
        float speed = body!.Velocity.Length(), limit = owner.GetCwRigidbodiesVelocityLimit();
        if (speed > limit) body.Velocity *= limit / speed;
    }

    public void SetCollisionQualityHigh()
    {
        collisionQuality = CollisionQualityState.high;
        body!.IsContinuous = true;
    }

    public void SetCollisionQualityNormal()
    {
        collisionQuality = CollisionQualityState.low;
        body!.IsContinuous = false;
    }

    public void OnPuppetForceCollisionQualityHigh()
    {
        SetCollisionQualityHigh();
        collisionQuality = CollisionQualityState.forceHigh;
    }

    public void OnPuppetNormalCollisionQuality() => SetCollisionQualityNormal();

    private const float MostHeld = 700; // N: whoever weighs more slips off

    /// <summary>Pulls the palm or the sole to a point. One that is held already stays where it is.</summary>
    /// <param name="position">In the target's space; in the world without one.</param>
    public void addFixedPositionJoint(SceneObject? target, Vector3 position, float kp, float kd)
    {
        if (!isFixedPosition()) (fixedTarget, fixTargetPosition, fixPositionKp, fixPositionKd) = (target, position, kp, kd);
    }

    /// <summary>Before each step.</summary>
    public void PullToFixedPosition()
    {
        if (!isFixedPosition()) return;
        if (fixedTarget is { } target && !target.Exists())
        {
            removeFixedPositionJoint();
            return;
        }
        var hold = getWorldBottomPosition();
        var force = ((fixedTarget?.ToWorld(fixTargetPosition) ?? fixTargetPosition) - hold) * fixPositionKp - body!.VelocityAt(hold) * fixPositionKd;
        float size = force.Length();
        body.AddForceAt(size > MostHeld ? force * (MostHeld / size) : force, hold);
    }

    public void removeFixedPositionJoint()
    {
        if (isFixedPosition()) (fixedTarget, fixTargetPosition, fixPositionKp, fixPositionKd) = (null, default, 0, 0);
    }

    public bool isFixedPosition() => fixPositionKp != 0;
}
