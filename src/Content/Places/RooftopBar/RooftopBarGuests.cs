namespace LastOrders.Content;

/// <summary>Who goes to the wedding on the roof.</summary>
public static class RooftopBarGuests
{
    public static readonly Patron Brad = new("Brad", Styles.Boxer("BarDrink"))
    {
        Difficulty = 16,
    };

    public static readonly Patron Chloe = new("Chloe", Styles.Slapper("BarPhone"))
    {
        Holds = Pockets.Mobile, Difficulty = 20, IsFemale = true,
    };

    public static readonly Patron Frank = new("Frank", Styles.Drunk("WalkDrunk"))
    {
        Difficulty = 18,
    };

    public static readonly Patron Spin = new("Spin", Styles.Kicker("Dance2"))
    {
        Difficulty = 20,
    };

    public static readonly Patron Enzo = new("Enzo", Styles.Slapper("TenderPolish"))
    {
        Difficulty = 26, Role = EnemyRole.Bartender,
    };

    public static readonly Patron Kevin = new("Kevin", Styles.Scrapper("IdleTired"))
    {
        Difficulty = 21, Role = EnemyRole.Groom,
    };

    public static readonly Patron Stacy = new("Stacy", Styles.Wrestler("Dance1"))
    {
        Difficulty = 30, Level = 2, IsFemale = true, Role = EnemyRole.Bride,
    };

    public static readonly Patron Nana = new("Nana", Styles.Slapper("BarTalk"))
    {
        Sits = "SitChair", Difficulty = 30, IsFemale = true,
    };

    public static readonly Patron Kurt = new("Kurt", Styles.Kicker("BarWatch"))
    {
        Difficulty = 29,
    };

    public static readonly Patron Barbara = new("Barbara", Styles.Brawler("BarScold"))
    {
        Difficulty = 36, Level = 2, IsFemale = true,
    };

    public static readonly Patron Trent = new("Trent", Styles.Show("BarComb"))
    {
        Difficulty = 28,
    };

    public static readonly Patron Tiny = new("Tiny", Styles.Wrestler("BarArmsCrossed"))
    {
        Difficulty = 35, Level = 3,
    };

    public static readonly Patron Nigel = new("Nigel", Styles.Boxer("BarTalk"))
    {
        Difficulty = 37, Level = 2,
    };

    /// <summary>
    /// A guest's number is his place in the list; no wave ever sends number 7. Women come last: who doesn't fight them has them on the roof
    /// till the end, and nobody else comes up in their place.
    /// </summary>
    public static readonly Patron[] All = [Brad, Chloe, Frank, Spin, Enzo, Kevin, Stacy, Brad, Trent, Kurt, Tiny, Nigel, Nana, Barbara];
}
