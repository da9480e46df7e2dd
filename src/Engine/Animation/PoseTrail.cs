namespace LastOrders.Engine;

/// <summary>
/// Where an animated object stood in the last two frames. Physics steps fall between frames: taking the object's pose as it is
/// would make every walker stutter, so they see it one frame late, on the straight line between the two.
/// </summary>
internal sealed class PoseTrail
{
    private const float Jump = 1; // farther in one frame is no walking

    private (double Time, Vector3 Position, Quaternion Rotation) last, now;

    public void Add(double time, SceneObject walker)
    {
        if (time > now.Time) last = now;
        now = (time, walker.Position, walker.Rotation);
        bool isFirst = last.Rotation == default;
        if (isFirst || Vector3.DistanceSquared(last.Position, now.Position) > Jump * Jump) Restart(walker);
    }

    /// <summary>The object has been put somewhere: nothing leads there.</summary>
    public void Restart(SceneObject walker) => last = now = (now.Time, walker.Position, walker.Rotation);

    /// <summary>Also returns how far that is before the last frame: 1 is a whole frame.</summary>
    public (Vector3 Position, Quaternion Rotation, float Back) At(double time)
    {
        double frame = now.Time - last.Time;
        if (frame <= 0) return (now.Position, now.Rotation, 0);
        float way = Math.Clamp((float)((time - now.Time) / frame), 0, 1);
        return (Vector3.Lerp(last.Position, now.Position, way), Quaternion.Slerp(last.Rotation, now.Rotation, way), 1 - way);
    }

    /// <summary>Speed over the floor.</summary>
    public float Speed
    {
        get
        {
            float frame = (float)(now.Time - last.Time);
            return frame > 0 ? ((now.Position - last.Position) with { Y = 0 }).Length() / frame : 0;
        }
    }
}
