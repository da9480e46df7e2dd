namespace LastOrders.Engine;

/// <summary>Places that are handed out one after the other and then round again: for the last moments of something, or whose turn it is.</summary>
public sealed class CircleBuffer<T>(params T[] theList)
{
    private int lastUsedItemIndex = -1;

    /// <summary>What is written there pushes out the oldest.</summary>
    public ref T GetNext()
    {
        lastUsedItemIndex = Helpers.mod(lastUsedItemIndex + 1, theList.Length);
        return ref theList[lastUsedItemIndex];
    }

    /// <summary>The one that was handed out last, or so many turns before.</summary>
    public T this[int ago] => theList[Helpers.mod(lastUsedItemIndex - ago, theList.Length)];
}
