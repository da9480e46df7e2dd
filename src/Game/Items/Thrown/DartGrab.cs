namespace LastOrders;

/// <summary>A prick: it costs by its force, and nothing right after another of the same.</summary>
public sealed class DartController : objectController
{
    private const float Least = 2, Most = 10, ByForce = 0.3f;   // life; of its impulse
    private const float Numb = 2;                               // seconds

    private float hurtAt = float.NegativeInfinity;

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        float force = (rb.OrNull()?.VelocityBeforeStep.Length() ?? 0) * (rb.OrNull()?.Mass ?? 0);
        blow.Damage = Time.Now < hurtAt + Numb ? 0 : Math.Clamp(force * ByForce, Least, Most);
        if (blow.Damage > 0) hurtAt = Time.Now;
        return blow;
    }
}

/// <summary>
/// Flies point first, and the point stays in whatever it meets: a wall, a table, a nose. It goes along with it until a hand pulls it
/// out, or until there is nothing left to be stuck in. It hurts as any thrown thing does. The point is the model's <c>marker.tip</c>.
/// </summary>
public sealed class DartGrab : Component
{
    private const float EyeDistance = 0.35f, EyesOverMouth = 0.19f, SlowestForAnEye = 6;
    private const float SlowestForWind = 4;     // units a second

    /// <summary>How deep the point goes in.</summary>
    public float depth = 0.06f;

    /// <summary>How fast its feathers turn it into the wind; and revolutions a second, for what has none.</summary>
    public float feathers = 14, spin;

    /// <summary>Fired, it flies past this.</summary>
    private SceneObject? launcher;

    private RigidBody body = null!;
    private Clinging hold = null!;
    private Vector3 tip;
    private bool hasFlown;

    public bool IsStuck => hold.IsStuck;

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        body.IsContinuous = true;
        hold = Get<Clinging>() ?? Object.Add(new Clinging());
        hold.CameOff += () => tossDarts(null);
        if (Object.Below("marker.tip") is { } point) tip = Object.ToLocal(point.Position);
        if (Get<GrabbableEntity>() is { } grip) grip.OnApplyGrab += () => tossDarts(null);
    }

    /// <summary>Frees it, and makes it ready to stick: one that is only pushed off a table isn't.</summary>
    public void tossDarts(SceneObject? newLauncher)
    {
        hasFlown = true;
        launcher = newLauncher;
        hold.ComeOff();
    }

    /// <param name="position">From the ground's place, as the ground is turned.</param>
    public void startStab(SceneObject ground, Vector3 position, Quaternion rotation)
    {
        hasFlown = false;
        hold.StickTo(ground, position, rotation);
        if (ground.Get<CWRigidBody>()?.ownerBipedal is Bipedal victim and not PlayerBip) Get<Upsetting>()?.Upset(victim); // he never met it here
    }

    protected override void OnStep()
    {
        if (!hasFlown || IsHeld || IsStuck || body.Velocity.Length() < SlowestForWind) return;
        if (spin > 0) body.AngularVelocity = Object.Up * (spin * MathF.Tau);
        else body.AngularVelocity = Vector3.Cross(Object.Forward, Vector3.Normalize(body.Velocity)) * feathers;
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (!hasFlown || IsHeld || IsStuck || Get<ObjectNetwork>() is { IsSteered: true }) return;
        if (contact.OtherObject == launcher || contact.OtherObject.Has<DartGrab>() || IsPassed(contact.Other)) return;
        var ground = GroundOf(contact);
        var way = contact.RelativeVelocity.LengthSquared() > 1 ? Vector3.Normalize(-contact.RelativeVelocity) : -contact.Normal;
        var turn = Rotations.Facing(way - contact.Normal);
        var at = contact.Point + Vector3.Transform(Vector3.UnitZ * depth - tip, turn);
        bool isTheHosts = Get<ConduitEntity>() is { IsOwner: false };                       // he decides where it stays
        bool wasThrownHere = Thrower is { } thrower ? !thrower.isNetworked : !isTheHosts;   // and whoever threw it, whom it has met
        if (wasThrownHere && ground.Get<CWRigidBody>() is { ownerBipedal: Bipedal victim and not PlayerBip } part)
        {
            if (contact.RelativeVelocity.Length() > SlowestForAnEye && WasEyeHit(victim, contact.Point))
                DiscoveryManager.DiscoveryFound(DiscoveryID.Bullzeye, whose: Thrower);
            WeaponDeeds.SendDartHitEnemy(this, victim, part.bodyName, at, turn);
        }
        Object.SetPose(at, turn);
        hasFlown = false;
        if (isTheHosts) hold.SeemToStickTo(ground);
        else hold.StickTo(ground);
    }

    private bool IsHeld => Get<GrabbableEntity>() is { IsGrabbed: true };

    /// <summary>Or shot it. He knows best whom it has met.</summary>
    internal PlayerBip? Thrower => Get<objectController>()?.Thrower.OrNull()?.playerBip;

    /// <summary>Whoever threw it, and the hands of his friends.</summary>
    private bool IsPassed(Collider met) =>
        met.Object.GetAbove<PlayerBip>() is { } player && (player == Thrower || met.Object.Get<CWRigidBody>() is null or { IsHand: true });

    /// <summary>Who sleeps wakes by it, and then has limbs.</summary>
    private static SceneObject GroundOf(Contact contact) => Bipedal.Behind(contact.Other) is { } sleeper
        ? sleeper.cwRigidBodies.MinBy(part => Vector3.DistanceSquared(part.Object.Position, contact.Point))!.Object
        : contact.Other.Object;

    private static bool WasEyeHit(Bipedal victim, Vector3 point) =>
        victim.mouthPoint.OrNull() is { } mouth && Vector3.Distance(mouth.Position + Vector3.UnitY * EyesOverMouth, point) < EyeDistance;
}
