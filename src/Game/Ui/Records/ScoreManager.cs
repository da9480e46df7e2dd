namespace LastOrders;

/// <summary>Counts blows, knock-outs and stunts, folds them into the totals when a night ends, and shows the boards.</summary>
public sealed class ScoreManager : Component
{
    private const string BarsKey = "ZUP_BAR_FINISH_COUNT", KOsKey = "AllTimeKOs", HitsKey = "AllTimeHits";

    public static ScoreManager? instance;

    /// <summary>Holds the boards; shown and hidden as a whole.</summary>
    public SceneObject? ScoreMenu;

    public List<ScoreboardController> Scoreboard = [];

    /// <summary>The boards hang still instead of coming down.</summary>
    public bool isStaticBoard;

    public bool scoreMenuShown;

    private static float gameTime;

    static ScoreManager() => World.Renews(typeof(ScoreManager));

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

    // stored for good
    public static int AllTimeHits { get; set; }
    public static int AllTimeKOs { get; set; }
    public static int TotalBarsConquered { get; set; }

    public static int GameMinutes(bool isTotal) => (int)((isTotal ? TotalTime : gameTime) / 60);
    public static int GameSeconds(bool isTotal) => (int)((isTotal ? TotalTime : gameTime) % 60);

    public void AddHit() => GameHits++;
    public void AddKO() => GameKOs++;
    public void AddDiscover() => DiscoverFound++;

    /// <summary>The fight begins.</summary>
    public void NewGame()
    {
        StartGameTime = Time.RealNow;
        GameHits = GameKOs = DiscoverFound = 0;
    }

    public void resetScore()
    {
        TotalHits = TotalKOs = TotalScore = 0;
        TotalTime = 0;
        DiscoveryManager.Reset();
    }

    /// <summary>The fight is over: counts, stores and shows. The boards keep the figures of a lost run, the counters don't.</summary>
    public void BarFinished(bool playerWon)
    {
        AnalyticsManager.Instance.OrNull()?.SendLevelProgressionEvent(playerWon ? LevelEventType.WinLevel : LevelEventType.LoseLevel);
        gameTime = Time.RealNow - StartGameTime;
        AllTimeHits += GameHits;
        AllTimeKOs += GameKOs;
        TotalHits += GameHits;
        TotalKOs += GameKOs;
        TotalScore += 100 * DiscoverFound + 10 * GameKOs + GameHits;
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
            if (!isStaticBoard) Run(board.BeginScoreScroll(0));
        }
    }

    public void ShowScoreMenu()
    {
        if (!scoreMenuShown && !isStaticBoard) HangInSight();
        scoreMenuShown = true;
        ScoreMenu.OrNull()?.SetActive(true);
    }

    /// <summary>Every bar has been finished: the last board comes down and waits for the menu button.</summary>
    public void OnAllBarsClosed()
    {
        Store();
        ShowScoreMenu();
        Redraw();
        if (!isStaticBoard)
            foreach (var board in Scoreboard) Run(board.BeginOverScroll());
        if (GameGlobeData.multiPlayerRole != MultiPlayerRole.client) Run(restartOnMenuPress());
        if (GameGlobeData.isNetwork && GameGlobeData.multiPlayerRole == MultiPlayerRole.server)
            GameManager.instance.OrNull()?.SendScoreboardDownEvent();
    }

    /// <summary>Takes the host's figures.</summary>
    public void updateScore(float time, int hits, int kos, int round)
    {
        (gameTime, GameHits, GameKOs) = (time, hits, kos);
        foreach (var board in Scoreboard) board.DisplayScoreboardText();
    }

    /// <summary>Takes the host's list of found stunts, numbers with commas between them. What is no number is skipped.</summary>
    public void updateDiscoveryFound(string discoveries)
    {
        DiscoveryManager.Reset();
        foreach (string piece in discoveries.Split(','))
            if (int.TryParse(piece, out int index)) DiscoveryManager.setDiscoverables(index);
        foreach (var board in Scoreboard) board.UpdateDiscoveries();
    }

    /// <summary>As if nobody had ever played.</summary>
    public static void Forget()
    {
        GameHits = GameKOs = DiscoverFound = TotalHits = TotalKOs = TotalScore = AllTimeHits = AllTimeKOs = TotalBarsConquered = 0;
        TotalTime = 0;
        DiscoveryManager.Reset();
    }

    protected override void OnCreated() => instance = this;

    protected override void OnStart()
    {
        TotalBarsConquered = Preferences.GetInt(BarsKey);
        AllTimeKOs = Preferences.GetInt(KOsKey);
        AllTimeHits = Preferences.GetInt(HitsKey);
        Run(cacheScoreMenu());
    }

    protected override void OnQuit()
    {
        Store();
        Preferences.Save();
    }

    private const float ReadingDistance = 6.2f, NearestReading = 3, BoardHalf = 4, BoardBelow = 2.2f, LampHalf = 1.3f, Elbows = 1.8f; // units

    /// <summary>Each player's board comes down where he looks, or as near to that as a wall leaves room for it.</summary>
    private void HangInSight()
    {
        if (!ScoreMenu.Exists() || Camera.Main.OrNull()?.Object is not { } eye) return;
        bool lies = GameManager.instance.OrNull()?.playerBip.OrNull() is { isFallDown: true }; // then he looks down at himself
        var from = eye.Position + Vector3.UnitY * (lies ? -1.2f : 0.2f);
        float ahead = Yaw.Of(eye.Forward), widest = -1;
        for (int i = 0; i < 16; i++)
        {
            var turn = Yaw.Turn(ahead + (i % 2 == 0 ? 1 : -1) * (i + 1) / 2 * 0.4f);
            float room = RoomFor(from, turn);
            while (room >= NearestReading && IsCutOff(eye.Position, from, turn, room)) room -= 0.4f;
            if (room <= widest + 0.5f && widest > 0) continue;
            widest = room;
            ScoreMenu.SetPose(from + Vector3.Transform(Vector3.UnitZ, turn) * room, turn);
            if (room >= NearestReading) return;
        }
    }

    /// <summary>How far ahead the whole board can be seen.</summary>
    private static float RoomFor(Vector3 from, Quaternion turn)
    {
        float room = ReadingDistance;
        for (int side = -1; side <= 1; side++)
        {
            var edge = Vector3.Transform(new(side * BoardHalf, 0, ReadingDistance), turn);
            if (Physics.Ray(from, edge, edge.Length(), out var wall, Layers.Mask(Layers.Scene))) room = Math.Min(room, ReadingDistance * wall.Distance / edge.Length() - 0.2f);
        }
        foreach (var lamp in Scenes.FindAll<GlowCard>()) // rather behind the board than before it
        {
            var place = Vector3.Transform(lamp.Object.Position - from, Quaternion.Conjugate(turn));
            float part = place.Z / ReadingDistance;
            if (place.Z > 0 && Math.Abs(place.X) < BoardHalf * part && Math.Abs(place.Y) < BoardHalf / 2 * part) room = Math.Min(room, place.Z - LampHalf);
        }
        foreach (var guest in GameManager.instance.OrNull()?.currentAliveEnemies ?? [])
        {
            if (!guest.Exists()) continue;
            foreach (var place in (ReadOnlySpan<Vector3>)[guest.GetRootPosition(), guest.OriginalPosition]) // he goes back there now
            {
                var seen = Vector3.Transform(place - from, Quaternion.Conjugate(turn));
                if (MathF.Abs(seen.X) < BoardHalf / 2 && seen.Z > 0 && seen.Z < room + Elbows) room = seen.Z - Elbows;
            }
        }
        return room;
    }

    /// <summary>A table stands before its last line, which says how to go on.</summary>
    private static bool IsCutOff(Vector3 eye, Vector3 middle, Quaternion turn, float room)
    {
        for (int side = -1; side <= 1; side++)
            if (Physics.Line(eye, middle + Vector3.Transform(new(side * BoardHalf * 0.9f, -BoardBelow, room), turn), out _, Layers.Mask(Layers.Scene))) return true;
        return false;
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

    private static IEnumerator<Wait> restartOnMenuPress()
    {
        yield return Wait.Seconds(0.4f);
        yield return Wait.Until(InputManager.AnyMenuPressed);
        GameManager.instance.OrNull()?.ReturnToMainMenu();
        GameGlobeData.setAllBarsFinished(false);
    }
}
