using static LastOrders.Rehearsals.Evening;

namespace LastOrders.Rehearsals;

/// <summary>Somebody at a random evening: does his job, and complains when he gets nowhere.</summary>
public sealed class Guest : Component
{
    public required Evening evening;
    public int place;
    public Job job;

    private NavAgent agent = null!;
    private NavObstacle? taken;
    private Vector3 goal, mark;
    private float since, stuck, freeWalk;

    protected override void OnStart()
    {
        agent = Get<NavAgent>()!;
        Begin(job);
    }

    public void Begin(Job next)
    {
        taken?.Object.DestroyNow();
        taken = null;
        job = next;
        since = stuck = 0;
        mark = Object.Position;
        agent.ResetPath();
        agent.Fixed = next is Job.Idle or Job.Lie;
        agent.Priority = next == Job.Idle ? 0 : place + 1;
        (agent.Speed, agent.StoppingDistance) = next switch { Job.Leave => (7, 0.5f), Job.Crawl => (4, 0.6f), _ => (5, 0.5f) };
        switch (next)
        {
            case Job.Idle:
                taken = new NavObstacle { Radius = agent.Radius };
                Scenes.Add(new SceneObject("taken place", taken) { Position = Object.Position });
                break;
            case Job.Leave: GoTo(PracticeBar.Street.AddX(place % 3)); break;
            case Job.Crawl: GoTo(PracticeBar.Street.SubtractX(2)); break;
            case Job.Enter: GoTo(evening.FreeFloor(agent.Radius + 0.2f)); break;
        }
    }

    protected override void OnFrame()
    {
        since += Time.Delta;
        if (job == Job.Fight && Time.Frame % 16 == place % 16) TakeRingPlace();
        bool travels = job is Job.Leave or Job.Crawl or Job.Enter;
        if (travels && agent is { HasPath: true, HasArrived: true }) Arrive();
        else if (job == Job.Idle && since > 6 + place) Begin(Job.Leave);
        else if (job == Job.Fight && Chance.Range(0, 2000) == 0) Begin(Job.Lie);
        else if (job == Job.Lie && since > 3)
        {
            Begin(Job.Crawl);
            evening.SendNextFighter(this);
        }
        else Complain(travels || job == Job.Fight && agent.IsWalking && Vector3.Distance(goal, Object.Position) > 1.5f);
    }

    private void GoTo(Vector3 where)
    {
        goal = where;
        agent.Destination = where;
        freeWalk = Vector3.Distance(Object.Position, where) / agent.Speed + 0.5f;
    }

    private void Arrive()
    {
        evening.Trips.Add(since / freeWalk);
        if (job == Job.Enter)
        {
            Begin(Job.Idle);
            return;
        }
        agent.Warp(PracticeBar.Street + new Vector3(4 + place % 7 * 2, 0, place % 2 * 4 - 2));
        Begin(Job.Enter);
    }

    private void TakeRingPlace()
    {
        var (sin, cos) = MathF.SinCos(place * MathF.Tau / 5);
        var player = evening.Player.Object.Position;
        for (float radius = 6; radius >= 3; radius--)
        {
            if (!NavMesh.Nearest(player + new Vector3(sin, 0, cos) * radius, 1.25f, out var spot, radius: agent.Radius)) continue;
            if (Vector3.Distance(spot, Object.Position) > 0.6f) agent.Destination = goal = spot;
            return;
        }
    }

    /// <summary>Stuck is who wants to go somewhere and stays within 1 for 5 seconds.</summary>
    private void Complain(bool wantsToGo)
    {
        if (!wantsToGo || Vector3.Distance(mark, Object.Position) > 1)
        {
            mark = Object.Position;
            stuck = 0;
        }
        else if ((stuck += Time.Delta) >= 5)
        {
            stuck = 0;
            evening.Stuck.Add($"{Object.Name} ({job}) at {Object.Position} on his way to {goal} after {Time.Now:0} s, path {agent.Status}");
        }
    }
}
