namespace LastOrders.Rehearsals;

/// <summary>
/// A random evening in the practice bar: fighters on a ring round a player who walks about, guests on their places, runners and
/// crawlers to the door, others coming in, chairs that fall over and are cleared away. It notes who got stuck.
/// </summary>
public sealed class Evening : IDisposable
{
    private readonly World world;
    private readonly List<Guest> guests = [];
    private readonly List<SceneObject> chairs = [];
    private int seconds;

    public Evening(int seed, int people = 12)
    {
        world = new World(seed);
        PracticeBar.Build();
        world.RunFrames();
        Player = new NavAgent { Fixed = true };
        Put("player", new Stroller(), Player, FreeFloor(1.2f));
        for (int i = 0; i < people; i++)
        {
            var job = i < 5 ? Job.Fight : i == 5 ? Job.Crawl : i == 6 ? Job.Enter : i % 2 == 0 ? Job.Idle : Job.Leave;
            var agent = new NavAgent { Radius = Chance.Range(0.7f, 0.95f), Priority = i + 1 };
            var guest = new Guest { evening = this, place = i, job = job };
            Put($"guest {i}", guest, agent, job == Job.Enter ? PracticeBar.Street : FreeFloor(agent.Radius));
            guests.Add(guest);
        }
    }

    public enum Job { Idle, Fight, Lie, Leave, Crawl, Enter }

    public NavAgent Player { get; }
    public List<string> Stuck { get; } = [];

    /// <summary>Seconds needed for a trip, over those of a free walk.</summary>
    public List<float> Trips { get; } = [];

    public int Errors => world.Errors;
    public void Dispose() => world.Dispose();

    public void Run(int length)
    {
        for (int i = 0; i < length; i++)
        {
            world.RunFrames(World.FramesPerSecond);
            if (seconds++ % 4 == 2) ToppleAChair();
        }
    }

    /// <summary>A place on the ground floor with room for somebody, away from the others.</summary>
    public Vector3 FreeFloor(float radius)
    {
        while (true)
        {
            var p = new Vector3(Chance.Range(-14f, 14f), 0, Chance.Range(-11f, 12f));
            if (NavMesh.RoomAt(p) > radius + 0.05f && NavMesh.WayTo(p) > radius &&
                guests.TrueForAll(g => Vector3.Distance(g.Object.Position, p) > radius + 1.2f)) return p;
        }
    }

    /// <summary>Somebody on his place takes over from a fighter who is down.</summary>
    public void SendNextFighter(Guest fallen)
    {
        if (guests.Find(static g => g.job == Job.Idle) is not { } next) return;
        (next.place, fallen.place) = (fallen.place, next.place);
        next.Begin(Job.Fight);
    }

    private void Put(string name, Component mind, NavAgent agent, Vector3 at) =>
        Scenes.Add(new SceneObject(name, agent, mind) { Position = at });

    private void ToppleAChair()
    {
        if (chairs.Count > 3)
        {
            chairs[0].DestroyNow();
            chairs.RemoveAt(0);
        }
        var at = FreeFloor(0.6f);
        if (Vector3.Distance(at, PracticeBar.Inside) < 3.5f || Vector3.Distance(at, Player.Object.Position) < 1.5f) return;
        var obstacle = new NavObstacle { Radius = 0, HalfSize = new(0.5f, 0.3f) };
        chairs.Add(Scenes.Add(new SceneObject("fallen chair", obstacle) { Position = at, Rotation = Yaw.Turn(Chance.Range(0, 3f)) }));
    }

    /// <summary>The player: stands for some seconds, then goes somewhere else. Nobody pushes him.</summary>
    private sealed class Stroller : Component
    {
        private readonly PathFinder finder = new(World.Current.Crowd.Field!);
        private readonly List<Vector3> path = [];
        private float wait = 1;

        protected override void OnFrame()
        {
            if ((wait -= Time.Delta) > 0) return;
            if (path.Count == 0)
            {
                NavMesh.Nearest(new(Chance.Range(-14f, 14f), 0, Chance.Range(-11f, 12f)), 10, out var goal, radius: 0.9f);
                finder.Find(Object.Position, goal, 0.8f, NavMesh.AllAreas, path);
            }
            var way = path[0] - Object.Position;
            way.Y = 0;
            if (way.Length() < 0.15f) path.RemoveAt(0);
            else Get<NavAgent>()!.Move(Vector3.Normalize(way) * 4.5f * Time.Delta);
            if (path.Count == 0) wait = Chance.Range(0, 7f);
        }
    }
}
