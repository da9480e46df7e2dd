namespace LastOrders;

/// <summary>Counts blows, knock-outs and stunts, folds them into the totals when a night ends, and shows the boards.</summary>
public sealed class ScoreManager : Component
{
    private const string BarsKey = "ZUP_BAR_FINISH_COUNT", KOsKey = "AllTimeKOs", HitsKey = "AllTimeHits";

    /// <summary>Points. A blow brings one.</summary>
    public const int MoveWorth = 100, KOWorth = 10;

    /// <summary>What this night brings.</summary>
    public static int Worth => MoveWorth * DiscoverFound + KOWorth * GameKOs + GameHits;

    public static ScoreManager? instance;

    /// <summary>Holds the boards; shown and hidden as a whole.</summary>
    public SceneObject? ScoreMenu;

    public List<ScoreboardController> Scoreboard = [];

    /// <summary>The boards hang still instead of coming down.</summary>
    public bool isStaticBoard;

    public bool scoreMenuShown;

    /// <summary>A board hangs right before the player, who needs to see all of it.</summary>
    public bool IsRead => scoreMenuShown && Scoreboard.Exists(static board => board.Exists() && board.IsInSight);

    /// <summary>What the boards cover of the picture.</summary>
    public (Vector2 At, Vector2 Half)? AreaOn(Glass glass) => scoreMenuShown && ScoreMenu.OrNull() is { } menu && glass.Find(menu.Position) is { } middle
        ? (middle, new Vector2(4, 2.2f) * (menu.LocalScale.X * Glass.SizeAt(Vector3.Distance(Camera.Main!.Object.Position, menu.Position)))) : null;

    private readonly BoardPlace place;
    private bool isCounted, isWatched;

    private static float gameTime;

    static ScoreManager() => World.Renews(typeof(ScoreManager));
    public ScoreManager() => place = new(this);

    // this bar
    public static int GameHits { get; set; }
    public static int GameKOs { get; set; }
    public static int DiscoverFound { get; set; }

    /// <summary>When the fight began, in real seconds.</summary>
    public static float StartGameTime { get; set; }

    // all bars since the last lost night
    public static int TotalHits { get; set; }
    public static int TotalKOs { get; set; }
    public static int TotalScore { get; set; }
    public static float TotalTime { get; set; }

    /// <summary>What the boards say about the last night, also when it was lost and nothing is left of it.</summary>
    public static int BoardScore { get; private set; }

    /// <summary>Of it, what the nights before had brought.</summary>
    public static int BoardBefore { get; private set; }

    // stored for good
    public static int AllTimeHits { get; set; }
    public static int AllTimeKOs { get; set; }
    public static int TotalBarsConquered { get; set; }

    public static int GameMinutes(bool isTotal) => (int)((isTotal ? TotalTime : gameTime) / 60);
    public static int GameSeconds(bool isTotal) => (int)((isTotal ? TotalTime : gameTime) % 60);

    public void AddHit() => GameHits++;
    public void AddKO() => GameKOs++;
    public void AddDiscover() => DiscoverFound++;

    /// <summary>The fight begins. What has been done here before it, the blow that began it too, counts with it.</summary>
    public void NewGame()
    {
        StartGameTime = Time.RealNow;
        if (isCounted) BeginNight();
        if (PlayerProgressionManager.instance.OrNull() is { } progress) progress.justWon = null;
    }

    private void BeginNight()
    {
        GameHits = GameKOs = DiscoverFound = 0;
        isCounted = false;
        DiscoveryManager.BeginNight();
    }

    public void resetScore()
    {
        TotalHits = TotalKOs = TotalScore = 0;
        TotalTime = 0;
        DiscoveryManager.Reset();
    }

    /// <summary>The fight is over: counts, stores and shows, once. The boards keep the figures of a lost run, the counters don't.</summary>
    public void BarFinished(bool playerWon)
    {
        if (isCounted) return;
        isCounted = true;
        AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(playerWon ? LevelEventType.WinLevel : LevelEventType.LoseLevel);
        gameTime = Time.RealNow - StartGameTime;
        AllTimeHits += GameHits;
        AllTimeKOs += GameKOs;
        TotalHits += GameHits;
        TotalKOs += GameKOs;
        BoardBefore = TotalScore;
        BoardScore = TotalScore += Worth;
        TotalTime += gameTime;
        TotalBarsConquered++;
        Store();
        Preferences.SaveSoon();
        Redraw();
        if (!playerWon) resetScore();

        ShowScoreMenu();
        foreach (var board in Scoreboard)
        {
            board.SetEndGameText(playerWon);
            if (playerWon && !isStaticBoard) board.HangHigher();
            if (!isStaticBoard) Run(board.BeginScoreScroll(0));
        }
        if (playerWon && !isStaticBoard) Run(place.StayInSight());
    }

    /// <summary>A guest who came when it was over reads how it went, and nothing of it is his.</summary>
    public void ShowToLatecomer()
    {
        if (isCounted || isWatched) return;
        isWatched = true;
        (BoardBefore, BoardScore) = (0, Worth);
        Redraw();
        ShowScoreMenu();
        foreach (var board in Scoreboard)
        {
            board.TellLatecomer();
            if (!isStaticBoard) Run(board.BeginScoreScroll(0));
        }
    }

    public void ShowScoreMenu()
    {
        if (!scoreMenuShown && !isStaticBoard) place.HangInSight();
        scoreMenuShown = true;
        ScoreMenu.OrNull()?.SetActive(true);
    }

    /// <summary>What is let off above the roofs when everything is beaten.</summary>
    public RocketShow? rockets;

    /// <summary>Every bar has been finished: the last board comes down, with applause, and waits for the player to decide.</summary>
    public void OnAllBarsClosed()
    {
        if (scoreMenuShown) return;
        Store();
        ShowScoreMenu();
        Redraw();
        Run(restartOnMenuPress());
        rockets.OrNull()?.Begin();
        GameManager.instance.OrNull()?.PlayBGSound(GameManager.BGAudioClips.celebration);
        if (Conduit.IsHost)
            GameManager.instance.OrNull()?.SendScoreboardDownEvent();
    }

    /// <summary>Takes the host's figures. Whoever came later hasn't seen the fight begin.</summary>
    /// <param name="round">Not used.</param>
    public void updateScore(float time, int hits, int kos, int round)
    {
        (gameTime, StartGameTime, GameHits, GameKOs) = (time, Time.RealNow - time, hits, kos);
        if (isCounted || isWatched) BoardScore = BoardBefore + Worth;
        foreach (var board in Scoreboard) board.DisplayScoreboardText();
    }

    /// <summary>Takes the host's list of found stunts, numbers with commas between them. What is no number is skipped.</summary>
    public void updateDiscoveryFound(string discoveries)
    {
        DiscoveryManager.setDiscoverables([.. discoveries.Split(',').Select(static piece => int.TryParse(piece, out int index) ? index : -1)]);
        foreach (var board in Scoreboard) board.UpdateDiscoveries();
    }

    /// <summary>As if nobody had ever played.</summary>
    public static void Forget()
    {
        GameHits = GameKOs = DiscoverFound = TotalHits = TotalKOs = TotalScore = AllTimeHits = AllTimeKOs = TotalBarsConquered = 0;
        TotalTime = 0;
        DiscoveryManager.Reset();
    }

    protected override void OnCreated()
    {
        if (instance is { isCounted: false }) DiscoveryManager.ForgetTheNight(); // left before its end
        instance = this;
        StartGameTime = Time.RealNow;
        BeginNight();
    }

    protected override void OnStart()
    {
        TotalBarsConquered = Preferences.GetInt(BarsKey, least: 0);
        AllTimeKOs = Preferences.GetInt(KOsKey, least: 0);
        AllTimeHits = Preferences.GetInt(HitsKey, least: 0);
        Run(cacheScoreMenu());
    }

    protected override void OnQuit()
    {
        Store();
        Preferences.Save();
    }

    private static void Store()
    {
        Preferences.Set(BarsKey, TotalBarsConquered);
        Preferences.Set(KOsKey, AllTimeKOs);
        Preferences.Set(HitsKey, AllTimeHits);
    }

    private void Redraw()
    {
        foreach (var board in Scoreboard)
        {
            board.DisplayScoreboardText();
            board.UpdateDiscoveries();
        }
    }

    /// <summary>Shows the boards for one frame, so that they are ready when they are needed.</summary>
    private IEnumerator<Wait> cacheScoreMenu()
    {
        ScoreMenu.OrNull()?.SetActive(true);
        yield return Wait.Frame;
        if (!scoreMenuShown) ScoreMenu.OrNull()?.SetActive(false);
    }

    /// <summary>
    /// The keys count as long as the board hangs there with them: all doors open anew, or everything stays as it is. A guest can only send his board up.
    /// </summary>
    private IEnumerator<Wait> restartOnMenuPress()
    {
        foreach (var board in Scoreboard)
        {
            if (!isStaticBoard) yield return Wait.For(Run(board.BeginOverScroll()));
            board.TellWaysOn();
        }
        yield return Wait.Until(static () => InputManager.AnyTriggerPressed() || InputManager.AnyMenuPressed() && !Conduit.IsGuest);
        if (!InputManager.AnyTriggerPressed())
        {
            GameGlobeData.setAllBarsFinished(false);
            GameManager.instance.OrNull()?.ReturnToMainMenu();
            yield break;
        }
        foreach (var board in Scoreboard) yield return Wait.For(Run(board.EndScoreScroll()));
        ScoreMenu.OrNull()?.SetActive(false);
        scoreMenuShown = false;
    }
}
