namespace LastOrders.Engine;

/// <summary>A recorded movement: 30 poses a second for every joint that takes part.</summary>
public sealed class Clip(string name, float seconds, IReadOnlyList<ClipTrack> tracks)
{
    public const int Rate = 30;

    public string Name { get; } = name;
    public float Seconds { get; } = seconds;
    public IReadOnlyList<ClipTrack> Tracks { get; } = tracks;
}

/// <summary>One node's part in a clip; what it doesn't turn or move stays as the model has it.</summary>
public sealed class ClipTrack(ModelNode node, Quaternion[]? turns, Vector3[]? moves)
{
    public ModelNode Node { get; } = node;
    public bool Turns { get; } = turns is not null;
    public bool Moves { get; } = moves is not null;

    /// <summary>Local rotation at a time in seconds, held before the start and after the end.</summary>
    public Quaternion RotationAt(float time)
    {
        if (turns is null) return Node.LocalRotation;
        var (from, to, way) = Between(time, turns.Length);
        return Quaternion.Slerp(turns[from], turns[to], way);
    }

    /// <inheritdoc cref="RotationAt"/>
    public Vector3 PositionAt(float time)
    {
        if (moves is null) return Node.LocalPosition;
        var (from, to, way) = Between(time, moves.Length);
        return Vector3.Lerp(moves[from], moves[to], way);
    }

    private static (int From, int To, float Way) Between(float time, int count)
    {
        float at = Math.Clamp(time * Clip.Rate, 0, count - 1);
        int from = (int)at;
        return (from, Math.Min(from + 1, count - 1), at - from);
    }
}
