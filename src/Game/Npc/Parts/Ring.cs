using static LastOrders.MathLib;

namespace LastOrders;

/// <summary>Where a fighter stands: one is close to the player, who has taken him on or has him nearest; the others leave them room, in a half circle.</summary>
public sealed class Ring(EnemyBip whose, Barriers barriers)
{
    public const float ArmsLength = 3, OthersKeepOff = 1.5f * ArmsLength; // units

    private float struckAt = -EnemyBip.Forgotten;

    /// <summary>He comes straight at the player instead of to a place in the ring.</summary>
    public bool ComesStraight { get; set; }

    private static GameManager Night => GameManager.instance!;
    private Vector3 Walker => whose.animator!.Object.Position;

    public void BeStruck() => struckAt = Time.Now;

    /// <summary>Nobody has struck him for a while, and his own blow is not on its way.</summary>
    public bool IsLeftAlone => whose.BlowComing <= 0 && Time.Now > struckAt + EnemyBip.Forgotten;

    public bool IsSomebodyElseMeant(PlayerBip target)
    {
        float mine = Remoteness(target);
        foreach (var other in Night.Quarrel.agressiveEnemies)
            if (other != whose && other.Exists() && other is { isFallDown: false, State: EnemyState.Combat }
                && other.targetPlayer == target && other.ring.Remoteness(target) < mine) return true;
        return false;
    }

    /// <summary>Units; who has just been struck counts as nearer.</summary>
    private float Remoteness(PlayerBip target)
    {
        const float TakenOn = 2.5f, Bonus = 3; // seconds, units
        return whose.DistanceTo(target) - (whose.isHurting || Time.Now < struckAt + TakenOn ? Bonus : 0);
    }

    /// <summary>The first quarrel of the night, face to face: there is no ring yet in which he would need a place.</summary>
    public bool BeginsTheNight(PlayerBip target) => Night.defeatedEnemies == 0 && whose.IsSeenBy(target) && Night.Quarrel.getFightingEnemyCount() < 2;

    /// <summary>One fights face to face: whom the player has before him stays there, and whose blow is next comes there. The others have the ring.</summary>
    public bool IsInHisPlace(PlayerBip target, out Vector3 mine, out Vector3 wished)
    {
        const float BeforeHisEyes = 35; // degrees to either side
        if (!target.turns.IsNext(whose) && (!whose.IsSeenBy(target) || IsSomebodyElseMeant(target))) return IsInHisSlice(target, out mine, out wished);
        (mine, wished) = (Flat(Walker - target.getPlayerHeadPosition()), Flat(target.animator!.Object.Forward));
        return MathLib.Angle(mine, wished) < BeforeHisEyes;
    }

    /// <summary>The ways from the player to him, and to his place in the ring, are about the same.</summary>
    private bool IsInHisSlice(PlayerBip target, out Vector3 mine, out Vector3 wished)
    {
        var place = Night.FightArea.GetEnemyStartCombatPosition(whose, out float slice, true, false);
        var head = target.getPlayerHeadPosition();
        (mine, wished) = (Flat(Walker - head), Flat(place - head));
        return MathLib.Angle(mine, wished) <= slice / 2.4f;
    }

    /// <summary>Near enough to strike, or nearer than somebody who has to wait.</summary>
    public bool IsNearEnough(PlayerBip target)
    {
        float away = whose.DistanceTo(target);
        return away <= whose.Far && !barriers.CutHimOff(target)
            && (IsInHisSlice(target, out _, out _) || away < OthersKeepOff && IsSomebodyElseMeant(target));
    }

    /// <summary>Where he should stand. A player who has left the floor on which one fights, or stands behind a table, is followed.</summary>
    public Vector3 FindPlace(PlayerBip? target)
    {
        var place = Night.FightArea.GetEnemyStartCombatPosition(whose, out _, true, ComesStraight);
        if (!target.Exists()) return place;
        var feet = Flat(target.GetRootPosition());
        bool reachesHim = Flat(place - feet).Length() < 1.2f * whose.Far && NavMesh.Nearest(feet, 1, out var floor) && !NavMesh.Ray(place, floor, out _);
        return reachesHim ? place : Before(target);
    }

    /// <summary>His place in the ring is behind some furniture: there is room before it, too.</summary>
    public Vector3 OnHisSide(PlayerBip target)
    {
        Vector3 feet = Flat(target.GetRootPosition()), here = Flat(whose.GetRootPosition()), way = MathLib.Direction(here - feet);
        foreach (float aside in (ReadOnlySpan<float>)[0, 0.5f, -0.5f, 1, -1, 1.5f, -1.5f])
            if (NavMesh.Nearest(feet + Vector3.Transform(way, Yaw.Turn(aside)) * OthersKeepOff, 1, out var place)
                && !NavMesh.Ray(here, place, out _) && !NavMesh.Ray(place, feet, out _)) return place;
        return Before(target);
    }

    /// <summary>As near as one comes to blows.</summary>
    public Vector3 Before(PlayerBip target)
    {
        Vector3 feet = Flat(target.GetRootPosition()), back = Flat(whose.GetRootPosition()) - feet;
        if (back.Length() < ArmsLength) return feet;
        return NavMesh.Nearest(feet + Vector3.Normalize(back) * ArmsLength, 1, out var place) && !NavMesh.Ray(place, feet, out _) ? place : feet;
    }
}
