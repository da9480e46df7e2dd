namespace LastOrders.Content;

/// <summary>Who goes to the police station.</summary>
public static class PoliceStationGuests
{
    public static readonly Patron Murphy = new("Murphy", Styles.Brawler("BarBelly"), new(88, 0.95, Rough: 0.35, Seed: 70))
    {
        Sits = "SitChair", Difficulty = 36, Level = 2,
        Calm = "Take a number. You are number ninety.", Angry = "That is assault on a doughnut!",
    };

    public static readonly Patron Barnes = new("Barnes", Styles.Boxer("BarScold"), new(84, 0.91, Rate: 0.86, Seed: 71))
    {
        Difficulty = 54, Level = 3,
        Calm = "I retire on Friday. Every Friday.", Angry = "Three days to my pension!",
    };

    public static readonly Patron Novak = new("Novak", Styles.Boxer("BarWatch"), new(118, 1, Rough: 0.35, Rate: 0.86, Seed: 72))
    {
        Difficulty = 40,
        Calm = "It is always the butler. We have no butler.", Angry = "I have you on paper!",
    };

    public static readonly Patron Diaz = new("Diaz", Styles.Kicker("BarPhone"), new(195, 1.13, Seed: 73))
    {
        Holds = Pockets.Mobile, Difficulty = 38, Level = 2, IsFemale = true,
        Calm = "Please hold. For an hour.", Angry = "Stop resisting my fist!",
    };

    public static readonly Patron Wendell = new("Wendell", Styles.Drunk("BarAsleep"), new(137, 1, Breath: 0.2, Rough: 0.35, Seed: 74))
    {
        Difficulty = 34,
        Calm = "Name? Mine, I mean.", Angry = "Is it five already?",
    };

    public static readonly Patron Pip = new("Pip", Styles.Scrapper("BarNod"), new(170, 1.09, Rate: 1.18, Seed: 75))
    {
        Difficulty = 34,
        Calm = "Freeze! Was that good?", Angry = "I will tell the sergeant!",
    };

    public static readonly Patron Nails = new("Nails", Styles.Wrestler("BarKnuckles"), new(78, 0.91, Rough: 0.35, Seed: 76))
    {
        Difficulty = 46, Level = 2,
        Calm = "The door is open. I like it here.", Angry = "You got my stripes dirty!",
    };

    public static readonly Patron Sly = new("Sly", Styles.Show("BarComb"), new(128, 1.04, Rate: 1.18, Seed: 77))
    {
        Difficulty = 42,
        Calm = "Is this your watch? It is nice.", Angry = "I did not touch it. Yet!",
    };

    public static readonly Patron Sylvia = new("Sylvia", Styles.Slapper("BarTalk"), new(180, 1.07, Rate: 1.18, Seed: 78))
    {
        Difficulty = 40, Level = 2, IsFemale = true,
        Calm = "My client says nothing. I bill by the word.", Angry = "Objection!",
    };

    public static readonly Patron Brick = new("Brick", Styles.Wrestler("BarArmsCrossed"), new(95, 0.95, Seed: 79))
    {
        Difficulty = 50, Level = 3,
        Calm = "I was built for this.", Angry = "Move along!",
    };

    public static readonly Patron Ines = new("Ines", Styles.Kicker("IdleTired"), new(195, 1.13, Nasal: 0.5, Seed: 80))
    {
        Difficulty = 42, IsFemale = true,
        Calm = "Do not touch that. It is my lunch.", Angry = "You are evidence!",
    };

    public static readonly Patron Lucius = new("Lucius", Styles.Show("Cheer"), new(126, 1, Nasal: 0.5, Seed: 81))
    {
        Difficulty = 44, Level = 2,
        Calm = "I can count on your vote. I counted it.", Angry = "I built this jail!",
    };

    /// <summary>A guest's number is his place in the list.</summary>
    public static readonly Patron[] All = [Murphy, Barnes, Novak, Diaz, Wendell, Pip, Nails, Sly, Sylvia, Brick, Ines, Lucius];
}
