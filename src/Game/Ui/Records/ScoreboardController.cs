namespace LastOrders;

/// <summary>One board with the night's figures. It hangs above its place and scrolls down when the fight is over.</summary>
public sealed class ScoreboardController : Component
{
    public TextView? thisBarTitle, allTimeTitle, discoveriesTitle;
    public TextView? gameHitsLabel, gameKOsLabel, gameTimeLabel, AllTimeHitsLabel, AllTimeKOsLabel;
    public TextView? TotalBarsConqueredLabel, Discoverables, Score, VictoryText;

    /// <summary>Units a frame.</summary>
    public float scrollSpeed = 1;

    public bool HasToldWaysOn { get; private set; }

    private string waysOn = "";

    public void DisplayScoreboardText()
    {
        Count("ID_SCOREBOARD_PUNCHES", "Punches", (gameHitsLabel, ScoreManager.GameHits), (AllTimeHitsLabel, ScoreManager.AllTimeHits));
        Count("ID_SCOREBOARD_KO", "KOs", (gameKOsLabel, ScoreManager.GameKOs), (AllTimeKOsLabel, ScoreManager.AllTimeKOs));
        Write(gameTimeLabel, $"{Word("ID_SCOREBOARD_TIME", "Time")}: {Math.Max(0, ScoreManager.GameMinutes(false))}:{ScoreManager.GameSeconds(false)}");
        Count("ID_SCOREBOARD_BARSCONQUERED", "Bars Conquered", (TotalBarsConqueredLabel, ScoreManager.TotalBarsConquered));
        Count("ID_SCOREBOARD_SCORE", "TotalScore", (Score, ScoreManager.TotalScore));
    }

    public void UpdateDiscoveries() =>
        Write(Discoverables, string.Join(",  ", DiscoveryManager.DiscoveredAchievements.Select(static d => d.DiscoverableName)));

    /// <summary>What happened. How to go on stands there from <see cref="TellWaysOn"/> on, when the keys count.</summary>
    public void SetEndGameText(bool victory)
    {
        waysOn = WaysOn(victory);
        string[] lines = waysOn.Split("<br>");
        Write(VictoryText, GameGlobeData.IsGuest ? waysOn : string.Join("<br>", lines.Select(static (line, i) => i == 0 ? line : " "))); // as many lines, so that nothing jumps
    }

    public static string WaysOn(bool victory) => victory
        ? Prompt("ID_SCOREBOARD_VICTORY", "Press Trigger to exit this bar.<br>Press Cellphone button to Play Next Round!")
        : Prompt("ID_SCOREBOARD_LOST", "Press Trigger to exit this bar.<br>Press Cellphone button to Play Again!");

    public void TellWaysOn()
    {
        HasToldWaysOn = true;
        Write(VictoryText, waysOn);
    }

    public void DisplayGameOverText() =>
        Write(VictoryText, Prompt("ID_SCOREBOARD_GAMEOVER", "Game Over<br>Press the Cellphone button to Play Again!"));

    public IEnumerator<Wait> BeginScoreScroll(float delay)
    {
        yield return Wait.Seconds(delay);
        for (; Object.LocalPosition.Y > 0; Object.Position -= Vector3.UnitY * scrollSpeed) yield return Wait.Frame;
        Object.LocalPosition = Object.LocalPosition with { Y = 0 };
    }

    public IEnumerator<Wait> BeginOverScroll()
    {
        DisplayGameOverText();
        return BeginScoreScroll(0);
    }

    protected override void OnCreated()
    {
        Write(thisBarTitle, Word("ID_SCOREBOARD_THISBAR", "This Bar"));
        Write(allTimeTitle, Word("ID_SCOREBOARD_ALLTIME", "All Time"));
        Write(discoveriesTitle, Word("ID_SCOREBOARD_DISCOVERED", "Discovered Moves"));
    }

    private static string Word(string id, string placeHolder) => YOX_LanguageSystem.GetText(id, placeHolder);

    /// <summary>What happened, and how to go on with the keys as they are bound; a guest reads who decides.</summary>
    private static string Prompt(string id, string placeHolder)
    {
        string text = Word(id, placeHolder);
        return GameGlobeData.IsGuest ? $"{text.Split("<br>")[0]}<br>{Word("ID_SCOREBOARD_GUEST", "Your host decides where to go next.")}<br> "
            : text.Replace("{exit}", InputManager.NameOfTrigger()).Replace("{again}", InputManager.NameOfMenu());
    }

    private static void Count(string id, string placeHolder, params ReadOnlySpan<(TextView? Label, int Value)> counts)
    {
        foreach (var (label, value) in counts) Write(label, $"{Word(id, placeHolder)}: {value}");
    }

    private static void Write(TextView? label, string text)
    {
        if (label.Exists()) label.Text = text;
    }
}
