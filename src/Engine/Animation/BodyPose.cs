namespace LastOrders.Engine;

/// <summary>
/// How a skeleton is bent: local turns and places, and what they come to in the world. After changing the local ones, call
/// <see cref="Spread(int)"/> from the joint that changed.
/// </summary>
public sealed class BodyPose
{
    private readonly int[] parents;
    private int known; // joints before this one are where they belong in the world

    public BodyPose(Skeleton skeleton)
    {
        (Skeleton, parents) = (skeleton, skeleton.Parents);
        (Places, Turns) = ([.. skeleton.Places], [.. skeleton.Turns]);
        (Positions, Rotations) = (new Vector3[skeleton.Count], new Quaternion[skeleton.Count]);
        for (int i = 0; i < parents.Length; i++) SpreadAlone(i);
        known = parents.Length;
    }

    public Skeleton Skeleton { get; }

    /// <summary>In the parent's space.</summary>
    public Vector3[] Places { get; }

    /// <inheritdoc cref="Places"/>
    public Quaternion[] Turns { get; }

    /// <summary>In the world. Fingers are there only in a skeleton at rest.</summary>
    public Vector3[] Positions { get; }

    /// <inheritdoc cref="Positions"/>
    public Quaternion[] Rotations { get; }

    /// <summary>Where the skeleton stands.</summary>
    public (Vector3 Position, Quaternion Rotation, float Scale) Ground { get; set; } = (Vector3.Zero, Quaternion.Identity, 1);

    /// <summary>Works out the world's side for a joint and everything after it.</summary>
    public void Spread(int from = 0) => Spread(from, parents.Length);

    private void Spread(int from, int to)
    {
        known = to;
        var coarse = Skeleton.Coarse;
        for (int i = coarse[from]; i < to; i = coarse[i + 1]) SpreadAlone(i);
    }

    private void SpreadAlone(int joint)
    {
        int parent = parents[joint];
        var (position, rotation) = parent < 0 ? (Ground.Position, Ground.Rotation) : (Positions[parent], Rotations[parent]);
        Positions[joint] = position + Vector3.Transform(Places[joint] * Ground.Scale, rotation);
        Rotations[joint] = Kept(rotation * Turns[joint]);
    }

    /// <summary>Both were of length 1, and so is what they come to, but for rounding: that needs no root, for which the next joint would wait.</summary>
    private static Quaternion Kept(Quaternion turn) => turn * (1.5f - 0.5f * turn.LengthSquared());

    /// <summary>Turns a joint in the world; what hangs on it follows.</summary>
    public void Turn(int joint, Quaternion rotation)
    {
        int parent = parents[joint];
        Turns[joint] = Quaternion.Normalize(Quaternion.Conjugate(parent < 0 ? Ground.Rotation : Rotations[parent]) * rotation);
        Spread(joint, Skeleton.Ends[joint]);
        known = parents.Length;
    }

    /// <summary>Works out what <see cref="TurnAlone"/> has left behind, up to a joint.</summary>
    public void Follow(int joint)
    {
        if (joint >= known) Spread(known, joint + 1);
    }

    /// <summary>Turns one of many joints: what hangs on it follows when it is asked to.</summary>
    public void TurnAlone(int joint, Quaternion rotation)
    {
        int parent = parents[joint];
        Turns[joint] = Quaternion.Normalize(Quaternion.Conjugate(parent < 0 ? Ground.Rotation : Rotations[parent]) * rotation);
        Spread(joint, joint + 1);
    }

    /// <summary>Moves the whole body so that one joint is there in the world.</summary>
    public void HangOn(int joint, Vector3 position, Quaternion rotation)
    {
        HangAlone(joint, position, rotation);
        Spread();
    }

    /// <summary>The same, but all others wait until they are asked to <see cref="Follow"/>.</summary>
    public void HangAlone(int joint, Vector3 position, Quaternion rotation)
    {
        // Its parents move as one with it, so that everything keeps its local pose.
        var turn = Quaternion.Normalize(rotation * Quaternion.Conjugate(Rotations[joint]));
        Ground = (position + Vector3.Transform(Ground.Position - Positions[joint], turn), Quaternion.Normalize(turn * Ground.Rotation), Ground.Scale);
        Spread(0, joint + 1);
    }

    /// <summary>Back to the local pose in which the skeleton was made.</summary>
    public void Rest()
    {
        Skeleton.Places.CopyTo(Places, 0);
        Skeleton.Turns.CopyTo(Turns, 0);
    }

    public void CopyFrom(BodyPose other)
    {
        other.Places.CopyTo(Places, 0);
        other.Turns.CopyTo(Turns, 0);
        other.Positions.CopyTo(Positions, 0);
        other.Rotations.CopyTo(Rotations, 0);
        known = other.known;
        Ground = other.Ground;
    }

    /// <summary>Goes part of the way to another pose, joint by joint.</summary>
    public void Approach(BodyPose other, float way)
    {
        for (int i = 0; i < parents.Length; i++)
        {
            Places[i] = Vector3.Lerp(Places[i], other.Places[i], way);
            Turns[i] = Quaternion.Slerp(Turns[i], other.Turns[i], way);
        }
    }
}

/// <summary>Changes the pose that an animator has found, before muscles or the picture take it: reaching, looking, standing on steps.</summary>
public abstract class PoseBender : Component
{
    /// <summary>The pose's world side is up to date, and must be so again afterwards.</summary>
    internal abstract void Bend(BodyPose pose);
}

/// <summary>
/// Where an animated object stood in the last two frames. Physics steps fall between frames: taking the object's pose as it is
/// would make every walker stutter, so they see it one frame late, on the straight line between the two. Who is told to face the
/// other way at once still needs a moment for it, or he would fling his arms about.
/// </summary>
internal sealed class PoseTrail
{
    private const float Jump = 1; // farther in one frame is no walking
    private const float QuickestTurn = 8; // radians a second

    private (double Time, Vector3 Position, Quaternion Rotation) last, now;

    public void Add(double time, SceneObject walker)
    {
        if (time > now.Time) last = now;
        now = (time, walker.Position, TurnTo(walker.Rotation, (float)(time - last.Time) * QuickestTurn));
        bool isFirst = last.Rotation == default;
        if (isFirst || Vector3.DistanceSquared(last.Position, now.Position) > Jump * Jump) Restart(walker);
    }

    private Quaternion TurnTo(Quaternion goal, float most)
    {
        if (last.Rotation == default) return goal;
        float angle = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(last.Rotation, goal)), 0, 1));
        return angle <= most ? goal : Quaternion.Slerp(last.Rotation, goal, most / angle);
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

    /// <summary>Radians a second.</summary>
    public float TurnSpeed
    {
        get
        {
            float frame = (float)(now.Time - last.Time);
            return frame > 0 ? 2 * MathF.Acos(MathF.Min(1, MathF.Abs(Quaternion.Dot(last.Rotation, now.Rotation)))) / frame : 0;
        }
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
