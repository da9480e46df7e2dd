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

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Ray.Hardened(70), June, ModernBarGuests.Otis.Again(60), ModernBarGuests.Lou.Again(60), ModernBarGuests.Dolores.Again(48),
        ModernBarGuests.Vince.Again(60), SaloonBarGuests.Slim.Hardened(70), RooftopBarGuests.Frank.Again(60), WallMartGuests.Hugo.Hardened(70),
        PoliceStationGuests.Novak.Hardened(70), WallMartGuests.Pam.Again(50), WallMartGuests.Nick.Hardened(72),
    ];
}
