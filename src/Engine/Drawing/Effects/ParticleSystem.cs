namespace LastOrders.Engine;

public enum ParticleShape { Soft, Spark, Smoke, Star, Drop, Ring, Shard }

/// <summary>Many small pictures that fly, fade and fall: sparks, smoke, splashes, broken glass.</summary>
public sealed partial class ParticleSystem : Component
{
    public ParticleShape shape = ParticleShape.Soft;

    /// <summary>Particles a second while it plays.</summary>
    public float rate = 20;

    /// <summary>Emitted at once when it starts, and again with every loop.</summary>
    public int burst;

    public bool loop = true;
    public float duration = 1;
    public bool playOnStart = true;
    public int most = 400;

    /// <summary>Seconds, from and to; so are speed and size.</summary>
    public (float Low, float High) life = (0.5f, 1), speed = (1, 2), size = (0.1f, 0.2f);

    /// <summary>Size at the end of a life, as a share of the size at its start.</summary>
    public float growth = 1;

    /// <summary>Half the angle of the cone around the object's forward axis, in degrees. 180 flies everywhere.</summary>
    public float spread = 25;

    /// <summary>They begin anywhere in a ball of this size.</summary>
    public float radius;

    public Vector4 startColour = Vector4.One, endColour = new(1, 1, 1, 0);

    /// <summary>Share of the world's gravity; below 0 they rise.</summary>
    public float gravity;

    /// <summary>Share of the speed lost in a second.</summary>
    public float drag;

    /// <summary>Drawn out along the flight, in seconds of it.</summary>
    public float stretch;

    /// <summary>Adds light instead of covering.</summary>
    public bool glows;

    /// <summary>Stops at colliders and tells both sides.</summary>
    public bool collides;

    public uint collidesWith = Physics.AllLayers;

    /// <summary>The floor, which takes no search: nothing falls through it. See <see cref="ParticlePlaneSetter"/>.</summary>
    public Collider? plane;

    public float bounce = 0.3f;
    public bool diesOnHit;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since it began, or since its last loop did.</summary>
    public float Played { get => played; set => played = value; }

    /// <summary>Living particles; their places and speeds may be changed.</summary>
    public Span<Particle> Particles => particles.AsSpan(0, count);

    private Particle[] particles = [];
    private int count;
    private float played;
    private const float Boards = 0.02f; // units by which what is seen of a floor lies above what holds

    private const int Settled = 3; // frames from one look at dust to the next

    private float owed;
    private Bounds floor;
    private Random random = new(0);

    public void Play()
    {
        if (!IsPlaying) played = 0;
        IsPlaying = true;
        Rouse();
        Emit(Burst);
    }

    /// <summary>Emits no more; what flies lives on.</summary>
    public void Stop() => IsPlaying = false;

    public void Emit(int number)
    {
        if (count == 0 && number > 0)
            foreach (var beside in Object.Components) beside.Rouse(); // stains and froth begin with the first drop
        for (int i = 0; i < number && count < most; i++)
        {
            if (count == particles.Length) Array.Resize(ref particles, Math.Min(most, Math.Max(16, count * 2)));
            particles[count++] = Fresh();
        }
    }

    private SceneObject? filled;
    private Bounds box;

    /// <summary>From now on they begin anywhere in the room that a thing's meshes take, however it is turned: the larger, the more.</summary>
    /// <param name="share">Of that room, around its middle.</param>
    public void Fill(SceneObject thing, Vector3 share)
    {
        List<Vector3> corners = [];
        foreach (var view in thing.GetAllBelow<MeshView>())
        {
            if (view.Mesh?.Bounds is not { } mesh) continue;
            for (int i = 0; i < 8; i++)
                corners.Add(thing.ToLocal(view.Object.ToWorld(new(i % 2 == 0 ? mesh.Min.X : mesh.Max.X, i / 2 % 2 == 0 ? mesh.Min.Y : mesh.Max.Y, i / 4 == 0
                    ? mesh.Min.Z : mesh.Max.Z))));
        }
        if (corners.Count == 0) return;
        var whole = corners.Aggregate(new Bounds(corners[0], corners[0]), static (all, corner) => all.Including(corner));
        (filled, box) = (thing, new Bounds(whole.Center - whole.Size * share / 2, whole.Center + whole.Size * share / 2));
        rate *= Math.Clamp(box.Size.Length(), 0.5f, 4);
    }

    private Vector3 Beginning() => filled.OrNull()?.ToWorld(box.Min + box.Size * new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()))
        ?? Object.Position + InCone(MathF.PI) * (radius * MathF.Cbrt(random.NextSingle()));

    protected override void OnEnabled()
    {
        random = new Random(World.Current.Seed + Object.Name.Length);
        World.Current.Views.Particles.Add(this);
        if (playOnStart) Play();
    }

    protected override void OnFrame()
    {
        if (count == 0 && !IsPlaying)
        {
            Doze();
            return;
        }
        int rests = IsDust ? Settled : 1;
        if ((Time.Frame + Id) % rests != 0) return;
        float delta = Time.Delta * rests;
        if (IsPlaying) Feed(delta);
        if (count > 0 && plane.OrNull()?.Bounds is { } solid) floor = solid with { Max = solid.Max + Vector3.UnitY * Boards };
        if (lies > 0 && Time.Frame % Flows == 0) FlowTogether(delta * Flows);
        for (int i = 0; i < count; i++)
            if (!Fly(ref particles[i], delta) && i < count) particles[i--] = particles[--count]; // whoever was hit may have switched it off
    }

    protected override void OnDisabled()
    {
        World.Current.Views.Particles.Remove(this);
        IsPlaying = false;
        count = 0;
    }

    /// <summary>Hangs in the air in its hundreds, and hardly moves from frame to frame.</summary>
    private bool IsDust => loop && speed.High < 0.35f && life.Low > 2 && !collides && !isLiquid && lies == 0;

    private bool IsCostly => collides || isLiquid;
    private int Burst => (int)MathF.Ceiling(Thrift.Of(burst, IsCostly));

    private void Feed(float delta)
    {
        played += delta;
        owed += Thrift.Of(rate, IsCostly) * delta;
        int due = (int)owed;
        owed -= due;
        int first = count;
        Emit(due);
        for (int i = first; isLiquid && i < count; i++) // evenly along the way, or a stream has a knot a frame
            particles[i].Position += particles[i].Velocity * (delta * (owed + i - first) / Math.Max(1, rate * delta));
        if (played < duration) return;
        played = 0;
        if (loop) Emit(Burst);
        else IsPlaying = false;
    }

    private bool Fly(ref Particle particle, float delta)
    {
        particle.Age += delta;
        if (particle.Age >= particle.Life) return false;
        if (particle.Ground != default)
        {
            Creep(ref particle, delta);
            return true;
        }
        if (shape == ParticleShape.Smoke && AirStream.Blows && AirStream.At(particle.Position) is var air && air != default)
            particle.Velocity += (air - particle.Velocity) * MathF.Min(1, delta * 6);
        particle.Velocity.Y -= Physics.Gravity * gravity * delta;
        particle.Velocity *= MathF.Max(0, 1 - drag * delta);
        particle.Turn += particle.Spin * delta;
        var way = particle.Velocity * delta;
        if (!collides && plane is null)
        {
            particle.Position += way;
            return true;
        }
        float length = way.Length();
        bool looks = collides && length > 0 && particle.Age >= particle.Clear;
        float reach = isLiquid ? length * Ahead : length; // drops are many: each looks some frames ahead, and then not until it is there
        if (looks && Physics.Ray(particle.Position, way / length, reach, out var hit, collidesWith) || MeetsFloor(particle.Position, way, out hit))
        {
            if (hit.Distance > length)
            {
                particle.Position += way;
                return true;
            }
            if (Land(ref particle, hit))
            {
                Tell(hit.Object);
                return true;
            }
            particle.Position = hit.Point + hit.Normal * 0.01f;
            particle.Velocity = Vector3.Reflect(particle.Velocity, hit.Normal) * bounce;
            Tell(hit.Object);
            return !diesOnHit;
        }
        if (looks && isLiquid) particle.Clear = particle.Age + delta * (Ahead - 1.5f);
        particle.Position += way;
        return true;
    }

    private bool MeetsFloor(Vector3 from, Vector3 way, out RayHit hit)
    {
        var to = from + way;
        hit = default;
        if (plane is null || from.Y < floor.Max.Y || to.Y >= floor.Max.Y || to.X < floor.Min.X || to.X > floor.Max.X || to.Z < floor.Min.Z
            || to.Z > floor.Max.Z) return false;
        hit = new RayHit(plane, to with { Y = floor.Max.Y }, Vector3.UnitY, 0);
        return true;
    }

    private void Tell(SceneObject struck)
    {
        Tell(struck, Object);
        Tell(Object, struck);
    }

    private static void Tell(SceneObject listener, SceneObject other)
    {
        for (int i = 0; i < listener.Components.Count; i++)
            World.Current.Guard(listener.Components[i], Calls.ParticleHit, other);
    }

    private Particle Fresh()
    {
        var direction = Vector3.Transform(InCone(float.DegreesToRadians(spread)), Object.Rotation);
        return new Particle
        {
            Position = Beginning(),
            Velocity = direction * Between(speed),
            Life = Between(life),
            Size = Between(size),
            Turn = random.NextSingle() * MathF.Tau,
            Spin = (random.NextSingle() - 0.5f) * 4,
            Clear = isLiquid && burst == 0 ? Spout : 0,
        };
    }

    private float Between((float Low, float High) range) => range.Low + (range.High - range.Low) * random.NextSingle();

    private Vector3 InCone(float halfAngle)
    {
        float along = 1 - random.NextSingle() * (1 - MathF.Cos(halfAngle));
        float around = random.NextSingle() * MathF.Tau;
        float aside = MathF.Sqrt(MathF.Max(0, 1 - along * along));
        return new Vector3(MathF.Cos(around) * aside, MathF.Sin(around) * aside, along);
    }
}

public struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;
    public float Age;
    public float Life;
    public float Size;
    public float Turn;
    internal float Spin;

    /// <summary>Where it lies on something: that surface's normal.</summary>
    internal Vector3 Ground;
    internal RigidBody? On;

    /// <summary>Its age when it landed, and until which nothing is in its way.</summary>
    internal float Landed, Clear;
}
