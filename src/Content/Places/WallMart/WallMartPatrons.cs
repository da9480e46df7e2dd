namespace LastOrders.Content;

/// <summary>Who goes to the corner store.</summary>
public static class WallMartPatrons
{
    public static readonly Patron Gary = new("Gary", Styles.Show("BarWatch"))
    {
        Difficulty = 40,
    };

    public static readonly Patron Pam = new("Pam", Styles.Slapper("BarScold"))
    {
        Difficulty = 26, IsFemale = true,
    };

    public static readonly Patron Kyle = new("Kyle", Styles.Kicker("BarPhone"))
    {
        Holds = Pockets.Mobile, Difficulty = 40, Level = 2,
    };

    public static readonly Patron Hugo = new("Hugo", Styles.Wrestler("BarBelly"))
    {
        Difficulty = 44, Level = 2,
    };

    public static readonly Patron Joy = new("Joy", Styles.Slapper("TenderWipe"))
    {
        Difficulty = 30, IsFemale = true,
    };

    public static readonly Patron Nick = new("Nick", Styles.Brawler("BarLaugh"))
    {
        Difficulty = 44, Level = 2, Belt = Toys.SantaBell,
    };

    public static readonly Patron Bruno = new("Bruno", Styles.Wrestler("BarArmsCrossed"))
    {
        Difficulty = 46, Level = 3,
    };

    public static readonly Patron Fern = new("Fern", Styles.Kicker("IdleTired"))
    {
        Difficulty = 36, IsFemale = true,
    };

    public static readonly Patron Norm = new("Norm", Styles.Brawler("BarNod"))
    {
        Difficulty = 48, Level = 2,
    };

    public static readonly Patron Stan = new("Stan", Styles.Scrapper("BarScold"))
    {
        Difficulty = 50, Level = 2,
    };

    public static readonly Patron Rex = new("Rex", Styles.Boxer("BarComb"))
    {
        Difficulty = 54, Level = 2,
    };

    /// <summary>They only need milk.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (RooftopBarPatrons.Nana.Extra("BarScold"), new(-5.1f, 0, 1.8f), -80),
        (ModernBarPatrons.Earl.Extra("BarPhone"), new(10.2f, 0, 3.3f), 60),
        (Friends.Paloma.Extra("BarWatch"), new(9.9f, 0, -6.9f), 180),
        (AlleyBarPatrons.Otto.Extra("BarBelly"), new(-1.5f, 0, -8.1f), 170),
        (SaloonBarPatrons.Lil.Extra("BarTalk"), new(15.3f, 0, 1.5f), -100),
        (ModernBarPatrons.Benny.Extra("BarLaugh"), new(12.3f, 0, 0.3f), 70),
    ];

    /// <summary>A patron's number is his place in the list. No wave ever sends number 8.</summary>
    public static readonly Patron[] All = [Gary, Pam, Kyle, Hugo, Joy, Nick, Bruno, Fern, Gary, Norm, Stan, Rex];
}
