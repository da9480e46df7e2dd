namespace LastOrders;

/// <summary>
/// An updraft. It lifts by the depth below its top, so that things come to float there. Whoever walks into it loses his footing, and
/// is thrown out along its forward axis when it has had its fun: who floats for ever can't be beaten.
/// </summary>
public sealed class GravityForceBehaviour : SimpleCollisionBehaviour
{
    /// <summary>Units/s² for each unit below the top, or everywhere without <see cref="useDistance"/>.</summary>
    public float targetForce = 15;

    public bool stopForceOnTop = true, useDistance = true, useDamping = true;

    /// <summary>Share of the speed that is lost on leaving.</summary>
    public float speedDampening;

    /// <summary>Its highest point is where the lift ends.</summary>
    public Collider? collider;

    /// <summary>Share of the speed lost in a second, pull to the middle, and how the air changes sides: steady air holds a man like a coat on a hook.</summary>
    public float calm, hold, gusts;

    /// <summary>Seconds until it throws somebody out, and units/s² sideways with which it does.</summary>
    public float tires = float.PositiveInfinity, toss = 16;

    /// <summary>
    /// Seconds for which people mind their steps after somebody has flown: then it lifts only those who are pushed or thrown into it, or fall there.
    /// </summary>
    public float warns;

    private const float ThrowSeconds = 2, ThrowLift = 18;
    private const float LeavesAlone = 40; // seconds: else it would have the same one again and again, who only wants to go home

    private readonly Adrift flying = new(static who => who.BeBlownAway());
    private readonly Dictionary<EnemyBip, float> spared = []; // until when
    private float warnedUntil;

    /// <summary>It has just thrown him out.</summary>
    public bool Spares(EnemyBip? who) => who is not null && spared.TryGetValue(who, out float end) && Time.Now < end;

    protected override void OnStart() => collider ??= Get<Collider>();

    protected override void OnTriggerEnter(Collider other)
    {
        base.OnTriggerEnter(other);
        if (other.Body is not { } body || !Rigidbodies.Contains(body)) return; // who isn't listed would never be let go
        if (Adrift.OwnerOf(body) is { } who && (Time.Now >= warnedUntil || who.isFallDown || who.isHurting && body.Get<CWRigidBody>() is { IsHips: true }))
            Take(who, body);
    }

    private void Take(EnemyBip who, RigidBody body)
    {
        if (flying.Has(who) || Spares(who)) return;
        flying.Take(body);
        if (flying.Has(who)) warnedUntil = Time.Now + warns;
    }

    /// <summary>Whoever minds his steps stands in it as on any floor, until he falls.</summary>
    private bool Lifts(RigidBody body)
    {
        if (Adrift.OwnerOf(body) is not { } who) return true;
        if (who.isFallDown) Take(who, body);
        return flying.Has(who) || !Spares(who) && (who.isFallDown || warns == 0);
    }

    protected override void Left(RigidBody body)
    {
        if (useDamping) body.Velocity *= 1 - speedDampening;
        if (flying.TimeOf(body) > tires) spared[Adrift.OwnerOf(body)!] = Time.Now + LeavesAlone;
        flying.LetGo(body, Rigidbodies);
    }

    protected override void OnDisabled()
    {
        flying.LetGoOfAll();
        spared.Clear();
        Rigidbodies.Clear();
    }

    protected override void OnStep()
    {
        base.OnStep();
        if (Rigidbodies.Count == 0 || collider is null) return;
        var bounds = collider.Bounds;
        foreach (var body in Rigidbodies)
        {
            float below = bounds.Max.Y - body.Object.Position.Y;
            if (stopForceOnTop && below < 0 || !Lifts(body)) continue;
            body.Wake();
            if (!IsThrownOut(body))
                body.AddAcceleration(Vector3.UnitY * (useDistance ? targetForce * MathF.Abs(below) : targetForce) + Air(body, bounds.Center, below));
        }
    }

    private Vector3 Air(RigidBody body, Vector3 middle, float below)
    {
        var aside = (middle - body.Object.Position) with { Y = 0 };
        float now = Time.Now;
        var gust = new Vector3(MathF.Sin(now * 1.9f + below), 0.9f * MathF.Sin(now * 2.7f), MathF.Cos(now * 1.4f - below)) * gusts;
        return gust + Vector3.Cross(Vector3.UnitY, aside) * (gusts * 0.5f) + aside * hold - body.Velocity * calm;
    }

    /// <summary>After that he may get up wherever he hangs, and nothing lifts him until he has left.</summary>
    private bool IsThrownOut(RigidBody body)
    {
        float over = flying.TimeOf(body) - tires;
        if (over < 0) return false;
        if (over > ThrowSeconds) Adrift.OwnerOf(body)!.isKeepFalldown = false;
        else body.AddAcceleration(Vector3.UnitY * ThrowLift + Object.Forward * toss);
        return true;
    }
}

/// <summary>
/// A turntable, or a wheel: a kinematic disc that really turns, and needs no more to carry what lies on it. Or the inside of a drum: what comes
/// into its trigger goes round with it for a while, and flies out along its forward axis.
/// </summary>
[Heeds(Layers.Default, Layers.PropsLayer, Layers.Debris, Layers.Darts)]
public sealed class CircularForceBehaviour : MovingGround
{
    private const float Spits = 9; // units a second at which things leave a drum

    /// <summary>Degrees in a physics step.</summary>
    public float speed;

    public SimpleCollisionBehaviour.CollisionType collisionType;

    /// <summary>In the world, one unit long. Looking back from where it points, one sees everything turn clockwise.</summary>
    public Vector3 orbitAxis = -Vector3.UnitY;

    /// <summary>How far from the axis things go round in a drum, and for how many seconds.</summary>
    public float radius = 0.45f, keeps = 4;

    /// <summary>Things that a drum keeps until somebody takes them; it spits out all others.</summary>
    public List<SceneObject> belongs = [];

    private readonly Dictionary<RigidBody, float> inside = [];

    private bool IsDrum => collisionType == SimpleCollisionBehaviour.CollisionType.Trigger;

    protected override void OnTriggerEnter(Collider other)
    {
        if (IsDrum && other.Body is { IsKinematic: false } body
            && body.Get<GrabbableEntity>() is { IsGrabbed: false, GrabType: GrabbableEntity.GrabbableType.Object }) inside.TryAdd(body, Time.Now);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body is { } body) inside.Remove(body);
    }

    private void Tumble()
    {
        foreach (var (body, since) in inside)
        {
            if (!body.Exists() || body.Get<GrabbableEntity>() is { IsGrabbed: true })
            {
                inside.Remove(body);
                if (body.Exists()) belongs.Remove(body.Object); // he may keep it
                continue;
            }
            body.Wake();
            float stays = Time.Now - since;
            if (stays > keeps && !belongs.Contains(body.Object))
            {
                if (stays < keeps + 0.2f) body.Velocity = Object.Forward * Spits + Vector3.UnitY * 2;
                continue;
            }
            var from = body.Object.Position - Object.Position;
            var along = orbitAxis * Vector3.Dot(from, orbitAxis);
            var out_ = from - along;
            var way = out_.LengthSquared() > 1e-4f
                ? Vector3.Normalize(out_) : Vector3.Normalize(Vector3.Cross(orbitAxis, Vector3.UnitY + Vector3.UnitX * 0.1f));
            var next = Vector3.Transform(way, Orbit) * float.Lerp(out_.Length(), radius, 0.1f) + along * 0.95f;
            body.Velocity = (next - from) / World.StepSeconds;
            body.AngularVelocity = orbitAxis * (Angle / World.StepSeconds);
        }
    }

    private readonly HashSet<RigidBody> load = [];

    private float Angle => float.DegreesToRadians(speed);
    private Quaternion Orbit => Quaternion.CreateFromAxisAngle(orbitAxis, Angle);

    protected override float Turn => Angle * orbitAxis.Y;

    private Vector3 FromAxis(Vector3 place)
    {
        var from = place - Object.Position;
        return from - orbitAxis * Vector3.Dot(from, orbitAxis);
    }

    protected override void OnContactStay(Contact contact)
    {
        if (contact.OtherBody is { IsKinematic: false } body) load.Add(body);
    }

    /// <summary>Friction takes things along the tangent, which in the end leads over the edge.</summary>
    protected override void OnAfterSolver()
    {
        foreach (var body in load)
            if (body.Exists()) body.Object.Position -= FromAxis(body.Object.Position) * (Angle * Angle / 2);
        load.Clear();
    }

    /// <summary>Along the circle, not along its tangent: that would lead outwards.</summary>
    protected override Vector3 Next(Vector3 place) => Object.Position + Vector3.Transform(place - Object.Position, Orbit);

    /// <summary>Nobody stands on a wheel.</summary>
    protected override bool Carries(Vector3 feet) =>
        MathF.Abs(orbitAxis.Y) > 0.7f && FromAxis(feet).Length() < size.X / 2 && MathF.Abs(Vector3.Dot(feet - Object.Position, orbitAxis)) < 1;

    protected override void OnStep()
    {
        if (speed == 0) return;
        if (IsDrum)
        {
            Tumble();
            return;
        }
        Get<RigidBody>()!.MoveTo(Object.Position, Quaternion.Normalize(Orbit * Object.Rotation));
        base.OnStep();
    }
}

/// <summary>Water: everything in it is pushed up, once for each of its colliders, and goes where the water goes.</summary>
public sealed class BuoyantArea : Component
{
    /// <summary>Units/s² upwards, and along the object's forward axis.</summary>
    public float buoyancyForce, current;

    /// <summary>Share of the speed that water takes in a second.</summary>
    public float drag;

    /// <summary>Told with where somebody or something has gone in fast.</summary>
    public Action<Vector3>? Splashed;

    private const float SplashSpeed = 3;
    private const float Longest = 12; // seconds: whoever hangs over its rim by then gets up

    private const float Covered = 0.5f; // units below the surface from which on it carries with all its force
    private const float OverTheRim = 3;  // times the current, for legs whose hips are out of the water: he would hang there
    private const float WithinReach = 1.7f, HoldsOn = 1.5f; // units between hips and rim, seconds

    private readonly List<RigidBody> rigidbodies = [];
    private readonly Adrift swimmers = new(static who => who.FallDown());

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Body is not { IsKinematic: false } body) return;
        if (!rigidbodies.Contains(body) && body.Velocity.Length() > SplashSpeed) Splashed?.Invoke(body.Object.Position);
        rigidbodies.Add(body);
        swimmers.Take(body);
        if (body.Get<IItem>() is { } thing) Water.Wets(thing);
        Adrift.OwnerOf(body)?.onEnterWater(body.Object);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Body is not { } body || !rigidbodies.Remove(body)) return;
        swimmers.LetGo(body, rigidbodies);
        if (!rigidbodies.Contains(body)) Adrift.OwnerOf(body)?.onExitWater(body.Object);
    }

    protected override void OnDisabled()
    {
        swimmers.LetGoOfAll();
        rigidbodies.Clear();
    }

    protected override void OnStep()
    {
        rigidbodies.RemoveAll(static body => !body.Exists());
        float surface = Object.Position.Y + Object.Scale.Y / 2;
        foreach (var body in rigidbodies)
        {
            body.Wake();
            float under = Math.Clamp((surface - body.Object.Position.Y) / Covered, 0, 1);
            float flow = Adrift.OwnerOf(body) is { isInWater: false } ? current * OverTheRim : current;
            body.AddAcceleration(Vector3.UnitY * (buoyancyForce * under) + Object.Forward * flow - body.Velocity * drag);
            if (swimmers.TimeOf(body) > Longest) Adrift.OwnerOf(body)!.isKeepFalldown = false;
            else if (current > 0 && body.Get<CWRigidBody>() is { IsHips: true } && Rim(body.Object.Position) is var rim
                && Vector3.Distance(rim, body.Object.Position) < WithinReach)
                Adrift.OwnerOf(body)!.HoldOn(rim, HoldsOn);
        }
    }

    /// <summary>Where the water leaves, as near to somebody as it does.</summary>
    private Vector3 Rim(Vector3 from)
    {
        var size = Object.Scale;
        var off = Vector3.Transform(from - Object.Position, Quaternion.Conjugate(Object.Rotation));
        return Object.Position + Vector3.Transform(new(Math.Clamp(off.X, -size.X / 2, size.X / 2), size.Y / 2, size.Z / 2), Object.Rotation);
    }
}

/// <summary>Those whom water or air has lifted off their feet: limp until they are out of it, and no longer.</summary>
/// <param name="fall">Takes somebody off his feet.</param>
internal sealed class Adrift(Action<EnemyBip> fall)
{
    private const float Soon = 3; // seconds: whoever is back by then was never quite out of it

    private readonly Dictionary<EnemyBip, float> since = [];
    private readonly Dictionary<EnemyBip, (float Since, float Left, bool WasKept)> gone = [];

    public static EnemyBip? OwnerOf(RigidBody body) => body.Get<CWRigidBody>()?.ownerBipedal as EnemyBip;

    public void Take(RigidBody? body)
    {
        if (body is null || OwnerOf(body) is not { characterIsReady: true, isNetworked: false } who || since.ContainsKey(who)) return;
        bool isBack = gone.Remove(who, out var stay) && Time.Now < stay.Left + Soon;
        since[who] = isBack ? stay.Since : Time.Now;
        if (isBack && !stay.WasKept) return; // a hand that bobs over the rim keeps nobody down who is about to get up
        fall(who);
        who.isKeepFalldown = true;
    }

    public bool Has(EnemyBip who) => since.ContainsKey(who);

    /// <param name="inside">What still is: he is free when nothing of him is left there.</param>
    public void LetGo(RigidBody body, List<RigidBody> inside)
    {
        if (OwnerOf(body) is not { } who) return;
        foreach (var other in inside) if (other.Exists() && OwnerOf(other) == who) return;
        if (since.Remove(who, out float start)) (gone[who], who.isKeepFalldown) = ((start, Time.Now, who.isKeepFalldown), false);
    }

    /// <summary>Nobody is kept down by something that isn't there any more.</summary>
    public void LetGoOfAll()
    {
        foreach (var who in since.Keys) if (who.Exists()) who.isKeepFalldown = who.isInWater = false;
        since.Clear();
        gone.Clear();
    }

    /// <summary>Seconds that somebody has been in it; 0 for things.</summary>
    public float TimeOf(RigidBody body) => OwnerOf(body) is { } who && since.TryGetValue(who, out float start) ? Time.Now - start : 0;
}
