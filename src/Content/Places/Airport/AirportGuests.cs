namespace LastOrders.Content;

/// <summary>Who goes to the airport: those who leave because of you.</summary>
public static class AirportGuests
{
    public static readonly Patron Ray = new("Ray", Styles.Boxer("BarWatch"), new(97, 0.95, Rate: 0.86, Seed: 82))
    {
        Difficulty = 46, Level = 2,
        Calm = "We are ready for take-off. Where is the plane?", Angry = "This is your captain swinging!",
    };

    public static readonly Patron June = new("June", Styles.Slapper("BarTalk"), new(200, 1.13, Seed: 83))
    {
        Difficulty = 44, Level = 2, IsFemale = true,
        Calm = "Your flight is on time. It left.", Angry = "Brace! Brace!",
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Ray, June, ModernBarGuests.Otis.Again(40), ModernBarGuests.Lou.Again(40), ModernBarGuests.Dolores.Again(42),
        ModernBarGuests.Vince.Again(42), SaloonBarGuests.Slim.Again(44), RooftopBarGuests.Frank.Again(44), WallMartGuests.Hugo.Again(46),
        PoliceStationGuests.Novak.Again(48), WallMartGuests.Pam.Again(44), WallMartGuests.Nick.Again(52),
    ];
}
