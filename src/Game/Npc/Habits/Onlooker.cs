namespace LastOrders;

/// <summary>
/// A fight beside him: nobody goes on dancing. He turns to it, saves his drink, films or cheers, and goes back to his evening when it has moved on.
/// </summary>
public sealed class Onlooker(EnemyBip whose) : Habit(whose)
{
    private const float Near = 8, Close = 4.2f; // units from whoever fights: who watches, and who leaves his seat for it
    private const float Longer = 4;             // seconds

    private string? evening; // what he was about
    private float until, away;

    public override bool Wants(GameManager night)
    {
        (var fighter, away) = night.Quarrel.FindFighter(whose);
        if (away > Near || HasAGoodSeat(whose, away)) return false;
        until = Time.Now + Longer;
        whose.company.Watched = fighter;
        return true;
    }

    public override void Begin(GameManager night)
    {
        evening = whose.Hangingout;
        bool hasDrink = Movements.All.Find(evening)?.Glass == "r";
        whose.IdleAs(hasDrink && whose.HasPhone ? "FightFilmed" : hasDrink ? "FightSavedDrink"
            : away < Close || whose.isFemale || Chance.Of(0.4f) ? "FightNotMe" : "FightCheered");
    }

    public override bool Update(GameManager night)
    {
        if (!IsDue() || Wants(night) || Time.Now < until) return true;
        End();
        whose.IdleAs(whose.seating.OrNull()?.Settle() ?? whose.Hangingout);
        return false;
    }

    public override void End()
    {
        whose.company.Watched = null;
        if (evening is not null) whose.Hangingout = evening;
        evening = null;
    }

    private static bool HasAGoodSeat(EnemyBip whose, float away) => whose.SitsInABooth || whose.seating is { IsSitting: true } && away >= Close;

    /// <summary>
    /// A player on his feet, so near, whose fight concerns him: it is beside him, or the other one is still on his way. Who is here to fight
    /// himself waits for that one, unless everybody has a post of his own.
    /// </summary>
    public static PlayerBip? FindBoxer(EnemyBip whose, float units, GameManager night)
    {
        float away = night.Quarrel.FindFighter(whose).Away;
        bool isDrawnIn = away < Near ? !HasAGoodSeat(whose, away)
            : night is { GameState: GameState.Fighting, hasSpecialEnemySpawn: true } || away < float.MaxValue && !night.EnemyCountsScore(whose);
        if (!isDrawnIn) return null;
        foreach (var boxer in night.players)
            if (boxer.Exists() && !boxer.isFallDown && ((boxer.getPlayerHeadPosition() - whose.animator!.Object.Position) with { Y = 0 }).Length() < units)
                return boxer;
        return null;
    }
}
