using System.Collections;

namespace LastOrders.Engine;

/// <summary>A list that others may only read. Walking through it allocates nothing; through an interface it would.</summary>
public readonly struct Listed<T>(List<T> all) : IReadOnlyList<T>
{
    public int Count => all.Count;
    public T this[int at] => all[at];
    public List<T>.Enumerator GetEnumerator() => all.GetEnumerator();
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => all.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => all.GetEnumerator();
}
