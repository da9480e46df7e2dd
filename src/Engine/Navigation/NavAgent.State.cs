namespace LastOrders.Engine;

/// <summary>What the crowd remembers of a walker.</summary>
public sealed partial class NavAgent
{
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
