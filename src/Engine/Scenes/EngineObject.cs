namespace LastOrders.Engine;

/// <summary>What scene objects and components share: a name, an identity and an end.</summary>
public abstract class EngineObject
{
    private static int lastId;

    public int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>True as soon as the object has left the game; ask through <see cref="Existence.Exists"/>.</summary>
    public bool IsDestroyed { get; internal set; }
}

/// <summary>
/// The one way to ask whether something is still there. A destroyed object stays referenced by static fields and lists
/// until somebody drops it, so a plain null test is not enough.
/// </summary>
public static class Existence
{
    public static bool Exists<T>([NotNullWhen(true)] this T? thing) where T : class =>
        thing is not null && thing is not EngineObject { IsDestroyed: true };

    /// <summary>Null once the thing is destroyed, so that <c>?.</c> and <c>??</c> can be used on it.</summary>
    public static T? OrNull<T>(this T? thing) where T : class => thing.Exists() ? thing : null;
}
