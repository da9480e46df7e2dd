namespace LastOrders;

/// <summary>One board with the night's figures. It hangs above its place and scrolls down when the fight is over.</summary>
public sealed class ScoreboardController : Component
{
    public TextView? thisBarTitle, allTimeTitle, discoveriesTitle;
    public TextView? gameHitsLabel, gameKOsLabel, gameTimeLabel, AllTimeHitsLabel, AllTimeKOsLabel;
    public TextView? TotalBarsConqueredLabel, Discoverables, Score, VictoryText;

    /// <summary>In large letters: the player shall see from afar whether he has won.</summary>
    public TextView? verdict;

    /// <summary>What tonight has added to them; they pulse once.</summary>
    public TextView? newDiscoverables, newPrize;

    /// <summary>What the score is made of.</summary>
    public TextView? sum;

    /// <summary>Of the writing surface.</summary>
    public Vector2 size;

    /// <summary>Covers whoever stands before the board; letters are then drawn over him, too.</summary>
    public SceneObject? slate;

    /// <summary>Units a frame.</summary>
    public float scrollSpeed = 1;

    public bool HasToldWaysOn { get; private set; }

    /// <summary>What happened, and how to go on.</summary>
    public string Words => waysOn;

    private static readonly Vector4 Won = new(1, 0.78f, 0.12f, 1), Lost = new(0.85f, 0.25f, 0.16f, 1), Neither = new(1, 0.72f, 0.35f, 1);

    private string waysOn = "";
    private bool wasLost;
    private (float Top, float Bottom)? column; // of the discovered moves
    private float hangsAt;
    private int scrolls; // only the last one pulls

    public void DisplayScoreboardText()
    {
        Count("ID_SCOREBOARD_PUNCHES", "Punches", (gameHitsLabel, ScoreManager.GameHits), (AllTimeHitsLabel, ScoreManager.AllTimeHits));
        Count("ID_SCOREBOARD_KO", "KOs", (gameKOsLabel, ScoreManager.GameKOs), (AllTimeKOsLabel, ScoreManager.AllTimeKOs));
        Write(gameTimeLabel, $"{Word("ID_SCOREBOARD_TIME", "Time")}: {Math.Max(0, ScoreManager.GameMinutes(false))}:{ScoreManager.GameSeconds(false):00}");
        Count("ID_SCOREBOARD_BARSCONQUERED", "Bars Conquered", (TotalBarsConqueredLabel, ScoreManager.TotalBarsConquered));
        if (wasLost) Count("ID_SCOREBOARD_FINAL", "Final score", (Score, ScoreManager.BoardScore));
        else Count("ID_SCOREBOARD_SCORE", "TotalScore", (Score, ScoreManager.BoardScore));
        Write(sum, Sum);
    }

    /// <summary>Else nobody would know why a night with fewer knock-outs brought more.</summary>
    private static string Sum
    {
        get
        {
            string tonight = YOX_LanguageSystem.Format("ID_SCOREBOARD_SUMOF", "Style pays:  moves {0} × {1}  +  KOs {2} × {3}  +  hits {4}",
                ScoreManager.DiscoverFound, ScoreManager.MoveWorth, ScoreManager.GameKOs, ScoreManager.KOWorth, ScoreManager.GameHits);
            return ScoreManager.BoardBefore == 0 ? tonight
                : $"{tonight}  +  {YOX_LanguageSystem.Format("ID_SCOREBOARD_BEFORE", "earlier bars {0}", ScoreManager.BoardBefore)}";
        }
    }

    public void UpdateDiscoveries()
    {
        Write(Discoverables, NamesOf(d => newDiscoverables is null || !d.IsNew));
        Write(newDiscoverables, NamesOf(static d => d.IsNew));
        if (DiscoveryManager.DiscoveredAchievements.Count == 0) Write(newDiscoverables ?? Discoverables, KnownMoves); // an empty heading puzzles
        ShareColumn();
        string? prize = PlayerProgressionManager.instance.OrNull()?.justWon;
        Write(newPrize, prize is null ? "" : YOX_LanguageSystem.Format("ID_SCOREBOARD_PRIZE", "New: {0}", YOX_LanguageSystem.GetText(prize, "")));

        static string NamesOf(Func<Discoverable, bool> which) =>
            string.Join(",  ", DiscoveryManager.DiscoveredAchievements.Where(which).Select(static d => d.DiscoverableName));
    }

    /// <summary>Each list is as tall as it needs to be, the older one below the new one; where both are too long for their column, both shrink.</summary>
    private void ShareColumn()
    {
        if (newDiscoverables.OrNull() is not { } news || Discoverables.OrNull() is not { } old) return;
        column ??= (news.Object.LocalPosition.Y + news.size.Y / 2, old.Object.LocalPosition.Y - old.size.Y / 2);
        var (top, bottom) = column.Value;
        float above = news.Text == "" ? 0 : news.Measure(news.size.X).Y, below = old.Text == "" ? 0 : old.Measure(old.size.X).Y;
        float share = Math.Min(1, (top - bottom) / Math.Max(above + below, 0.01f));
        Fill(news, top, above * share);
        Fill(old, top - above * share, below * share);

        static void Fill(TextView list, float from, float tall)
        {
            list.size.Y = tall;
            list.Object.LocalPosition = list.Object.LocalPosition with { Y = from - tall / 2 };
        }
    }

    /// <summary>Of all that there are, on whatever evening.</summary>
    private static string KnownMoves => $"{Enum.GetValues<DiscoveryID>().Count(DiscoveryManager.IsKnown)} / {Enum.GetValues<DiscoveryID>().Length}";

    private void Pulse()
    {
        foreach (var label in (ReadOnlySpan<TextView?>)[verdict, newDiscoverables, newPrize]) label.OrNull()?.Get<ColorCurve>()?.TranslateColor();
    }

    /// <summary>What happened. How to go on stands there from <see cref="TellWaysOn"/> on, when the keys count.</summary>
    public void SetEndGameText(bool victory)
    {
        wasLost = !victory;
        DisplayScoreboardText();
        string text = WaysOn(victory);
        Promise(text, victory ? FirstLine(text) : FirstLine(Word("ID_SCOREBOARD_LOST", "Out cold.")), victory ? Won : Lost);
    }

    public void TellLatecomer() => Promise(Prompt("ID_SCOREBOARD_LATE", "This night was over before you came.", AskForMore),
        CellphoneController.NameOf(GameGlobeData.currentScene), Neither);

    private void Promise(string text, string headline, Vector4 colour)
    {
        waysOn = text;
        Write(verdict, headline);
        if (verdict.Exists()) verdict.colour = colour;
        if (verdict.OrNull()?.Get<ColorCurve>() is { } pulse) pulse.c1 = colour;
        ShowWaysOn(false);
    }

    private static string FirstLine(string text) => text.Split("<br>")[0];

    /// <summary>There are always as many lines, so that nothing jumps; and nothing stands there twice.</summary>
    private void ShowWaysOn(bool withKeys)
    {
        string? headline = verdict.OrNull()?.Text;
        string[] lines = waysOn.Split("<br>");
        int told = withKeys ? lines.Length : Conduit.IsGuest ? lines.Length - 1 : 1; // who decides has no key in it
        Write(VictoryText, string.Join("<br>", lines.Select((line, i) => line == headline || i >= told ? " " : line)));
    }

    public static string WaysOn(bool victory) => victory
        ? Prompt("ID_SCOREBOARD_VICTORY", "Press Trigger to exit this bar.<br>Press Cellphone button to Play Next Round!", AskForMore)
        : TellWho(Prompt("ID_SCOREBOARD_LOST", "Press Trigger to exit this bar.<br>Press Cellphone button to Play Again!", AskForMore));

    /// <summary>Most people haven't seen him coming, and don't know what would have helped.</summary>
    private static string TellWho(string text)
    {
        if (WhoDidIt is not { } sentence) return text;
        string[] lines = text.Split("<br>");
        lines[0] = sentence + " " + Lessons.Advice;
        return string.Join("<br>", lines);
    }

    /// <summary>Whose blow has floored the player, as a sentence; null when it was a thing.</summary>
    public static string? WhoDidIt =>
        PlayerBip.Local?.WinnersName is { Length: > 0 } name ? YOX_LanguageSystem.Format("ID_SCOREBOARD_BY", "{0} knocked you out.", name) : null;

    public static string? NameOf(Bipedal? winner) => winner.OrNull() switch
    {
        PlayerBip friend => friend.network.OrNull()?.state?.nameString,
        BossBip => Word("ID_SCOREBOARD_CONSTABLE", "The constable"),
        { } patron => patron.Object.Root.Name,
        _ => null,
    };

    private static string AskForMore => Word("ID_SCOREBOARD_ASK", "{again}: ask for another go");

    public void TellWaysOn()
    {
        HasToldWaysOn = true;
        ShowWaysOn(true);
    }

    /// <summary>Guests have asked for another go; it begins when all have.</summary>
    public void TellWishes(int count, int all)
    {
        string[] lines = waysOn.Split("<br>");
        lines[0] = all == 1 ? Word("ID_SCOREBOARD_WISH", "Your friend wants another go.")
            : YOX_LanguageSystem.Format("ID_SCOREBOARD_WISHES", "Friends who want another go: {0} of {1}", count, all);
        waysOn = string.Join("<br>", lines);
        ShowWaysOn(true);
    }

    /// <summary>A guest has done what he can.</summary>
    public void TellWish()
    {
        string[] lines = waysOn.Split("<br>");
        lines[^1] = Word("ID_SCOREBOARD_ASKED", "You have asked for another go.");
        waysOn = string.Join("<br>", lines);
        ShowWaysOn(true);
    }

    /// <summary>Everything is over, and what counts is what was reached in all those nights.</summary>
    public void DisplayGameOverText()
    {
        Count("ID_SCOREBOARD_KO", "KOs", (gameKOsLabel, ScoreManager.AllTimeKOs));
        Write(thisBarTitle, CellphoneController.NameOf(GameScene.MainMenu));
        Count("ID_PHONE_BEATEN", "Bars beaten", (gameHitsLabel, PlayerProgressionManager.instance.OrNull()?.barFinishCount ?? 0));
        var played = TimeSpan.FromSeconds(GameTimeManager.instance.OrNull()?.totalTime ?? 0);
        string hours = played.TotalHours < 1 ? "" : $"{(int)played.TotalHours}:", minutes = played.Minutes.ToString(hours == "" ? "0" : "00");
        Write(gameTimeLabel, $"{Word("ID_SCOREBOARD_TIME", "Time")}: {hours}{minutes}:{played.Seconds:00}");
        Write(newDiscoverables, KnownMoves);
        Write(Discoverables, "");
        ShareColumn();
        Write(sum, "");
        Count("ID_SCOREBOARD_SUM", "Total Score", (Score, Math.Max(ScoreManager.TotalScore, 10 * ScoreManager.AllTimeKOs + ScoreManager.AllTimeHits)));
        string text = Prompt("ID_SCOREBOARD_GAMEOVER", "Game Over<br>Press the Cellphone button to Play Again!",
            Word("ID_SCOREBOARD_QUIET", "{exit}: enjoy the quiet"));
        Promise(text, FirstLine(text), Won);
    }

    /// <summary>As its holder hangs, which may lean.</summary>
    private Vector3 Step => Vector3.UnitY * (scrollSpeed / Object.Scale.Y);

    public IEnumerator<Wait> BeginScoreScroll(float delay)
    {
        int mine = ++scrolls;
        yield return Wait.Seconds(delay);
        for (; Object.LocalPosition.Y > 0; Object.LocalPosition -= Step)
        {
            yield return Wait.Frame;
            if (mine != scrolls) yield break;
        }
        Object.LocalPosition = Object.LocalPosition with { Y = 0 };
        Pulse();
    }

    /// <summary>It begins so much higher up that the last man's fall is seen before it hides him.</summary>
    public void HangHigher()
    {
        const float Falls = 1.3f; // seconds
        Object.LocalPosition = Object.LocalPosition with { Y = hangsAt } + Step * (Falls * World.FramesPerSecond);
    }

    public IEnumerator<Wait> ScrollAnew()
    {
        Object.LocalPosition = Object.LocalPosition with { Y = Math.Max(hangsAt, Object.LocalPosition.Y) };
        return BeginScoreScroll(0);
    }

    /// <summary>Up to where it came from.</summary>
    public IEnumerator<Wait> EndScoreScroll()
    {
        HasToldWaysOn = false;
        for (; Object.LocalPosition.Y < hangsAt; Object.LocalPosition += Step) yield return Wait.Frame;
    }

    public IEnumerator<Wait> BeginOverScroll()
    {
        DisplayGameOverText();
        return BeginScoreScroll(0);
    }

    private const float Legible = 10; // units, from a board of full size

    /// <summary>It hangs before the player's eyes.</summary>
    public bool IsInSight
    {
        get
        {
            if (!Object.IsActive || Object.LocalPosition.Y > 0 || Camera.Main.OrNull() is not { } eye) return false;
            var way = Object.Position - eye.Object.Position;
            return way.Length() < Legible * Object.Scale.X && eye.ToPicture(Object.Position) is { Z: > 0, X: > 0.1f and < 0.9f, Y: > 0 and < 0.75f }
                && Vector3.Dot(Object.Forward, way) > 0;
        }
    }

    private const float Shoulders = 0.9f, Chest = 3.6f; // units

    /// <summary>Whoever walks between it and the player mustn't hide what it says; nor a lamp, when he lies there and can't step aside.</summary>
    protected override void OnLateFrame()
    {
        if (slate is null || Object.LocalPosition.Y > 0 || Camera.Main.OrNull()?.Object.Position is not { } eye) return;
        bool isHidden = PlayerBip.Local is { isFallDown: true, isPhoneVisible: false };
        foreach (var person in Bipedal.Known) isHidden |= person.Exists() && person != PlayerBip.Local && Hides(person, eye);
        if (isHidden == slate.ActiveSelf) return;
        slate.SetActive(isHidden);
        foreach (var text in Object.GetAllBelow<TextView>()) text.onTop = isHidden;
    }

    private bool Hides(Bipedal person, Vector3 eye)
    {
        var (from, body) = (Object.ToLocal(eye), Object.ToLocal(person.GetRootPosition() + Vector3.UnitY * Chest));
        if (from.Z >= 0 || body.Z >= 0 || body.Z <= from.Z) return false;
        var seen = from + (body - from) * (from.Z / (from.Z - body.Z)); // on the board
        float aside = Shoulders / Object.Scale.X * from.Z / (from.Z - body.Z);
        return MathF.Abs(seen.X) < size.X / 2 + aside && MathF.Abs(seen.Y) < size.Y / 2 + aside * 3;
    }

    protected override void OnCreated()
    {
        hangsAt = Object.LocalPosition.Y;
        Write(thisBarTitle, Word("ID_SCOREBOARD_THISBAR", "This Bar"));
        Write(allTimeTitle, Word("ID_SCOREBOARD_ALLTIME", "All Time"));
        Write(discoveriesTitle, Word("ID_SCOREBOARD_DISCOVERED", "Discovered Moves"));
    }

    private static string Word(string id, string placeHolder) => YOX_LanguageSystem.GetText(id, placeHolder);

    /// <summary>What happened, and how to go on with the keys as they are bound; a guest reads who decides.</summary>
    /// <param name="forGuests">What his own keys do.</param>
    private static string Prompt(string id, string placeHolder, string forGuests)
    {
        string text = Word(id, placeHolder);
        if (Conduit.IsGuest) text = $"{text.Split("<br>")[0]}<br>{Word("ID_SCOREBOARD_GUEST", "Your host decides where to go next.")}<br>{forGuests}";
        return text.Replace("{exit}", InputManager.NameOfTrigger()).Replace("{again}", InputManager.NameOfMenu());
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
