namespace LastOrders.Content;

/// <summary>Who goes to the wedding on the roof.</summary>
public static class RooftopBarGuests
{
    public static readonly Patron Brad = new("Brad", Styles.Boxer("BarDrink"), new(126, 1, Seed: 32))
    {
        Difficulty = 20,
        Calm = "I have a speech. It has pictures.", Angry = "Not the suit, bro!",
    };

    public static readonly Patron Chloe = new("Chloe", Styles.Slapper("BarPhone"), new(210, 1.13, Rate: 1.18, Seed: 33))
    {
        Holds = Pockets.Mobile, Difficulty = 20, IsFemale = true,
        Calm = "Wait, I blinked. Again.", Angry = "Delete that!",
    };

    public static readonly Patron Frank = new("Frank", Styles.Drunk("WalkDrunk"), new(135, 1.04, Nasal: 0.5, Seed: 34))
    {
        Difficulty = 22,
        Calm = "I am family. I think.", Angry = "I knew you when you were this tall!",
    };

    public static readonly Patron Spin = new("Spin", Styles.Kicker("Dance2"), new(110, 1, Breath: 0.2, Seed: 35))
    {
        Difficulty = 24,
        Calm = "This drop is worth the wait. Wait.", Angry = "You scratched my record!",
    };

    public static readonly Patron Enzo = new("Enzo", Styles.Slapper("TenderPolish"), new(144, 1.04, Nasal: 0.5, Seed: 36))
    {
        Difficulty = 26, Role = EnemyRole.Bartender,
        Calm = "The red is dry. So am I.", Angry = "Service is not included!",
    };

    public static readonly Patron Kevin = new("Kevin", Styles.Scrapper("IdleTired"), new(166, 1.09, Rate: 1.18, Seed: 37))
    {
        Difficulty = 26, Role = EnemyRole.Groom,
        Calm = "She said yes. I said what.", Angry = "Not on my big day!",
    };

    public static readonly Patron Stacy = new("Stacy", Styles.Wrestler("Dance1"), new(164, 1.07, Seed: 38))
    {
        Difficulty = 30, Level = 2, IsFemale = true, Role = EnemyRole.Bride,
        Calm = "Finally, some entertainment.", Angry = "I do!",
    };

    public static readonly Patron Nana = new("Nana", Styles.Slapper("BarTalk"), new(199, 1.09, Rough: 0.35, Seed: 39))
    {
        Sits = "SitChair", Difficulty = 30, IsFemale = true,
        Calm = "In my day we fell off lower roofs.", Angry = "I have buried three husbands!",
    };

    public static readonly Patron Kurt = new("Kurt", Styles.Kicker("BarWatch"), new(97, 0.95, Seed: 40))
    {
        Difficulty = 34,
        Calm = "Smile. No, the other way.", Angry = "That lens was rented!",
    };

    public static readonly Patron Barbara = new("Barbara", Styles.Brawler("BarScold"), new(168, 1.07, Rough: 0.35, Seed: 41))
    {
        Difficulty = 36, Level = 2, IsFemale = true,
        Calm = "I paid for this roof.", Angry = "Nobody leaves before the cake!",
    };

    public static readonly Patron Trent = new("Trent", Styles.Show("BarComb"), new(128, 1.04, Nasal: 0.5, Seed: 42))
    {
        Difficulty = 36,
        Calm = "I own a boat. Ask me about it.", Angry = "Do you know who my father is?",
    };

    public static readonly Patron Tiny = new("Tiny", Styles.Wrestler("BarArmsCrossed"), new(84, 0.91, Rate: 0.86, Seed: 43))
    {
        Difficulty = 44, Level = 3,
        Calm = "Lift is full.", Angry = "Lift is empty. Get in.",
    };

    public static readonly Patron Nigel = new("Nigel", Styles.Boxer("BarTalk"), new(138, 1.04, Rate: 0.86, Seed: 44))
    {
        Difficulty = 46, Level = 2,
        Calm = "A few words. I brought forty pages.", Angry = "I say!",
    };

    /// <summary>
    /// A guest's number is his place in the list; no wave ever sends number 7. Women come last: who doesn't fight them has them on the roof
    /// till the end, and nobody else comes up in their place.
    /// </summary>
    public static readonly Patron[] All = [Brad, Chloe, Frank, Spin, Enzo, Kevin, Stacy, Brad, Trent, Kurt, Tiny, Nigel, Nana, Barbara];
}
