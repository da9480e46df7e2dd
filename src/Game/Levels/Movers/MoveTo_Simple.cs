namespace LastOrders;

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

    protected override void OnFrame()
    {
        if (waypoints.Count == 0) return;
        currentWaypoint = waypoints[waypointIndex];
        var way = currentWaypoint.Position - Object.Position;
        float distance = way.Length(), step = movementSpeed * Time.Delta;
        Object.Position = distance <= step ? currentWaypoint.Position : Object.Position + way * (step / distance);
        if (distance - step <= distanceBuffer) waypointIndex = Next();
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
