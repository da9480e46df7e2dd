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

/// <summary>Walks its object from one point to the next, through whatever is in the way.</summary>
public sealed class MoveTo_Simple : Component
{
    public enum Type { PINGPONG, BACKWARD, FORWARD, RANDOM }

    public Type type = Type.FORWARD;

    /// <summary>Units a second.</summary>
    public float movementSpeed = 20;

    /// <summary>So near is there.</summary>
    public float distanceBuffer;

    public List<SceneObject> waypoints = [];
    public SceneObject? currentWaypoint;
    public int waypointIndex;

    /// <summary>Which way a <see cref="Type.PINGPONG"/> goes.</summary>
    public bool goingForward;

    /// <summary>Goes round and round, and all players see it in the same place.</summary>
    public bool isShared;

    private float ahead; // units from the first point to where it set off

    protected override void OnStart()
    {
        if (!isShared) return;
        int from = Helpers.mod(waypointIndex - 1, waypoints.Count);
        for (int i = 0; i < from; i++) ahead += Stretch(i);
        ahead += Vector3.Distance(waypoints[from].Position, Object.Position);
    }

    protected override void OnFrame()
    {
        if (waypoints.Count == 0) return;
        if (isShared && GameGlobeData.isNetwork)
        {
            Object.Position = At(ahead + movementSpeed * ZUPUtils.GetRealTimeSinceStart());
            return;
        }
        currentWaypoint = waypoints[waypointIndex];
        var way = currentWaypoint.Position - Object.Position;
        float distance = way.Length(), step = movementSpeed * Time.Delta;
        Object.Position = distance <= step ? currentWaypoint.Position : Object.Position + way * (step / distance);
        if (distance - step <= distanceBuffer) waypointIndex = Next();
    }

    private float Stretch(int from) => Vector3.Distance(waypoints[from].Position, waypoints[(from + 1) % waypoints.Count].Position);

    /// <summary>So far along the round that begins at the first point.</summary>
    private Vector3 At(float way)
    {
        float round = 0;
        for (int i = 0; i < waypoints.Count; i++) round += Stretch(i);
        way %= round;
        int from = 0;
        for (; from < waypoints.Count - 1 && way > Stretch(from); from++) way -= Stretch(from);
        return Vector3.Lerp(waypoints[from].Position, waypoints[(from + 1) % waypoints.Count].Position, way / MathF.Max(Stretch(from), 1e-3f));
    }

    private int Next()
    {
        int last = waypoints.Count - 1;
        switch (type)
        {
            case Type.BACKWARD: return waypointIndex > 0 ? waypointIndex - 1 : last;
            case Type.FORWARD: return waypointIndex < last ? waypointIndex + 1 : 0;
            case Type.RANDOM: return Chance.Range(0, waypoints.Count);
        }
        int next = goingForward ? waypointIndex + 1 : waypointIndex - 1;
        if (goingForward ? next <= last : next > 0) return next;
        goingForward = !goingForward;
        return goingForward ? 0 : last;
    }
}
