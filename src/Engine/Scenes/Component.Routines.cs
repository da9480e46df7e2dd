namespace LastOrders.Engine;

/// <summary>Sequences that run on a component and end with its object.</summary>
public abstract partial class Component
{
    private List<Routine>? routines;

    /// <summary>Starts a sequence; it runs at once up to its first wait, inside this call.</summary>
    public Routine Run(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (IsDestroyed || !Object.IsActive)
        {
            Log.Warn("Routine", $"{this} can't run a routine while its object is inactive.");
            routine.Stop();
            return routine;
        }
        (routines ??= []).Add(routine);
        World.Current.Routines.Start(routine);
        return routine;
    }

    /// <summary>Calls a method after some game seconds, unless cancelled by <see cref="Cancel"/>.</summary>
    public Routine After(float seconds, Action call) => Run(CallLater(seconds, call));

    /// <summary>Cancels every pending <see cref="After"/> of this method.</summary>
    public void Cancel(Action call)
    {
        if (routines is null) return;
        foreach (var routine in routines.ToArray())
            if (routine.Call == call) routine.Stop();
    }

    public void StopAll()
    {
        if (routines is null) return;
        foreach (var routine in routines.ToArray()) routine.Stop();
        routines.Clear();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    private static IEnumerator<Wait> CallLater(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds) with { Call = call };
        call();
    }
}
