namespace LastOrders;

/// <summary>Keeps what isn't needed at the moment, and makes new ones only when it has run out.</summary>
public abstract class BasePool<T> where T : class
{
    private readonly Queue<T> queue = new();

    public T Get() => queue.TryDequeue(out var idle) ? idle : Create();

    public void Return(T? obj)
    {
        if (obj is not null) queue.Enqueue(obj);
    }

    protected abstract T Create();
}

/// <summary>Arrays of one length.</summary>
public sealed class ArrayPool<T>(int arraySize) : BasePool<T[]>
{
    protected override T[] Create() => new T[arraySize];
}
