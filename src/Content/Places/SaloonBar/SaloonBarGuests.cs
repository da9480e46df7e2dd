namespace LastOrders.Content;

/// <summary>Who goes to the saloon: Westerners who have never been west of the bus stop.</summary>
public static class SaloonBarGuests
{
    public static readonly Patron Clem = new("Clem", Styles.Brawler("BarDrink"))
    {
        Difficulty = 34,
    };

    public static readonly Patron Ruby = new("Ruby", Styles.Slapper("Dance1"))
    {
        Difficulty = 18, IsFemale = true,
    };

    public static readonly Patron Doc = new("Doc", Styles.Boxer("BarCards"))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 52, Level = 2,
    };

    public static readonly Patron Dale = new("Dale", Styles.Boxer("BarArmsCrossed"))
    {
        Difficulty = 40,
    };

    public static readonly Patron Mabel = new("Mabel", Styles.Wrestler("TenderWipe"))
    {
        Difficulty = 22, Level = 2, IsFemale = true, Role = EnemyRole.Bartender,
    };

    public static readonly Patron Zeke = new("Zeke", Styles.Drunk("BarAsleep"))
    {
        Difficulty = 42,
    };

    public static readonly Patron Slim = new("Slim", Styles.Kicker("BarLeanBack"))
    {
        Difficulty = 44, Level = 2,
    };

    public static readonly Patron Bo = new("Bo", Styles.Wrestler("BarBelly"))
    {
        Difficulty = 48, Level = 2,
    };

    public static readonly Patron Lil = new("Lil", Styles.Scrapper("BarCards"))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 32, IsFemale = true,
    };

    public static readonly Patron Ned = new("Ned", Styles.Boxer("BarPiano"))
    {
        Difficulty = 38, Level = 2,
    };

    public static readonly Patron Chester = new("Chester", Styles.Show("BarCards"))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 54, Level = 2,
    };

    public static readonly Patron Buck = new("Buck", Styles.Wrestler("BarKnuckles"))
    {
        Difficulty = 60, Level = 2,
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All = [Clem, Ruby, Ned, Zeke, Mabel, Dale, Slim, Bo, Lil, Doc, Chester, Buck];
}
