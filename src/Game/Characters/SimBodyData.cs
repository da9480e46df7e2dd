namespace LastOrders;

/// <summary>The movement states of one kind of character, read from a text file and shared by all of that kind.</summary>
public sealed class SimBodyData
{
    public void loadFromFile(string text) { }
}
