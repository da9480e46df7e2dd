namespace LastOrders.Content;

/// <summary>Stood behind the bar for years. Nobody has ever ordered it.</summary>
public static class PeeJar
{
    private static readonly Liquid Vintage = new(new(0.25f, 0.9f, 9), new(1, 0.72f, 0.1f), 3);

    public static readonly Template Jar = new Thing("PeeJar", 0.9f, Stuff.Glass)
    {
        BreaksAt = 5, Punch = 10, Hurt = 24, Drink = 6, Juice = Vintage,
        Parts = static _ => [new Upsetting { reaction = Patron.TooMuch }],
    };
}
