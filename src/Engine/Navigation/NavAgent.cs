namespace LastOrders.Engine;

/// <summary>
/// Walks its object over the floor to a destination, round furniture and other people. Something else may move the object too
/// (a step of an animation through <see cref="Move"/>, a hand that drags it): the agent goes on from there.
/// </summary>
public sealed class NavAgent : Component
{
    public float Radius { get; set; } = 0.8f;
    public float Height { get; set; } = 5.1f;
    public float Speed { get; set; } = 5;
    public float Acceleration { get; set; } = 20;

    /// <summary>Degrees a second in which the object turns to where it walks; 0 leaves its direction to others.</summary>
    public float AngularSpeed { get; set; } = 360;

    /// <summary>He has arrived when no more than this is left of his way.</summary>
    public float StoppingDistance { get; set; } = 0.5f;

    /// <summary>Lower is more important: the others go round.</summary>
    public int Priority { get; set; } = 50;

    /// <summary>Stands still and keeps his path.</summary>
    public bool IsStopped { get; set; }

    /// <summary>Can't be pushed: the player, somebody on his spot, a body on the floor.</summary>
    public bool Fixed { get; set; }

    /// <summary>The kinds of floor he may use, one bit each.</summary>
    public uint Areas { get; set; } = NavMesh.AllAreas;

    /// <summary>Where he is going, and where he is while he goes nowhere; setting it looks for a way, in one of the next frames.</summary>
    public Vector3 Destination
    {
        get => HasPath || PathPending ? goal : Object.Position;
        set => Crowd.Send(this, value);
    }

    /// <summary>His own, or as measured while something else moves him.</summary>
    public Vector3 Velocity
    {
        get => new(Pace.X, 0, Pace.Y);
        set => Pace = new(value.X, value.Z);
    }

    public bool PathPending { get; internal set; }
    public bool HasPath => Path.Count > 0;
    public NavPathStatus Status { get; internal set; }

    /// <summary>
    /// Length of the way that is left. Ask this whether he has arrived, not his distance to the wished point, which may be taken or inside a table.
    /// </summary>
    public float Remaining { get; internal set; }

    public bool HasArrived => !PathPending && Remaining <= StoppingDistance;

    /// <summary>For the next frame he bears off his way to this side: as much of it as this is long. He goes no faster for it.</summary>
    public Vector3 Bearing { get; set; }

    /// <summary>He has somewhere to go and may.</summary>
    public bool IsWalking => IsRunning && !IsStopped && !Fixed && HasPath && Remaining > StoppingDistance;

    public bool IsOnMesh => IsRunning && Crowd.Field is { } floor && floor.ClearanceAt(Object.Position, bare: true) > 0;

    /// <summary>The next corner on his way, or where he is.</summary>
    public Vector3 NextCorner => HasPath ? Path[Corner] : Object.Position;

    /// <summary>The corners still before him.</summary>
    public IEnumerable<Vector3> Corners => Path.Skip(Corner);

    /// <summary>Puts him elsewhere; he forgets his path.</summary>
    public void Warp(Vector3 position)
    {
        Object.Position = At = Mark = position;
        Pace = default;
        ResetPath();
    }

    /// <summary>For so many seconds he comes nearer to others than people keep.</summary>
    public void SlipThrough(float seconds) => Squeeze = MathF.Max(Squeeze, seconds);

    public void ResetPath()
    {
        Path.Clear();
        Corner = 0;
        Remaining = Stall = Squeeze = 0;
        Want = default;
        PathPending = GoesAround = PushesThrough = IgnoresObstacles = false;
    }

    /// <summary>Takes a step that an animation or a push asks for: he slides along edges and never leaves the floor, nor the kinds that he may use.</summary>
    public void Move(Vector3 step)
    {
        var from = Object.Position;
        float far = new Vector2(step.X, step.Z).Length();
        if (far > 0 && !MayUse(from + step * (1 + Radius / far)) && MayUse(from)) return;
        Object.Position = IsOnMesh
            ? Crowd.Field!.Move(from, new(step.X, step.Z), Body, Crowd.Field.ClearanceAt(from) < Radius / 2)
            : from + step;
    }

    private bool MayUse(Vector3 place) =>
        Areas == NavMesh.AllAreas || Crowd.Field is not { } floor || floor.NodeNear(place) is not (>= 0 and var node) || (Areas >> floor.Area[node] & 1) != 0;

    protected override void OnEnabled()
    {
        At = Mark = Object.Position;
        Crowd.Agents.Add(this);
    }

    protected override void OnDisabled()
    {
        Crowd.Agents.Remove(this);
        ResetPath();
        Pace = default;
    }

    // What the crowd remembers of a walker.

    internal readonly List<Vector3> Path = [];

    /// <summary>The next corner of the path.</summary>
    internal int Corner;

    internal Vector3 At;
    internal Vector3 goal;
    internal Vector2 Pace, Want, Next;

    /// <summary>The field's version that the path was tested against.</summary>
    internal int PathVersion;

    internal float LastSearch = -10, SinceSightTest;

    /// <summary>Seconds of getting nowhere, and how long he still walks sideways to slip through.</summary>
    internal float Stall, Squeeze;

    internal float SinceCheck, BestRemaining;
    internal Vector3 Mark;
    internal int Wedged;

    /// <summary>On which side he passes others: 1 or −1.</summary>
    internal int Side = 1;

    internal bool GoalMoved, GoesAround, PushesThrough, IgnoresObstacles;

    /// <summary>Otherwise whatever moves him is something else: an animation's steps, a hand that drags him.</summary>
    internal bool UsesLegs => HasPath && !IsStopped && !Fixed;

    internal bool IsSlim => Squeeze > 0 || PushesThrough;

    /// <summary>Radius kept from walls: less while he walks sideways.</summary>
    internal float Body => (IsSlim ? 0.6f : 1) * Radius - PathFinder.LineSlack;

    internal Crowd Crowd => World.Current.Crowd;
}
