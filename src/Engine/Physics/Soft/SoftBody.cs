namespace LastOrders.Engine;

/// <summary>Where something is made fast: a place on an object, in its own space. An object with a body can feel the pull.</summary>
public sealed record Pin(SceneObject To, Vector3 Place = default)
{
    public Vector3 Now => To.ToWorld(Place);
    internal RigidBody? Body => To.GetAbove<RigidBody>();
}

/// <summary>Holds one particle of a soft thing, wherever the object goes.</summary>
public sealed class ParticlePin(int index, Pin on)
{
    /// <summary>N/m. A sprung pin gives way, and its object feels what hangs on it; without, the particle sits right there and nothing is pulled.</summary>
    public float spring;

    /// <summary>N for each unit a second.</summary>
    public float damping;

    /// <summary>N at which a sprung one comes off.</summary>
    public float strength = float.PositiveInfinity;

    internal Vector3 Before, Now, Impulse;
    internal float Lightness; // of the particle, when nothing holds it

    public int Index => index;
    public Pin On => on;
}

/// <summary>
/// Particles in a place: held by pins, kept out of whatever is near, stepped as long as something moves, and seen. What they are of, and how
/// they look, is up to each kind.
/// </summary>
public abstract class SoftBody : Component
{
    private const float Teleport = 3, Spin = 1; // units and radians in a step: it was put elsewhere, not moved
    private const int Settles = 15; // steps of what hangs on somebody who has just come into view or woken: until then it went through him
    private const int Limbs = 5;    // at once: a whole body that was none before, or is none any more
    private const float Touches = 0.1f; // units from its surface: whoever passes farther off is none of its business
    private const float Room = 0.4f, Stirs = 0.006f, SamePlace = 3e-4f; // units in a step: slower neighbours and pins leave it in peace

    private static readonly List<Collider> near = [];
    private static readonly List<(Vector3 A, Vector3 B, Vector3 C)> faces = [];

    /// <summary>Half of it.</summary>
    public float thickness = 0.05f;

    /// <inheritdoc cref="ParticleSolver.Drag"/>
    public float drag = 0.6f;

    /// <inheritdoc cref="ParticleSolver.InnerDrag"/>
    public float innerDrag = 0.9f;

    /// <summary>What it lies on and catches at. With 0, only what enters a trigger on its object.</summary>
    public uint layers = Physics.AllLayers;

    /// <summary>Local, it goes along with its object, pins and all, as if the room moved with it.</summary>
    public SimulateSpace simulateSpace;

    /// <summary>Physics steps from one of its own to the next. What only waves, far above everybody, looks the same with every other one.</summary>
    public int every = 1;

    private readonly List<Collider> collidableObjects = [];
    private readonly List<ParticlePin> pins = [];
    private readonly Action<float> hold;
    private SoftSolver? solver;
    private Quaternion facing = Quaternion.Identity; // of what the first pin is on
    private Quaternion turned = Quaternion.Identity; // in this step
    private float still;
    private int steps, stood, waited, unsettled;

    protected SoftBody() => hold = Hold;

    public ParticleSolver Net { get; private set; } = null!;
    public IReadOnlyList<ParticlePin> Pins => pins;

    /// <summary>Hangs still and costs nothing until somebody comes near.</summary>
    public bool IsStill => still > 1;

    /// <inheritdoc cref="ParticleSolver.Friction"/>
    public float Friction
    {
        get;
        set
        {
            field = value;
            if (Started) Net.Friction = value;
        }
    } = 0.4f;

    /// <summary>A sprung pin was pulled too hard, or its object is gone.</summary>
    public event Action<ParticlePin>? CameOff;

    protected LiveView? View { get; set; }

    /// <summary>Something pulls at it, moves beside it or blows on it.</summary>
    protected bool IsStirred { get; private set; }

    /// <summary>Units a second below which it comes to rest.</summary>
    protected virtual float Calm => 0.14f;

    /// <summary>Hangs on somebody for the looks alone: while nobody sees it, it goes along with him stiffly.</summary>
    protected virtual bool IsWorn => false;

    /// <summary>How far the picture has come from where they were to where they are.</summary>
    protected float Blend(float blend) => (waited + blend) / every;

    protected bool IsLocal => simulateSpace == SimulateSpace.local;

    /// <summary>Makes the particles and what holds them together.</summary>
    protected abstract ParticleSolver Make();

    protected abstract LiveView? Show();

    /// <summary>What it is tied to is never in its way.</summary>
    protected virtual bool Passes(Collider other) => false;

    /// <summary>Units that it keeps away from somebody's limb, for it meets only with its corners.</summary>
    protected virtual float Wraps(Collider other) => 0;

    /// <summary>It is about to look around anew.</summary>
    protected virtual void Forget() => Net.Forget();

    /// <summary>Told of everything that is near, whenever it looks around.</summary>
    protected virtual void Meets(Collider collider, in ColliderStruct record) { }

    /// <summary>Between looking around and moving: wind, or whatever else acts on it.</summary>
    protected virtual bool Stir() => false;

    protected virtual void AfterStep() { }

    protected override void OnStart()
    {
        Net = Make();
        (Net.Radius, Net.Drag, Net.InnerDrag, Net.Friction, steps) = (thickness, drag, innerDrag, Friction, Net.Steps);
        foreach (var pin in pins) Settle(pin);
        if (pins.Count > 0) facing = pins[0].On.To.Rotation;
        if (IsWorn) unsettled = Settles;
        View = Show();
        if (View is not null) Object.Add(View);
        if (solver is null) Join(SoftSolver.Of(Object));
    }

    protected override void OnDestroyed() => solver?.Drop(this);

    /// <summary>Hands it over to another solver, or to none.</summary>
    public void Join(SoftSolver? other)
    {
        solver?.Drop(this);
        solver = other;
        solver?.Take(this);
    }

    protected SoftSolver? Solver => solver;

    public ParticlePin Attach(ParticlePin pin)
    {
        pins.Add(pin);
        if (Net is not null) Settle(pin);
        return pin;
    }

    public void Release(ParticlePin pin)
    {
        if (!pins.Remove(pin)) return;
        Net.Hold(pin.Index, false);
        Net.Weigh(pin.Index, pin.Lightness);
        Wake();
    }

    public void Wake() => still = 0;

    /// <summary>Keeps out of this one too, whatever its layer.</summary>
    public void AddCollidableObject(Collider collider)
    {
        if (!collider.IsTrigger && !collidableObjects.Contains(collider)) collidableObjects.Add(collider);
    }

    public void RemoveCollidableObject(Collider collider) => collidableObjects.Remove(collider);

    protected override void OnTriggerEnter(Collider other) => AddCollidableObject(other);
    protected override void OnTriggerExit(Collider other) => RemoveCollidableObject(other);

    private Vector3 Place(ParticlePin pin) => IsLocal ? Net[pin.Index].position : pin.On.Now;

    private void Settle(ParticlePin pin)
    {
        pin.Lightness = Net[pin.Index].invMass;
        if (pin.spring == 0) Net.Hold(pin.Index);
        else Net.Weigh(pin.Index, pin.On.Body is { IsKinematic: false } body ? 1 / body.Mass : 1);
        pin.Before = pin.Now = Place(pin);
        Wake();
    }

    protected override void OnAfterSolver()
    {
        if (++waited < every) return;
        waited = 0;
        if (!Follow()) return;
        if (IsWorn && View is { IsVisible: false })
        {
            Net.Carry(pins[0].Before, pins[0].Now, turned);
            unsettled = Settles;
            EndStep();
            return;
        }
        if (solver is { isStopped: true } || Sleeps())
        {
            Net.Rest();
            return;
        }
        Net.Steps = Math.Max(1, (int)MathF.Round(steps * (solver?.fineness ?? 1)));
        Net.Gravity = new(0, -Physics.Gravity * (solver?.gravity ?? 1), 0);
        Net.IsSettling = unsettled > 0;
        unsettled = Math.Max(0, unsettled - 1);
        Net.Advance(World.StepSeconds * every, hold);
        Pull();
        EndStep();
        AfterStep();
    }

    private void EndStep()
    {
        foreach (var pin in pins) pin.Before = pin.Now;
        if (View is not null) View.Around = IsLocal ? ToWorld(Net.Around(0.3f)) : Net.Around(0.5f);
    }

    /// <summary>Finds out where it is held now.</summary>
    /// <returns>False when there is nothing to be moved: it is gone with what held it.</returns>
    protected virtual bool Follow()
    {
        for (int i = pins.Count - 1; i >= 0; i--)
        {
            var pin = pins[i];
            if (pin.On.To.Exists()) pin.Now = Place(pin);
            else if (!Lost(pin)) return false;
        }
        if (pins.Count == 0) return true;
        turned = pins[0].On.To.Rotation * Quaternion.Conjugate(facing);
        var turn = Rotations.Between(facing, facing = pins[0].On.To.Rotation);
        if (Vector3.Distance(pins[0].Now, pins[0].Before) < Teleport && turn.Length() < Spin) return true;
        Net.Carry(pins[0].Before, pins[0].Now, Yaw.Turn(turn.Y));
        if (IsWorn) unsettled = Settles;
        foreach (var pin in pins) pin.Before = pin.Now;
        turned = Quaternion.Identity;
        Wake(); // other things are near now
        return true;
    }

    /// <summary>Its object is gone, and so is whatever hung on it.</summary>
    /// <returns>True if it stays.</returns>
    protected virtual bool Lost(ParticlePin pin)
    {
        Object.Destroy();
        return false;
    }

    /// <summary>Puts what is held where it is after a share of the step.</summary>
    protected virtual void Hold(float share)
    {
        foreach (var pin in pins)
        {
            var at = Vector3.Lerp(pin.Before, pin.Now, share);
            if (pin.spring == 0) Net.Put(pin.Index, at);
            else pin.Impulse -= Net.Draw(pin.Index, at, (pin.Now - pin.Before) / Net.Steps, pin.spring, pin.damping);
        }
    }

    private void Pull()
    {
        for (int i = pins.Count - 1; i >= 0; i--)
        {
            var pin = pins[i];
            if (pin.spring == 0) continue;
            float force = pin.Impulse.Length() / World.StepSeconds;
            if (pin.On.Body is { IsKinematic: false } body) body.AddImpulseAt(pin.Impulse, pin.Now);
            pin.Impulse = default;
            if (force <= pin.strength) continue;
            Release(pin);
            CameOff?.Invoke(pin);
        }
    }

    /// <summary>A second without movement, and it costs nothing until a pin moves or somebody comes near.</summary>
    private bool Sleeps()
    {
        bool isStirred = false;
        foreach (var pin in pins) isStirred |= Vector3.DistanceSquared(pin.Now, pin.Before) > SamePlace * SamePlace;
        bool rests = !isStirred && (IsStill || IsBlown && View is { IsVisible: false }); // only the wind plays with it, and nobody looks
        isStirred |= LookAround(rests);
        if (rests && !isStirred) return true;
        IsStirred = isStirred |= Stir();
        still = isStirred || Net.TopSpeed() > Calm ? 0 : still + World.StepSeconds;
        return IsStill;
    }

    protected virtual bool IsBlown => Solver is { wind: var wind } && wind != default;

    /// <summary>Finds what it can meet in the next step.</summary>
    /// <param name="rests">It needs to look only where something stirs. What goes along with its object meets others by moving itself.</param>
    /// <returns>Somebody has come, gone or moves there.</returns>
    private bool LookAround(bool rests)
    {
        if (layers == 0 && collidableObjects.Count == 0 && Net.Colliders == 0) return false;
        var around = IsLocal ? ToWorld(Net.Around(Room)) : Net.Around(Room);
        if (rests && !IsLocal && Physics.IsCalm(around, collidableObjects.Count == 0 ? layers : Physics.AllLayers)) return false;
        int met = Net.Colliders;
        Forget();
        bool isStirred = false, hasFaces = false;
        int count = 0;
        near.Clear();
        if (layers != 0) Physics.Near(around, near, layers);
        foreach (var collider in collidableObjects) if (collider.Exists() && !near.Contains(collider)) near.Add(collider);
        foreach (var collider in near)
        {
            if (Passes(collider)) continue;
            hasFaces |= collider is MeshCollider;
            if (!Describe(collider, out var record, out var move)) continue;
            record.radius += Wraps(collider);
            float way = move.Length();
            if (Net.IsNear(in record, Touches + way * 1.5f)) (count, isStirred) = (count + 1, isStirred || way > Stirs);
            if (!Net.Meet(in record, move)) break;
            Meets(collider, in record);
        }
        if (IsWorn && Math.Abs(Net.Colliders - met) > Limbs) unsettled = Settles;
        if (hasFaces) MeetFaces(around);
        isStirred |= count != stood;
        stood = count;
        return isStirred;
    }

    private void MeetFaces(Bounds around)
    {
        const float Solid = 0.6f; // units behind each face
        Physics.Faces(around, faces, layers);
        foreach (var (a, b, c) in faces)
        {
            var (p, q, r) = IsLocal ? (Object.ToLocal(a), Object.ToLocal(b), Object.ToLocal(c)) : (a, b, c);
            if (!Net.Meet(new() { type = ColliderType.triangle, radius = Solid, vectorData1 = p, vectorData2 = q, quatData = new(r, 0) })) return;
        }
    }

    private bool Describe(Collider collider, out ColliderStruct c, out Vector3 move)
    {
        var thing = collider.Object;
        var (center, turn, scale) = (thing.ToWorld(collider.Center), thing.Rotation, thing.Scale);
        c = new() { vectorData1 = center, vectorData2 = center };
        move = collider.Body is { } body ? body.VelocityAt(center) * World.StepSeconds : default;
        switch (collider)
        {
            case SphereCollider ball: (c.type, c.radius) = (ColliderType.sphere, ball.Radius * scale.Y); break;
            case CapsuleCollider capsule: Round(ref c, turn * capsule.Turn, capsule.Radius * scale.X, capsule.Height * scale.Y); break;
            case CylinderCollider can:
                (c.type, c.radius, c.vectorData2, c.quatData) =
                (ColliderType.can, can.Radius * scale.X, new(0, can.Height * scale.Y / 2, 0), turn); break;
            case BoxCollider box: (c.type, c.vectorData2, c.quatData) = (ColliderType.cube, Vector3.Abs(box.Size * scale) / 2, turn); break;
            default: return false;
        }
        if (!IsLocal) return true;
        c.vectorData1 = Object.ToLocal(c.vectorData1);
        if (c.type == ColliderType.capsule) c.vectorData2 = Object.ToLocal(c.vectorData2);
        var back = Quaternion.Conjugate(Object.Rotation);
        (c.quatData, move) = (back * c.quatData, Vector3.Transform(move, back));
        return true;
    }

    private static void Round(ref ColliderStruct c, Quaternion turn, float radius, float height)
    {
        var along = Vector3.Transform(Vector3.UnitY, turn) * MathF.Max(0, height / 2 - radius);
        (c.type, c.radius, c.vectorData1, c.vectorData2) = (ColliderType.capsule, radius, c.vectorData1 - along, c.vectorData2 + along);
    }

    private Bounds ToWorld(Bounds local)
    {
        var (middle, reach) = (Object.ToWorld(local.Center), new Vector3(local.Size.Length() / 2 * Object.Scale.Y));
        return new Bounds(middle - reach, middle + reach);
    }
}
