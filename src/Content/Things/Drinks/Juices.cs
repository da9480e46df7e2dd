namespace LastOrders.Content;

/// <summary>What is poured and squirted in this town. Water and foam the engine knows itself.</summary>
public static class Juices
{
    // merely clear it would be brown before a dark waistcoat
    private static readonly Liquid beer = new(new(0.5f, 3, 13), new(1, 0.58f, 0.1f), 9, 1.2f);
    private static readonly Liquid ketchup = new(new(1, 30, 40), new(0.62f, 0.02f, 0.01f), 70);
    private static readonly Liquid mustard = new(new(1, 6, 40), new(0.85f, 0.5f, 0.02f), 70);

    extension(Liquid)
    {
        public static Liquid Beer => beer;
        public static Liquid Ketchup => ketchup;
        public static Liquid Mustard => mustard;
    }
}
