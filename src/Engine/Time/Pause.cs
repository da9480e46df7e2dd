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
