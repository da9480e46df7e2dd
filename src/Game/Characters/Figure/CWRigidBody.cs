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
public partial class CWRigidBody : Component, IDamageable
{
    private const float MaxSpin = 60; // radians a second

    public DamageReceiver? damageReceiver;
    public CWRBState currentState;
    public BodyPartType partType;

    /// <summary>Of the body, as they were when it was made.</summary>
    public float mass, drag, angularDrag;

    public Vector3 externalForce, externalTorque;

    /// <summary>The joint above, and those below.</summary>
    public CWJoint? pJoint;

    /// <inheritdoc cref="pJoint"/>
    public readonly List<CWJoint> cJoints = [];

    public ArticulatedFigure? AFParent;

    /// <summary>Sole of a foot or palm of a hand, in the segment's space; nothing for others.</summary>
    public Vector3 localBottomPosition;

    /// <summary>Held by somebody who lets no blow move it.</summary>
    public bool immuneToImpacts;

    public string bodyName = "";
    public RigidBody? body;
    public Vector3 initialLocalPos;
    public Quaternion initialLocalRot;
    public Bipedal? ownerBipedal;
    public CollisionQualityState collisionQuality;

    public Vector3 getWorldCoordinatesPoint(Vector3 point) => Object.Position + getWorldCoordinatesVector(point);
    public Vector3 getWorldCoordinatesVector(Vector3 vector) => Vector3.Transform(vector, Object.Rotation);
    public Vector3 getLocalCoordinatesPoint(Vector3 point) => getLocalCoordinatesVector(point - Object.Position);
    public Vector3 getLocalCoordinatesVector(Vector3 vector) => Vector3.Transform(vector, Quaternion.Conjugate(Object.Rotation));
    public Vector3 getAbsoluteVelocityForLocalPoint(Vector3 point) => getAbsoluteVelocityForGlobalPoint(getWorldCoordinatesPoint(point));
    public Vector3 getAbsoluteVelocityForGlobalPoint(Vector3 point) => Vector3.Cross(getAngularVelocity(), point - Object.Position) + getCMVelocity();
    public Vector3 getWorldBottomPosition() => getWorldCoordinatesPoint(localBottomPosition);
    public Vector3 getCMPosition() => Object.Position;
    public Vector3 getCMVelocity() => body!.Velocity;
    public Vector3 getAngularVelocity() => body!.AngularVelocity;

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

    public void ClearReceivers()
    {
        foreach (var receiver in Object.Components.OfType<DamageReceiver>().ToArray()) receiver.DestroyNow();
    }

    public void ReceiveDamage(Damage damage) => ownerBipedal.OrNull()?.OnReceiveDamage(damage, this);
    public void ReceiveDamage(int val) { }
    public void ReceiveDamage(Vector3 force, int damage) { }
    public void ReceiveDamage(int damage, EffectInstance modifierData) => throw new NotImplementedException($"{this} takes no effects.");
}
