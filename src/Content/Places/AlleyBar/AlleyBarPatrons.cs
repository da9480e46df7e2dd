namespace LastOrders.Content;

/// <summary>Who goes to the alley, from its mouth to the red door.</summary>
public static class AlleyBarPatrons
{
    public static readonly Patron Mick = new("Mick", Styles.Kicker("BarNod"))
    {
        Difficulty = 16,
    };

    public static readonly Patron Vera = new("Vera", Styles.Boxer("BarDrink"))
    {
        Difficulty = 28, IsFemale = true,
    };

    public static readonly Patron Skids = new("Skids", Styles.Kicker("IdleTired"))
    {
        Difficulty = 16,
    };

    public static readonly Patron Rocco = new("Rocco", Styles.Boxer("BarKnuckles"))
    {
        Difficulty = 20,
    };

    public static readonly Patron Mo = new("Mo", Styles.Brawler("TenderPolish"))
    {
        Difficulty = 32, Role = EnemyRole.Bartender,
    };

    public static readonly Patron Sal = new("Sal", Styles.Slapper("BarBelly"))
    {
        Difficulty = 20,
    };

    public static readonly Patron Kitty = new("Kitty", Styles.Scrapper("BarWatch"))
    {
        Difficulty = 36, IsFemale = true,
    };

    public static readonly Patron Fitz = new("Fitz", Styles.Show("Dance1"))
    {
        Difficulty = 20,
    };

    public static readonly Patron Dex = new("Dex", Styles.Kicker("Dance2"))
    {
        Difficulty = 22,
    };

    public static readonly Patron Otto = new("Otto", Styles.Brawler("BarLaugh"))
    {
        Difficulty = 24,
    };

    public static readonly Patron Ivan = new("Ivan", Styles.Wrestler("BarArmsCrossed"))
    {
        Difficulty = 28,
    };

    public static readonly Patron Zed = new("Zed", Styles.Scrapper("BarWatch"))
    {
        Difficulty = 28,
    };

    public static readonly Patron Greta = new("Greta", Styles.Slapper("BarTalk"))
    {
        Difficulty = 40, IsFemale = true,
    };

    public static readonly Patron Leon = new("Leon", Styles.Wrestler("BarKnuckles"))
    {
        Difficulty = 34, Level = 2,
    };

    /// <summary>Whoever lives here, and whoever has lost his way.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (ModernBarPatrons.Roxy.Extra("BarPhone"), new(-19.2f, 0, -4.5f), 20),
        (Friends.Kai.Extra("BarTalk"), new(-24.3f, 0, 4.2f), -98),
        (ModernBarPatrons.Lou.Extra("BarLaugh"), new(-27, 0, -5.45f), 88),
        (RooftopBarPatrons.Barbara.Extra("BarTalk"), new(-33.6f, 0, -1.2f), -140),
        (ModernBarPatrons.Rico.Extra("BarComb"), new(-41.1f, 0, -3.0f), 60),
        (WallMartPatrons.Fern.Extra("BarWatch"), new(-49.2f, 0, 4.2f), 110),
    ];

    /// <summary>A patron's number is his place in the list. No wave ever sends number 8.</summary>
    public static readonly Patron[] All = [Mick, Vera, Skids, Rocco, Mo, Sal, Kitty, Fitz, Mick, Dex, Otto, Ivan, Zed, Greta, Leon];
}
