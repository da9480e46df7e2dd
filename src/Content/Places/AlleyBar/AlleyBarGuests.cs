namespace LastOrders.Content;

/// <summary>Who goes to the alley, from its mouth to the red door.</summary>
public static class AlleyBarGuests
{
    public static readonly Patron Mick = new("Mick", Styles.Kicker("BarNod"), new(112, 1, Rough: 0.35, Seed: 45))
    {
        Difficulty = 26,
        Calm = "Walls are free. Paint is not.", Angry = "Oi!",
    };

    public static readonly Patron Vera = new("Vera", Styles.Boxer("BarLean"), new(184, 1.07, Rough: 0.35, Seed: 46))
    {
        Difficulty = 28, IsFemale = true,
        Calm = "She needs oil. I need a drink.", Angry = "Off the bike!",
    };

    public static readonly Patron Skids = new("Skids", Styles.Kicker("IdleTired"), new(170, 1.09, Rate: 1.18, Seed: 47))
    {
        Difficulty = 28,
        Calm = "Did you see that? Nobody saw that.", Angry = "Not my board!",
    };

    public static readonly Patron Rocco = new("Rocco", Styles.Boxer("BarKnuckles"), new(93, 0.95, Nasal: 0.5, Seed: 48))
    {
        Difficulty = 34, Level = 2,
        Calm = "Retired. Every Monday.", Angry = "Ding ding!",
    };

    public static readonly Patron Mo = new("Mo", Styles.Brawler("TenderWipe"), new(110, 1, Rough: 0.35, Seed: 49))
    {
        Difficulty = 32, Role = EnemyRole.Bartender,
        Calm = "It is meat. Stop asking.", Angry = "You want onions?",
    };

    public static readonly Patron Sal = new("Sal", Styles.Slapper("BarBelly"), new(99, 0.95, Seed: 50))
    {
        Difficulty = 34,
        Calm = "The soup is resting. So am I.", Angry = "Out of my kitchen!",
    };

    public static readonly Patron Kitty = new("Kitty", Styles.Scrapper("BarWatch"), new(242, 1.18, Seed: 51))
    {
        Difficulty = 36, IsFemale = true,
        Calm = "Thirteen is how many teeth I collected.", Angry = "Block this!",
    };

    public static readonly Patron Fitz = new("Fitz", Styles.Show("Dance1"), new(132, 1.04, Seed: 52))
    {
        Difficulty = 36,
        Calm = "Requests cost extra. Silence costs more.", Angry = "Everybody is a critic!",
    };

    public static readonly Patron Dex = new("Dex", Styles.Kicker("Dance2"), new(102, 0.95, Rate: 0.86, Seed: 53))
    {
        Difficulty = 38,
        Calm = "Easy. It is only Wednesday.", Angry = "Now you woke me up!",
    };

    public static readonly Patron Otto = new("Otto", Styles.Brawler("BarLean"), new(121, 1, Rate: 0.86, Seed: 54))
    {
        Difficulty = 38,
        Calm = "I swept here yesterday. And tomorrow.", Angry = "I just cleaned that!",
    };

    public static readonly Patron Ivan = new("Ivan", Styles.Wrestler("BarArmsCrossed"), new(78, 0.91, Rate: 0.86, Seed: 55))
    {
        Difficulty = 44, Level = 2,
        Calm = "This is not cold.", Angry = "Now is warm!",
    };

    public static readonly Patron Zed = new("Zed", Styles.Scrapper("BarWatch"), new(110, 1, Breath: 0.2, Seed: 56))
    {
        Difficulty = 44,
        Calm = "You cannot see me.", Angry = "How did you see me?",
    };

    public static readonly Patron Greta = new("Greta", Styles.Slapper("BarTalk"), new(195, 1.09, Breath: 0.2, Rough: 0.35, Seed: 57))
    {
        Difficulty = 40, IsFemale = true,
        Calm = "This is Kevin. That is also Kevin.", Angry = "You frightened Kevin!",
    };

    public static readonly Patron Leon = new("Leon", Styles.Wrestler("BarKnuckles"), new(80, 0.91, Seed: 58))
    {
        Difficulty = 52, Level = 3,
        Calm = "You are not on the list.", Angry = "I am the list!",
    };

    /// <summary>A guest's number is his place in the list. No wave ever sends number 8.</summary>
    public static readonly Patron[] All = [Mick, Vera, Skids, Rocco, Mo, Sal, Kitty, Fitz, Mick, Dex, Otto, Ivan, Zed, Greta, Leon];
}
