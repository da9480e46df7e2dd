namespace LastOrders;

/// <summary>Says in the upper left corner what it takes to win, who has been beaten for good, who comes back, and how many are left.</summary>
public sealed class Tally() : Bulletin(new(-1, 1), letters: 0.075f, widest: 1.4f, hurry: 2.7f, ink: new(1, 0.94f, 0.78f, 1))
{
    private const float Seconds = 4, More = 3; // to read it, and with the first fists before the player's face

    private enum News { Out, Uncounted, Back }

    private readonly HashSet<int> beaten = [];
    private int told = int.MaxValue, untold; // knock-outs to go; and those of which the player will read
    private bool hasBegun;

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
            || (GameManager.IsByHimself || IsOver(night)) && night.playerBip.OrNull() is { isFallDown: true }) // the player sees himself lie
        {
            Clear();
            (told, untold) = (int.MaxValue, 0);
            return;
        }
        foreach (var enemy in night.currentAliveEnemies)
            if (enemy is { isDead: false, hasScored: false, isFallDown: false, State: EnemyState.Combat } && enemy.Exists() && beaten.Remove(enemy.id))
                Tell(enemy, News.Back); // not before the patron stands there: he may think better of it, and go back to his place
        Advance();
        if (!hasBegun && Fray.IsOn) Begin(night);
    }

    private static bool IsOver(GameManager night) => night.GameState == GameState.GameEnd;

    private void Tell(EnemyBip enemy, News what)
    {
        string name = enemy.Object.Root.Name;
        if (what == News.Out) untold++;
        Tell(() => Words(GameManager.instance!, name, what), Seconds, late: Conduit.IsGuest ? Late : 0);
    }

    private string? Words(GameManager night, string name, News what)
    {
        // Each card counts one, whether a guest has already heard of the next ones or not.
        if (what == News.Out) untold--;
        int before = told, now = IsOver(night) ? 0 : night.KnockOutsToGo;
        told = Math.Max(0, Math.Max(now, Math.Min(now + untold, what == News.Out ? told - 1 : told)));
        if (told == 0) // the board leaves the player time to see this one fall
            return before > 0 && what == News.Out && (IsOver(night) || night.Quarrel.IsAllEnemyDead())
                ? YOX_LanguageSystem.Format("ID_TALLY_LAST", "{0} is out. That was the last one!", name) : null;
        return what switch
        {
            News.Out => YOX_LanguageSystem.Format("ID_TALLY", "{0} is out. KOs to go: {1}.", name, told),
            News.Uncounted => YOX_LanguageSystem.Format("ID_TALLY_OTHER",
                "{0} is out. Only men who came to fight count for the win. KOs to go: {1}.", name, told),
            _ => YOX_LanguageSystem.Format("ID_TALLY_BACK", "{0} is back for more.", name), // knock-outs are counted, not people
        };
    }

    /// <summary>Once a night, as its fight begins: else nobody would know when he has won, nor why they get up again.</summary>
    private void Begin(GameManager night)
    {
        hasBegun = true;
        if (IsIdle && night.KnockOutsToGo is > 0 and var all)
            Tell(YOX_LanguageSystem.Format("ID_TALLY_BEGIN", "KOs to go: {0}. Some come back for more.", all), Seconds + More);
    }
}
