namespace LastOrders.Engine;

internal sealed partial class Crowd
{
    /// <summary>Finds the velocity that leads to the next corner, and sees to it that the path still holds.</summary>
    private void Follow(NavAgent agent, float seconds)
    {
        agent.Want = default;
        var aside = Flat(agent.Bearing);
        agent.Bearing = default;
        if (!agent.UsesLegs) return;
        // something fell on him or stands where he stands: out of it first
        agent.IgnoresObstacles = agent.IsSlim || Field!.ClearanceAt(agent.At) < agent.Radius / 2;
        PassCorners(agent);
        agent.Remaining = Rest(agent);
        if (agent.Remaining <= agent.StoppingDistance) return;

        var way = Flat(agent.Path[agent.Corner] - agent.At);
        float length = way.Length();
        if (length < 1e-4f) return;
        float braking = MathF.Sqrt(agent.Acceleration * MathF.Max(0, agent.Remaining - agent.StoppingDistance)) + 0.3f;
        agent.Want = Vector2.Normalize(way / length + aside) * MathF.Min(agent.Speed, braking);

        agent.SinceSightTest += seconds;
        if (agent.SinceSightTest <= 0.3f) return;
        agent.SinceSightTest = 0;
        if (HasLostItsWay(agent) && now - agent.LastSearch > 0.5f) agent.PathPending = true;
    }

    /// <summary>Skips a corner as soon as the one after it is in sight.</summary>
    private void PassCorners(NavAgent agent)
    {
        while (agent.Corner < agent.Path.Count - 1)
        {
            float distance = Flat(agent.Path[agent.Corner] - agent.At).LengthSquared();
            if (distance >= 2.5f) return;
            bool there = distance < 0.15f * 0.15f;
            if (!there && !Field!.Reaches(agent.At, agent.Path[agent.Corner + 1], agent.Radius - PathFinder.LineSlack, agent.IgnoresObstacles)) return;
            agent.Corner++;
        }
    }

    /// <summary>He was pushed off his path, or something was put across it.</summary>
    private bool HasLostItsWay(NavAgent agent)
    {
        float room = MathF.Min(agent.Radius, Field!.ClearanceAt(agent.At, agent.IgnoresObstacles));
        if (IsShut(agent.At, agent.Path[agent.Corner], room)) return true;
        if (agent.PathVersion == Field.Version) return false;
        agent.PathVersion = Field.Version;
        for (int i = agent.Corner + 1; i < agent.Path.Count; i++)
            if (IsShut(agent.Path[i - 1], agent.Path[i], agent.Radius)) return true;
        return false;

        bool IsShut(Vector3 from, Vector3 to, float radius) =>
            Field.Ray(from, to, radius - PathFinder.LineSlack * 1.5f, out _, bare: agent.IgnoresObstacles);
    }

    /// <summary>Cures for one who gets nowhere: a way round those who stand, then turning sideways, at last the nearest free place.</summary>
    private void Watch(NavAgent agent, float seconds)
    {
        if (agent.Squeeze > 0 && (agent.Squeeze -= seconds) <= 0 && agent.IsWalking && OverlapsSomebody(agent))
            agent.Squeeze = 0.1f; // not before he is past, or he is thrown back for ever
        if (!agent.IsWalking)
        {
            agent.SinceCheck = agent.Stall = 0;
            agent.Mark = agent.At;
            return;
        }
        if ((agent.SinceCheck += seconds) < 0.5f) return;
        float moved = Flat(agent.At - agent.Mark).Length();
        agent.Mark = agent.At;
        agent.SinceCheck = 0;

        bool slow = moved < 0.125f * agent.Speed, nearer = agent.GoalMoved || agent.Remaining < agent.BestRemaining - 0.3f;
        agent.GoalMoved = false;
        if (nearer) agent.BestRemaining = agent.Remaining;
        if (!slow && nearer)
        {
            agent.Stall = agent.Wedged = 0;
            agent.GoesAround = false;
            return;
        }
        agent.Stall += slow ? 0.5f : 0.25f; // dancing on the spot counts half
        if (agent.Stall >= 1 && agent.Remaining < agent.StoppingDistance + 1) SettleFor(agent);
        else if (agent.Squeeze <= 0 && agent.Stall >= 1) Cure(agent);
    }

    /// <summary>The place is taken: near enough.</summary>
    private static void SettleFor(NavAgent agent)
    {
        agent.Path[^1] = agent.At;
        agent.Corner = agent.Path.Count - 1;
        agent.Remaining = 0;
        agent.Want = default;
    }

    private void Cure(NavAgent agent)
    {
        if (agent.Stall < 2)
        {
            if (agent.GoesAround) return;
            agent.GoesAround = agent.PathPending = true;
            agent.Side = -agent.Side;
            return;
        }
        agent.Stall = 0;
        agent.PathPending = true;
        if (++agent.Wedged > 2 && (Field!.FindRoom(agent.At, agent.Radius, out var free) ||
            Field.Nearest(agent.At, 3, agent.Radius, agent.Areas, out free)))
        {
            agent.At = free;
            agent.Wedged = 0;
            return;
        }
        agent.Squeeze = 1.5f;
        agent.GoesAround = false;
    }

    private bool OverlapsSomebody(NavAgent agent)
    {
        foreach (var other in Agents)
            if (other != agent && ShareStorey(agent, other) &&
                Flat(other.At - agent.At).Length() < agent.Radius + other.Radius - 0.15f) return true;
        return false;
    }
}
