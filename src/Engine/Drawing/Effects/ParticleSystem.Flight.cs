namespace LastOrders.Engine;

public sealed partial class ParticleSystem
{
    private Particle[] particles = [];
    private int count;
    private float played;
    private float owed;
    private Random random = new(0);

    public void Play()
    {
        if (!IsPlaying) played = 0;
        IsPlaying = true;
        Emit(burst);
    }

    /// <summary>Emits no more; what flies lives on.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => count = 0;

    public void Emit(int number)
    {
        for (int i = 0; i < number && count < most; i++)
        {
            if (count == particles.Length) Array.Resize(ref particles, Math.Min(most, Math.Max(16, count * 2)));
            particles[count++] = Fresh();
        }
    }

    protected override void OnEnabled()
    {
        random = new Random(World.Current.Seed + Object.Name.Length);
        World.Current.Views.Particles.Add(this);
        if (playOnStart) Play();
    }

    protected override void OnFrame()
    {
        float delta = Time.Delta;
        if (IsPlaying) Feed(delta);
        for (int i = 0; i < count; i++)
            if (!Fly(ref particles[i], delta)) particles[i--] = particles[--count];
    }

    protected override void OnDisabled()
    {
        World.Current.Views.Particles.Remove(this);
        IsPlaying = false;
        count = 0;
    }

    private void Feed(float delta)
    {
        played += delta;
        owed += rate * delta;
        int due = (int)owed;
        owed -= due;
        Emit(due);
        if (played < duration) return;
        played = 0;
        if (loop) Emit(burst);
        else IsPlaying = false;
    }

    private bool Fly(ref Particle particle, float delta)
    {
        particle.Age += delta;
        if (particle.Age >= particle.Life) return false;
        particle.Velocity.Y -= Physics.Gravity * gravity * delta;
        particle.Velocity *= MathF.Max(0, 1 - drag * delta);
        particle.Turn += particle.Spin * delta;
        var way = particle.Velocity * delta;
        float length = way.Length();
        if (collides && length > 0 && Physics.Ray(particle.Position, way / length, length, out var hit, collidesWith))
        {
            particle.Position = hit.Point + hit.Normal * 0.01f;
            particle.Velocity = Vector3.Reflect(particle.Velocity, hit.Normal) * bounce;
            Tell(hit.Object);
            return !diesOnHit;
        }
        particle.Position += way;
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
            Position = Object.Position + InCone(MathF.PI) * (radius * MathF.Cbrt(random.NextSingle())),
            Velocity = direction * Between(speed),
            Life = Between(life),
            Size = Between(size),
            Turn = random.NextSingle() * MathF.Tau,
            Spin = (random.NextSingle() - 0.5f) * 4,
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
