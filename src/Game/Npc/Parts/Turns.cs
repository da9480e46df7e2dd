namespace LastOrders;

/// <summary>
/// When somebody may strike at a player, and who. One blow can end his night, so they come one after the other, however many stand about
/// him: a fuller room is livelier, not quicker. How quick it is, its place says. Whose turn comes shows it a moment before.
/// </summary>
public sealed class Turns
{
    private const float FirstRound = 12, Dazed = 3, LooksRound = 7; // seconds
    private const float Shown = 1.2f, Hesitates = 5; // seconds: before his turn, and until it is somebody else's
    private const float AnswersAfter = 1 / 3f; // of the pause
    private const float Whimsy = 3; // units that somebody may be farther away and come first all the same

    private float struckAt, pause, mercyUntil, chosenAt;
    private EnemyBip? next, last;
    private bool hasBegun;

    /// <summary>Whose turn it is may begin to strike.</summary>
    public bool IsOpen => Time.Now >= struckAt + pause && !IsSpared;

    /// <summary>Who was just struck may strike back: sooner than others, but not into somebody else's blow.</summary>
    public bool MayAnswer => Time.Now >= struckAt + pause * AnswersAfter && !IsSpared;

    private bool IsSpared => Time.Now < mercyUntil;

    /// <summary>Somebody quarrels with him, the first one tonight. A beginner may find his fists first.</summary>
    /// <param name="isUninvited">He has done nothing to anybody: whoever he is, he may see first what is going on.</param>
    public void Begin(bool isUninvited = false)
    {
        if (!hasBegun && (isUninvited || PlayerProgressionManager.IsForBeginners)) Spare(FirstRound);
        hasBegun = true;
    }

    /// <summary>Asked by everybody who fights him: the next blow is to be his.</summary>
    public bool IsNext(EnemyBip fighter)
    {
        if (Time.Now < MathF.Max(struckAt + pause, mercyUntil) - Shown) return false;
        if (Time.Now > chosenAt + Hesitates || next is not { IsReadyToStrike: true } || !next.Exists()) Choose(fighter.targetPlayer!);
        return next == fighter;
    }

    /// <summary>Somebody has been given a reason to be the next.</summary>
    public void Provoke(EnemyBip fighter) => (next, chosenAt) = (fighter, Time.Now);

    /// <summary>Somebody strikes: the others hold back for a moment.</summary>
    public void Take(EnemyBip? fighter)
    {
        (struckAt, pause) = (Time.Now, VenueRules.Here.breath * Chance.Range(0.6f, 1.4f));
        (last, next) = (fighter, null);
    }

    /// <summary>He comes into a fight that is on, and still sees his loading screen.</summary>
    public void Arrive() => Spare(LooksRound);

    /// <summary>A blow has landed that didn't floor him: he may shake his head.</summary>
    public void Daze() => Spare(Dazed);

    private void Spare(float seconds) => mercyUntil = MathF.Max(mercyUntil, Time.Now + seconds);

    /// <summary>Whoever is near and seen, and not the same one twice if there are others.</summary>
    private void Choose(PlayerBip victim)
    {
        const float Unseen = 6, Again = 4; // units
        chosenAt = Time.Now;
        next = GameManager.instance!.Quarrel.agressiveEnemies.Where(one => one.Exists() && one.targetPlayer == victim && one.IsReadyToStrike)
            .MinBy(one => one.DistanceTo(victim) + (one.IsSeenBy(victim) ? 0 : Unseen) + (one == last ? Again : 0) + Chance.Range(0, Whimsy));
    }
}
