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
        Ray, June, ModernBarGuests.Otis.Again(48), ModernBarGuests.Lou.Again(48), ModernBarGuests.Dolores.Again(48),
        ModernBarGuests.Vince.Again(48), SaloonBarGuests.Slim.Again(50), RooftopBarGuests.Frank.Again(50), WallMartGuests.Hugo.Again(50),
        PoliceStationGuests.Novak.Again(50), WallMartGuests.Pam.Again(50), WallMartGuests.Nick.Again(52),
    ];
}
