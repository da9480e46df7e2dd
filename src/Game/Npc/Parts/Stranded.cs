namespace LastOrders;

/// <summary>A night never waits for somebody who can't get out of it: he is stuck, shut in behind a bench, or was flung off into nowhere.</summary>
public sealed class Stranded(EnemyBip whose)
{
    private const float StandsUp = 3;                       // seconds that he may well do without a step
    private const float FarthestFloor = 25, FlightTime = 8; // units, seconds

    private float standsInTheWay, outSince = float.PositiveInfinity, nextLook;
    private int forced;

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

    /// <summary>In each frame: whoever stands about on his way out is sent on, and each time helped a little more.</summary>
    /// <returns>True when he was outside already, and is gone.</returns>
    public bool SendOn()
    {
        standsInTheWay = StandsAbout ? standsInTheWay + Time.Delta : 0;
        if (standsInTheWay <= StandsUp) return false;
        if (IsOutside && EnemyOutTheBarPosition.instance.OrNull() is { } corner)
        {
            corner.Remove(whose);
            return true;
        }
        standsInTheWay = 0;
        whose.SetState(EnemyState.LeavingLevel, false);
        if (++forced > 1) ClimbOut();
        whose.RunToExit();
        return false;
    }

    /// <summary>On his way out, and without an aim or a path.</summary>
    private bool StandsAbout => (whose.isRunningAway || whose.isDead || whose.femaleRunningAway) && whose.IsInControl && !whose.isDragging
        && whose.State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel
        && whose.agent is { IsRunning: true, PathPending: false } legs
        && (!legs.HasPath && legs.Velocity.Length() < 0.2f || !whose.isWalkToAim && !whose.isFreezen && !VenueRules.Here.usesLift);

    /// <summary>He has come round the corner, and nothing has noticed.</summary>
    private bool IsOutside => !VenueRules.Here.usesLift && GameManager.instance!.outTheBarPos.OrNull() is { } outside
        && ((outside.Position - whose.animator!.Object.Position) with { Y = 0 }).Length() < 1;

    /// <summary>From behind a bench, where no way leads to: each time farther.</summary>
    private void ClimbOut()
    {
        const float Over = 2.5f, Within = 4; // units
        if (GameManager.instance!.boundFightArea.OrNull() is not { } room || whose.agent is not { } legs) return;
        var here = legs.Object.Position;
        if (!NavMesh.Nearest(here + MathLib.Direction((room.Position - here) with { Y = 0 }) * (Over * (forced - 1)), Within, out var free)) return;
        legs.Warp(free);
        whose.marionette!.SlipsThrough = true;
    }
}
