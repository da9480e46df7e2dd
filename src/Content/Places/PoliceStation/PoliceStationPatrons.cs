namespace LastOrders.Content;

/// <summary>Who goes to the police station.</summary>
public static class PoliceStationPatrons
{
    public static readonly Patron Murphy = new("Murphy", Styles.Brawler("BarBelly"))
    {
        Sits = "SitChair", Difficulty = 36, Level = 2,
    };

    public static readonly Patron Barnes = new("Barnes", Styles.Boxer("BarScold"))
    {
        Difficulty = 54, Level = 3,
    };

    public static readonly Patron Novak = new("Novak", Styles.Boxer("BarWatch"))
    {
        Difficulty = 40,
    };

    public static readonly Patron Diaz = new("Diaz", Styles.Kicker("BarPhone"))
    {
        Holds = Pockets.Mobile, Difficulty = 38, Level = 2, IsFemale = true,
    };

    public static readonly Patron Wendell = new("Wendell", Styles.Drunk("WalkDrunk"))
    {
        Sits = "SitChair", IsAsleep = true, Difficulty = 34,
    };

    public static readonly Patron Pip = new("Pip", Styles.Scrapper("BarNod"))
    {
        Difficulty = 34,
    };

    public static readonly Patron Nails = new("Nails", Styles.Wrestler("BarKnuckles"))
    {
        Difficulty = 46, Level = 2,
    };

    public static readonly Patron Sly = new("Sly", Styles.Show("BarComb"))
    {
        Difficulty = 42,
    };

    public static readonly Patron Sylvia = new("Sylvia", Styles.Slapper("BarTalk"))
    {
        Difficulty = 40, Level = 2, IsFemale = true,
    };

    public static readonly Patron Brick = new("Brick", Styles.Wrestler("BarArmsCrossed"))
    {
        Difficulty = 50, Level = 3,
    };

    public static readonly Patron Ines = new("Ines", Styles.Kicker("IdleTired"))
    {
        Difficulty = 42, IsFemale = true,
    };

    public static readonly Patron Lucius = new("Lucius", Styles.Show("Cheer"))
    {
        Difficulty = 44, Level = 2,
    };

    /// <summary>It won't take long, they were told.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (RooftopBarPatrons.Nana.Extra("BarScold"), new(-11.9f, 0, -1.5f), 85),
        (AlleyBarPatrons.Otto.Extra("BarWatch"), new(-12.3f, 0, 2.4f), 95),
        (ModernBarPatrons.Roxy.Extra("BarPhone"), new(-13.1f, 0, -3.9f), 40),
        (Friends.Kai.Extra("BarArmsCrossed"), new(-13.5f, 0, 4.5f), 110),
        (WallMartPatrons.Joy.Extra("BarTalk"), new(5.4f, 0, -2.7f), -80),
        (WallMartPatrons.Gary.Extra("BarWatch"), new(1.8f, 0, -1.5f), 100),
    ];

    /// <summary>A patron's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Murphy.Hardened(56), Barnes.Hardened(74), Novak.Hardened(60), Diaz, Wendell.Hardened(54), Pip.Hardened(54), Nails.Hardened(66), Sly.Hardened(62),
        Sylvia, Brick.Hardened(70), Ines, Lucius.Hardened(64),
    ];
}
