namespace LastOrders;

/// <summary>Moves its object along a curve, through whatever is in the way.</summary>
public sealed class MovementAlongSpline : Component
{
    public enum SPLINE_MOVEMENT_MODE { FORWARD, BACKWARD, PING_PONG, RANDOM_DESTINATION }

    public SPLINE_MOVEMENT_MODE mode;
    public Spline? splineToTraverse;

    /// <summary>From 0 to 1.</summary>
    public float progressionAlongSpline;

    /// <summary>Thousandths of the way for each of 72 pictures a second; <see cref="speedEase"/> is for whoever wants to change it meanwhile.</summary>
    public float speedToMoveAlongSpline = 1, speedEase = 1;

    public bool destroyAfterDone, alignRotationToSpline, loopMovement = true, goingForward = true, doMove;

    /// <summary>Begins again and again, and all players see it in the same place.</summary>
    public bool isShared;

    private const float Near = 1; // unit

    private float randomDestinationFloat;

    protected override void OnFrame()
    {
        if (!doMove || splineToTraverse.OrNull() is not { } spline) return;
        float aSecond = speedToMoveAlongSpline * 0.001f * speedEase * World.FramesPerSecond;
        if (isShared && GameGlobeData.isNetwork) progressionAlongSpline = ZUPUtils.GetRealTimeSinceStart() * aSecond % 1;
        else if (!Advance(aSecond * Time.Delta, spline) && destroyAfterDone)
        {
            Object.Destroy();
            return;
        }
        var next = spline.At(progressionAlongSpline);
        if (alignRotationToSpline && Vector3.DistanceSquared(next, Object.Position) > 1e-8f) Object.Rotation = Rotations.Facing(next - Object.Position);
        Object.Position = next;
    }

    /// <returns>False when the way is over.</returns>
    private bool Advance(float step, Spline spline)
    {
        switch (mode)
        {
            case SPLINE_MOVEMENT_MODE.FORWARD when progressionAlongSpline < 1: progressionAlongSpline += step; break;
            case SPLINE_MOVEMENT_MODE.BACKWARD when progressionAlongSpline > 0: progressionAlongSpline -= step; break;
            case SPLINE_MOVEMENT_MODE.FORWARD or SPLINE_MOVEMENT_MODE.BACKWARD:
                if (!loopMovement) return false;
                progressionAlongSpline = mode == SPLINE_MOVEMENT_MODE.FORWARD ? 0 : 1;
                break;
            case SPLINE_MOVEMENT_MODE.PING_PONG:
                if (goingForward ? progressionAlongSpline >= 1 : progressionAlongSpline <= 0) goingForward = !goingForward;
                else progressionAlongSpline += goingForward ? step : -step;
                break;
            case SPLINE_MOVEMENT_MODE.RANDOM_DESTINATION:
                progressionAlongSpline += progressionAlongSpline < randomDestinationFloat ? step : -step;
                if (Vector3.Distance(Object.Position, spline.At(randomDestinationFloat)) < Near) randomDestinationFloat = Chance.Range(0, 1f);
                break;
        }
        return true;
    }
}
