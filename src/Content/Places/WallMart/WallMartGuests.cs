namespace LastOrders.Content;

/// <summary>Who goes to the corner store.</summary>
public static class WallMartGuests
{
    public static readonly Patron Gary = new("Gary", Styles.Show("BarWatch"), new(132, 1.04, Nasal: 0.5, Seed: 59))
    {
        Difficulty = 26,
        Calm = "How may I help you leave?", Angry = "I will call myself!",
    };

    public static readonly Patron Pam = new("Pam", Styles.Slapper("BarScold"), new(219, 1.13, Nasal: 0.5, Seed: 60))
    {
        Difficulty = 26, IsFemale = true,
        Calm = "These are two for one. So am I.", Angry = "I had a coupon for that!",
    };

    public static readonly Patron Kyle = new("Kyle", Styles.Kicker("BarPhone"), new(170, 1.09, Nasal: 0.5, Rate: 0.86, Seed: 61))
    {
        Holds = Pockets.Mobile, Difficulty = 24,
        Calm = "We are out of that. Whatever it is.", Angry = "I do not get paid for this!",
    };

    public static readonly Patron Hugo = new("Hugo", Styles.Wrestler("BarBelly"), new(115, 1, Seed: 62))
    {
        Difficulty = 32,
        Calm = "That grill has six burners. Six.", Angry = "Kids, look away!",
    };

    public static readonly Patron Joy = new("Joy", Styles.Slapper("TenderWipe"), new(225, 1.18, Seed: 63))
    {
        Difficulty = 30, IsFemale = true,
        Calm = "Have a nice day. That is an order.", Angry = "Have a terrible day!",
    };

    public static readonly Patron Nick = new("Nick", Styles.Brawler("BarLaugh"), new(84, 0.91, Seed: 64))
    {
        Difficulty = 38, Level = 2, Belt = Toys.SantaBell,
        Calm = "You are on both lists.", Angry = "Ho! Ho! No!",
    };

    public static readonly Patron Bruno = new("Bruno", Styles.Wrestler("BarArmsCrossed"), new(95, 0.95, Rate: 0.86, Seed: 65))
    {
        Difficulty = 40, Level = 2,
        Calm = "I saw that. I see everything but my feet.", Angry = "Receipt!",
    };

    public static readonly Patron Fern = new("Fern", Styles.Kicker("IdleTired"), new(195, 1.13, Breath: 0.2, Seed: 66))
    {
        Difficulty = 36, IsFemale = true,
        Calm = "I forgive you. Breathe in.", Angry = "Breathe out!",
    };

    public static readonly Patron Norm = new("Norm", Styles.Brawler("BarNod"), new(126, 1, Rough: 0.35, Seed: 67))
    {
        Difficulty = 40,
        Calm = "I know a guy. I am the guy.", Angry = "I can fix your face!",
    };

    public static readonly Patron Stan = new("Stan", Styles.Scrapper("BarScold"), new(131, 1, Nasal: 0.5, Rough: 0.35, Seed: 68))
    {
        Difficulty = 40,
        Calm = "This had fewer letters in my day.", Angry = "I want the manager!",
    };

    public static readonly Patron Rex = new("Rex", Styles.Boxer("BarComb"), new(135, 1.04, Rate: 1.18, Seed: 69))
    {
        Difficulty = 46, Level = 2,
        Calm = "Forty kilos of dog food. Per arm.", Angry = "Leg day is over!",
    };

    /// <summary>A guest's number is his place in the list. No wave ever sends number 8.</summary>
    public static readonly Patron[] All = [Gary, Pam, Kyle, Hugo, Joy, Nick, Bruno, Fern, Gary, Norm, Stan, Rex];
}
