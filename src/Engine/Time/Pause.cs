using System.Collections.Concurrent;

namespace LastOrders.Engine;

/// <summary>Waits for awaited tasks, on the world's own clocks; they go on on the game's thread.</summary>
public static class Pause
{
    public static Task RealSeconds(float seconds, CancellationToken cancel = default)
    {
        double due = World.Current.RealNow + seconds;
        return Until(() => World.Current.RealNow >= due - 1e-6, cancel);
    }

    /// <summary>Tested once a frame, from the next frame on. Cancelled, the task ends as cancelled.</summary>
    public static Task Until(Func<bool> condition, CancellationToken cancel = default)
    {
        var done = new TaskCompletionSource();
        World.Current.Routines.Start(new Routine(null, Wait(condition, done, cancel)));
        return done.Task;
    }

    private static IEnumerator<Wait> Wait(Func<bool> condition, TaskCompletionSource done, CancellationToken cancel)
    {
        do yield return Engine.Wait.Frame;
        while (!cancel.IsCancellationRequested && !condition());
        if (cancel.IsCancellationRequested) done.SetCanceled(cancel);
        else done.SetResult();
    }
}

/// <summary>Brings awaited work back to the game's thread, where it goes on in the next frame.</summary>
internal sealed class MainThread : SynchronizationContext
{
    private readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();
    private SynchronizationContext? outside;
    private int depth;

    public override void Post(SendOrPostCallback d, object? state) => posted.Enqueue((d, state));
    public override void Send(SendOrPostCallback d, object? state) => d(state);

    public void Enter()
    {
        if (depth++ > 0) return;
        outside = Current;
        SetSynchronizationContext(this);
    }

    public void Leave()
    {
        if (--depth == 0) SetSynchronizationContext(outside);
    }

    public void RunPosted(World world)
    {
        for (int left = posted.Count; left > 0 && posted.TryDequeue(out var next); left--)
        {
            try { next.Call(next.State); }
            catch (Exception error) { world.Report("awaited work", error); }
        }
    }
}
