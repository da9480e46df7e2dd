namespace LastOrders.Content;

/// <summary>Who goes to the first bar.</summary>
public static class ModernBarPatrons
{
    public static readonly Patron Otis = new("Otis", Styles.Brawler("BarDrink")) { Sits = "BarSitStool", Difficulty = 12 };
    public static readonly Patron Rico = new("Rico", Styles.Boxer("BarTalk")) { Difficulty = 14 };
    public static readonly Patron Mia = new("Mia", Styles.Slapper("BarPhone")) { Sits = "SitPhone", Holds = Pockets.Mobile, Difficulty = 16, IsFemale = true };
    public static readonly Patron Hank = new("Hank", Styles.Wrestler("BarArmsCrossed")) { Difficulty = 18 };
    public static readonly Patron Walt = new("Walt", Styles.Boxer("TenderPolish")) { Difficulty = 20, Role = EnemyRole.Bartender };
    public static readonly Patron Gus = new("Gus", Styles.Brawler("BarKnuckles")) { Difficulty = 24, Level = 2 };
    public static readonly Patron Lou = new("Lou", Styles.Show("Dance1")) { Difficulty = 26, Level = 2 };
    public static readonly Patron Dolores = new("Dolores", Styles.Slapper("BarScold")) { Difficulty = 30, IsFemale = true };
    public static readonly Patron Vince = new("Vince", Styles.Scrapper("BarWatch")) { Sits = "SitChair", Difficulty = 32, Level = 2 };
    public static readonly Patron Benny = new("Benny", Styles.Kicker("BarComb")) { Difficulty = 34, Level = 3 };
    public static readonly Patron Earl = new("Earl", Styles.Wrestler("BarBelly")) { Sits = "SitDrink", Difficulty = 38, Level = 3 };
    public static readonly Patron Axel = new("Axel", Styles.Boxer("Dance2")) { Difficulty = 44, Level = 3 };
    public static readonly Patron Roxy = new("Roxy", Styles.Kicker("BarNod")) { Difficulty = 50, IsFemale = true };

    /// <summary>They have a table, and would like to keep it.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (AlleyBarPatrons.Kitty.Extra("SitDrink"), new(-2.6f, 0, -10.6f), -90),
        (WallMartPatrons.Stan.Extra("SitDrink"), new(-7.5f, 0, -11.4f), 90),
        (Friends.Paloma.Extra("SitDrink"), new(4.9f, 0, -11.6f), -90),
        (Friends.Kai.Extra("SitChair"), new(-0.2f, 0, -11.4f), 90),
        (Friends.Tracy.Extra("SitChair"), new(-2.6f, 0, -12.5f), -90),
        (AlleyBarPatrons.Sal.Extra("BarArmsCrossed"), new(13.8f, 0, -5.4f), -35),
        (RooftopBarPatrons.Nigel.Extra("BarDrink"), new(2.1f, 0, -5.7f), 150),
    ];

    /// <summary>A patron's number is his place in the list, and the later they come the harder they hit.</summary>
    public static readonly Patron[] All = [Otis, Rico, Mia, Hank, Walt, Gus, Lou, Dolores, Vince, Benny, Earl, Axel, Roxy];
}
