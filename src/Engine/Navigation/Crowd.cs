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
            if (Flat(other.At - agent.At).LengthSquared() < 100 && Flat(other.At - agent.goal).LengthSquared() > 4)
                standing.Add((other.At, other.Radius + agent.Radius * 0.9f));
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
        var change = agent.Next - agent.Pace;
        float most = agent.Acceleration * seconds;
        agent.Pace += change.Length() > most ? change * (most / change.Length()) : change;
        if (agent.Pace.LengthSquared() < 1e-4f)
        {
            agent.Pace = default;
            return;
        }
        agent.At = Field!.Move(agent.At, agent.Pace * seconds, agent.Body, agent.IgnoresObstacles);
        Turn(agent, seconds);
    }

    private static void Turn(NavAgent agent, float seconds)
    {
        if (agent.AngularSpeed <= 0) return;
        float yaw = Yaw.Of(agent.Object.Forward), wished = MathF.Atan2(agent.Pace.X, agent.Pace.Y);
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
}
