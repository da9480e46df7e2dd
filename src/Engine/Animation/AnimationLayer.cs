namespace LastOrders.Engine;

/// <summary>What one part of a body plays: a movement, and the one that it is just leaving.</summary>
internal sealed class AnimationLayer(bool[]? joints)
{
    private Movement? before;
    private float timeBefore, fadeLeft, fadeSeconds, passed;
    private BodyPose? frozen, stance;

    public Movement? Now { get; private set; }

    /// <summary>Seconds since the movement began, at its own pace; goes on after its end.</summary>
    public float Time { get; private set; }

    public float Weight { get; set; } = 1;

    /// <summary>How much of the present movement is seen.</summary>
    private float Arrived => fadeLeft > 0 ? Eases.Smooth(1 - fadeLeft / fadeSeconds) : 1;

    /// <param name="present">The pose as it stands: a fade that is cut off by another goes on from there.</param>
    public void Play(Movement movement, float time, float fade, BodyPose present)
    {
        if (fade <= 0 || Now is null) before = null;
        else
        {
            if (fadeLeft > 0) (frozen ??= new BodyPose(present.Skeleton)).CopyFrom(present);
            else frozen = null;
            (before, timeBefore) = (Now, Time);
        }
        if (before is null) fade = 0;
        if (movement.KeepsStance) (stance ??= new BodyPose(present.Skeleton)).CopyFrom(present);
        (Now, Time, fadeLeft, fadeSeconds) = (movement, time, fade, fade);
    }

    /// <summary>Ends a change between two movements at once.</summary>
    public void Arrive()
    {
        before = null;
        fadeLeft = 0;
    }

    /// <summary>Lets time pass; returns the way that the body has made.</summary>
    /// <param name="gait">Legs go that much faster; a change between two movements doesn't.</param>
    public Vector3 Advance(float seconds, float hips, float gait = 1)
    {
        float real = seconds;
        passed = seconds *= gait;
        if (Now is null) return Vector3.Zero;
        float arrived = Arrived;
        var way = (Now.WayAt(Time + seconds, hips) - Now.WayAt(Time, hips)) * arrived;
        if (before is not null && frozen is null && arrived < 1)
            way += (before.WayAt(timeBefore + seconds, hips) - before.WayAt(timeBefore, hips)) * (1 - arrived);
        Time += seconds;
        timeBefore += seconds;
        fadeLeft -= real;
        if (fadeLeft <= 0) before = null;
        return way;
    }

    /// <param name="back">How far before now, as a share of the last frame.</param>
    public void Bend(BodyPose pose, BodyPose spare, float back)
    {
        float ago = back * passed;
        if (Now is null || Weight <= 0) return;
        if (joints is not null)
        {
            before?.Apply(timeBefore, pose, Weight, joints);
            Now.Apply(Time, pose, Weight * Arrived, joints);
            return;
        }
        Sample(Now, Time - ago, pose);
        if (before is null || Arrived >= 1) return;
        if (frozen is not null) spare.CopyFrom(frozen);
        else Sample(before, timeBefore - ago, spare);
        pose.Approach(spare, 1 - Arrived);
    }

    private void Sample(Movement movement, float time, BodyPose pose)
    {
        if (movement.KeepsStance) pose.CopyFrom(stance!);
        else pose.Rest();
        movement.Apply(MathF.Max(0, time), pose);
    }
}
