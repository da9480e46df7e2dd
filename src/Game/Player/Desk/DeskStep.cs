namespace LastOrders;

/// <summary>A step that the player's feet take by themselves: towards what he strikes or takes, or back from a blow.</summary>
internal sealed class DeskStep
{
    private Vector3 way;
    private float left, takes;

    /// <summary>How far it still goes, in the world.</summary>
    public Vector3 Left => left <= 0 ? default : way * (left / takes);

    /// <summary>Seconds until it is done.</summary>
    public float Seconds => Math.Max(0, left);

    /// <param name="towards">Only its direction over the floor counts.</param>
    public void Begin(Vector3 towards, float length, float seconds)
    {
        towards.Y = 0;
        if (towards != default) (way, left, takes) = (Vector3.Normalize(towards) * length, seconds, seconds);
    }

    /// <summary>In each physics step. The play area moves, so walls and tables stop the player as they stop whoever walks.</summary>
    public void Advance()
    {
        if (left <= 0) return;
        float share = Math.Min(1, left / World.StepSeconds); // the last one is shorter
        left -= World.StepSeconds;
        GameManager.instance.OrNull()?.PlayArea.CallMovePlayerArea(Vector3.Normalize(way), share * way.Length() / takes);
    }
}
