namespace LastOrders;

/// <summary>
/// Somebody outside, beyond a road that nobody crosses: only a picture that walks by, is gone for a while, and comes back the other way. Where he is
/// follows from the clock that all players share.
/// </summary>
public sealed class Passerby : Component
{
    private const float Gone = 11; // seconds

    public required SceneObject picture;
    public required Vector3 from, to;
    public required float speed; // units a second

    /// <summary>How long ago he first set out, in seconds: two don't walk in step.</summary>
    public float since;

    protected override void OnFrame()
    {
        float way = Vector3.Distance(from, to), round = way / speed + Gone, now = ZUPUtils.GetRealTimeSinceStart() + since;
        var (start, end) = (int)(now / round) % 2 == 0 ? (from, to) : (to, from);
        float share = now % round * speed / way;
        bool isSeen = share < 1;
        if (picture.IsActive != isSeen) picture.SetActive(isSeen);
        if (isSeen) Object.SetPose(Vector3.Lerp(start, end, share), Rotations.Facing(end - start));
    }
}
