namespace LastOrders.Content;

/// <summary>Who goes to the airport: those who leave because of you.</summary>
public static class AirportPatrons
{
    public static readonly Patron Ray = new("Ray", Styles.Boxer("BarWatch"))
    {
        Difficulty = 50, Level = 3,
    };

    public static readonly Patron June = new("June", Styles.Slapper("BarTalk"))
    {
        Difficulty = 44, Level = 2, IsFemale = true,
    };

    /// <summary>They have been waiting since this morning.</summary>
    public static (Patron Who, Vector3 At, float Degrees)[] Extras =>
    [
        (AlleyBarPatrons.Ivan.Extra("BarWatch"), new(4.5f, 0, -4.2f), -75),
        (AlleyBarPatrons.Greta.Extra("BarScold"), new(7.8f, 0, -4.5f), -95),
        (RooftopBarPatrons.Trent.Extra("BarPhone") with { Holds = Pockets.Mobile }, new(3.9f, 0, -8.7f), -60),
        (ModernBarPatrons.Mia.Extra("BarLaugh"), new(6.6f, 0, -10.8f), -100),
        (Friends.Paloma.Extra("BarTalk"), new(-8.7f, 0, 2.1f), -117),
        (RooftopBarPatrons.Kurt.Extra("BarDrink", "BarSitStool"), new(8.4f, 0, 14.3f), 0),
        (WallMartPatrons.Kyle.Extra("BarArmsCrossed") with { IsLabelled = true }, new(-8.7f, 0, -2.3f), -62),
        (RooftopBarPatrons.Chloe.Extra("BarPhone") with { Holds = Pockets.Mobile }, new(13.8f, 0, 4.2f), -120),
        (RooftopBarPatrons.Brad.Extra("SitPhone") with { Holds = Pockets.Mobile }, new(-12.7f, 0, -18.9f), 0),
        (PoliceStationPatrons.Ines.Extra("SitAsleep"), new(-6.6f, 0, -18.9f), 0),
    ];

    /// <summary>A patron's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Ray.Hardened(70), June, ModernBarPatrons.Otis.Again(60), ModernBarPatrons.Lou.Again(60), ModernBarPatrons.Dolores.Again(48),
        ModernBarPatrons.Vince.Again(60), SaloonBarPatrons.Slim.Again(60) with { Style = Styles.Kicker("BarArmsCrossed") },
        RooftopBarPatrons.Frank.Again(60), WallMartPatrons.Hugo.Again(60),
        PoliceStationPatrons.Novak.Hardened(70), WallMartPatrons.Pam.Again(50), WallMartPatrons.Nick.Hardened(72),
    ];
}
