namespace LastOrders.Content;

/// <summary>Who goes to the saloon: Westerners who have never been west of the bus stop.</summary>
public static class SaloonBarPatrons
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
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 52,
    };

    public static readonly Patron Dale = new("Dale", Styles.Boxer("BarArmsCrossed"))
    {
        Difficulty = 40,
    };

    public static readonly Patron Mabel = new("Mabel", Styles.Wrestler("TenderWipe"))
    {
        Difficulty = 22, Level = 2, IsFemale = true, Role = EnemyRole.Bartender,
    };

    public static readonly Patron Zeke = new("Zeke", Styles.Drunk("BarBelly"))
    {
        Difficulty = 42,
    };

    public static readonly Patron Slim = new("Slim", Styles.Kicker("BarLeanBack"))
    {
        Difficulty = 44, Level = 2,
    };

    public static readonly Patron Bo = new("Bo", Styles.Wrestler("BarBelly"))
    {
        Difficulty = 48,
    };

    public static readonly Patron Lil = new("Lil", Styles.Scrapper("BarCards"))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 32, IsFemale = true,
    };

    public static readonly Patron Ned = new("Ned", Styles.Boxer("BarPiano"))
    {
        Difficulty = 38, IsLabelled = true,
    };

    public static readonly Patron Chester = new("Chester", Styles.Show("BarCards"))
    {
        Sits = "SitCards", Holds = Frontier.Cards, Difficulty = 54,
    };

    public static readonly Patron Buck = new("Buck", Styles.Wrestler("BarKnuckles"))
    {
        Difficulty = 60, Level = 2,
    };

    /// <summary>Of cards, in the middle of the floor, and which way those at it look.</summary>
    public static readonly Vector3 Table = new(4.6f, 0, -1.2f);

    /// <inheritdoc cref="Table"/>
    public static readonly float[] Players = [70, 190, -60];

    /// <summary>Strangers, and those who didn't come along to fight tonight.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (ModernBarPatrons.Hank.Extra("BarDrink", "SitCards") with { Holds = Frontier.Cards }, Seat(Players[0]), Players[0]),
        (ModernBarPatrons.Walt.Extra("BarDrink", "SitCards") with { Holds = Frontier.Cards }, Seat(Players[1]), Players[1]),
        (AlleyBarPatrons.Fitz.Extra("BarDrink", "SitDrink"), Seat(Players[2]), Players[2]),
        (ModernBarPatrons.Dolores.Extra("BarTalk", "SitChair"), new(18.3f, 0, -4.3f), 180),
        (WallMartPatrons.Joy.Extra("BarDrink", "SitDrink"), new(16.3f, 0, -7.8f), 60),
        (AlleyBarPatrons.Vera.Extra("BarLaugh"), new(14.2f, 0, -2.0f), -110),
        (AlleyBarPatrons.Dex.Extra("BarDrink", "BarSitStool"), new(1.1f, 0, -8.2f), 180),
        (ModernBarPatrons.Axel.Extra("BarDrink", "SitDrink"), new(-4.5f, 0, 9.5f), 130),
    ];

    public static Vector3 Seat(float degrees) => Table - Vector3.Transform(Vector3.UnitZ, Yaw.Turn(float.DegreesToRadians(degrees))) * 2.35f;

    /// <summary>A patron's number is his place in the list.</summary>
    public static readonly Patron[] All = [Clem, Ruby, Ned, Zeke, Mabel, Dale, Slim, Bo, Lil, Doc, Chester, Buck];
}
