namespace LastOrders.Content;

/// <summary>Who goes to the police station.</summary>
public static class PoliceStationGuests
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

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All =
    [
        Murphy.Hardened(56), Barnes.Hardened(74), Novak.Hardened(60), Diaz, Wendell.Hardened(54), Pip.Hardened(54), Nails.Hardened(66), Sly.Hardened(62),
        Sylvia, Brick.Hardened(70), Ines, Lucius.Hardened(64),
    ];
}
