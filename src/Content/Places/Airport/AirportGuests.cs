namespace LastOrders.Content;

/// <summary>Who goes to the airport: those who leave because of you.</summary>
public static class AirportGuests
{
    public static readonly Patron Ray = new("Ray", Styles.Boxer("BarWatch"))
    {
        Difficulty = 46, Level = 2,
    };

    public static readonly Patron June = new("June", Styles.Slapper("BarTalk"))
    {
        Difficulty = 44, Level = 2, IsFemale = true,
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Ray, June, ModernBarGuests.Otis.Again(40), ModernBarGuests.Lou.Again(40), ModernBarGuests.Dolores.Again(42),
        ModernBarGuests.Vince.Again(42), SaloonBarGuests.Slim.Again(44), RooftopBarGuests.Frank.Again(44), WallMartGuests.Hugo.Again(46),
        PoliceStationGuests.Novak.Again(48), WallMartGuests.Pam.Again(44), WallMartGuests.Nick.Again(52),
    ];
}
