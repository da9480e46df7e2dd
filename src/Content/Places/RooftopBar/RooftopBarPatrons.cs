namespace LastOrders.Content;

/// <summary>Who goes to the wedding on the roof.</summary>
public static class RooftopBarPatrons
{
    public static readonly Patron Brad = new("Brad", Styles.Boxer("BarDrink"))
    {
        Difficulty = 33,
    };

    public static readonly Patron Chloe = new("Chloe", Styles.Slapper("BarPhone"))
    {
        Holds = Pockets.Mobile, Difficulty = 20, IsFemale = true,
    };

    public static readonly Patron Frank = new("Frank", Styles.Drunk("WalkDrunk"))
    {
        Difficulty = 30,
    };

    public static readonly Patron Spin = new("Spin", Styles.Kicker("Dance2"))
    {
        Difficulty = 32,
    };

    public static readonly Patron Enzo = new("Enzo", Styles.Slapper("TenderPolish"))
    {
        Difficulty = 26, Role = EnemyRole.Bartender,
    };

    public static readonly Patron Kevin = new("Kevin", Styles.Scrapper("BarNod"))
    {
        Difficulty = 28, Role = EnemyRole.Groom,
    };

    public static readonly Patron Stacy = new("Stacy", Styles.Wrestler("BarLaugh"))
    {
        Difficulty = 30, Level = 2, IsFemale = true, Role = EnemyRole.Bride,
    };

    public static readonly Patron Nana = new("Nana", Styles.Slapper("BarTalk"))
    {
        Sits = "SitChair", Difficulty = 30, IsFemale = true,
    };

    public static readonly Patron Kurt = new("Kurt", Styles.Kicker("BarWatch"))
    {
        Difficulty = 36,
    };

    public static readonly Patron Barbara = new("Barbara", Styles.Brawler("BarScold"))
    {
        Difficulty = 36, Level = 2, IsFemale = true,
    };

    public static readonly Patron Trent = new("Trent", Styles.Show("BarComb"))
    {
        Difficulty = 36,
    };

    public static readonly Patron Tiny = new("Tiny", Styles.Wrestler("BarArmsCrossed"))
    {
        Difficulty = 42, Level = 3,
    };

    public static readonly Patron Nigel = new("Nigel", Styles.Boxer("BarTalk"))
    {
        Difficulty = 44, Level = 2,
    };

    /// <summary>Her side and his side: they dance, and drink what is free.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (PoliceStationPatrons.Sylvia.Extra("Dance1"), new(-36.9f, 0, -13.2f), 80),
        (ModernBarPatrons.Vince.Extra("Dance2"), new(-29.4f, 0, -12.0f), -100),
        (ModernBarPatrons.Mia.Extra("Dance2"), new(-28.2f, 0, -18.6f), -60),
        (WallMartPatrons.Kyle.Extra("Dance1"), new(-36.6f, 0, -19.8f), 50),
        (PoliceStationPatrons.Lucius.Extra("BarDrink"), new(-33.3f, 0, -4.8f), 170),
        (ModernBarPatrons.Dolores.Extra("Cheer"), new(-40.5f, 0, -16.5f), 95),
        (AlleyBarPatrons.Leon.Extra("BarDrink", "BarSitStool"), new(-17.3f, 0, -19.2f), 90),
        (Friends.Tracy.Extra("BarLaugh"), new(-24.9f, 0, -10.2f), 30),
    ];

    /// <summary>
    /// A patron's number is his place in the list: it is a wedding from the first second. No wave ever
    /// sends number 7. Women come last: who doesn't fight them has them on the roof
    /// till the end, and nobody else comes up in their place.
    /// </summary>
    public static readonly Patron[] All = [Kevin, Stacy, Frank, Spin, Enzo, Brad, Chloe, Brad, Trent, Kurt, Tiny, Nigel, Nana, Barbara];
}
