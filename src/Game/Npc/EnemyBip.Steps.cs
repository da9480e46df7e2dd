/*
 * Turns a step direction into a clip, and runs the walk that brings a patron to his place in a
 * fight. Steps go through startDefenseWalk, which may refuse, then records currWalkDirection,
 * faces the target and plays what StepClip names. callStartCombatWalk replaces a running
 * CombatWalk, which picks a goal, watches a second for progress and repeats while isWalkToAim
 * holds. UpdateBackstep and UpdateBump are clocks that end a jump back and the pause after a bump.
 */
namespace LastOrders;

/// <summary>The steps of a fight: each is a clip that carries him, never the agent.</summary>
public partial class EnemyBip
{
    private const float ArmsLength = 3;

    /// <summary>Somebody else steers him: he takes only steps that are marked so.</summary>
    public bool isControlling;

    /// <summary>He ran into scenery while stepping.</summary>
    private bool isHittingSomething;
    private float hitSomethingTimer, backwardTimer;
    private Routine? combatWalkRoutine;

    /// <summary>Straight at the player instead of to a place in the ring.</summary>
    private bool _combatStraightForward;

    public void SetCombatStraightForward(bool value) => _combatStraightForward = value;

    public override void startDefenseWalk(DefenseWalkDirection direction, bool isForce, bool isControlled)
    {
        // These hold even against isForce: a reaction or her flight blocks any step, isControlling
        // only those not marked isControlled.
        if (isControlling && !isControlled || reactionSystem.IsReacting || femaleRunningAway) return;
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        // The direction he already has is refused unless forced, so repeated calls don't restart
        // its clip.
        if (!isForce && (isWalkToAim || isNetworked || isHurting || direction == currWalkDirection)) return;
        isMoveing = true;
        isFallDown = false;
        currWalkDirection = direction;
        if (targetPlayer.Exists()) setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
        // Zeroed so that UpdateBackstep grants this jump its whole time, whatever an earlier one
        // left on the clock.
        if (direction == DefenseWalkDirection.defense_jump_backward) backwardTimer = 0;
        if (StepClip(direction) is { } clip) switchAnimationFixedFade(clip, (int)BipedalActions.forward_walk, true, 0, 0);
        if (controller?.currentStateID != (int)BipedalActions.forward_walk) controller?.gotoState(BipedalActions.forward_walk, true);
    }

    public override void startDefenseStand(bool isCross)
    {
        if (!reactionSystem.IsReacting) base.startDefenseStand(isCross);
    }

    /// <summary>Plans his place anew about once a second while he walks there.</summary>
    public void callStartCombatWalk(string animation, float delay, bool isForce, bool shouldTargetPlayer)
    {
        // The old walk is stopped even when no new one can run, so two never steer him at once.
        StopCombatWalk();
        if (IsRunning) combatWalkRoutine = Run(CombatWalk(animation, delay, isForce, shouldTargetPlayer));
    }

    public void StopCombatWalk() => combatWalkRoutine?.Stop();

    public void StartReturnToFightingArea()
    {
        if (isWalkToAim) base.walkToAimEnd();
        isWalkToAim = true;
        // Forced, because isWalkToAim was set just above and an unforced first round would take
        // that for a walk to leave alone.
        callStartCombatWalk(AnyAggressiveWalk(), 1, true, false);
    }

    private IEnumerator<Wait> CombatWalk(string animation, float delay, bool isForce, bool shouldTargetPlayer)
    {
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        if (delay > 0) yield return Wait.Seconds(delay);
        do
        {
            Manager.updateEnemyZoneID();
            // Unforced, the first round respects a walk already under way. Later rounds are
            // forced, since isWalkToAim is then the very condition for going round again, and they
            // head for the ring, no longer straight for the player.
            if (zoneID >= 0 && !isHurting && !isFallDown && !ThreateningIsPlaying && (isForce || !isWalkToAim))
                StartWalkToAim(shouldTargetPlayer && targetPlayer.Exists() ? Before(targetPlayer) : PlaceInTheRing(), animation);
            var from = Flat(GetRootPosition());
            yield return Wait.Seconds(1);
            // Less than half a unit in a second counts as stuck: from 2.0 to 2.3 along one axis is
            // 0.3, so the walk ends and hemmedInUntil is set three to six seconds ahead.
            if (isWalkToAim && Vector3.Distance(from, Flat(GetRootPosition())) < 0.5f)
            {
                hemmedInUntil = Time.Now + Chance.Range(3f, 6f);
                walkToAimEnd(); // no way on
            }
            (isForce, shouldTargetPlayer) = (true, false);
        }
        while (isWalkToAim);
    }

    /// <summary>Where he should stand. A player who has left the floor on which one fights, or stands behind a table, is followed.</summary>
    private Vector3 PlaceInTheRing()
    {
        var place = Manager.GetEnemyStartCombatPosition(this, out _, true, _combatStraightForward);
        if (!targetPlayer.Exists()) return place;
        var feet = Flat(targetPlayer.GetRootPosition());
        // The ring place is kept only if it is nearer than 1.2 times Far to the player's feet, the
        // mesh has floor within 1 of them, and the ray between reports no hit. If one fails, he
        // walks up to the player.
        bool reachesHim = Flat(place - feet).Length() < 1.2f * Far && NavMesh.Nearest(feet, 1, out var floor) && !NavMesh.Ray(place, floor, out _);
        return reachesHim ? place : Before(targetPlayer);
    }

    /// <summary>As near as one comes to blows.</summary>
    private Vector3 Before(PlayerBip target)
    {
        Vector3 feet = Flat(target.GetRootPosition()), back = Flat(GetRootPosition()) - feet;
        // With the player at 0 and him at 10 on one axis, the goal is 3; from 2 it is the player's
        // feet. Returning early also keeps a zero vector out of Normalize.
        if (back.Length() < ArmsLength) return feet;
        return NavMesh.Nearest(feet + Vector3.Normalize(back) * ArmsLength, 1, out var place) && !NavMesh.Ray(place, feet, out _) ? place : feet;
    }

    private void UpdateBackstep()
    {
        backwardTimer += Ticks * Time.Delta;
        // Ticks scales both sides, so this passes after about two seconds. The step below is
        // unforced and can be refused; the clock then starts over.
        if (backwardTimer <= 2 * Ticks) return;
        backwardTimer = 0;
        startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
    }

    private void UpdateBump()
    {
        if (!isHittingSomething) return;
        hitSomethingTimer += Ticks * Time.Delta;
        if (hitSomethingTimer <= 20) return;
        isHittingSomething = false;
        hitSomethingTimer = 0;
    }

    /// <summary>Something solid beside him: the other way round.</summary>
    private void Bump()
    {
        // The flag blocks further bumps until UpdateBump lowers it, so he isn't thrown to and fro
        // between two obstacles.
        if (!isAIWorking || !isMoveing || isWalkToAim || isHittingSomething) return;
        isHittingSomething = true;
        hitSomethingTimer = 0;
        // Directions without an opposite here stay as they are, and the unforced call below then
        // refuses them as unchanged.
        var other = currWalkDirection switch
        {
            DefenseWalkDirection.defense_left => DefenseWalkDirection.defense_right,
            DefenseWalkDirection.defense_right => DefenseWalkDirection.defense_left,
            DefenseWalkDirection.defense_jump_backward => DefenseWalkDirection.defense_forward,
            _ => currWalkDirection,
        };
        startDefenseWalk(other, false, false);
    }

    /// <summary>
    /// For a direction not listed the result is null: the caller has recorded it but switches no
    /// clip.
    /// </summary>
    private string? StepClip(DefenseWalkDirection direction) => direction switch
    {
        DefenseWalkDirection.defense_stop => string.IsNullOrEmpty(defenseIdle) ? "IdleDefense" : defenseIdle,
        DefenseWalkDirection.defense_forward => "ShuffleF",
        DefenseWalkDirection.defense_backward => "ShuffleB",
        DefenseWalkDirection.defense_left => "ShuffleL",
        DefenseWalkDirection.defense_right => "ShuffleR",
        DefenseWalkDirection.walk_forward => "WalkF",
        DefenseWalkDirection.walk_back => "WalkB",
        DefenseWalkDirection.defense_forward_half => "loc_halfStep",
        DefenseWalkDirection.defense_jump_backward => "loc_fullStep_back",
        DefenseWalkDirection.defense_frontLeft => "shuffle_frontLeft",
        DefenseWalkDirection.defense_frontRight => "shuffle_frontRight",
        DefenseWalkDirection.defense_backLeft => "shuffle_backLeft",
        DefenseWalkDirection.defense_backRight => "shuffle_backRight",
        DefenseWalkDirection.run_forward => "RunF",
        _ => null,
    };
}
