namespace LastOrders;

/// <summary>
/// Teaches by doing: one short sentence says what to try next, and goes when it is done. What the player does without being told is never said.
/// </summary>
public sealed partial class Lessons : Component
{
    private const float Rest = 40; // seconds until a lesson comes again that was dropped
    private const int Evening = 2; // times that it comes
    private const float Breath = 1.2f, Quiet = 5, Turn = 20; // seconds after a lesson: to the next, to a message, and to the next when nobody listened
    private const float Lull = 4; // and from one about fights to the next: the player has his hands full

    /// <summary>How often each came since the program began.</summary>
    private static Dictionary<Lesson, int> tonight = [];

    private LessonCard? card;
    private float ended, next; // when the last one went, and when there is time for another
    private readonly Dictionary<Lesson, float> dropped = [];

    static Lessons() => World.Renews(typeof(Lessons));

    /// <summary>What is asked of the player now.</summary>
    public GlassNote? Card => card?.Note;

    /// <summary>Nobody shall read two things at once, nor between two lessons.</summary>
    public bool IsBusy => card is not null || Time.RealNow - ended < Quiet;

    protected override void OnStart()
    {
        if (!IsInTheStreet) nights++;
    }

    /// <summary>Everything is taught anew.</summary>
    public static void Forget()
    {
        tonight.Clear();
        foreach (var lesson in All) lesson.Forget();
    }

    protected override void OnLateFrame()
    {
        if (Keys is null || Get<Glass>() is not { } glass) return;
        if (!CanLearn() || PlayerBip.Local is not { } player)
        {
            if (!Phone.IsKnown && PlayerBip.Local is { isPhoneVisible: true }) Phone.Learn(); // everything else waits while it is out
            if (card is not null) End(isIgnored: false);
            return;
        }
        Watch(player);
        var first = MostUrgent(player);
        if (card is not null) GoOn(player, first);
        else if (first is not null && IsTimeFor(first)) Ask(first, glass);
    }

    /// <summary>Until it is done or read, the player doesn't care, a fight begins, or something more urgent comes.</summary>
    private void GoOn(PlayerBip player, Lesson? first)
    {
        var lesson = card!.Lesson;
        bool isCutShort = first is { isUrgent: true } && Array.IndexOf(All, first) < Array.IndexOf(All, lesson) || !IsItsTime(lesson);
        if (card.IsOver) End(isIgnored: !card.IsPraised);
        else if (card.IsPraised || !isCutShort && lesson.IsWanted(player)) card.Show();
        else
        {
            if (isCutShort && lesson.IsNews) Count(lesson, -1);
            End(isIgnored: false);
        }
    }

    private bool IsTimeFor(Lesson first) => first.isUrgent ? Time.RealNow >= ended + Breath
        : Time.RealNow >= next && !Keys!.IsHeld(DeskAction.Guard); // the next thing to know may be that arms tire

    private void Ask(Lesson lesson, Glass glass)
    {
        Count(lesson, 1);
        card = new(lesson, glass);
        card.Show();
    }

    /// <param name="times">Below 0: the player had no time to read it, and it comes again.</param>
    private static void Count(Lesson lesson, int times)
    {
        tonight[lesson] = tonight.GetValueOrDefault(lesson) + times;
        lesson.Tell(times);
    }

    private void End(bool isIgnored)
    {
        var lesson = card!.Lesson;
        card.Note.Panel.Destroy();
        (card, ended) = (null, Time.RealNow);
        next = ended + (isIgnored && !lesson.IsNews ? Turn : Fray.IsOn && (lesson.isForFights || lesson.isUrgent) ? Lull : Breath);
        if (isIgnored && !lesson.isAll) dropped[lesson] = ended + Rest;
    }

    private static bool IsItsTime(Lesson lesson) =>
        lesson.isUrgent || GameManager.instance is { playerBip: { isFallDown: false, HelpsSomebody: false } } && !Fray.IsWithTheBoss
            && (lesson.isForFights || !Fray.IsOn);

    protected override void OnDestroyed() => card?.Note.Panel.Destroy();

    private Lesson? MostUrgent(PlayerBip player)
    {
        foreach (var lesson in All)
            if (!lesson.IsKnown && IsItsTime(lesson) && lesson.IsWanted(player)
                && (IsDue(lesson) || lesson.isDueWithKey && lesson.keyNow() is not null)) return lesson;
        return null;
    }

    /// <summary>Not so soon again, nor so often.</summary>
    private bool IsDue(Lesson lesson) =>
        Time.RealNow > dropped.GetValueOrDefault(lesson) && (lesson.isAll || tonight.GetValueOrDefault(lesson) < Evening);

    private void Watch(PlayerBip player)
    {
        WatchHisHead(player);
        foreach (var lesson in All)
        {
            if (lesson.IsKnown || !lesson.IsDone(player)) continue;
            lesson.Learn();
            if (lesson == card?.Lesson) card.Praise();
        }
        heldAMissile = HoldsAMissile(player);
        if (!player.isFallDown) (wasTired, wasArmed) = (Tired.IsWanted(player), HoldsAThing(player));
    }

    /// <summary>Whoever is in the workshop or the showroom is no newcomer.</summary>
    private static bool CanLearn() => GameGlobeData.currentScene != GameScene.DebugItems && !GameGlobeData.isLoading && !GameGlobeData.isGamePaused
        && ScoreManager.instance.OrNull() is not { scoreMenuShown: true }
        && GameManager.instance.OrNull() is { GameState: not GameState.GameEnd, playerBip: { } player } && (!player.isFallDown || GameGlobeData.isNetwork);
}
