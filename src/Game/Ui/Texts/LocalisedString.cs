namespace LastOrders;

/// <summary>A text id that yields its text in the language of the moment.</summary>
public readonly record struct LocalisedString(string key)
{
    public static implicit operator LocalisedString(string key) => new(key);
}
