namespace LastOrders;

/// <summary>A fixed set of things that are handed out in turn, for ever.</summary>
public sealed class CircleBuffer<T>
{
    private List<T>? theList;
    private int maxSize = -1;
    private int lastUsedItemIndex = -1;

    public bool IsInitialized => theList is not null;
    public bool NeedsToBeInitialized => !IsInitialized;

    public void Init() => (theList, maxSize) = ([], 0);
    public void Init(List<T> preInitializedList) => (theList, maxSize, lastUsedItemIndex) = (preInitializedList, preInitializedList.Count, -1);
    public void Init(int newSize, Func<T> initItemFunc) => Init([.. Enumerable.Range(0, newSize).Select(_ => initItemFunc())]);

    public void IncrementItemIndex() => lastUsedItemIndex = Helpers.mod(lastUsedItemIndex + 1, maxSize);

    public T GetNext()
    {
        IncrementItemIndex();
        return theList![lastUsedItemIndex];
    }
}
