namespace LastOrders;

/// <summary>Nobody can take it, but it does something when a hand goes out for it. Whoever looks at it from near reads what.</summary>
public interface ITouchable
{
    /// <summary>Its id among the texts and its English, with {0} for the key. Null while a touch does nothing.</summary>
    (string Id, string English)? Offer { get; }

    void Touch();

    /// <summary>What a touch has loosened is what he wanted: the hand goes on and takes it.</summary>
    bool Yields => false;
}
