namespace LastOrders.Engine;

/// <summary>
/// The way of a taut rope around what stands still: over the edges of a table or a railing, around a post. An edge counts from the moment at
/// which the rope is pulled into it, until it is lifted off again. Around what is round it lies in a few straight pieces.
/// </summary>
internal sealed class TautLine
{
    private const int MostEdges = 8;
    private const float Moved = 0.01f; // units: less isn't worth another joint

    /// <param name="Half">Of its size; a round one has its radius there twice, and stands along y.</param>
    private readonly record struct Box(SceneObject Thing, Vector3 Middle, Vector3 Half, Quaternion Turn, bool IsRound)
    {
        public Vector3 In(Vector3 at) => Vector3.Transform(at - Middle, Quaternion.Conjugate(Turn));
        public Vector3 Out(Vector3 at) => Middle + Vector3.Transform(at, Turn);
    }

    /// <param name="side">Of the two faces that meet there: 1 or -1 on their axes, 0 along the edge. On something round, the way outwards.</param>
    private struct Bend(Box box, Vector3 side, Vector3 at)
    {
        public readonly Box Box = box;
        public Vector3 Side = side, At = at;

        public readonly Vector3 Outward => Vector3.Transform(Vector3.Normalize(Side), Box.Turn);
    }

    private readonly List<Box> boxes = [];
    private readonly List<Bend> bends = [];
    private Vector3 first, last;
    private int count;

    public bool IsStraight => bends.Count == 0;
    public Pin First => PinAt(bends[0]);
    public Pin Last => PinAt(bends[^1]);

    /// <summary>Where those two are, for whoever asks in every step.</summary>
    public Vector3 Start => bends[0].At;

    /// <inheritdoc cref="Start"/>
    public Vector3 End => bends[^1].At;

    /// <summary>By how much the rope is bent altogether, in radians.</summary>
    public float Turns { get; private set; }

    /// <summary>How much of the rope lies between the first edge and the last.</summary>
    public float Between { get; private set; }

    private static Pin PinAt(in Bend bend) => new(bend.Box.Thing, bend.Box.Thing.ToLocal(bend.At));

    public void Forget() => boxes.Clear();

    /// <summary>Only these have edges.</summary>
    public void Meet(Collider collider, in ColliderStruct c)
    {
        if (c.type == ColliderType.cube) boxes.Add(new(collider.Object, c.vectorData1, c.vectorData2, c.quatData, IsRound: false));
        else if (c.type == ColliderType.can)
            boxes.Add(new(collider.Object, c.vectorData1, new(c.radius, c.vectorData2.Y, c.radius), c.quatData, IsRound: true));
        else if (collider is CapsuleCollider capsule)
        {
            float half = Vector3.Distance(c.vectorData1, c.vectorData2) / 2 + c.radius;
            boxes.Add(new(collider.Object, (c.vectorData1 + c.vectorData2) / 2, new(c.radius, half, c.radius), collider.Object.Rotation * capsule.Turn,
                IsRound: true));
        }
    }

    /// <param name="through">Some place through which the rope goes, for where there is more than one way around.</param>
    /// <returns>It is pulled from somewhere else than before.</returns>
    public bool Lay(Vector3 a, Vector3 b, Vector3 through, float radius, float longest)
    {
        if (bends.Count == 0 && boxes.Count == 0) return false;
        for (int i = bends.Count - 1; i >= 0; i--)
        {
            var (before, after) = (i == 0 ? a : bends[i - 1].At, i + 1 < bends.Count ? bends[i + 1].At : b);
            var bend = bends[i];
            bend.At = OnEdge(bend.Box, ref bend.Side, before, after, radius);
            if (!bend.Box.Thing.Exists() || Vector3.Distance(before, bend.At) < Moved || IsLifted(before, after, in bend)) bends.RemoveAt(i);
            else bends[i] = bend;
        }
        for (int i = 0; i <= bends.Count && bends.Count < MostEdges; i++)
        {
            var (before, after) = (i == 0 ? a : bends[i - 1].At, i < bends.Count ? bends[i].At : b);
            foreach (var box in boxes)
            {
                if (!Cuts(in box, before, after, through, radius, out var side)) continue;
                var at = OnEdge(in box, ref side, before, after, radius);
                if (Vector3.Distance(before, at) < Moved || Vector3.Distance(after, at) < Moved) continue;
                // it can't lie there
                if (Measure(a, b) - Vector3.Distance(before, after) + Vector3.Distance(before, at) + Vector3.Distance(at, after) > longest * 1.1f) continue;
                bends.Insert(i, new(box, side, at));
                break;
            }
        }
        bool isNew = bends.Count != count;
        if (bends.Count > 0)
        {
            Turns = TurnsOf(a, b);
            Between = Measure(a, b) - Vector3.Distance(a, bends[0].At) - Vector3.Distance(bends[^1].At, b);
            isNew |= Vector3.Distance(first, bends[0].At) > Moved || Vector3.Distance(last, bends[^1].At) > Moved;
            if (isNew) (first, last) = (bends[0].At, bends[^1].At);
        }
        count = bends.Count;
        return isNew;
    }

    /// <summary>Where the rope is, some way along it, when it is pulled taut.</summary>
    public Vector3 Along(Vector3 a, Vector3 b, float way)
    {
        foreach (var bend in bends)
        {
            float piece = Vector3.Distance(a, bend.At);
            if (way < piece) return Vector3.Lerp(a, bend.At, way / piece);
            (way, a) = (way - piece, bend.At);
        }
        return Vector3.Lerp(a, b, MathF.Min(1, way / MathF.Max(Vector3.Distance(a, b), 1e-6f)));
    }

    public void Show(List<(Vector3 At, Vector3 Out)> edges)
    {
        edges.Clear();
        foreach (var bend in bends) edges.Add((bend.At, bend.Outward));
    }

    private float TurnsOf(Vector3 a, Vector3 b)
    {
        float turns = 0;
        for (int i = 0; i < bends.Count; i++)
        {
            Vector3 comes = bends[i].At - (i == 0 ? a : bends[i - 1].At), goes = (i + 1 < bends.Count ? bends[i + 1].At : b) - bends[i].At;
            turns += MathF.Acos(Math.Clamp(Vector3.Dot(comes, goes) / MathF.Max(comes.Length() * goes.Length(), 1e-8f), -1, 1));
        }
        return turns;
    }

    public float Measure(Vector3 a, Vector3 b)
    {
        float length = 0;
        foreach (var bend in bends) (length, a) = (length + Vector3.Distance(a, bend.At), bend.At);
        return length + Vector3.Distance(a, b);
    }

    private static bool IsLifted(Vector3 before, Vector3 after, in Bend bend)
    {
        var line = after - before;
        float t = Math.Clamp(Vector3.Dot(bend.At - before, line) / MathF.Max(line.LengthSquared(), 1e-8f), 0, 1);
        return Vector3.Dot(before + line * t - bend.At, bend.Outward) > 0.002f;
    }

    /// <summary>The shortest way over an edge, as if both faces were laid flat.</summary>
    private static Vector3 OnEdge(in Box box, ref Vector3 side, Vector3 before, Vector3 after, float radius)
    {
        var (p, q) = (box.In(before), box.In(after));
        if (box.IsRound) side = Beside(p, q) is var way && way.Length() < box.Half.X * 0.1f || Vector3.Dot(way, side) < 0 ? side : Vector3.Normalize(way);
        var at = side * (box.Half + new Vector3(radius));
        int along = box.IsRound || side.Y == 0 && side.X != 0 ? 1 : side.X == 0 ? 0 : 2;
        float To(Vector3 end)
        {
            var way = end - at;
            way[along] = 0;
            return way.Length();
        }
        float one = To(p), other = To(q);
        at[along] = Math.Clamp((p[along] * other + q[along] * one) / MathF.Max(one + other, 1e-6f), -box.Half[along], box.Half[along]);
        return box.Out(at);
    }

    /// <summary>How a line passes the y axis where it is nearest to it.</summary>
    private static Vector3 Beside(Vector3 from, Vector3 to)
    {
        from.Y = to.Y = 0;
        var line = to - from;
        return from + line * Math.Clamp(-Vector3.Dot(from, line) / MathF.Max(line.LengthSquared(), 1e-8f), 0, 1);
    }

    private static bool CutsRound(in Box post, Vector3 p, Vector3 q, Vector3 through, out Vector3 side)
    {
        const float Deep = 0.06f; // of its radius: less is what the straight pieces cut off
        side = Beside(p, q);
        float away = side.Length(),
            share = Vector3.Dot((side - p) with { Y = 0 }, (q - p) with { Y = 0 }) / MathF.Max(((q - p) with { Y = 0 }).LengthSquared(), 1e-8f);
        if (away > post.Half.X * (1 - Deep) || share is <= 0 or >= 1 || MathF.Abs(float.Lerp(p.Y, q.Y, share)) > post.Half.Y) return false;
        if (away < post.Half.X * 0.3f) // nearly through its middle: over the side where the rope is
        {
            var across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, q - p) with { Y = 0 });
            side = Vector3.Dot(across, through) < 0 ? -across : across;
        }
        else side /= away;
        return true;
    }

    /// <summary>Does the straight way lead through the box, and over which of its edges does the rope then go?</summary>
    private static bool Cuts(in Box box, Vector3 before, Vector3 after, Vector3 through, float radius, out Vector3 side)
    {
        const float Scratch = 0.03f; // units: less than that is a touch
        side = default;
        var (p, q, half) = (box.In(before), box.In(after), box.Half + new Vector3(radius * 0.5f));
        if (box.IsRound) return CutsRound(in box, p, q, box.In(through), out side);
        var way = q - p;
        float from = 0, to = 1;
        int enters = -1, leaves = -1;
        for (int axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-6f)
            {
                if (MathF.Abs(p[axis]) >= half[axis]) return false;
                continue;
            }
            float sign = MathF.Sign(way[axis]), near = (-sign * half[axis] - p[axis]) / way[axis], far = (sign * half[axis] - p[axis]) / way[axis];
            if (near > from) (from, enters) = (near, axis);
            if (far < to) (to, leaves) = (far, axis);
        }
        if ((to - from) * way.Length() < Scratch) return false;
        float In(int axis) => enters < 0 ? Nearest(p, half, axis) : axis == enters ? -MathF.Sign(way[axis]) : 0;
        float Out(int axis) => leaves < 0 ? Nearest(q, half, axis) : axis == leaves ? MathF.Sign(way[axis]) : 0;
        Vector3 entry = new(In(0), In(1), In(2)), exit = new(Out(0), Out(1), Out(2));
        if (entry == exit) return false;
        if (entry == -exit) // in and out through opposite faces: over the one where the rope is
        {
            var hint = box.In(through) / half * (Vector3.One - Vector3.Abs(entry));
            exit = MathF.Abs(hint.X) >= MathF.Abs(hint.Y) && MathF.Abs(hint.X) >= MathF.Abs(hint.Z) ? new(Sign(hint.X), 0, 0)
                : MathF.Abs(hint.Y) >= MathF.Abs(hint.Z) ? new(0, Sign(hint.Y), 0) : new(0, 0, Sign(hint.Z));
            if (Vector3.Dot(exit, entry) != 0) return false;
        }
        side = entry + exit;
        return true;
    }

    private static float Sign(float value) => value < 0 ? -1 : 1;

    /// <summary>1 or -1 on the axis of the face that is nearest to a point inside.</summary>
    private static float Nearest(Vector3 at, Vector3 half, int axis)
    {
        var room = half - Vector3.Abs(at);
        int nearest = room.X < room.Y && room.X < room.Z ? 0 : room.Y < room.Z ? 1 : 2;
        return axis == nearest ? Sign(at[axis]) : 0;
    }
}
