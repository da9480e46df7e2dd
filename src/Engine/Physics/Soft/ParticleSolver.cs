namespace LastOrders.Engine;

/// <summary>
/// Particles that hold each other: what everything soft is made of. A physics step is cut into small ones with a single pass over the
/// constraints in each; that is stiffer than as many passes in one large step, and never gains energy. Nothing is allocated on the way.
/// </summary>
public sealed partial class ParticleSolver
{
    private const float Fastest = 90; // units a second: jerked harder, it follows a little later

    private readonly PBDParticlesStruct[] particles;
    private readonly Vector4[] next; // where each is about to be, with 1 / kg of whoever can be moved: the passes read both at once
    private float stepSeconds;

    /// <summary>Where they were after the last two steps, for pictures and for whoever asks.</summary>
    public readonly Vector3[] Before, At;

    public ParticleSolver(int count)
    {
        (particles, next, ways, Before, At) = (new PBDParticlesStruct[count], new Vector4[count], new float[count], new Vector3[count], new Vector3[count]);
        foreach (ref var particle in particles.AsSpan()) (particle.invMass, particle.friction, particle.velocityDamping) = (1, 1, 1);
        next.AsSpan().Fill(Vector4.UnitW);
    }

    public int Count => particles.Length;

    /// <summary>Small steps in a physics step: 8 do for a rope, 6 for cloth. And passes over the constraints in each of them.</summary>
    public int Steps = 8, Iterations = 1;

    public Vector3 Gravity = new(0, -Physics.Gravity, 0);

    /// <summary>Share of the speed lost in a second: below 1, or there would be no number left.</summary>
    public float Drag { get; set => field = Math.Clamp(value, 0, 0.99f); } = 0.6f;

    /// <summary>Share of the speed between neighbours lost in a second: a rope that isn't a spring.</summary>
    public float InnerDrag = 0.9f;

    public ref readonly PBDParticlesStruct this[int i] => ref particles[i];

    /// <summary>Sets it down somewhere, at rest.</summary>
    public void Place(int i, Vector3 at)
    {
        (particles[i].position, particles[i].projectedPosition, particles[i].velocity) = (at, at, default);
        (Before[i], At[i]) = (at, at);
    }

    /// <param name="lightness">1 / kg. 0 stays where it is put.</param>
    public void Weigh(int i, float lightness)
    {
        particles[i].invMass = lightness;
        next[i].W = particles[i].isJoint == 0 ? lightness : 0;
    }

    /// <summary>A held particle is where it is put, whatever pulls at it.</summary>
    public void Hold(int i, bool isHeld = true)
    {
        particles[i].isJoint = isHeld ? 1 : 0;
        next[i].W = isHeld ? 0 : particles[i].invMass;
    }

    /// <summary>They gather no speed, and only give way: what has just been put down inside others would be flung out of them.</summary>
    public bool IsSettling { get; set; }

    /// <summary>Puts a held particle where it is in the middle of a step.</summary>
    public void Put(int i, Vector3 at) => next[i] = new(at, next[i].W);

    public void Push(int i, Vector3 speed) => particles[i].velocity += speed;

    /// <summary>
    /// Draws a particle towards a place, as stiffly as you like: it is solved, not pushed. Let it weigh as much as what it is pinned to, which
    /// carries it: then it can hold all that hangs there.
    /// </summary>
    /// <param name="drift">The way of that place in this small step.</param>
    /// <returns>N·s that it took.</returns>
    public Vector3 Draw(int i, Vector3 to, Vector3 drift, float spring, float damping)
    {
        float light = next[i].W;
        if (light == 0) return default;
        var now = next[i].AsVector3() - Gravity * (stepSeconds * stepSeconds);
        var way = (to - now) * (light / (light + 1 / (spring * stepSeconds * stepSeconds)));
        way -= (now + way - particles[i].position - drift) * (1 - 1 / (1 + damping * light * stepSeconds));
        next[i] = new(now + way, light);
        return way / (light * stepSeconds);
    }

    /// <summary>Lets one get no farther from a place in the middle of a step, nor deeper below the surface there.</summary>
    public void Leash(int i, Vector3 place, float longest, Vector3 up, float deepest)
    {
        var way = next[i].AsVector3() - place;
        way -= up * MathF.Min(0, Vector3.Dot(way, up) + deepest);
        float length = way.Length();
        next[i] = new(place + way * (length > longest ? longest / length : 1), next[i].W);
    }

    /// <summary>Shifts one after the step, without giving it speed.</summary>
    public void Lead(int i, Vector3 to, float share)
    {
        if (next[i].W == 0) return;
        particles[i].position = At[i] = Vector3.Lerp(particles[i].position, to, share);
        particles[i].velocity *= 1 - share;
    }

    /// <summary>Sets everything down elsewhere, hanging as it hung.</summary>
    /// <param name="turn">Around the place that came from the one to the other.</param>
    public void Carry(Vector3 from, Vector3 to, Quaternion turn)
    {
        for (int i = 0; i < particles.Length; i++) Place(i, to + Vector3.Transform(particles[i].position - from, turn));
    }

    /// <summary>For a step in which nothing moves.</summary>
    public void Rest() => At.CopyTo(Before, 0);

    /// <summary>With room around it.</summary>
    public Bounds Around(float room)
    {
        var (low, high) = (At[0], At[0]);
        foreach (var point in At) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return new Bounds(low - new Vector3(room), high + new Vector3(room));
    }

    public float TopSpeed()
    {
        float most = 0;
        for (int i = 0; i < particles.Length; i++)
            if (next[i].W > 0) most = MathF.Max(most, particles[i].velocity.LengthSquared());
        return MathF.Sqrt(most);
    }

    /// <summary>One physics step.</summary>
    /// <param name="hold">Puts the held particles where they are after a share of the step.</param>
    public void Advance(float seconds, Action<float>? hold = null)
    {
        At.CopyTo(Before, 0);
        stepSeconds = seconds / Steps;
        float keep = IsSettling ? 0 : MathF.Pow(1 - Drag, stepSeconds);
        FindWhoIsNear(seconds);
        for (int step = 1; step <= Steps; step++)
        {
            float share = step / (float)Steps;
            SolveVelocities(keep);
            hold?.Invoke(share);
            for (int pass = 0; pass < Iterations; pass++)
            {
                SolveConstraints();
                SolveCollisions(share);
            }
            UpdatePositions();
        }
        if (InnerDrag > 0) Calm(1 - MathF.Pow(1 - InnerDrag, seconds));
        ReadBack();
    }

    /// <summary>On as before, and down.</summary>
    private void SolveVelocities(float keep)
    {
        var fall = Gravity * stepSeconds;
        for (int i = 0; i < particles.Length; i++)
        {
            ref var p = ref particles[i];
            float light = next[i].W;
            if (light > 0) p.velocity = p.velocity * (keep * p.velocityDamping) + fall;
            else p.velocity = default;
            next[i] = new(p.position + p.velocity * stepSeconds, light);
        }
    }

    private void UpdatePositions()
    {
        float each = 1 / stepSeconds;
        for (int i = 0; i < particles.Length; i++)
        {
            ref var p = ref particles[i];
            p.projectedPosition = next[i].AsVector3();
            p.velocity = (p.projectedPosition - p.position) * each;
            p.position = p.projectedPosition;
        }
    }

    /// <summary>What pictures and others see of it.</summary>
    private void ReadBack()
    {
        for (int i = 0; i < particles.Length; i++)
        {
            ref var p = ref particles[i];
            At[i] = p.position;
            float square = p.velocity.LengthSquared();
            if (square > Fastest * Fastest) p.velocity *= Fastest / MathF.Sqrt(square);
        }
    }

    /// <summary>Neighbours take on a part of each other's speed.</summary>
    private void Calm(float share)
    {
        foreach (ref readonly var tie in constraints.AsSpan())
        {
            if (tie.type is ConstraintType.fold or ConstraintType.bending) continue;
            float a = next[tie.index0].W, b = next[tie.index1].W, light = a + b;
            if (light == 0) continue;
            ref var one = ref particles[tie.index0];
            ref var other = ref particles[tie.index1];
            var apart = (other.velocity - one.velocity) * (share / light);
            one.velocity += apart * a;
            other.velocity -= apart * b;
        }
    }
}
