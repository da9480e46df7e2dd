namespace LastOrders;

/// <summary>
/// What a calm one makes of a fight beside him: nobody goes on dancing. He turns to it, gives way, saves his drink, films or cheers, and goes
/// back to his evening when it has moved on.
/// </summary>
public sealed class Onlooker(EnemyBip whose)
{
    private const float Near = 8, Close = 4.2f; // units from whoever fights: who watches, and who leaves his seat for it
    private const float Room = 7, Post = 15;    // units round a player who fights: who gives way, and who leaves his post to join in
    private const float Glance = 0.4f, Longer = 4, BetweenSteps = 1.2f; // seconds
    private const float Turning = 4; // radians a second
    private const int AtOnce = 3;

    private string? evening; // what he was about
    private float nextGlance, until, nextStep;
    private EnemyBip? fighter;

    public bool IsWatching => evening is not null;

    /// <summary>He doesn't face where he usually does.</summary>
    public bool IsTurned { get; private set; }

    /// <summary>In each frame in which he is free, parked or not.</summary>
    public void Update()
    {
        if (whose.isNetworked || GameManager.instance.OrNull() is not { } night) return;
        if (Time.Now >= nextGlance) LookAbout(night);
        if (whose is { isWalkToAim: false, seating: not { IsSitting: true } }) FaceWhatHeWatches(); // he may just have set out
    }

    private void LookAbout(GameManager night)
    {
        nextGlance = Time.Now + Glance;
        if (Underfoot(night) is { } lying) whose.stroll.GiveWayTo(lying, night);
        else if (whose is { role: not EnemyRole.Bartender, seating: not { IsSitting: true } } && FallenBeside(night) is { } fallen)
            whose.stroll.StepAsideFor(fallen, night);
        fighter = night.GameState == GameState.Fighting ? NearestFighter(night) : null;
        if (fighter is not null && DistanceTo(fighter) < Near) Watch(night);
        else if (IsWatching && Time.Now > until) GoOn();
        // the player has come, and whoever fights him is still on his way; who is gone for himself can't know it, and stays
        else if (night.GameState == GameState.Fighting && (night.hasSpecialEnemySpawn || fighter is not null && !night.EnemyCountsScore(whose)))
            MakeRoom(night);
    }

    /// <summary>The fight, or else whom he talks with; and back to where he usually looks.</summary>
    private void FaceWhatHeWatches()
    {
        if (!IsWatching && whose is { strolls: true, company.Partner: { animator: { } other } partner } && partner.Exists())
        {
            if (!IsTurned && whose.canLookObject(other.Object)) return;
            IsTurned = true;
            TurnTo(other.Object.Position - whose.animator!.Object.Position);
        }
        else if (!IsWatching) IsTurned = IsTurned && !TurnTo(Vector3.Transform(Vector3.UnitZ, whose.OriginalRotation));
        else if (fighter.Exists())
        {
            IsTurned = true;
            TurnTo(fighter!.animator!.Object.Position - whose.animator!.Object.Position);
        }
    }

    /// <summary>Stops watching, and goes back to what he was doing before.</summary>
    public void LeaveOff()
    {
        if (evening is not null) whose.Hangingout = evening;
        evening = null;
    }

    private void Watch(GameManager night)
    {
        until = Time.Now + Longer;
        bool isClose = DistanceTo(fighter!) < Close;
        if (whose.seating is { IsSitting: true } && !isClose) return; // a good seat
        if (!IsWatching && whose.SitsInABooth) return;
        if (!IsWatching)
        {
            evening = whose.Hangingout;
            bool hasDrink = Movements.All.Find(evening)?.Glass == "r";
            whose.IdleAs(hasDrink && whose.HasPhone ? "FightFilmed" : hasDrink ? "FightSavedDrink"
                : isClose || whose.isFemale || Chance.Of(0.4f) ? "FightNotMe" : "FightCheered");
        }
        MakeRoom(night);
    }

    /// <summary>Whoever is in a fighter's way leaves it, or joins in where there are too few.</summary>
    private void MakeRoom(GameManager night)
    {
        if (Time.Now < nextStep || whose.role == EnemyRole.Bartender) return;
        bool joinsIn = night is { hasSpecialEnemySpawn: true, Quarrel.HasQuarrelled: true } && night.EnemyCountsScore(whose)
            && night.Quarrel.getFightingEnemyCount() < AtOnce;
        if (Boxer(night, joinsIn ? Post : Room) is not { } boxer) return;
        nextStep = Time.Now + BetweenSteps;
        if (joinsIn) whose.patience.Quarrel(night);
        else whose.stroll.GiveWayTo(boxer, night);
    }

    /// <summary>A player on his feet, so near.</summary>
    private PlayerBip? Boxer(GameManager night, float units)
    {
        foreach (var boxer in night.players)
            if (boxer.Exists() && !boxer.isFallDown && ((boxer.getPlayerHeadPosition() - whose.animator!.Object.Position) with { Y = 0 }).Length() < units)
                return boxer;
        return null;
    }

    /// <summary>A player who has come to lie where he stands.</summary>
    private PlayerBip? Underfoot(GameManager night)
    {
        foreach (var player in night.players)
            if (player is { isFallDown: true, HasLanded: true } && player.Exists()
                && (IsAtHisFeet(player.GetRootPosition()) || IsAtHisFeet(player.getPlayerHeadPosition()))) return player;
        return null;
    }

    /// <summary>A patron who has come to lie there: he would get up through whoever stays.</summary>
    private EnemyBip? FallenBeside(GameManager night)
    {
        foreach (var other in night.currentSceneEnemies)
            if (other != whose && other is { isFallDown: true, headTransform: { } head } && other.Exists()
                && (IsAtHisFeet(other.GetRootPosition()) || IsAtHisFeet(head.Position))) return other;
        return null;
    }

    private bool IsAtHisFeet(Vector3 part)
    {
        const float Foot = 1.5f; // units
        return ((part - whose.animator!.Object.Position) with { Y = 0 }).Length() < Foot;
    }

    private void GoOn()
    {
        LeaveOff();
        whose.IdleAs(whose.seating.OrNull()?.Settle() ?? whose.Hangingout);
    }

    /// <summary>Everybody asks several times a second, in the middle of a fight: it leaves nothing to collect.</summary>
    private EnemyBip? NearestFighter(GameManager night)
    {
        EnemyBip? nearest = null;
        foreach (var other in night.currentAliveEnemies)
            if (IsFighting(other) && (nearest is null || DistanceTo(other) < DistanceTo(nearest))) nearest = other;
        return nearest;
    }

    private bool IsFighting(EnemyBip other) => other.Exists() && other != whose && other is { isDead: false, State: EnemyState.Combat, targetPlayer: not null };

    private float DistanceTo(EnemyBip other) => Vector3.Distance(other.animator!.Object.Position, whose.animator!.Object.Position);

    /// <returns>He faces that way, more or less.</returns>
    private bool TurnTo(Vector3 way)
    {
        var walker = whose.animator!.Object;
        float off = MathF.IEEERemainder(Yaw.Of(way) - Yaw.Of(walker.Forward), MathF.Tau), most = Turning * Time.Delta;
        if (MathF.Abs(off) < 0.3f) return true;
        walker.Rotation = Quaternion.Normalize(Yaw.Turn(Math.Clamp(off, -most, most)) * walker.Rotation);
        return false;
    }
}
