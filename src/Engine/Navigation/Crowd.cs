namespace LastOrders.Engine;

/// <summary>Moves all walkers along their paths and round each other, once a game frame.</summary>
internal sealed partial class Crowd
{
    private readonly List<(Vector3 At, float Radius)> standing = [];
    private PathFinder? finder;
    private float now;
    private int turn;

    public List<NavAgent> Agents { get; } = [];
    public NavField? Field { get; private set; }

    /// <summary>The floor of a new venue, or none.</summary>
    public void Open(NavField? field)
    {
        Field = field;
        finder = field is null ? null : new PathFinder(field);
        foreach (var agent in Agents) agent.ResetPath();
    }

    public void Tick(float seconds)
    {
        if (Field is null || seconds <= 0) return;
        now += seconds;
        foreach (var agent in Agents) Notice(agent, seconds);
        PlanOne();
        foreach (var agent in Agents) Follow(agent, seconds);
        foreach (var agent in Agents) agent.Next = agent.Want == default ? default : Choose(agent);
        foreach (var agent in Agents) Walk(agent, seconds);
        Separate();
        Separate();
        foreach (var agent in Agents) Watch(agent, seconds);
        foreach (var agent in Agents)
            if (agent.At != agent.Object.Position) agent.Object.Position = agent.At;
    }

    /// <summary>Sends somebody; a goal that moved a little within sight bends the end of his path instead of costing a search.</summary>
    public void Send(NavAgent agent, Vector3 goal)
    {
        if (Field is null || !agent.IsRunning) return;
        bool settled = agent is { HasPath: true, PathPending: false };
        if (settled && !agent.GoesAround && agent.Status == NavPathStatus.Complete && Vector3.DistanceSquared(goal, agent.goal) < 1)
        {
            var from = agent.Corner == agent.Path.Count - 1 ? agent.Object.Position : agent.Path[^2];
            if (Field.Reaches(from, goal, agent.Radius - PathFinder.LineSlack))
            {
                agent.Path[^1] = agent.goal = goal;
                agent.GoalMoved = true;
                agent.Remaining = Rest(agent);
                return;
            }
        }
        if (settled && Vector3.DistanceSquared(goal, agent.goal) < 1e-4f && Vector3.DistanceSquared(goal, agent.Path[^1]) < 2.25f) return;
        agent.goal = goal;
        agent.GoalMoved = agent.PathPending = true;
    }

    /// <summary>Sees where others have put him, and how fast.</summary>
    private static void Notice(NavAgent agent, float seconds)
    {
        var position = agent.Object.Position;
        if (!agent.UsesLegs) agent.Pace = Vector2.Lerp(agent.Pace, Flat(position - agent.At) / seconds, 0.3f);
        agent.At = position;
    }

    /// <summary>One search a frame: twenty people need about eight a second.</summary>
    private void PlanOne()
    {
        for (int i = 0; i < Agents.Count; i++)
        {
            var agent = Agents[turn++ % Agents.Count];
            if (!agent.PathPending) continue;
            Plan(agent);
            return;
        }
    }

    private void Plan(NavAgent agent)
    {
        standing.Clear();
        foreach (var other in Agents)
        {
            if (other == agent || !other.Fixed && !agent.GoesAround || other.Pace.LengthSquared() >= 1) continue;
            if (Flat(other.At - agent.goal).LengthSquared() > 4)
                standing.Add((other.At, other.Radius + agent.Radius + 0.1f)); // nearer, he would shy at whom his way leads past
        }
        agent.Status = finder!.Find(agent.At, agent.goal, agent.Radius, agent.Areas, agent.Path, standing);
        agent.PushesThrough = finder.PushesThrough;
        agent.PathPending = false;
        agent.Corner = Math.Max(0, Math.Min(1, agent.Path.Count - 1));
        agent.Remaining = agent.BestRemaining = Rest(agent);
        agent.PathVersion = Field!.Version;
        agent.LastSearch = now;
        agent.SinceSightTest = 0;
    }

    private void Walk(NavAgent agent, float seconds)
    {
        if (!agent.UsesLegs) return;
        agent.Pace += (agent.Next * Willing(agent) - agent.Pace).AtMost(agent.Acceleration * seconds);
        if (agent.Pace.LengthSquared() < 1e-4f)
        {
            agent.Pace = default;
            return;
        }
        agent.At = Field!.Move(agent.At, agent.Pace * seconds, agent.Body, agent.IgnoresObstacles);
        Turn(agent, seconds);
    }

    /// <summary>Nobody walks off backwards: he turns first, and goes the faster the more he faces his way.</summary>
    private static float Willing(NavAgent agent)
    {
        const float Least = 0.15f, Faces = 0.8f; // share of his speed, cosine at which he has turned enough
        if (agent.AngularSpeed <= 0 || agent.Next == default) return 1;
        return Math.Clamp(Vector2.Dot(Vector2.Normalize(agent.Next), Flat(agent.Object.Forward)) / Faces, Least, 1);
    }

    private static void Turn(NavAgent agent, float seconds)
    {
        if (agent.AngularSpeed <= 0) return;
        var to = agent.Next == default ? agent.Pace : agent.Next;
        float yaw = Yaw.Of(agent.Object.Forward), wished = MathF.Atan2(to.X, to.Y);
        float most = float.DegreesToRadians(agent.AngularSpeed) * seconds;
        yaw += Math.Clamp(MathF.IEEERemainder(wished - yaw, MathF.Tau), -most, most);
        agent.Object.Rotation = Yaw.Turn(yaw);
    }

    private static float Rest(NavAgent agent)
    {
        if (!agent.HasPath) return 0;
        float length = Flat(agent.Path[agent.Corner] - agent.At).Length();
        for (int i = agent.Corner + 1; i < agent.Path.Count; i++) length += Flat(agent.Path[i] - agent.Path[i - 1]).Length();
        return length;
    }

    private static Vector2 Flat(Vector3 v) => new(v.X, v.Z);

    /// <summary>Seconds within which a collision is foreseen.</summary>
    private const float Horizon = 1.2f;

    private static readonly float[] Paces = [1, 0.6f, 0.25f];

    private static readonly (float Sin, float Cos)[] Turns =
        [.. new[] { 0f, 12, -12, 25, -25, 40, -40, 60, -60, 85, -85, 120, -120, 170 }.Select(static d => MathF.SinCos(float.DegreesToRadians(d)))];

    /// <summary>Somebody near, as the one who chooses his velocity sees him.</summary>
    private readonly record struct Neighbour(Vector2 At, Vector2 Pace, float Size, float Weight, bool YieldsToo);

    /// <summary>Tries some forty velocities: off the wish, a sudden change, soon into somebody and into a wall all cost.</summary>
    private Vector2 Choose(NavAgent agent)
    {
        Span<Neighbour> near = stackalloc Neighbour[12];
        near = near[..Look(agent, near)];
        if (near.IsEmpty) return agent.Want;

        int tries = Turns.Length * Paces.Length;
        float least = float.MaxValue, inverse = 1 / MathF.Max(0.1f, agent.Speed);
        Vector2 best = default;
        for (int i = 0; i <= tries; i++)
        {
            Vector2 pace = default; // the last try is to stand
            if (i < tries)
            {
                var (sin, cos) = Turns[i / Paces.Length];
                sin *= agent.Side;
                pace = new Vector2(agent.Want.X * cos + agent.Want.Y * sin, agent.Want.Y * cos - agent.Want.X * sin) * Paces[i % Paces.Length];
            }
            float cost = 2 * (pace - agent.Want).Length() * inverse + 0.75f * (pace - agent.Pace).Length() * inverse;
            if (i > 2 && i / Paces.Length % 2 == 0) cost += 0.08f; // so that two who meet pass on the same side
            if (cost >= least) continue;
            cost += 0.5f * Danger(agent, pace, near);
            if (cost >= least) continue;
            if (pace != default) cost += Squash(agent, pace);
            if (cost < least) (least, best) = (cost, pace);
        }
        return best;
    }

    private int Look(NavAgent agent, Span<Neighbour> near)
    {
        int count = 0;
        float range = agent.Speed * Horizon + 2.5f;
        foreach (var other in Agents)
        {
            if (other == agent || count == near.Length || !ShareStorey(agent, other)) continue;
            var at = Flat(other.At - agent.At);
            if (at.LengthSquared() > range * range) continue;
            bool slips = agent.Squeeze > 0 || other.Squeeze > 0 || agent.PushesThrough && other.Fixed;
            if (slips && !other.Fixed) continue;
            // Wider than the path's own clearance, it would freeze him before everybody who stands beside his way.
            float size = (agent.Radius + other.Radius) * Distance(agent, other) + (other.Fixed ? -0.15f : 0.05f);
            if (size < 0.1f) continue;
            bool moves = other.Want != default && !other.Fixed, equal = other.Priority == agent.Priority;
            float weight = !moves || other.Priority < agent.Priority ? 1 : equal ? 0.8f : 0.35f;
            near[count++] = new(at, other.Pace, size, weight, moves && equal);
        }
        return count;
    }

    /// <summary>Whoever stands behind the next corner is in nobody's way: it turns off before him.</summary>
    private static float Danger(NavAgent agent, Vector2 pace, ReadOnlySpan<Neighbour> near)
    {
        float danger = 0, corner = agent.Corner == agent.Path.Count - 1 ? Horizon
            : MathF.Min(Horizon, Flat(agent.Path[agent.Corner] - agent.At).Length() / MathF.Max(0.1f, pace.Length()));
        foreach (ref readonly var other in near)
        {
            var closing = (other.YieldsToo ? 2 * pace - agent.Pace : pace) - other.Pace;
            float time = TimeToTouch(other.At, closing, other.Size);
            if (time < (other.Pace.LengthSquared() < 1 ? corner : Horizon))
                danger = MathF.Max(danger, other.Weight * 2.5f * (1 / (0.1f + time / Horizon) - 0.909f));
        }
        return danger;
    }

    /// <summary>The price of being squeezed against a wall in a moment.</summary>
    private float Squash(NavAgent agent, Vector2 pace)
    {
        float room = Field!.ClearanceAt(agent.At + new Vector3(pace.X, 0, pace.Y) * 0.3f, agent.IgnoresObstacles), missing = agent.Radius - 0.12f - room;
        return missing > 0 ? 2 * missing + 0.2f : 0;
    }

    /// <summary>Until two discs meet; overlapping ones count only while they close in.</summary>
    private static float TimeToTouch(Vector2 at, Vector2 closing, float size)
    {
        float gap = at.LengthSquared() - size * size, approach = Vector2.Dot(at, closing);
        if (approach <= 0) return float.MaxValue;
        if (gap <= 0) return 0;
        float speed = closing.LengthSquared(), root = approach * approach - speed * gap;
        return root <= 0 ? float.MaxValue : (approach - MathF.Sqrt(root)) / speed;
    }

    /// <summary>Pushes overlapping people apart: whoever goes somewhere gives way more than one who just stands.</summary>
    private void Separate()
    {
        for (int i = 0; i < Agents.Count; i++)
            for (int j = i + 1; j < Agents.Count; j++)
            {
                NavAgent a = Agents[i], b = Agents[j];
                if (a.Fixed && b.Fixed || !ShareStorey(a, b)) continue;
                var between = Flat(b.At - a.At);
                float size = (a.Radius + b.Radius) * Distance(a, b) - 0.12f, distance = between.Length();
                if (size <= 0 || distance >= size) continue;
                between = distance > 1e-3f ? between / distance : Vector2.UnitX;
                float push = MathF.Min(size - distance, 0.1f), share = ShareOf(a, b);
                if (share > 0) a.At = Field!.Move(a.At, -between * push * share, a.Body, a.IgnoresObstacles);
                if (share < 1) b.At = Field!.Move(b.At, between * push * (1 - share), b.Body, b.IgnoresObstacles);
            }
    }

    private static bool ShareStorey(NavAgent a, NavAgent b) => MathF.Abs(a.At.Y - b.At.Y) < MathF.Min(a.Height, b.Height) / 2;

    private static float ShareOf(NavAgent a, NavAgent b)
    {
        if (a.Fixed || b.Fixed) return a.Fixed ? 0 : 1;
        bool goesA = a.Want != default, goesB = b.Want != default;
        if (goesA != goesB) return goesA ? 0.65f : 0.35f;
        return a.Priority < b.Priority ? 0.35f : a.Priority > b.Priority ? 0.65f : 0.5f;
    }

    /// <summary>How much of their size two people keep: all of it, or 0.4 while one slips through, shrinking to nothing if he still gets nowhere.</summary>
    private static float Distance(NavAgent a, NavAgent b)
    {
        bool slimA = a.Squeeze > 0 || a.PushesThrough && b.Fixed, slimB = b.Squeeze > 0 || b.PushesThrough && a.Fixed;
        if (!slimA && !slimB) return 1;
        return MathF.Max(0, 0.4f - 0.2f * MathF.Max(slimA ? a.Stall : 0, slimB ? b.Stall : 0));
    }
}
