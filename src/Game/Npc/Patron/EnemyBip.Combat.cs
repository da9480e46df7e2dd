namespace LastOrders;

public partial class EnemyBip
{
    /// <summary>The distances in which he steps back, strikes with a short blow, and strikes with a long one.</summary>
    public Vector2 nearHitDistance = new(0.6f, 1.9f), middleHitDistance = new(1.9f, 4), farHitDistance = new(4, 6);

    /// <summary>One blow decides: those whom a player doesn't see hold theirs back, mostly. After so many seconds they have had enough.</summary>
    private const float FromBehind = 0.15f, HalfView = 65, WaitsBehind = 16;

    /// <summary>His number among the fighters; -1 when he isn't one.</summary>
    public int zoneID = -1;

    /// <summary>How often he takes a step of his own accord: 1 is usual.</summary>
    public float restless = 1;

    private float distanceToTargetPlayer, dontMove, hemmedInUntil, stepsUp = -Forgotten, calledOut = -Forgotten, struckAt = -Forgotten;
    private (float Since, Vector3 From) circling;
    private bool stopCombat;

    private float Near => nearHitDistance.Y;
    private float Middle => middleHitDistance.Y;
    private float Far => farHitDistance.Y;

    public bool isInCombat() => State == EnemyState.Combat;
    public bool checkIsInFightingArea() => true;

    public void startCombat(bool startWalk)
    {
        if (agent.Exists()) (agent.Radius, agent.Priority) = (agentCombatRadius, id + 1);
        if (isNetworked) return;
        if (femaleRunningAway)
        {
            RunToExit();
            return;
        }
        if (reactionSystem.IsReacting) return;
        TargetClosestPlayer();
        if (targetArea == ColliderArea.none) targetArea = ColliderArea.farArea;
        SetState(EnemyState.Combat, false);
        targetPlayer.OrNull()?.turns.Begin();
        lastAttack = Time.Now;
        TreateningIsPlayed = ThreateningIsPlaying = false;
        if (controller?.currentState is { } standing && controller.currentStateID == (int)BipedalActions.stand_normal) standing.doIPBelence = true;
        SetMarionetteActivated(true, false);
        Manager.AddEnemyToAgressiveEnemyList(this);
        startDefenseStand(true);
        if (animator is { Speed: > 0 }) ShowFace(emotionSystem?.expression.angryEmotionID);
        if (isWalkToAim) base.walkToAimEnd();
        femaleCombatTimer = null;
        callStartCombatWalk("walk_aggressive1", 0, false, false);
    }

    /// <summary>Steps, circles to his place in the ring, taunts once, and strikes when it is his turn.</summary>
    private void DecideCombat(PlayerBip target)
    {
        isAIWorking = true;
        LookAt(target);
        float d = distanceToTargetPlayer;
        if (d >= 1.2f * Far)
        {
            if (d < 1.6f * Far) startDefenseWalk(DefenseWalkDirection.walk_forward, false, false);
            else if (currWalkDirection != DefenseWalkDirection.walk_forward) startDefenseWalk(DefenseWalkDirection.run_forward, false, false);
            WalkRoundWhatBlocks(target);
        }
        else
        {
            ShowFace(life > 30 ? emotionSystem?.expression.angryEmotionID : emotionSystem?.expression.inPainEmotionID);
            bool stepsIn = currWalkDirection is DefenseWalkDirection.defense_forward or DefenseWalkDirection.walk_forward;
            if (d < Near) startDefenseWalk(DefenseWalkDirection.defense_jump_backward, false, false);
            else if (d < Middle - 0.5f && stepsIn) startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
            else if (d < OthersKeepOff && IsSomebodyElseMeant(target)) startDefenseWalk(DefenseWalkDirection.defense_backward, false, false);
            else if (currWalkDirection == DefenseWalkDirection.defense_backward) startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
            else if (currWalkDirection != DefenseWalkDirection.walk_forward) FindAnOpening(target);
        }
        setDirectionWithTargetPosition(target.GetRootPosition());
    }

    /// <summary>One stands close, whom the player has taken on or who is nearest; the others leave him room, in a half circle.</summary>
    private bool IsSomebodyElseMeant(PlayerBip target)
    {
        float mine = Remoteness(target);
        foreach (var other in Manager.agressiveEnemies)
            if (other != this && other.Exists() && other is { isFallDown: false, State: EnemyState.Combat }
                && other.targetPlayer == target && other.Remoteness(target) < mine) return true;
        return false;
    }

    /// <summary>Units; who has just been struck counts as nearer.</summary>
    private float Remoteness(PlayerBip target)
    {
        const float TakenOn = 2.5f, Bonus = 3; // seconds, units
        return DistanceTo(target) - (isHurting || Time.Now < struckAt + TakenOn ? Bonus : 0);
    }

    private void FindAnOpening(PlayerBip target)
    {
        if (!TreateningIsPlayed && Threatening.Length > 0)
        {
            startThreatening();
            return;
        }
        if (IsOnAnotherFloor(target))
        {
            WalkRoundWhatBlocks(target);
            return;
        }
        if (Time.Now > hemmedInUntil && !IsInHisSlice(target, out var mine, out var wished))
        {
            SayAngryWords();
            startDefenseWalk(Vector3.Cross(mine, wished).Y < 0 ? DefenseWalkDirection.defense_right : DefenseWalkDirection.defense_left, false, false);
            SeeWhetherHeGetsOn();
        }
        else if ((isStanding || isMoveing) && target.turns.IsNext(this)) TakeHisTurn(target);
        else
        {
            SayAngryWords();
            ShuffleAbout(target);
        }
    }

    /// <summary>The ways from the player to him, and to his place in the ring, are about the same.</summary>
    private bool IsInHisSlice(PlayerBip target, out Vector3 mine, out Vector3 wished)
    {
        var place = Manager.GetEnemyStartCombatPosition(this, out float slice, true, false);
        var head = target.getPlayerHeadPosition();
        (mine, wished) = (Flat(animator!.Object.Position - head), Flat(place - head));
        return Degrees(mine, wished) <= slice / 2.4f;
    }

    /// <summary>One sees who means it: he steps up to the other one first. Whoever isn't seen is heard.</summary>
    private void TakeHisTurn(PlayerBip target)
    {
        const float Warned = 0.6f, Step = 0.4f; // seconds
        if (!target.turns.IsOpen)
        {
            if (currWalkDirection == DefenseWalkDirection.defense_forward_half && Time.Now > stepsUp + Step) startDefenseWalk(DefenseWalkDirection.defense_stop, false, false);
            if (Time.Now < stepsUp + Forgotten) return;
            stepsUp = Time.Now;
            startDefenseWalk(distanceToTargetPlayer > OthersKeepOff ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half, false, false);
        }
        else if (Chance.Range(0, 1000) >= Eagerness(target)) ShuffleAbout(target);
        else if (IsSeenBy(target) || HasCalled && Time.Now > calledOut + Warned) StartAttack();
        else if (!HasCalled)
        {
            calledOut = Time.Now;
            Say(emotionSystem.OrNull()?.expression.strikes, strikeLines);
        }
    }

    /// <summary>Seconds after which what he has shown or said counts no more.</summary>
    private const float Forgotten = 3;

    /// <summary>The line that belongs to his next blow has been said.</summary>
    private bool HasCalled => Time.Now < calledOut + Forgotten;

    /// <summary>In his fight, on his feet, and master of his limbs.</summary>
    public bool IsReadyToStrike => this is { State: EnemyState.Combat, isFallDown: false, isHurting: false, isDead: false, isDragging: false, isWalkToAim: false, ThreateningIsPlaying: false }
        && !reactionSystem.IsReacting && distanceToTargetPlayer < 1.2f * Far;

    /// <summary>Out of 1000, in this frame.</summary>
    private float Eagerness(PlayerBip target) =>
        IsSeenBy(target) || Time.Now > lastAttack + WaitsBehind ? difficulty : difficulty * FromBehind;

    public bool IsSeenBy(PlayerBip target) =>
        Degrees(Flat(animator!.Object.Position - target.getPlayerHeadPosition()), Flat(target.animator!.Object.Forward)) < HalfView;

    /// <summary>Furniture bars the way to his place in the ring: then he fights from where he is.</summary>
    private void SeeWhetherHeGetsOn()
    {
        var (since, from) = circling;
        if (Time.Now < since + 1) return;
        var here = animator!.Object.Position;
        if (Time.Now < since + 1.2f && Vector3.Distance(here, from) < 1) hemmedInUntil = Time.Now + Chance.Range(3f, 6f);
        circling = (Time.Now, here);
    }

    /// <summary>Nobody stands still for long.</summary>
    private void ShuffleAbout(PlayerBip target)
    {
        dontMove += Ticks * Time.Delta * restless;
        if (dontMove <= 30 || !Chance.Of(0.05f)) return;
        dontMove = 0;
        if (distanceToTargetPlayer >= (IsSomebodyElseMeant(target) ? Far : Middle))
        {
            startDefenseWalk(DefenseWalkDirection.defense_forward, false, false);
            WalkRoundWhatBlocks(target);
            return;
        }
        startDefenseWalk(Chance.Range(0, 100) switch
        {
            >= 61 => DefenseWalkDirection.defense_stop,
            >= 31 => DefenseWalkDirection.defense_left,
            _ => DefenseWalkDirection.defense_right,
        }, false, false);
    }

    /// <summary>From a stage one only strikes over the player's head.</summary>
    private bool IsOnAnotherFloor(PlayerBip target)
    {
        const float Step = 0.6f;
        return NavMesh.Nearest(Flat(animator!.Object.Position), 1, out var mine) && NavMesh.Nearest(Flat(target.GetRootPosition()), 1, out var his)
            && MathF.Abs(mine.Y - his.Y) > Step;
    }

    /// <summary>With a table between them he goes round it instead of stepping against it.</summary>
    private void WalkRoundWhatBlocks(PlayerBip target)
    {
        if (agent is not { IsRunning: true } || isWalkToAim) return;
        if (NavMesh.Nearest(Flat(target.GetRootPosition()), 1, out var feet) && NavMesh.Ray(agent.Object.Position, feet, out _))
            callStartCombatWalk(AnyAggressiveWalk(), 0, false, true);
    }

    /// <summary>Up again, or out of a blow's reel, and still angry.</summary>
    private void ReturnToTheFight()
    {
        if (targetPlayer.Exists()) distanceToTargetPlayer = DistanceTo(targetPlayer);
        if (distanceToTargetPlayer < Middle - 0.5f) startDefenseStand(true);
        else startDefenseWalk(distanceToTargetPlayer < 1.2f * Far ? DefenseWalkDirection.defense_forward
            : distanceToTargetPlayer < 1.6f * Far ? DefenseWalkDirection.walk_forward : DefenseWalkDirection.run_forward, true, false);
    }

    /// <summary>He has been hit while he meant no harm.</summary>
    private void CheckToTurnAgressive()
    {
        if (!stopCombat)
        {
            startCombat(true);
            return;
        }
        stopCombat = false;
        startHangingout();
    }

    private void SayAngryWords()
    {
        if (Chance.Of(0.01f) && !actingThroughPhysics && animator is { Speed: > 0 } && !Manager.checkIsSomeoneSpeaking())
            Say(DialogType.Aggressive, AggressiveDialogIndex);
    }

    private static string AnyAggressiveWalk() => Chance.Of(0.5f) ? "walk_aggressive0" : "walk_aggressive1";

    private static float Degrees(Vector3 a, Vector3 b)
    {
        float length = a.Length() * b.Length();
        return length > 0 ? float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / length, -1, 1))) : 0;
    }

    // The steps of a fight: each is a clip that carries him, never the agent.

    private const float ArmsLength = 3, OthersKeepOff = 1.5f * ArmsLength;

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
        if (isControlling && !isControlled || reactionSystem.IsReacting || femaleRunningAway) return;
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        if (!isForce && (isWalkToAim || isNetworked || isHurting || direction == currWalkDirection)) return;
        isMoveing = true;
        isFallDown = false;
        currWalkDirection = direction;
        if (targetPlayer.Exists()) setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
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
            Manager.updateEnemyZoneID();
            if (zoneID >= 0 && !isHurting && !isFallDown && !ThreateningIsPlaying && (isForce || !isWalkToAim))
                StartWalkToAim(!targetPlayer.Exists() ? PlaceInTheRing() : isRoundabout ? OnHisSide(targetPlayer) : shouldTargetPlayer ? Before(targetPlayer) : PlaceInTheRing(), animation);
            var from = Flat(GetRootPosition());
            for (float until = Time.Now + 1; Time.Now < until;)
            {
                yield return Wait.Frame;
                if (!isWalkToAim || targetPlayer is not { } target || !target.Exists() || DistanceTo(target) is var away && away > Far) continue;
                if (!IsInHisSlice(target, out _, out _) && !(away < OthersKeepOff && IsSomebodyElseMeant(target))) continue;
                walkToAimEnd(); // near enough to strike, or nearer than somebody who has to wait
                yield break;
            }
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

    private void UpdateBackstep()
    {
        backwardTimer += Ticks * Time.Delta;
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
        if (!isAIWorking || !isMoveing || isWalkToAim || isHittingSomething) return;
        isHittingSomething = true;
        hitSomethingTimer = 0;
        var other = currWalkDirection switch
        {
            DefenseWalkDirection.defense_left => DefenseWalkDirection.defense_right,
            DefenseWalkDirection.defense_right => DefenseWalkDirection.defense_left,
            DefenseWalkDirection.defense_jump_backward => DefenseWalkDirection.defense_forward,
            _ => currWalkDirection,
        };
        startDefenseWalk(other, false, false);
    }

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
