namespace LastOrders.Content;

/// <summary>Who goes to the saloon: Westerners who have never been west of the bus stop.</summary>
public static class SaloonBarGuests
{
    public static readonly Patron Clem = new("Clem", Styles.Brawler("BarDrink"), new(93, 0.95, Rough: 0.35, Seed: 20))
    {
        Difficulty = 16,
        Calm = "I dig for gold. So far, beer.", Angry = "Mind the dungarees!",
    };

    public static readonly Patron Ruby = new("Ruby", Styles.Slapper("Dance1"), new(160, 1.07, Seed: 21))
    {
        Difficulty = 18, IsFemale = true,
        Calm = "This one is in the key of money.", Angry = "You broke my high note!",
    };

    public static readonly Patron Doc = new("Doc", Styles.Boxer("BarCards"), new(84, 0.91, Rate: 0.86, Seed: 22))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 34,
        Calm = "I measure people. You are a six foot two.", Angry = "I have a box your size!",
    };

    public static readonly Patron Dale = new("Dale", Styles.Boxer("BarArmsCrossed"), new(95, 0.95, Seed: 23))
    {
        Difficulty = 22,
        Calm = "Quiet town. I keep it that way, mostly asleep.", Angry = "You are under a chair!",
    };

    public static readonly Patron Mabel = new("Mabel", Styles.Wrestler("TenderWipe"), new(164, 1.07, Rough: 0.35, Seed: 24))
    {
        Difficulty = 22, Level = 2, IsFemale = true, Role = EnemyRole.Bartender,
        Calm = "Spit in the pot, not at the pot.", Angry = "Not on my clean floor!",
    };

    public static readonly Patron Zeke = new("Zeke", Styles.Drunk("BarAsleep"), new(137, 1, Rough: 0.35, Seed: 25))
    {
        Difficulty = 24,
        Calm = "I was young once. It was a Tuesday.", Angry = "Hold my teeth!",
    };

    public static readonly Patron Slim = new("Slim", Styles.Kicker("BarLeanBack"), new(121, 1, Nasal: 0.5, Rate: 0.86, Seed: 26))
    {
        Difficulty = 26,
        Calm = "My horse left me. Took the truck.", Angry = "Now I am upset, partner!",
    };

    public static readonly Patron Bo = new("Bo", Styles.Wrestler("BarBelly"), new(78, 0.91, Rate: 0.86, Seed: 27))
    {
        Difficulty = 30, Level = 2,
        Calm = "I beat the barrel. Twice.", Angry = "Bo not happy!",
    };

    public static readonly Patron Lil = new("Lil", Styles.Scrapper("BarCards"), new(225, 1.18, Rate: 1.18, Seed: 28))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 32, IsFemale = true,
        Calm = "Deal me in or deal with me.", Angry = "I bite!",
    };

    public static readonly Patron Ned = new("Ned", Styles.Boxer("BarPiano"), new(144, 1.04, Breath: 0.2, Seed: 29))
    {
        Difficulty = 20,
        Calm = "I forgive everyone. I start at nine.", Angry = "Turn the other cheek!",
    };

    public static readonly Patron Chester = new("Chester", Styles.Show("BarCards"), new(118, 1, Rate: 1.18, Seed: 30))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 36,
        Calm = "Five aces. Lucky deck.", Angry = "That was my card hand!",
    };

    public static readonly Patron Buck = new("Buck", Styles.Wrestler("BarKnuckles"), new(91, 0.95, Seed: 31))
    {
        Difficulty = 42, Level = 2,
        Calm = "Eight seconds. On anything.", Angry = "Saddle up!",
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All = [Clem, Ruby, Ned, Dale, Mabel, Zeke, Slim, Bo, Lil, Doc, Chester, Buck];
}
