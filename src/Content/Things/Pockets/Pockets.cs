namespace LastOrders.Content;

/// <summary>What patrons have about them.</summary>
public static class Pockets
{
    public static readonly Template Mobile = new Thing("Mobile", 0.3f, Stuff.Glass) { BreaksAt = 7, Punch = 6, Hurt = 12 };
}
