namespace LastOrders;

/// <summary>Says in the upper left corner what it takes to win, who has been beaten for good, who comes back, and how many are left.</summary>
public sealed class Tally : Component
{
    private const float Letters = 0.075f, Widest = 1.4f, Border = 0.06f, Gap = 0.02f;
    private const float Seconds = 4, Glance = 1.3f; // to read it, and when there is more to read
    private const float More = 3; // and what he reads with the first fists before his face
    private static readonly Vector4 Ink = new(1, 0.94f, 0.78f, 1);

    private enum News { Out, Uncounted, Back }

    private readonly HashSet<int> beaten = [];
    private readonly Queue<(string Name, News What, float At)> news = new();
    private GlassNote? note;
    private float since;
    private int told = int.MaxValue;
    private bool hasBegun;

    /// <summary>What he reads now.</summary>
    public GlassNote? Card => note;

    /// <summary>Seconds after which a guest has heard from his host how many are left.</summary>
    public const float Late = 0.4f;

    /// <summary>Somebody is out, by a blow or by a fall: he may be gone in a moment.</summary>
    public void Count(EnemyBip enemy)
    {
        bool counts = GameManager.instance!.EnemyCountsScore(enemy);
        if (counts) beaten.Add(enemy.id);
        Tell(enemy, counts ? News.Out : News.Uncounted);
    }

    protected override void OnLateFrame()
    {
        if (GameManager.instance.OrNull() is not { GameState: GameState.Fighting or GameState.GameEnd, IsEndless: false } night
            || (GameManager.IsByHimself || IsOver(night)) && night.playerBip.OrNull() is { isFallDown: true }) // he sees himself lie
        {
            news.Clear();
            told = int.MaxValue;
            Clear();
            return;
        }
        foreach (var enemy in night.currentAliveEnemies)
            if (enemy is { isDead: false, hasScored: false, isFallDown: false, State: EnemyState.Combat } && enemy.Exists() && beaten.Remove(enemy.id))
                Tell(enemy, News.Back); // not before he stands there: he may think better of it, and go back to his place
        if (note is not null && Time.RealNow > since + (news.Count > 0 ? Glance : Seconds)) Clear();
        if (note is not null && Get<Glass>() is { } glass) Place(glass, note);
        if (!hasBegun && Fray.IsOn) Begin(night);
        if (note is null && news.TryPeek(out var next) && Time.RealNow >= next.At) Show(night, news.Dequeue());
    }

    private static bool IsOver(GameManager night) => night.GameState == GameState.GameEnd;

    private void Tell(EnemyBip enemy, News what) =>
        news.Enqueue((enemy.Object.Root.Name, what, Time.RealNow + (GameGlobeData.IsGuest ? Late : 0)));

    private void Show(GameManager night, (string Name, News What, float) next)
    {
        // Each card counts one, whether a guest has already heard of the next ones or not.
        int now = IsOver(night) ? 0 : night.KnockOutsToGo, left = Math.Max(now, Math.Min(now + news.Count(static later => later.What == News.Out),
            next.What == News.Out ? told - 1 : told));
        if (Get<Glass>() is not { } glass) return;
        if (left <= 0)
        {
            // The board leaves him time to see this one fall.
            if (told > 0 && next.What == News.Out && (IsOver(night) || night.Quarrel.IsAllEnemyDead()))
                Write(glass, YOX_LanguageSystem.Format("ID_TALLY_LAST", "{0} is out. That was the last one!", next.Name));
            told = 0;
            return;
        }
        told = left;
        Write(glass, next.What switch
        {
            News.Out => YOX_LanguageSystem.Format("ID_TALLY", "{0} is out. KOs to go: {1}.", next.Name, left),
            News.Uncounted => YOX_LanguageSystem.Format("ID_TALLY_OTHER",
                "{0} is out. Only men who came to fight count for the win. KOs to go: {1}.", next.Name, left),
            _ => YOX_LanguageSystem.Format("ID_TALLY_BACK", "{0} is back for more.", next.Name), // knock-outs are counted, not people
        });
    }

    /// <summary>Once a night, as its fight begins: else nobody would know when he has won, nor why they get up again.</summary>
    private void Begin(GameManager night)
    {
        hasBegun = true;
        if (Get<Glass>() is not { } glass || note is not null || news.Count > 0 || night.KnockOutsToGo is not (> 0 and var all)) return;
        Write(glass, YOX_LanguageSystem.Format("ID_TALLY_BEGIN", "KOs to go: {0}. Some come back for more.", all));
        since += More;
    }

    private void Write(Glass glass, string text)
    {
        note = new GlassNote(glass, Letters, Widest, Ink, name: "tally") { Text = text };
        since = Time.RealNow;
        Place(glass, note);
    }

    /// <summary>Below whatever else he reads there.</summary>
    private void Place(Glass glass, GlassNote card)
    {
        float left = Border - glass.Edge, top = 1 - Border;
        if (Get<Hints>()?.Card is { } hint) top -= hint.Size.Y + Border;
        if (Get<Lessons>()?.Card is { At.Y: > 0 } lesson && lesson.Panel.Exists() && lesson.At.X - lesson.Size.X / 2 < left + card.Size.X)
            top = Math.Min(top, lesson.At.Y - lesson.Size.Y / 2 - Gap);
        card.At = new(left + card.Size.X / 2, top - card.Size.Y / 2);
    }

    private void Clear()
    {
        note?.Panel.Destroy();
        note = null;
    }
}
