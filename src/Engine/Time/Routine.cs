namespace LastOrders.Engine;

/// <summary>A sequence that is under way. It ends by itself, by <see cref="Stop"/>, or with its component's object.</summary>
public sealed class Routine
{
    private readonly Component? host;
    private readonly IEnumerator<Wait> steps;
    private double gameDue, realDue;
    private int earliestFrame;
    private bool insideStep;

    internal Routine(Component? host, IEnumerator<Wait> steps)
    {
        this.host = host;
        this.steps = steps;
    }

    public bool IsDone { get; private set; }
    internal WaitKind Kind => wait.Kind;
    private Wait wait;

    /// <summary>Ends it, also from inside itself: the present stretch is finished, nothing after it.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        host?.Forget(this);
        if (!insideStep) steps.Dispose();
    }

    internal bool IsDue(World world) =>
        !IsDone && world.FrameNumber >= earliestFrame && world.GameNow >= gameDue - 1e-6 && world.RealNow >= realDue - 1e-6;

    internal void Advance(World world)
    {
        try
        {
            if (wait.Condition is { } condition && !condition()) return;
            insideStep = true;
            if (steps.MoveNext()) Prepare(world);
            else Stop();
        }
        catch (Exception error)
        {
            world.Report(host as object ?? "a delayed call", error);
            Stop();
        }
        finally
        {
            insideStep = false;
            if (IsDone) steps.Dispose();
        }
    }

    private void Prepare(World world)
    {
        wait = steps.Current;
        gameDue = world.GameNow + wait.GameSeconds;
        realDue = world.RealNow + wait.Real;
        earliestFrame = wait.Kind == WaitKind.Frame ? world.FrameNumber + 1 : 0;
    }
}

/// <summary>Resumes routines when what they wait for has come.</summary>
internal sealed class RoutineRunner
{
    private readonly List<Routine> routines = [];

    public void Start(Routine routine)
    {
        routine.Advance(World.Current);
        if (!routine.IsDone) routines.Add(routine);
    }

    public void Resume(World world, WaitKind kind)
    {
        for (int i = 0, count = routines.Count; i < count; i++)
        {
            var routine = routines[i];
            if (routine.Kind == kind && routine.IsDue(world)) routine.Advance(world);
        }
        if (kind == WaitKind.EndOfFrame) routines.RemoveAll(static r => r.IsDone);
    }
}

internal enum WaitKind { Frame, EndOfFrame, Step }

/// <summary>What a routine waits for before it goes on.</summary>
public readonly record struct Wait
{
    internal WaitKind Kind { get; init; }
    internal float GameSeconds { get; init; }
    internal float Real { get; init; }
    internal Func<bool>? Condition { get; init; }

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
