namespace LastOrders;

// Where he stands in a fight, and how he gets there: one is close to the player, the others wait in a half circle.
public partial class EnemyBip
{
    internal const float ArmsLength = 3, OthersKeepOff = 1.5f * ArmsLength; // units

    private Routine? combatWalkRoutine;
    private float struckAt = -Forgotten;

    /// <summary>One stands close, whom the player has taken on or who is nearest; the others leave him room, in a half circle.</summary>
    internal bool IsSomebodyElseMeant(PlayerBip target)
    {
        float mine = Remoteness(target);
        foreach (var other in Manager.Quarrel.agressiveEnemies)
            if (other != this && other.Exists() && other is { isFallDown: false, State: EnemyState.Combat }
                && other.targetPlayer == target && other.Remoteness(target) < mine) return true;
        return false;
    }

    /// <summary>Nobody has struck him for a while, and his own blow is not on its way.</summary>
    internal bool IsLeftAlone => BlowComing <= 0 && Time.Now > struckAt + Forgotten;

    /// <summary>Units; who has just been struck counts as nearer.</summary>
    private float Remoteness(PlayerBip target)
    {
        const float TakenOn = 2.5f, Bonus = 3; // seconds, units
        return DistanceTo(target) - (isHurting || Time.Now < struckAt + TakenOn ? Bonus : 0);
    }

    /// <summary>The first quarrel of the night, face to face: there is no ring yet in which he would need a place.</summary>
    internal bool BeginsTheNight(PlayerBip target) => Manager.defeatedEnemies == 0 && IsSeenBy(target) && Manager.Quarrel.getFightingEnemyCount() < 2;

    /// <summary>One fights face to face: whom the player has before him stays there, and whose blow is next comes there. The others have the ring.</summary>
    internal bool IsInHisPlace(PlayerBip target, out Vector3 mine, out Vector3 wished)
    {
        const float BeforeHisEyes = 35; // degrees to either side
        if (!target.turns.IsNext(this) && (!IsSeenBy(target) || IsSomebodyElseMeant(target))) return IsInHisSlice(target, out mine, out wished);
        (mine, wished) = (Flat(animator!.Object.Position - target.getPlayerHeadPosition()), Flat(target.animator!.Object.Forward));
        return MathLib.Angle(mine, wished) < BeforeHisEyes;
    }

    /// <summary>The ways from the player to him, and to his place in the ring, are about the same.</summary>
    private bool IsInHisSlice(PlayerBip target, out Vector3 mine, out Vector3 wished)
    {
        var place = Manager.FightArea.GetEnemyStartCombatPosition(this, out float slice, true, false);
        var head = target.getPlayerHeadPosition();
        (mine, wished) = (Flat(animator!.Object.Position - head), Flat(place - head));
        return MathLib.Angle(mine, wished) <= slice / 2.4f;
    }

    /// <summary>Straight at the player instead of to a place in the ring.</summary>
    private bool _combatStraightForward;
    public void SetCombatStraightForward(bool value) => _combatStraightForward = value;

    /// <summary>Plans his place anew about once a second while he walks there.</summary>
    private void callStartCombatWalk(string animation, float delay, bool isForce, bool shouldTargetPlayer)
    {
        StopCombatWalk();
        if (IsRunning) combatWalkRoutine = Run(CombatWalk(animation, delay, isForce, shouldTargetPlayer));
    }

    public void StopCombatWalk() => combatWalkRoutine?.Stop();

    private IEnumerator<Wait> CombatWalk(string animation, float delay, bool isForce, bool shouldTargetPlayer)
    {
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        if (delay > 0) yield return Wait.Seconds(delay);
        const float TooLong = 3, Gained = 3; // seconds of a detour, and units by which he must have come nearer
        (float Since, float Distance) start = (Time.Now, float.MaxValue);
        bool isRoundabout = false;
        do
        {
            if (targetPlayer.Exists() && (start.Distance == float.MaxValue || Time.Now > start.Since + TooLong))
            {
                float left = DistanceTo(targetPlayer);
                isRoundabout = left > start.Distance - Gained;
                start = (Time.Now, left);
            }
            Manager.FightArea.updateEnemyZoneID();
            if (zoneID >= 0 && IsInControl && !ThreateningIsPlaying && (isForce || !isWalkToAim))
                StartWalkToAim(!targetPlayer.Exists() ? PlaceInTheRing() : isRoundabout ? OnHisSide(targetPlayer) : shouldTargetPlayer
                    ? Before(targetPlayer) : PlaceInTheRing(), animation);
            var from = Flat(GetRootPosition());
            for (float until = Time.Now + 1; Time.Now < until;)
            {
                yield return Wait.Frame;
                if (!IsNearEnough()) continue;
                walkToAimEnd();
                yield break;
            }
            if (isWalkToAim && Vector3.Distance(from, Flat(GetRootPosition())) < 0.5f)
            {
                barriers.GiveUpHisPlace();
                walkToAimEnd(); // no way on
                if (targetPlayer.Exists()) stranded.GetNowhere(targetPlayer);
            }
            (isForce, shouldTargetPlayer) = (true, false);
        }
        while (isWalkToAim);
    }

    /// <summary>On his way, and near enough to strike, or nearer than somebody who has to wait.</summary>
    private bool IsNearEnough()
    {
        if (!isWalkToAim || targetPlayer is not { } target || !target.Exists()) return false;
        float away = DistanceTo(target);
        return away <= Far && !barriers.CutHimOff(target)
            && (IsInHisSlice(target, out _, out _) || away < OthersKeepOff && IsSomebodyElseMeant(target));
    }

    /// <summary>Where he should stand. A player who has left the floor on which one fights, or stands behind a table, is followed.</summary>
    private Vector3 PlaceInTheRing()
    {
        var place = Manager.FightArea.GetEnemyStartCombatPosition(this, out _, true, _combatStraightForward);
        if (!targetPlayer.Exists()) return place;
        var feet = Flat(targetPlayer.GetRootPosition());
        bool reachesHim = Flat(place - feet).Length() < 1.2f * Far && NavMesh.Nearest(feet, 1, out var floor) && !NavMesh.Ray(place, floor, out _);
        return reachesHim ? place : Before(targetPlayer);
    }

    /// <summary>His place in the ring is behind some furniture: there is room before it, too.</summary>
    private Vector3 OnHisSide(PlayerBip target)
    {
        Vector3 feet = Flat(target.GetRootPosition()), here = Flat(GetRootPosition()), way = MathLib.Direction(here - feet);
        foreach (float aside in (ReadOnlySpan<float>)[0, 0.5f, -0.5f, 1, -1, 1.5f, -1.5f])
            if (NavMesh.Nearest(feet + Vector3.Transform(way, Yaw.Turn(aside)) * OthersKeepOff, 1, out var place)
                && !NavMesh.Ray(here, place, out _) && !NavMesh.Ray(place, feet, out _)) return place;
        return Before(target);
    }

    /// <summary>As near as one comes to blows.</summary>
    private Vector3 Before(PlayerBip target)
    {
        Vector3 feet = Flat(target.GetRootPosition()), back = Flat(GetRootPosition()) - feet;
        if (back.Length() < ArmsLength) return feet;
        return NavMesh.Nearest(feet + Vector3.Normalize(back) * ArmsLength, 1, out var place) && !NavMesh.Ray(place, feet, out _) ? place : feet;
    }

    /// <summary>With a table between them he goes round it instead of stepping against it.</summary>
    internal void WalkRoundWhatBlocks(PlayerBip target)
    {
        if (agent is { IsRunning: true } && !isWalkToAim && barriers.AreBetween(agent, target))
            callStartCombatWalk(AnyAggressiveWalk(), 0, false, true);
    }
}
