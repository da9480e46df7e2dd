namespace LastOrders.Engine;

/// <summary>Things that are used again and again instead of being made anew, the one that has rested longest first.</summary>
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

/// <inheritdoc/>
public sealed class ArrayPool<T>(int arraySize) : BasePool<T[]>
{
    protected override T[] Create() => new T[arraySize];
}
