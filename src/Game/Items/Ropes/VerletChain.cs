namespace LastOrders;

/// <summary>
/// The lash of a whip, on an object below its handle: swings from it, cracks, strikes people and things, and wears until it tears off.
/// </summary>
public sealed class VerletChain : Component
{
    private const float StrikeForce = 20000, KnockForce = 300;  // N·s for each kg of the point that strikes
    private const float Cooldown = 0.8f;                        // seconds until the next blow
    private const float Settles = 1;                            // seconds in the hand, or at rest
    private const float Sweeps = 0.4f, SweepRadius = 0.18f;     // units in a step from which its way is looked at
    private const float Steering = 0.35f;                       // share of the way beside the goal that it makes up for in a step
    private const float ProbeMotion = 0.1f, NearGoal = 1.5f;
    private const float Ring = 0.5f;                            // units: of the coil in which it lies until somebody takes it

    private static readonly uint Strikes = Layers.Mask(Layers.PlayerRole, Layers.PropsLayer, Layers.Character, Layers.EnemyRole);
    private static readonly Vector3[] Sides = [-Vector3.UnitX, Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitY];

    /// <summary>Where it leaves the handle, forward; and the knot that it hangs from once it is torn off.</summary>
    public required SceneObject controller1;

    /// <inheritdoc cref="controller1"/>
    public SceneObject? backController1;

    public int WHIP_SEGMENTS = 10;
    public float WHIP_LENGTH = 5.5f, WHIP_RADIUS = 0.04f, WHIP_MASS = 0.007f, WHIP_BALL_RADIUS, WHIP_BALL_MASS;

    /// <summary>How far around a point things are felt, in radii; and how little the air slows it.</summary>
    public float RADIUS_FACTOR = 5, MASS_FACTOR = 300;

    /// <summary>A second handle at the far end: a body of its own, that hangs there until the free hand takes it.</summary>
    public SceneObject? controller2;

    /// <summary>Blows that it and its handle have dealt and taken, and stand. 0 lasts for ever.</summary>
    public int currentShield, maxShield;

    public AudioClip[] crack = [];
    public AudioClip? broken;

    /// <summary>Sings as fast as it flies.</summary>
    public AudioSource? swish;

    /// <summary>What is seen where it cracks: the tip is too fast for the eye.</summary>
    public Template? star;

    public required Material material;
    public Tube.Look look = new(0.06f, Sides: 5, Cuts: 5, Strands: 3, Lay: 1.5f, Taper: 0.78f);

    private readonly TrailView trail = new() { seconds = 0.07f, width = 0.05f, colour = new(0.9f, 0.85f, 0.75f, 0.45f), IsEmitting = false };
    private readonly float[] prevDis = new float[6], currDis = new float[6];
    private readonly List<Collider> near = [];
    private objectController handle = null!;
    private Swung? swung;
    private SceneObject tip = null!;
    private GrabbableEntity? second;
    private LiveView view = null!;
    private float still, heldFor, struckAt = float.NegativeInfinity;

    public ChainMotion Motion { get; private set; } = null!;
    public bool isBroken { get; private set; }
    public EntityGrabber? EntityGrabber => handle.entityGrabber.OrNull();

    /// <summary>Told where: into the air as well as on somebody.</summary>
    public event Action<Vector3>? Cracked;

    private bool IsReady => handle.isGrabbed && heldFor > Settles && !isBroken;

    /// <summary>Seconds since the hand set out to strike.</summary>
    private float Stroke => swung is null ? float.PositiveInfinity : Time.Now - swung.Started;

    /// <summary>
    /// The lash is still drawn back. It strikes nobody meanwhile: it cracks behind the player, and whoever it brushed there would use up the blow.
    /// </summary>
    private bool DrawsBack => swung is not null && Stroke < float.Lerp(swung.keys[1].Time, swung.keys[2].Time, 0.6f);

    /// <summary>No stroke has begun, or it is over: whoever brushes it now isn't struck, and the next blow isn't used up.</summary>
    private bool Dangles => swung is not null && Stroke > swung.keys[^1].Time + 0.4f;

    protected override void OnStart()
    {
        handle = controller1.GetAbove<objectController>()!;
        swung = controller1.GetAbove<Swung>();
        Motion = new ChainMotion(WHIP_SEGMENTS, WHIP_LENGTH, WHIP_RADIUS, WHIP_MASS, WHIP_BALL_RADIUS, WHIP_BALL_MASS)
        {
            massFactor = MASS_FACTOR, ground = Ground,
        };
        var flat = Vector3.Cross(Vector3.UnitY, controller1.Forward);
        if (controller2 is null && !handle.isGrabbed)
            Motion.Coil(controller1.Position, controller1.Forward, flat.LengthSquared() > 0.3f ? Vector3.Normalize(flat) : controller1.Right, Ring);
        else Motion.Place(controller1.Position, controller1.Forward);
        var tube = new Tube(WHIP_SEGMENTS, look);
        Object.Add(view = new LiveView(tube.Build(Motion.pos, material), (corners, blend) => tube.Write(Motion.before, Motion.pos, blend, corners)));
        tip = Object.Add(new SceneObject("tip", trail));
        if (handle is LashHandle worn) (worn.lash, maxShield) = (this, worn.shieldMax);
        if (handle is not TwoHanded both) return;
        both.other = second = Scenes.Add(controller2 is null ? SecondGrip() : FarHandle()).Get<GrabbableEntity>()!;
        second.otherEndOf = handle.Object;
    }

    /// <summary>It can't get farther away than the lash is long.</summary>
    private SceneObject FarHandle()
    {
        Motion.heldPoint = WHIP_SEGMENTS - 1;
        controller2!.LocalPosition = Motion.pos[^1];
        controller2.Add(new SpringJoint
        {
            Connected = handle.Get<RigidBody>(), ConnectedAnchor = controller1.LocalPosition, MaxDistance = WHIP_LENGTH, Spring = 2000, Damper = 40,
        });
        return controller2;
    }

    /// <summary>The free hand takes the lash there, to play with it. Touching nothing, it is no more than a place in the air.</summary>
    private SceneObject SecondGrip()
    {
        const float Share = 0.4f; // of its length: within reach
        Motion.heldPoint = (int)(WHIP_SEGMENTS * Share);
        var grip = new SceneObject("lash", new SphereCollider { Radius = 0.12f, IsTrigger = true },
            new RigidBody { Mass = 0.2f, IsKinematic = true, UseGravity = false }, new objectController(),
            new GrabbableEntity { hasObjectController = true, allowTriggers = true, itemGrabData = new ItemGrabData { snapRotation = false } },
            new SpringJoint
            {
                Connected = handle.Get<RigidBody>(), ConnectedAnchor = controller1.LocalPosition, MaxDistance = WHIP_LENGTH * Share, Spring = 2000,
                Damper = 40,
            });
        grip.LocalPosition = Motion.pos[Motion.heldPoint];
        return GrabPoints.AddTo(grip);
    }

    private static float? Ground(Vector3 from, float far) =>
        Physics.Ray(from, -Vector3.UnitY, far, out var hit, Layers.Mask(Layers.Scene)) ? hit.Point.Y : null;

    public SceneObject getController() => isBroken ? backController1! : controller1;

    protected override void OnFrame()
    {
        heldFor = handle.Exists() && handle.isGrabbed ? heldFor + Time.Delta : 0;
        if (swish is null) return;
        float speed = Motion.MeanSpeed / 7;
        (swish.Pitch, swish.Volume) = (Math.Clamp(speed, 0.5f, 2), Math.Clamp((speed - 0.3f) / 10, 0, 1));
    }

    protected override void OnAfterSolver()
    {
        var end = getController();
        bool isCalm = heldFor == 0 && Motion.MeanSpeed < 0.1f && Vector3.Distance(end.Position, Motion.pos[0]) < 0.01f;
        still = isCalm ? still + World.StepSeconds : 0;
        if (still > Settles)
        {
            Motion.pos.CopyTo(Motion.before, 0);
            return;
        }
        bool isHeld = second.OrNull() is { } grip && (grip.IsGrabbed || controller2 is not null);
        Motion.heldAt = isHeld ? second!.Object.Position : null;
        Motion.Step(end.Position, end.Forward);
        if (swung is not null && Stroke > swung.keys[1].Time && Stroke < swung.keys[2].Time + 0.15f) Steer(swung.Goal);
        if (IsReady && !DrawsBack && !Dangles) Meet();
        if (Motion.HasCracked && IsReady && (swung is null || Stroke > swung.keys[2].Time)) Crack(Motion.pos[^1]);
        tip.Position = Motion.pos[^1];
        if (!isHeld && second.Exists())
        {
            second.SetRigidbodyIsKinematic(true);
            second.Object.Position = Motion.pos[Motion.heldPoint];
        }
        trail.IsEmitting = Motion.TipVelocity.Length() > 25;
        Frame();
    }

    private void Frame()
    {
        var box = new Bounds(Motion.pos[0], Motion.pos[0]);
        foreach (var point in Motion.pos) box = box.Including(point);
        view.Around = new Bounds(box.Min - Vector3.One, box.Max + Vector3.One);
    }

    /// <summary>Draws it into the upright plane through the hand and whoever is meant. It keeps its speed, and nobody sees it.</summary>
    private void Steer(Vector3 goal)
    {
        var across = Vector3.Cross(Vector3.UnitY, goal - Motion.pos[0]);
        if (across.LengthSquared() < 1e-4f) return;
        across = Vector3.Normalize(across);
        for (int k = 2; k < Motion.Count; k++)
        {
            var way = across * (Vector3.Dot(Motion.pos[k] - Motion.pos[0], across) * Steering);
            Motion.pos[k] -= way;
            Motion.oldPos[k] -= way;
        }
    }

    private void Crack(Vector3 place)
    {
        Motion.Pause();
        Takes.Play(crack, place, 1);
        star?.Make(place, Quaternion.Identity);
        EnemyBip.Frighten(place);
        Cracked?.Invoke(place);
    }

    // What it meets. The tip flies two units in a step: whoever only looked around it would let it pass through people.

    private void Meet()
    {
        for (int k = Motion.Count - 1; k >= 2; k--)
        {
            var way = Motion.pos[k] - Motion.before[k];
            if (way.Length() < Sweeps || !Physics.SphereCast(Motion.before[k], SweepRadius, way, way.Length(), out var hit, Strikes) || !Counts(hit)) continue;
            if (!Strike(k, hit, Vector3.Normalize(way))) break;
            for (int i = k; i < Motion.Count; i++) Motion.oldPos[i] = Vector3.Lerp(Motion.oldPos[i], Motion.pos[i], 0.7f); // it wraps around him
        }
        for (int k = 0; k < Motion.Count; k++) Feel(k);
    }

    /// <summary>Around a point on all sides, as far as it is thick. What comes nearer than before pushes it away.</summary>
    private void Feel(int k)
    {
        float reach = RADIUS_FACTOR * Motion.radius[k];
        near.Clear();
        Physics.Near(new Bounds(Motion.pos[k] - new Vector3(reach), Motion.pos[k] + new Vector3(reach)), near, Strikes);
        if (near.Count == 0) return; // mostly it is in the air, and six rays are dear
        for (int side = 0; side < Sides.Length; side++)
        {
            if (!Physics.Ray(Motion.pos[k], Vector3.Transform(Sides[side], Motion.rot[k]), reach, out var hit, Strikes)) continue;
            (prevDis[side], currDis[side]) = (currDis[side], hit.Distance);
            if (hit.Distance >= reach / 2 || hit.Distance >= prevDis[side] || !Counts(hit)) continue;
            var way = Motion.pos[k] - Motion.oldPos[k];
            if (way.Length() > ProbeMotion) Strike(k, hit, Vector3.Normalize(way));
            Motion.pos[k] = hit.Point + hit.Normal * Motion.radius[k];
        }
    }

    /// <summary>Not whoever holds it, and no lamp above the bar: things count only near whoever or whatever is meant.</summary>
    private bool Counts(RayHit hit)
    {
        var met = hit.Collider.Object;
        if (met.Root == controller1.Root || met.Get<CWRigidBody>()?.ownerBipedal == EntityGrabber?.playerBip) return false;
        return swung is null || met.Has<CWRigidBody>() || met.Has<DisabledCharacterCollision>() || Vector3.Distance(hit.Point, swung.Goal) < NearGoal;
    }

    /// <returns>False while the last blow is still being felt.</returns>
    private bool Strike(int k, RayHit hit, Vector3 way)
    {
        if (Time.Now - struckAt < Cooldown) return false;
        var met = hit.Collider.Object;
        var segment = Blow.SegmentOf(hit.Collider);
        if (segment?.ownerBipedal.OrNull() is { } victim) Hurt(victim, segment, hit.Collider, hit.Point, way * (Motion.mass[k] * StrikeForce));
        else if (hit.Body is { } body)
        {
            if (IsLoose(body)) body.IsKinematic = false;
            body.AddImpulseAt(way * (Motion.mass[k] * KnockForce), hit.Point);
            met.GetAbove<objectController>()?.Knock();
        }
        else return false;
        struckAt = Time.Now;
        Crack(hit.Point + hit.Normal * 0.3f);
        Weaken();
        return true;
    }

    /// <summary>It only lies or hangs there. Machines stay where they are, and so does what is still to be won.</summary>
    private static bool IsLoose(RigidBody body) =>
        body.Object.Has<objectController>() && body.Object.Get<GrabbableEntity>() is { isEnabled: true, isGrabbable: true, IsGrabbed: false };

    /// <summary>The victim flies away from whoever struck him, wherever the lash came from.</summary>
    private void Hurt(Bipedal victim, CWRigidBody segment, Collider met, Vector3 at, Vector3 force)
    {
        var striker = EntityGrabber?.playerBip;
        var away = striker is null ? force : at - striker.getPlayerHeadPosition();
        if (Vector3.Dot(force, away) < 0) force = Vector3.Normalize(away) * force.Length();
        var blow = new Blow(segment, at, force)
        {
            By = striker, Kind = BlowKind.Thing, Scores = true, Sound = SoundManager.SoundType.Body,
            Stunts = victim is EnemyBip { State: EnemyState.Hangingout } ? [DiscoveryID.Collateralz, DiscoveryID.Devoz] : [DiscoveryID.Devoz],
        };
        if (blow.Land() && striker is { isNetworked: false })
            EntityGrabber?.GetHandPoint()?.Feel(new Contact(met, met, at, -Vector3.Normalize(force), -force), blow.Hit);
    }

    /// <summary>By a blow that it deals, or a knock that its handle takes.</summary>
    public void Weaken()
    {
        if (GameGlobeData.GetWeaponsModeOn() || maxShield <= 0 || isBroken) return;
        if (currentShield < maxShield) currentShield++;
        if (currentShield >= maxShield) breakChains();
    }

    /// <summary>It tears off its handle and falls with its knot. In company it holds: everybody would see another one fall.</summary>
    public void breakChains()
    {
        if (isBroken || backController1 is not { } knot || GameGlobeData.isNetwork && GameManager.instance.OrNull()?.players.Count > 1) return;
        isBroken = true;
        controller2?.Get<SpringJoint>()?.Destroy();
        Object.SetParent(null);
        knot.SetPose(controller1.Position, controller1.Rotation);
        knot.SetActive(true);
        handle.shieldMax = 2; // from now on a thing like any other
        SoundManager.instance.OrNull()?.playSound(broken, knot.Position, 1);
        swung.OrNull()?.Destroy();
        swung = null;
        Object.Add(new DestroyOnInvisible());
    }
}
