namespace LastOrders.Content;

/// <summary>Who goes to the carnival.</summary>
public static class CarnivalGuests
{
    public static readonly Patron Bobo = new("Bobo", Styles.Slapper("BarArmsCrossed"), new(88, 0.95, Rough: 0.35, Seed: 84))
    {
        Difficulty = 50, Level = 2,
        Calm = "I studied law.", Angry = "Honk this!",
    };

    public static readonly Patron Atlas = new("Atlas", Styles.Wrestler("BarKnuckles"), new(84, 0.91, Seed: 85))
    {
        Difficulty = 54, Level = 3,
        Calm = "This is papier-mache. Do not tell.", Angry = "Ladies first!",
    };

    public static readonly Patron Zora = new("Zora", Styles.Drunk("BarArmsCrossed"), new(186, 1.09, Rough: 0.35, Seed: 86))
    {
        Sits = "SitChair", Difficulty = 48, IsFemale = true,
        Calm = "You will lose. That is five coins.", Angry = "I saw this coming!",
    };

    public static readonly Patron Maestro = new("Maestro", Styles.Show("TauntArmsWide"), new(112, 1, Seed: 87))
    {
        Difficulty = 56, Level = 3,
        Calm = "Ladies and gentlemen! And you.", Angry = "And now, the finale!",
    };

    public static readonly Patron Tilly = new("Tilly", Styles.Scrapper("Dance1"), new(259, 1.18, Rate: 1.18, Seed: 88))
    {
        Difficulty = 48, IsFemale = true,
        Calm = "It is all sugar. So am I.", Angry = "I am not sweet!",
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Bobo, Atlas, Zora, Maestro, Tilly, ModernBarGuests.Gus.Again(46), ModernBarGuests.Benny.Again(46), RooftopBarGuests.Frank.Again(48),
        AlleyBarGuests.Skids.Again(48), AlleyBarGuests.Rocco.Again(54), PoliceStationGuests.Lucius.Again(50), ModernBarGuests.Walt.Again(50),
    ];
}
