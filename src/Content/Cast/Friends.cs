namespace LastOrders.Content;

/// <summary>The bodies that players can choose. Whoever isn't played tonight has an evening off, and their models are read for every place anyway.</summary>
public static class Friends
{
    public static readonly Patron Todd = new("Todd", Styles.Peaceful("BarDrink")) { CriesLike = "Benny" };
    public static readonly Patron Kai = new("Kai", Styles.Peaceful("BarArmsCrossed")) { CriesLike = "Rico" };
    public static readonly Patron Paloma = new("Paloma", Styles.Peaceful("BarLaugh")) { CriesLike = "Mia", IsFemale = true };
    public static readonly Patron Tracy = new("Tracy", Styles.Peaceful("BarTalk")) { CriesLike = "Roxy", IsFemale = true };
}
