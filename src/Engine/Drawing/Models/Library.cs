using System.Collections.Concurrent;

namespace LastOrders.Engine;

/// <summary>
/// Files that were read, each once. What neither the present place nor the one before has asked for is forgotten: the way
/// back to the street is short, and nine places together would fill the memory.
/// </summary>
internal abstract class Library
{
    private static readonly List<Library> All = [];

    protected Library()
    {
        lock (All) All.Add(this);
    }

    /// <summary>Counts the places that were read.</summary>
    protected static int Visit { get; private set; }

    /// <summary>Nobody waits before a loading screen: what is read now costs him a frame.</summary>
    protected static bool IsVisited { get; private set; }

    /// <summary>Before anything of the next place is read.</summary>
    public static void BeginVisit()
    {
        Visit++;
        IsVisited = false;
    }

    /// <summary>When the next place stands.</summary>
    public static void EndVisit()
    {
        IsVisited = true;
        lock (All)
            foreach (var library in All) library.Forget(before: Visit - 1);
    }

    protected abstract void Forget(int before);
}

/// <param name="read">Called once for a file, on any thread.</param>
internal sealed class Library<T>(Func<string, T> read) : Library
{
    private readonly ConcurrentDictionary<string, Book> books = new();

    public T Get(string file)
    {
        var book = books.GetOrAdd(file, name => new Book(new Lazy<T>(() => read(name))));
        book.AskedIn = Visit;
        if (IsVisited && !book.Content.IsValueCreated) Log.Debug("Assets", $"{file} is read late: the place should have asked for it");
        return book.Content.Value;
    }

    protected override void Forget(int before)
    {
        foreach (var book in books)
            if (book.Value.AskedIn < before) books.TryRemove(book);
    }

    private sealed class Book(Lazy<T> content)
    {
        public Lazy<T> Content { get; } = content;
        public int AskedIn { get; set; }
    }
}
