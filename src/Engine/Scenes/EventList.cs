namespace LastOrders.Engine;

/// <summary>A public list of calls on a component, filled in by content or while the game runs.</summary>
public sealed class EventList
{
    private Action[] calls = [];

    public int Count => calls.Length;
    public void Add(Action call) => calls = [.. calls, call];
    public void Remove(Action call) => calls = [.. calls.Where(c => c != call)];
    public void Clear() => calls = [];

    /// <summary>Calls those that were listed at this moment; listeners may remove themselves meanwhile.</summary>
    public void Invoke()
    {
        foreach (var call in calls) call();
    }
}

/// <inheritdoc cref="EventList"/>
public sealed class EventList<T>
{
    private Action<T>[] calls = [];

    public void Add(Action<T> call) => calls = [.. calls, call];
    public void Remove(Action<T> call) => calls = [.. calls.Where(c => c != call)];

    public void Invoke(T value)
    {
        foreach (var call in calls) call(value);
    }
}
