namespace LastOrders;

/// <summary>Stands there quietly until somebody touches it. Whoever looks at it from near reads how to.</summary>
public interface ISleeps
{
    bool IsAsleep { get; }

    void Wake();
}
