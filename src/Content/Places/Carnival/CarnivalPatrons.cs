namespace LastOrders.Content;

/// <summary>Who goes to the carnival.</summary>
public static class CarnivalPatrons
{
    public static readonly Patron Bobo = new("Bobo", Styles.Slapper("BarArmsCrossed"))
    {
        Difficulty = 45,
    };

    public static readonly Patron Atlas = new("Atlas", Styles.Wrestler("BarKnuckles"))
    {
        Difficulty = 54, Level = 2,
    };

    public static readonly Patron Zora = new("Zora", Styles.Drunk("BarArmsCrossed"))
    {
        Sits = "SitChair", Difficulty = 48, IsFemale = true,
    };

    public static readonly Patron Maestro = new("Maestro", Styles.Show("TauntArmsWide"))
    {
        Difficulty = 56, Level = 2, Cape = Linen.Midnight,
    };

    public static readonly Patron Tilly = new("Tilly", Styles.Scrapper("Dance1"))
    {
        Difficulty = 48, IsFemale = true,
    };

    /// <summary>Nobody has ever made him get up from a seat.</summary>
    public static readonly Patron Benny = ModernBarPatrons.Benny with { Difficulty = 42 };

    /// <summary>Whoever came for the fair.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (AlleyBarPatrons.Kitty.Extra("BarLaugh"), new(-9.9f, 0, -16.5f), 40),
        (WallMartPatrons.Hugo.Extra("BarDrink"), new(-12.3f, 0, -14.1f), 130),
        (AlleyBarPatrons.Vera.Extra("Cheer"), new(9.6f, 0, -15.3f), -30),
        (WallMartPatrons.Norm.Extra("BarArmsCrossed"), new(12.3f, 0, -12.3f), -60),
        (Friends.Tracy.Extra("BarLaugh"), new(8.4f, 0, 6.3f), 15),
        (RooftopBarPatrons.Nana.Extra("BarScold"), new(-5.1f, 0, 9.0f), 170),
    ];

    /// <summary>A patron's number is his place in the list. Women come last: nobody fights them, and who is here keeps others away.</summary>
    public static readonly Patron[] All =
    [
        Bobo, Atlas, Zora, Maestro, Benny, ModernBarPatrons.Gus.Again(46), RooftopBarPatrons.Frank with { Difficulty = 44 },
        AlleyBarPatrons.Skids.Again(48), AlleyBarPatrons.Rocco with { Difficulty = 54 }, PoliceStationPatrons.Lucius with { Difficulty = 50 },
        ModernBarPatrons.Walt.Again(50), Tilly,
    ];
}
