namespace LastOrders.Content;

/// <summary>Who goes to the first bar.</summary>
public static class ModernBarGuests
{
    public static readonly Patron Otis = new("Otis", Styles.Brawler("BarDrink"), new(92, 0.94, Rough: 0.15, Seed: 1))
        { Sits = "BarSitStool", Difficulty = 12 };
    public static readonly Patron Rico = new("Rico", Styles.Boxer("BarTalk"), new(128, 1.02, Rate: 1.1, Seed: 2))
        { Difficulty = 14 };
    public static readonly Patron Mia = new("Mia", Styles.Slapper("BarPhone"), new(205, 1.14, Breath: 0.1, Seed: 3))
        { Sits = "SitPhone", Holds = Pockets.Mobile, Difficulty = 16, IsFemale = true };
    public static readonly Patron Hank = new("Hank", Styles.Wrestler("BarArmsCrossed"), new(86, 0.92, Rough: 0.25, Seed: 4))
        { Difficulty = 18 };
    public static readonly Patron Walt = new("Walt", Styles.Boxer("TenderPolish"), new(108, 0.98, Rate: 0.9, Seed: 5))
        { Difficulty = 20, Role = EnemyRole.Bartender };
    public static readonly Patron Gus = new("Gus", Styles.Brawler("BarKnuckles"), new(98, 0.95, Rough: 0.3, Seed: 6))
        { Difficulty = 24 };
    public static readonly Patron Lou = new("Lou", Styles.Show("Dance1"), new(140, 1.06, Nasal: 0.5, Seed: 7))
        { Difficulty = 26 };
    public static readonly Patron Dolores = new("Dolores", Styles.Slapper("BarScold"), new(190, 1.1, Rough: 0.2, Seed: 8))
        { Difficulty = 30, IsFemale = true };
    public static readonly Patron Vince = new("Vince", Styles.Scrapper("BarWatch"), new(112, 1, Nasal: 0.3, Seed: 9))
        { Sits = "SitChair", Difficulty = 32 };
    public static readonly Patron Benny = new("Benny", Styles.Kicker("BarComb"), new(150, 1.08, Rate: 1.15, Seed: 10))
        { Difficulty = 34 };
    public static readonly Patron Earl = new("Earl", Styles.Wrestler("BarBelly"), new(90, 0.95, Rough: 0.35, Rate: 0.85, Seed: 11))
        { Sits = "SitDrink", Difficulty = 38 };
    public static readonly Patron Axel = new("Axel", Styles.Boxer("Dance2"), new(104, 0.97, Rough: 0.2, Seed: 12))
        { Difficulty = 44, Level = 2 };
    public static readonly Patron Roxy = new("Roxy", Styles.Kicker("BarNod"), new(215, 1.12, Seed: 13))
        { Difficulty = 50, IsFemale = true };

    /// <summary>A guest's number is his place in the list, and the later they come the harder they hit.</summary>
    public static readonly Patron[] All = [Otis, Rico, Mia, Hank, Walt, Gus, Lou, Dolores, Vince, Benny, Earl, Axel, Roxy];
}
