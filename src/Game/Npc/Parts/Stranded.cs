namespace LastOrders;

/// <summary>A night never waits for somebody who can't get out of it: he is stuck, shut in behind a bench, or was flung off into nowhere.</summary>
public sealed class Stranded(EnemyBip whose)
{
    private const float StandsUp = 3;                       // seconds that he may well do without a step
    private const float FarthestFloor = 25, FlightTime = 8; // units, seconds

    private const int Enough = 3; // times that he is sent on
    private const float HasHadEnough = 5; // seconds on his feet beyond the fence

    private float standsInTheWay, standsBeside, standsOutside, outSince = float.PositiveInfinity, nextLook;
    private int sentOn;

    /// <summary>Asked in each frame: he was flung so far that no floor is near, and is still there a while later.</summary>
    public bool IsLost()
    {
        if (Time.Now < nextLook) return false;
        nextLook = Time.Now + 1;
        bool isNear = !NavMesh.IsReady || whose.State == EnemyState.Hangingout
            || NavMesh.Nearest(whose.GetRootPosition() with { Y = GameGlobeData.planeLevel }, FarthestFloor, out _);
        outSince = isNear ? float.PositiveInfinity : Math.Min(outSince, Time.Now);
        return Time.Now > outSince + FlightTime;
    }

    /// <summary>In each frame: whoever stands about on his way out is sent on. Whom that doesn't help is gone as soon as nobody looks.</summary>
    /// <returns>True when he is gone.</returns>
    public bool SendOn()
    {
        standsBeside = FindsNoWayBack ? standsBeside + Time.Delta : 0;
        if (standsBeside > StandsUp) StayHere();
        // blown over the fence: while he counts as a fighter nobody else is called
        if (whose is { State: EnemyState.Combat, IsInControl: true, agent: { IsRunning: true } feet }
            && (standsOutside = feet.IsOnMesh ? 0 : standsOutside + Time.Delta) > HasHadEnough) whose.GiveUp();
        standsInTheWay = StandsAbout ? standsInTheWay + Time.Delta : 0;
        if (standsInTheWay <= StandsUp) return false;
        standsInTheWay = 0;
        bool isOver = IsOutside || ++sentOn > Enough && !Sight.IsSeen(whose.GetRootPosition());
        if (isOver && EnemyOutTheBarPosition.instance.OrNull() is { } corner)
        {
            corner.Remove(whose);
            return true;
        }
        whose.SetState(EnemyState.LeavingLevel, false);
        whose.RunToExit();
        return false;
    }

    /// <summary>His place is taken, or something has come to stand before it.</summary>
    private bool FindsNoWayBack => whose is { State: EnemyState.ChangingSpot, IsInControl: true, isDragging: false }
        && whose.agent is { IsRunning: true, PathPending: false } legs && (!legs.HasPath || !whose.isWalkToAim);

    /// <summary>On his way back nothing can beat him: he doesn't stand on it for ever.</summary>
    private void StayHere()
    {
        var here = whose.animator!.Object;
        standsBeside = 0;
        whose.EndWalkToAim();
        whose.SetOriginalTransform(here.Position, here.Rotation, PositionOnGround.snapTo);
        whose.startHangingout();
    }

    /// <summary>On his way out, and without an aim or a path.</summary>
    private bool StandsAbout => (whose.isRunningAway || whose.isDead || whose.femaleRunningAway)
        && whose is { IsInControl: true, isDragging: false, IsHiding: false }
        && whose.State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel
        && whose.agent is { IsRunning: true, PathPending: false } legs
        && (!legs.HasPath && legs.Velocity.Length() < 0.2f || !whose.isWalkToAim && !whose.isFreezen && !VenueRules.Here.usesLift);

    /// <summary>He has come round the corner, and nothing has noticed.</summary>
    private bool IsOutside => !VenueRules.Here.usesLift && GameManager.instance!.outTheBarPos.OrNull() is { } outside
        && ((outside.Position - whose.animator!.Object.Position) with { Y = 0 }).Length() < 1;

    private const float Climbs = 0.7f; // seconds

    private (int Times, Vector3 At) held;
    private float climbsUntil;

    /// <summary>Busy with getting over something.</summary>
    public bool IsClimbing => Time.Now < climbsUntil;

    /// <summary>
    /// Told after each second in which he should have come nearer to his player, and hasn't. Who was knocked in between a bench and a wall
    /// comes out over the bench.
    /// </summary>
    public void GetNowhere(PlayerBip target)
    {
        const float Near = 1.5f; // units
        const int Patient = 2;
        if (whose.agent is not { } legs) return;
        var here = legs.Object.Position;
        held = Vector3.Distance(here, held.At) < Near ? (held.Times + 1, held.At) : (1, here);
        if (held.Times < Patient || FindWayOver(here, target.GetRootPosition() with { Y = here.Y }) is not { } free) return;
        (held, climbsUntil) = (default, Time.Now + Climbs);
        whose.Run(ClimbOver(legs, here, free));
    }

    /// <summary>The nearest place from which he can walk straight up to the player, with nothing higher than a table before it.</summary>
    private static Vector3? FindWayOver(Vector3 here, Vector3 player)
    {
        const float Farthest = 5, Finer = 0.5f, Chest = 3, Elbows = 1.2f; // units
        if (!NavMesh.Nearest(player, 2.2f, out var goal) || !NavMesh.Ray(here, goal, out _)) return null;
        var ahead = MathLib.Direction(goal - here);
        for (float far = 1; far <= Farthest; far += Finer)
            foreach (float aside in (ReadOnlySpan<float>)[0, 0.5f, -0.5f, 1, -1])
            {
                var way = Vector3.Transform(ahead, Yaw.Turn(aside));
                if (NavMesh.Nearest(here + way * far, Finer, out var free, radius: Elbows) && !NavMesh.Ray(free, goal, out _)
                    && !Physics.Ray(here + Vector3.UnitY * Chest, way, far, out _, Layers.Walls)) return free;
            }
        return null;
    }

    private IEnumerator<Wait> ClimbOver(NavAgent legs, Vector3 from, Vector3 to)
    {
        float began = Time.Now;
        whose.marionette!.SlipsThrough = true;
        whose.startForwardJump();
        try
        {
            while (IsClimbing && whose.IsInControl)
            {
                yield return Wait.Frame;
                legs.Warp(Vector3.Lerp(from, to, Math.Min(1, (Time.Now - began) / Climbs)));
            }
        }
        finally { (climbsUntil, whose.marionette.SlipsThrough) = (0, false); }
        if (whose.IsInControl) whose.startDefenseStand(true);
    }
}
