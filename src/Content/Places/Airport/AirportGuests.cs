namespace LastOrders.Content;

/// <summary>Who goes to the airport: those who leave because of you.</summary>
public static class AirportGuests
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
        (AlleyBarGuests.Ivan.Extra("BarWatch"), new(4.5f, 0, -4.2f), -75),
        (AlleyBarGuests.Greta.Extra("BarScold"), new(7.8f, 0, -4.5f), -95),
        (RooftopBarGuests.Trent.Extra("BarPhone") with { Holds = Pockets.Mobile }, new(3.9f, 0, -8.7f), -60),
        (Friends.Tracy.Extra("BarLaugh"), new(6.6f, 0, -10.8f), -100),
        (Friends.Paloma.Extra("BarTalk"), new(-8.7f, 0, 2.1f), -117),
        (RooftopBarGuests.Kurt.Extra("BarDrink", "BarSitStool"), new(8.4f, 0, 14.3f), 0),
        (Friends.Kai.Extra("BarArmsCrossed") with { IsLabelled = true }, new(-8.7f, 0, -2.3f), -62),
        (RooftopBarGuests.Chloe.Extra("BarPhone") with { Holds = Pockets.Mobile }, new(13.8f, 0, 4.2f), -120),
        (RooftopBarGuests.Brad.Extra("SitPhone") with { Holds = Pockets.Mobile }, new(-12.7f, 0, -18.9f), 0),
        (PoliceStationGuests.Ines.Extra("SitAsleep"), new(-6.6f, 0, -18.9f), 0),
    ];

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Ray.Hardened(70), June, ModernBarGuests.Otis.Again(60), ModernBarGuests.Lou.Again(60), ModernBarGuests.Dolores.Again(48),
        ModernBarGuests.Vince.Again(60), SaloonBarGuests.Slim.Hardened(70), RooftopBarGuests.Frank.Again(60), WallMartGuests.Hugo.Hardened(70),
        PoliceStationGuests.Novak.Hardened(70), WallMartGuests.Pam.Again(50), WallMartGuests.Nick.Hardened(72),
    ];
}
