namespace LastOrders.Engine;

/// <summary>What is in the way of the particles, moving evenly within the step.</summary>
public sealed partial class ParticleSolver
{
    public const int MostColliders = 160;
    private const float Sticks = 2.5f; // times the friction: how much harder than it is pressed down it must be pulled, to slip at all

    private readonly ColliderStruct[] allColliders = new ColliderStruct[MostColliders];
    private readonly Vector3[] moves = new Vector3[MostColliders];      // the way of each in this step
    private readonly (int From, int To)[] near = new (int, int)[MostColliders]; // which of the next can meet it
    private readonly float[] ways; // of each particle in this step, generously
    private int[] meeting = [];

    public int Colliders { get; private set; }

    /// <summary>Half the thickness of what they are.</summary>
    public float Radius = 0.05f;

    public float Friction = 0.4f;

    /// <summary>Edges around which it is pulled: the line between two particles doesn't cut through them.</summary>
    public readonly List<(Vector3 At, Vector3 Out)> Edges = [];

    public void Forget() => Colliders = 0;

    /// <param name="move">Its way in the next step, at the end of which it is where the record says.</param>
    /// <returns>False if there are too many already.</returns>
    public bool Meet(in ColliderStruct collider, Vector3 move = default)
    {
        if (Colliders == MostColliders) return false;
        (allColliders[Colliders], moves[Colliders++]) = (collider, move);
        return true;
    }

    /// <summary>A ball around all of it.</summary>
    private static (Vector3 Middle, float Reach) Around(in ColliderStruct c) => c.type switch
    {
        ColliderType.cube => (c.vectorData1, c.vectorData2.Length()),
        ColliderType.capsule => ((c.vectorData1 + c.vectorData2) / 2, c.radius + Vector3.Distance(c.vectorData1, c.vectorData2) / 2),
        ColliderType.sphere => (c.vectorData1, c.radius),
        ColliderType.can => (c.vectorData1, c.radius + c.vectorData2.Y),
        ColliderType.plane => (c.vectorData1, float.PositiveInfinity),
        _ => Triangle(in c),
    };

    private static (Vector3, float) Triangle(in ColliderStruct c)
    {
        var third = new Vector3(c.quatData.X, c.quatData.Y, c.quatData.Z);
        var middle = (c.vectorData1 + c.vectorData2 + third) / 3;
        float far = MathF.Max(Vector3.DistanceSquared(middle, c.vectorData1),
            MathF.Max(Vector3.DistanceSquared(middle, c.vectorData2), Vector3.DistanceSquared(middle, third)));
        return (middle, MathF.Sqrt(far) + c.radius);
    }

    /// <summary>Whether any particle is so near that it may soon feel it.</summary>
    internal bool IsNear(in ColliderStruct c, float room)
    {
        var (middle, reach) = Around(in c);
        var up = Facing(in c);
        (reach, room) = (reach + Radius + room, Radius + room);
        foreach (var at in At)
            if (Vector3.DistanceSquared(at, middle) < reach * reach && MayReach(in c, up, at, room)) return true;
        return false;
    }

    /// <summary>Most of a cloth is far from each of them.</summary>
    private void FindWhoIsNear(float seconds)
    {
        if (Colliders == 0) return;
        for (int i = 0; i < ways.Length; i++) ways[i] = 0.05f + particles[i].velocity.Length() * seconds * 1.5f;
        int count = 0;
        for (int k = 0; k < Colliders; k++)
        {
            ref readonly var c = ref allColliders[k];
            var (middle, reach) = Around(in c);
            var up = Facing(in c);
            float room = Radius + moves[k].Length();
            reach += room;
            if (meeting.Length < count + ways.Length) Array.Resize(ref meeting, Helpers.ClosestPowerOfTwo(count + ways.Length));
            int from = count;
            for (int i = 0; i < ways.Length; i++)
            {
                float most = reach + ways[i];
                if (Vector3.DistanceSquared(particles[i].position, middle) < most * most && MayReach(in c, up, particles[i].position, room + ways[i]))
                    meeting[count++] = i;
            }
            near[k] = (from, count);
        }
    }

    private static Vector3 Facing(in ColliderStruct c) =>
        c.type == ColliderType.triangle
            ? Dihedral.Unit(Vector3.Cross(c.vectorData2 - c.vectorData1, new Vector3(c.quatData.X, c.quatData.Y, c.quatData.Z) - c.vectorData1)) : default;

    /// <summary>The balls round floors and walls hold the whole place.</summary>
    private static bool MayReach(in ColliderStruct c, Vector3 up, Vector3 at, float room)
    {
        if (c.type == ColliderType.triangle) return Vector3.Dot(at - c.vectorData1, up) is var above && above < room && above > -c.radius - room;
        if (c.type != ColliderType.cube) return true;
        var beyond = Vector3.Abs(Vector3.Transform(at - c.vectorData1, Quaternion.Conjugate(c.quatData))) - c.vectorData2;
        return beyond.X < room && beyond.Y < room && beyond.Z < room;
    }

    private void SolveCollisions(float share)
    {
        for (int k = 0; k < Colliders; k++)
        {
            var (from, to) = near[k];
            if (from == to) continue;
            var c = allColliders[k];
            var back = moves[k] * (share - 1);
            c.vectorData1 += back;
            if (c.type is ColliderType.capsule) c.vectorData2 += back;
            var (middle, reach) = Around(in c);
            reach += Radius;
            var drift = moves[k] / Steps;
            foreach (int i in meeting.AsSpan(from, to - from))
            {
                var at = next[i];
                if (at.W == 0 || Vector3.DistanceSquared(at.AsVector3(), middle) > reach * reach || !IsIn(in c, at.AsVector3(), out var place, out var up))
                    continue;
                float rough = Friction * particles[i].friction, pressed = Vector3.Distance(place, at.AsVector3());
                var way = place - particles[i].position - drift;
                way -= up * Vector3.Dot(way, up);
                next[i] = new(place - way * (way.LengthSquared() < pressed * pressed * (Sticks * rough * Sticks * rough) ? 1 : MathF.Min(1, rough)), at.W);
            }
        }
        foreach (var (at, outward) in Edges) KeepOff(at, outward);
    }

    /// <param name="place">The nearest one outside.</param>
    private bool IsIn(in ColliderStruct c, Vector3 p, out Vector3 place, out Vector3 up)
    {
        (place, up) = (p, default);
        switch (c.type)
        {
            case ColliderType.cube: return IsInBox(in c, ref place, ref up);
            case ColliderType.can: return IsInCan(in c, ref place, ref up);
            case ColliderType.plane:
                up = c.vectorData2;
                float above = Vector3.Dot(p - c.vectorData1, up) - Radius;
                place = p - up * above;
                return above < 0;
            case ColliderType.triangle: return IsBehind(in c, ref place, ref up);
        }
        var nearest = c.vectorData1;
        if (c.type == ColliderType.capsule)
        {
            var line = c.vectorData2 - nearest;
            float length = line.LengthSquared();
            if (length > 1e-8f) nearest += line * Math.Clamp(Vector3.Dot(p - nearest, line) / length, 0, 1);
        }
        up = p - nearest;
        float distance = up.Length();
        if (distance >= c.radius + Radius || distance < 1e-6f) return false;
        up /= distance;
        place = nearest + up * (c.radius + Radius);
        return true;
    }

    private bool IsInBox(in ColliderStruct c, ref Vector3 place, ref Vector3 up)
    {
        var local = Vector3.Transform(place - c.vectorData1, Quaternion.Conjugate(c.quatData));
        var room = c.vectorData2 + new Vector3(Radius) - Vector3.Abs(local);
        if (room.X <= 0 || room.Y <= 0 || room.Z <= 0) return false;
        int axis = room.X < room.Y && room.X < room.Z ? 0 : room.Y < room.Z ? 1 : 2;
        up[axis] = local[axis] < 0 ? -1 : 1;
        local[axis] += up[axis] * room[axis];
        (place, up) = (c.vectorData1 + Vector3.Transform(local, c.quatData), Vector3.Transform(up, c.quatData));
        return true;
    }

    private bool IsInCan(in ColliderStruct c, ref Vector3 place, ref Vector3 up)
    {
        var local = Vector3.Transform(place - c.vectorData1, Quaternion.Conjugate(c.quatData));
        var aside = local with { Y = 0 };
        float far = aside.Length(), above = c.vectorData2.Y + Radius - MathF.Abs(local.Y), beside = c.radius + Radius - far;
        if (above <= 0 || beside <= 0) return false;
        up = above < beside || far < 1e-5f ? new(0, local.Y < 0 ? -1 : 1, 0) : aside / far;
        local += up * MathF.Min(above, beside);
        (place, up) = (c.vectorData1 + Vector3.Transform(local, c.quatData), Vector3.Transform(up, c.quatData));
        return true;
    }

    /// <summary>A triangle has its front where the corners run counter-clockwise, and as much solid ground behind it as its radius says.</summary>
    private bool IsBehind(in ColliderStruct c, ref Vector3 place, ref Vector3 up)
    {
        var (a, b, third) = (c.vectorData1, c.vectorData2, new Vector3(c.quatData.X, c.quatData.Y, c.quatData.Z));
        up = Dihedral.Unit(Vector3.Cross(b - a, third - a));
        float above = Vector3.Dot(place - a, up);
        if (above >= Radius || above < -c.radius) return false;
        var p = place;
        bool IsInside(Vector3 from, Vector3 to, Vector3 normal) => Vector3.Dot(Vector3.Cross(to - from, p - from), normal) >= 0;
        if (!IsInside(a, b, up) || !IsInside(b, third, up) || !IsInside(third, a, up)) return false;
        place += up * (Radius - above);
        return true;
    }

    /// <summary>Only for particles in a row.</summary>
    private void KeepOff(Vector3 edge, Vector3 outward)
    {
        var (least, at, share) = (float.MaxValue, -1, 0f);
        for (int i = 0; i + 1 < next.Length; i++)
        {
            var (from, line) = (next[i].AsVector3(), (next[i + 1] - next[i]).AsVector3());
            float t = Math.Clamp(Vector3.Dot(edge - from, line) / MathF.Max(line.LengthSquared(), 1e-8f), 0, 1),
                far = Vector3.DistanceSquared(from + line * t, edge);
            if (far < least) (least, at, share) = (far, i, t);
        }
        if (at < 0) return;
        Vector4 one = next[at], other = next[at + 1];
        float deep = Vector3.Dot(edge - (one + (other - one) * share).AsVector3(), outward), a = one.W * (1 - share), b = other.W * share;
        float sum = a * (1 - share) + b * share;
        if (deep <= 0 || deep > 1 || sum <= 0) return;
        next[at] = one + new Vector4(outward * (deep * a / sum), 0);
        next[at + 1] = other + new Vector4(outward * (deep * b / sum), 0);
    }
}
