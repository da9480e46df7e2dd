using System.Runtime.Intrinsics;

namespace LastOrders.Engine;

/// <summary>Drops of a liquid lie where they land, spread, flow together, and run over edges.</summary>
public sealed partial class ParticleSystem
{
    /// <summary>Upward part of a surface's normal below which drops run down it.</summary>
    internal const float Steep = 0.5f;

    private const float Level = 0.999f;     // upward part of a floor's normal, on which nothing runs anywhere
    private const float SpreadsIn = 0.35f, Flat = 1.9f; // seconds until it lies, and how much wider than it flew
    private const float Still = 4e-4f;      // (units a second)², below it a drop costs nothing
    private const float Quick = 0.5f;       // units a second: it may be past an edge before it looks again
    private const float Largest = 0.2f;     // of drops that have flowed together
    private const float Sticky = 5;         // share of its speed lost in a second on a surface
    private const float Lane = 0.13f;       // between rivulets
    private const int Flows = 3;            // frames from one look at their neighbours to the next
    private const float Ahead = 5;          // frames that one look for obstacles holds
    private const float Spout = 0.1f;       // seconds in which it passes the rim of its glass

    /// <summary>Seconds that a drop lies where it lands; 0 and it never does.</summary>
    public float lies;

    /// <summary>Layers of what it can lie on.</summary>
    public uint liesOn = Physics.AllLayers;

    /// <summary>Drawn by somebody else: see <see cref="ParticleRenderer"/>.</summary>
    internal bool isLiquid;

    /// <summary>How much wider a lying drop is than it flew.</summary>
    internal float Spread(in Particle drop) => 1 + (Flat - 1) * Math.Clamp((drop.Age - drop.Landed) / SpreadsIn, 0, 1);

    /// <summary>Boards and mouldings stand out from the boxes that the physics knows.</summary>
    private static float Above(Vector3 normal) => normal.Y < Steep ? 0.095f : 0.006f;

    /// <summary>On whatever stands still.</summary>
    private bool Land(ref Particle drop, in RayHit hit)
    {
        if (lies <= 0 || (liesOn >> hit.Collider.Object.Layer & 1) == 0 || IsMoving(hit.Body)) return false;
        (drop.Ground, drop.On, drop.Landed) = (hit.Normal, hit.Body, drop.Age);
        drop.Position = hit.Point + hit.Normal * Above(hit.Normal);
        drop.Velocity = 0.25f * (drop.Velocity - hit.Normal * Vector3.Dot(drop.Velocity, hit.Normal));
        drop.Life = drop.Age + lies * (0.8f + 0.4f * random.NextSingle());
        return true;
    }

    /// <summary>One more, that lies there already.</summary>
    internal void Lay(Vector3 at, Vector3 ground)
    {
        if (count == most) return;
        Emit(1);
        ref var drop = ref particles[count - 1];
        (drop.Position, drop.Velocity, drop.Ground) = (at, default, ground);
    }

    private static bool IsMoving(RigidBody? ground) => ground is { IsKinematic: false, IsSleeping: false };

    /// <summary>
    /// Drops that lie push each other apart, and two that lie on each other become one: a puddle of five seconds has fifty, not five hundred.
    /// </summary>
    private void FlowTogether(float delta)
    {
        if (down.Length < count) (down, places) = (new int[particles.Length], new float[4 * (particles.Length + Vector256<float>.Count)]);
        int drops = 0;
        for (int i = 0; i < count; i++)
            if (particles[i].Ground != default) down[drops++] = i;
        if (drops == 0) return;
        int room = drops + Vector256<float>.Count;
        Span<float> x = places.AsSpan(0, room), y = places.AsSpan(room, room), z = places.AsSpan(room * 2, room), sizes = places.AsSpan(room * 3, room);
        x[drops..].Fill(float.PositiveInfinity); // nobody is near these
        for (int i = 0; i < drops; i++) Note(particles[down[i]], i, x, y, z, sizes);
        for (int i = 0; i < drops; i++)
        {
            ref var one = ref particles[down[i]];
            if (one.Ground == default || one.Velocity.LengthSquared() < Still) continue;
            for (int first = 0; first < drops; first += Vector256<float>.Count)
                for (uint near = Near(i, first, x, y, z, sizes, one.Size); near != 0; near &= near - 1)
                {
                    int j = first + BitOperations.TrailingZeroCount(near);
                    ref var other = ref particles[down[j]];
                    if (j == i || other.Ground == default) continue;
                    var way = other.Position - one.Position;
                    float reach = (one.Size + other.Size) * Touching, squared = way.LengthSquared(), area = one.Size * one.Size + other.Size * other.Size;
                    if (squared > reach * reach) continue; // it has moved meanwhile
                    if (squared < reach * reach * 0.7f && area < Largest * Largest && IsFlat(one) && IsFlat(other)) Join(ref one, ref other, area);
                    else Part(ref one, ref other, way, reach - MathF.Sqrt(squared), delta);
                    Note(one, i, x, y, z, sizes);
                    Note(other, j, x, y, z, sizes);
                }
        }
    }

    private const float Touching = 0.42f; // share of both sizes

    private int[] down = [];
    private float[] places = []; // of each that lies: all x, all y, all z, all sizes. In a puddle each looks at all others, eight at a time

    private static void Note(in Particle drop, int at, Span<float> x, Span<float> y, Span<float> z, Span<float> sizes) =>
        (x[at], y[at], z[at], sizes[at]) = (drop.Position.X, drop.Position.Y, drop.Position.Z, drop.Size);

    /// <returns>A bit for each of the eight that touches it.</returns>
    private static uint Near(int one, int first, ReadOnlySpan<float> x, ReadOnlySpan<float> y, ReadOnlySpan<float> z, ReadOnlySpan<float> sizes, float size)
    {
        var aside = Vector256.Create(x[first..]) - Vector256.Create(x[one]);
        var above = Vector256.Create(y[first..]) - Vector256.Create(y[one]);
        var ahead = Vector256.Create(z[first..]) - Vector256.Create(z[one]);
        var reach = (Vector256.Create(sizes[first..]) + Vector256.Create(size)) * Touching;
        return Vector256.LessThanOrEqual(aside * aside + above * above + ahead * ahead, reach * reach).ExtractMostSignificantBits();
    }

    private static bool IsFlat(in Particle drop) => drop.Ground.Y > Steep && drop.Age - drop.Landed > SpreadsIn;

    private static void Join(ref Particle one, ref Particle other, float area)
    {
        one.Position = Vector3.Lerp(one.Position, other.Position, other.Size * other.Size / area);
        one.Size = MathF.Sqrt(area);
        one.Life = one.Age + Math.Max(one.Life - one.Age, other.Life - other.Age);
        (other.Life, other.Ground) = (0, default);
    }

    private static void Part(ref Particle one, ref Particle other, Vector3 way, float tooNear, float delta)
    {
        var push = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : Vector3.UnitX;
        push = (push - one.Ground * Vector3.Dot(push, one.Ground)) * (tooNear * Math.Min(1, 12 * delta));
        one.Velocity -= push * 3;
        other.Velocity += push * 3;
        one.Position -= push * 0.5f;
        other.Position += push * 0.5f;
    }

    /// <summary>Creeps on, the faster the steeper. What was taken from under it lets it fall.</summary>
    private void Creep(ref Particle drop, float delta)
    {
        if (drop.On is not null && (!drop.On.Exists() || IsMoving(drop.On)))
        {
            Fall(ref drop);
            return;
        }
        if (drop.Ground.Y > Level && drop.Velocity.LengthSquared() < Still) return;
        var down = -Vector3.UnitY;
        float slippery = 0.2f + 0.25f * (drop.Size * 997 % 1); // no two are equally fast
        drop.Velocity += (down - drop.Ground * Vector3.Dot(down, drop.Ground)) * (Physics.Gravity * slippery * delta);
        drop.Velocity *= MathF.Max(0, 1 - Sticky * delta);
        if (drop.Velocity.LengthSquared() < Still) return;
        drop.Position += drop.Velocity * delta;
        if (drop.Age < drop.Clear) return;
        bool isSoonOver = drop.Ground.Y > Steep && drop.Velocity.LengthSquared() > Quick * Quick;
        drop.Clear = drop.Age + (isSoonOver ? 0.06f : 0.12f); // a ray costs more than all the rest
        if (Physics.Ray(drop.Position + drop.Ground * 0.06f, -drop.Ground, 0.2f, out var hit, liesOn))
            (drop.Position, drop.Ground, drop.On) = (hit.Point + hit.Normal * Above(hit.Normal), hit.Normal, hit.Body);
        else if (!TurnsOverTheEdge(ref drop)) Fall(ref drop);
    }

    /// <summary>One follows the other: rivulets, not rain.</summary>
    private bool TurnsOverTheEdge(ref Particle drop)
    {
        drop.Size = Math.Min(drop.Size, 0.1f);
        var ahead = drop.Velocity with { Y = 0 };
        if (drop.Ground.Y < Steep || ahead.LengthSquared() < 1e-6f) return false;
        ahead = Vector3.Normalize(ahead);
        if (!Physics.Ray(drop.Position + ahead * 0.12f - Vector3.UnitY * 0.07f, -ahead, 0.3f, out var front, liesOn) || front.Normal.Y > Steep) return false;
        var along = Vector3.Cross(front.Normal, Vector3.UnitY);
        float side = Vector3.Dot(front.Point, along), lane = MathF.Round(side / Lane) * Lane;
        drop.Position = front.Point + front.Normal * Above(front.Normal) + Vector3.UnitY * 0.06f + along * (lane - side + 0.3f * Lane * MathF.Sin(lane * 90));
        (drop.Ground, drop.On, drop.Velocity) = (front.Normal, front.Body, -Vector3.UnitY * 0.8f);
        return true;
    }

    private void Fall(ref Particle drop)
    {
        (drop.Ground, drop.On) = (default, null);
        drop.Position += drop.Velocity * 0.02f;
        drop.Life = drop.Age + Between(life);
    }
}
