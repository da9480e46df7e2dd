namespace LastOrders.Engine;

internal enum WaitKind { Frame, EndOfFrame, Step }

/// <summary>What a routine waits for before it goes on.</summary>
public readonly record struct Wait
{
    internal WaitKind Kind { get; init; }
    internal float GameSeconds { get; init; }
    internal float Real { get; init; }
    internal Func<bool>? Condition { get; init; }

    /// <summary>The method a delayed call will make, by which it can be cancelled.</summary>
    internal Action? Call { get; init; }

    public static Wait Frame => default;
    public static Wait EndOfFrame => new() { Kind = WaitKind.EndOfFrame };
    public static Wait Step => new() { Kind = WaitKind.Step };

    /// <summary>Game time; 0 waits for the next frame.</summary>
    public static Wait Seconds(float seconds) => new() { GameSeconds = seconds };

    public static Wait RealSeconds(float seconds) => new() { Real = seconds };

    /// <summary>Tested once a frame, from the next frame on.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };

    public static Wait For(Routine routine) => Until(() => routine.IsDone);
    public static Wait For(SceneLoad load) => Until(() => load.IsDone);
    public static Wait For(Task task) => Until(() => task.IsCompleted);
}
