namespace LastOrders;

/// <summary>
/// A blade that stays where it is thrust: in a torso, a head or a wall, never in an arm or a leg. Whoever has it in him is dragged
/// along by it until it is pulled back hard. In company whoever holds it decides both, and the others are told.
/// The model's <c>marker.end</c> is its root, <c>marker.tip</c> its point.
/// </summary>
public partial class Sword : Component
{
    private const float StartsAt = 0.1f; // units a second along the blade: slower is neither pushing nor pulling
    private const float InLessThanItsLength = 0.95f;
    private const float UntilReady = 0.15f; // seconds from coming out: the hand that let him go moves on
    private const float UntilApart = 0.4f; // seconds: on its way back to the shoulder it would strike him again

    private const float Blows = 6, Flies = 8; // units a second
    private const float Felt = 114; // N·s: by whoever thrusts, more than a jab; a harder one would stop the hand, and pull it out
    private const float Feathers = 30;
    private const float Thick = 0.6f; // units: a chest

    /// <summary>Of the joints that hold it, for each kilogram.</summary>
    public float linearDriveMultiplier = 50, angularDriveMultiplier = 50, scenarioAngularDriveMultiplier = 100;

    /// <summary>Units a second above which it goes in, and above which a hand pulls it out of somebody or of a wall.</summary>
    public float minVelocityToStick = 1, pullEnemyVelMin = 9, pullSceneVelMin = 4;

    /// <summary>How deep it goes in at once.</summary>
    public float depth = 0.3f;

    public AudioClip[] pierceEnemySound = [], pierceSceneSound = [], pullupSound = [];

    /// <summary>Its point, or the one of several that goes in; and where the blade begins.</summary>
    protected SceneObject cusp = null!, end = null!;

    private DriveJoint? stabEnemyJoint;

    private readonly ArmMotion arm = new();
    private RigidBody rb = null!;
    private objectController controller = null!;
    private Collider[] blade = [];
    private Bipedal? stabeEnemy;
    private CWRigidBody? hitBody;
    private float cameOut = float.NegativeInfinity;
    private bool drags;
    private Vector3 reached; // by its point, in the last step

    /// <summary>The hand that holds it means somebody with its point: a swing slashes, and a raised blade waits.</summary>
    internal bool isThrust;

    protected bool IsHeld => controller.isGrabbed;

    /// <summary>Nobody has to pull it.</summary>
    internal virtual bool ComesOffByItself => false;

    /// <summary>Whom it is in.</summary>
    public Bipedal? Victim => stabeEnemy.OrNull();

    /// <summary>In which of his limbs, and where it went in.</summary>
    internal (CWRigidBody Limb, Vector3 At)? Wound =>
        stabEnemyJoint is { ConnectedAnchor: { } wound } && hitBody.OrNull() is { } limb ? (limb, limb.Object.ToWorld(wound)) : null;

    public bool IsStuck => stabEnemyJoint.Exists() || sceneJoint.Exists();

    /// <summary>Nobody else has it in his hand. Thrown, it flies everywhere by itself, and the host's word holds.</summary>
    private bool IsDecidedHere => controller.entityGrabber.OrNull()?.playerBip is not { isNetworked: true };

    private Vector3 Along => Vector3.Normalize(cusp.Position - end.Position);

    /// <summary>From where it begins to its point, which isn't solid: it goes in.</summary>
    public (Vector3 Root, Vector3 Point) Edge => (end.Position, cusp.Position);

    /// <summary>Of the point; struck against somebody it is as fast as it was before.</summary>
    private Vector3 Thrust => controller.isGrabbed ? arm.VelocityAt(cusp.Position)
        : rb.VelocityBeforeStep + Vector3.Cross(rb.AngularVelocity, cusp.Position - Object.Position);

    protected override void OnCreated()
    {
        (rb, controller) = (Get<RigidBody>()!, Get<objectController>()!);
        (end, cusp) = (Object.Below("marker.end")!, Object.Below("marker.tip") ?? Object.Below("marker.tip.1")!);
        blade = [.. Object.GetAllBelow<Collider>()];
        if (Get<ExploderObject>() is { } shell) shell.onExplodeHandler += Release;
    }

    protected override void OnDestroyed() => Release();

    /// <summary>From whatever it is in.</summary>
    protected void Release()
    {
        ReleaseFromEnemy();
        ReleaseFromScene();
    }

    protected override void OnLateFrame()
    {
        arm.Watch(controller.entityGrabber.OrNull());
        if (!controller.EnableInteractionWithEnemies) return;
        Stab();
        CheckReleaseFromEnemy();
        CheckReleaseFromScene();
        if ((IsNail && !IsHeld) != isLeft) Leave(!isLeft);
    }

    /// <summary>Thrown, it turns its point into the wind.</summary>
    protected override void OnStep()
    {
        Slash();
        if (!controller.isGrabbed && !IsStuck && !rb.IsTouching && rb.Velocity.Length() > Flies)
            rb.AngularVelocity = Vector3.Cross(Along, Vector3.Normalize(rb.Velocity)) * Feathers;
    }

    /// <summary>Its point isn't solid, or it wouldn't go in: swung, it strikes whoever it passes through all the same.</summary>
    private void Slash()
    {
        var (before, now) = (reached, cusp.Position);
        reached = now;
        if (!IsHeld || isThrust || IsStuck || !IsDecidedHere || controller.entityGrabber.OrNull()?.GetHandPoint() is not { Swings: true }) return;
        uint people = Layers.Mask(Layers.EnemyRole, Layers.Character);
        if (Physics.Line(end.Position, now, out var met, people) || Physics.Line(before, now, out met, people))
            controller.Meet(new Contact(blade[0], met.Collider, met.Point, met.Normal, -rb.VelocityAt(met.Point)));
    }

    protected virtual void Stab()
    {
        if (IsHeld && Victim is not null)
        {
            RunThrough();
            return;
        }
        if (IsHeld && IsDecidedHere && !isThrust) return;
        StickToEnemy();
        StickToObject();
    }

    private bool GoesIn(float slowest) => Time.Now - cameOut > UntilReady && Thrust is var way && way.Length() > slowest && Vector3.Dot(way, Along) > 0;

    protected bool StickToEnemy()
    {
        if (stabEnemyJoint.Exists() || !IsDecidedHere || !Physics.Line(end.Position, cusp.Position, out var hit, Layers.Mask(Layers.EnemyRole))
            || !GoesIn(minVelocityToStick)) return false;
        if (hit.Collider.Object.Get<CWRigidBody>() is not { ownerBipedal: { } victim } part) return false;
        if (part.IsArm || part.IsLeg || part.IsHand || part.IsFoot) return false;

        GoInto(part, victim, hit.Point);
        CreateHitFeedback(part, hit.Point);
        Drag(true);
        WeaponDeeds.SendDartHitEnemy(this, victim, part.bodyName, hit.Point, Object.Rotation);
        return true;
    }

    /// <summary>Another player has thrust it into somebody, or pulled it out.</summary>
    public virtual void StickFromNetwork(CWRigidBody? part, Vector3 at, Quaternion turn)
    {
        if (hitBody == part) return;
        ReleaseFromEnemy();
        if (part?.ownerBipedal.OrNull() is not { } victim) return;
        var aside = at - part.Object.Position; // he may stand a little beside where the other saw him
        at = part.Object.Position + aside * (Thick / Math.Max(aside.Length(), Thick));
        if (!IsHeld) rb.Teleport(at - Vector3.Transform(Object.ToLocal(cusp.Position), turn), turn);
        GoInto(part, victim, at);
    }

    private void GoInto(CWRigidBody part, Bipedal victim, Vector3 at)
    {
        (hitBody, stabeEnemy) = (part, victim);
        victim.IgnoreCollisionWithColliders(blade, true);
        stabEnemyJoint = Hold(part.body!, at, angularDriveMultiplier);
        victim.isKeepHurting = true;
        Sound(pierceEnemySound);
    }

    /// <summary>At the place where it went in, a little deeper than it is now.</summary>
    private DriveJoint Hold(RigidBody? ground, Vector3 at, float angular)
    {
        float mass = rb.Mass;
        var along = new Drive(mass * 15000 * linearDriveMultiplier, mass * 50 * linearDriveMultiplier, mass * 350 * linearDriveMultiplier);
        var around = new Drive(mass * 300 * angular, mass * 10 * angular);
        return Object.Add(new DriveJoint
        {
            Anchor = Object.ToLocal(cusp.Position - Along * depth), ConnectedAnchor = ground?.Object.ToLocal(at) ?? at, Connected = ground,
            X = along, Y = along, Z = along, AngularX = around, AngularYZ = around,
        });
    }

    /// <summary>The victim reels and blames whoever holds it. Pushed in slowly it costs him nothing; a thrust, a swing or a throw does.</summary>
    private void CreateHitFeedback(CWRigidBody part, Vector3 at)
    {
        var thrust = Thrust;
        bool isBlow = thrust.Length() > Blows;
        new Blow(part, at, rb.Velocity * rb.Mass, 5)
        {
            By = controller.entityGrabber.OrNull()?.playerBip, Kind = BlowKind.Thing, Impulse = default, Stops = false, IsSilent = true,
            Damage = isBlow ? controller.extraDamageOnHit : 0, Scores = isBlow,
        }.Land();
        if (!isBlow || !isThrust || controller.entityGrabber.OrNull() is not { playerBip.isNetworked: false } hand) return;
        if (part.Object.Get<Collider>() is { } met)
            hand.GetHandPoint()?.Feel(new(blade[0], met, at, -Along, -thrust), new() { feedbackARB = part, worldPos = at, force = Along * Felt });
    }

    /// <summary>Deeper when it is pushed, out when it is pulled.</summary>
    private void CheckReleaseFromEnemy()
    {
        if (!stabEnemyJoint.Exists()) return;
        if (!hitBody.Exists() || !hitBody.Object.IsActive)
        {
            ReleaseFromEnemy();
            return;
        }
        controller.enableHit = false;
        stabeEnemy!.isKeepHurting = controller.isGrabbed || sceneJoint.Exists();
        Drag(controller.isGrabbed);
        if (!controller.isGrabbed || !IsPulled(stabEnemyJoint, pullEnemyVelMin) || !IsDecidedHere) return;
        WeaponDeeds.SendDartHitEnemy(this, stabeEnemy, "", cusp.Position, Object.Rotation);
        ReleaseFromEnemy();
    }

    private bool IsPulled(DriveJoint hold, float slowest)
    {
        var way = arm.VelocityAt(cusp.Position);
        float ahead = Vector3.Dot(way, Along);
        if (ahead > StartsAt)
        {
            var root = Object.ToLocal(end.Position);
            var deeper = hold.Anchor - Object.ToLocal(Object.Position + Along) * (ahead * InLessThanItsLength * Time.Delta);
            hold.Anchor = Vector3.Dot(hold.Anchor - root, Object.ToLocal(Object.Position + Along)) > 0.01f ? deeper : root;
        }
        return ahead < -StartsAt && way.Length() > slowest;
    }

    protected void ReleaseFromEnemy()
    {
        if (stabeEnemy.OrNull() is { } victim)
        {
            victim.isKeepHurting = false;
            After(UntilApart, () =>
            {
                if (victim.Exists() && stabeEnemy != victim) victim.IgnoreCollisionWithColliders(blade, false);
            });
            Drag(false);
        }
        if (stabEnemyJoint.Exists())
        {
            stabEnemyJoint.Destroy();
            Sound(pullupSound);
            controller.EnableHit(0);
        }
        (stabEnemyJoint, stabeEnemy, hitBody, cameOut, drags) = (null, null, null, Time.Now, false);
    }

    /// <summary>Only while a hand holds the blade: else the victim would hang on it for ever.</summary>
    private void Drag(bool on)
    {
        if (drags == on || stabeEnemy.OrNull() is not { } victim) return;
        drags = on;
        victim.TakeAlong(Object, on);
    }

    private void Sound(AudioClip[] clips) => Takes.Play(clips, cusp.Position, 1);
}
