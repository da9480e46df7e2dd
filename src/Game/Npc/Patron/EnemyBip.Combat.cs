namespace LastOrders;

/// <summary>How he fights: when he comes near, gives room, and takes his turn to strike.</summary>
public partial class EnemyBip
{
    /// <summary>The distances in which he steps back, strikes with a short blow, and strikes with a long one.</summary>
    public Vector2 nearHitDistance = new(0.6f, 1.9f), middleHitDistance = new(1.9f, 4), farHitDistance = new(4, 6);

    /// <summary>
    /// One blow floors a player, so fighters whom he doesn't see mostly hold theirs back: the share of blows that they strike all the
    /// same, the degrees to either side that he sees, and the seconds after which they don't wait any longer.
    /// </summary>
    private const float FromBehind = 0.15f, HalfView = 50, WaitsBehind = 16;

    /// <summary>His number among the fighters; -1 when he isn't one.</summary>
    public int zoneID = -1;

    /// <summary>How often he takes a step of his own accord: 1 is usual.</summary>
    public float restless = 1;

    private const float FindsHimself = 2.5f; // seconds

    internal float distanceToTargetPlayer;
    private float dazedUntil, dontMove, stepsUp = -Forgotten, gaveRoom = -Forgotten;

    /// <summary>Beaten, he is on his way to his next place: until he has reached it, a blow only holds him up.</summary>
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
        if (role == EnemyRole.Extra)
        {
            WakeUp();
            StartRunAway(); // whatever was done to him: he fights nobody
            return;
        }
        TargetClosestPlayer();
        if (targetArea == ColliderArea.none) targetArea = ColliderArea.farArea;
        SetState(EnemyState.Combat, false);
        targetPlayer.OrNull()?.turns.Begin();
        strikes.Since = Time.Now;
        (taunts.IsOwed, tumbling.IsOwed) = (true, tumbles);
        if (controller?.currentState is { } standing && controller.currentStateID == (int)BipedalActions.stand_normal) standing.doIPBelence = true;
        WakeUp();
        Manager.Quarrel.AddEnemyToAgressiveEnemyList(this);
        startDefenseStand(true);
        if (animator is { Speed: > 0 }) ShowFace(emotionSystem?.expression.angryEmotionID);
        if (isWalkToAim) base.walkToAimEnd();
        if (isFemale && femaleCombatTimer is not { IsDone: false }) femaleCombatTimer = Run(FleeAfterAWhile());
        callStartCombatWalk("walk_aggressive1", 0, false, false);
    }

    public string[] Threatening = [];
    public bool ThreateningIsPlaying => taunts.IsOn;

    /// <summary>Whether he still owes it or not.</summary>
    public void startThreatening()
    {
        if (!isNetworked && !ThreateningIsPlaying && Threatening.Length > 0 && targetPlayer.Exists()) doings.Begin(taunts, targetPlayer);
    }

    /// <summary>Steps, circles to his place in the ring, taunts once, and strikes when it is his turn.</summary>
    internal void DecideCombat(PlayerBip target)
    {
        LookAt(target);
        float d = distanceToTargetPlayer;
        if (d >= 1.2f * Far)
        {
            if (d < 1.6f * Far) Go(DefenseWalkDirection.walk_forward);
            else if (currWalkDirection != DefenseWalkDirection.walk_forward) Go(DefenseWalkDirection.run_forward);
            WalkRoundWhatBlocks(target);
        }
        else
        {
            ShowFace(life > 30 ? emotionSystem?.expression.angryEmotionID : emotionSystem?.expression.inPainEmotionID);
            bool stepsIn = currWalkDirection is DefenseWalkDirection.defense_forward or DefenseWalkDirection.walk_forward;
            if (leapsBack.IsNeeded) Go(DefenseWalkDirection.defense_jump_backward);
            else if (d < Middle - (OnlyWaits ? 0.1f : 0.5f) && stepsIn) Go(DefenseWalkDirection.defense_stop);
            else if (d < NoseToNose && currWalkDirection == DefenseWalkDirection.run_forward) Go(DefenseWalkDirection.defense_stop);
            else if (d < OthersKeepOff && IsSomebodyElseMeant(target)) Go(DefenseWalkDirection.defense_backward);
            else if (d < NoseToNose && OnlyWaits || d < InHisFace && HasStruck) GiveRoom();
            else if (currWalkDirection == DefenseWalkDirection.defense_backward)
            {
                if (Time.Now > gaveRoom + (d < ArmsLength - 0.2f ? LongStepBack : StepBack)) Go(DefenseWalkDirection.defense_stop);
            }
            else if (currWalkDirection != DefenseWalkDirection.walk_forward) FindAnOpening(target);
        }
        setDirectionWithTargetPosition(target.GetRootPosition());
    }

    private const float NoseToNose = 3.3f, InHisFace = 2.5f, StepBack = 0.08f, LongStepBack = 0.4f; // units, and seconds

    /// <summary>His blow is over, and so is the moment in which he could be paid back: now he keeps at arm's length.</summary>
    private bool HasStruck => Time.Now > MathF.Max(MathF.Max(strikes.Since + 3, stepsUp + 2), gaveRoom + 1);

    /// <summary>He hasn't struck for a while, and isn't about to. In a corner he can't get away, and has to be free to fight.</summary>
    private bool OnlyWaits => Time.Now > MathF.Max(MathF.Max(strikes.Since + 5, stepsUp + Forgotten), gaveRoom + 1.5f);

    private void GiveRoom()
    {
        gaveRoom = Time.Now;
        Go(DefenseWalkDirection.defense_backward);
    }

    private void FindAnOpening(PlayerBip target)
    {
        if (IsDazed) return;
        if (taunts.IsOwed && Threatening.Length > 0)
        {
            startThreatening();
            return;
        }
        if (barriers.IsOnAnotherFloor(target) || barriers.CutHimOff(target))
        {
            WalkRoundWhatBlocks(target);
            return;
        }
        if (!barriers.HemHimIn && !BeginsTheNight(target) && !IsInHisPlace(target, out var mine, out var wished))
        {
            SayAngryWords();
            Go(Vector3.Cross(mine, wished).Y < 0 ? DefenseWalkDirection.defense_right : DefenseWalkDirection.defense_left);
            barriers.SeeWhetherHeGetsOn();
        }
        else if ((isStanding || isMoveing) && target.turns.IsNext(this)) TakeHisTurn(target);
        else
        {
            SayAngryWords();
            ShuffleAbout(target);
        }
    }

    /// <summary>Before he strikes he steps up to the player, who can see it coming, or calls out if the player looks elsewhere.</summary>
    private void TakeHisTurn(PlayerBip target)
    {
        const float Warned = 0.6f, Step = 0.4f; // seconds
        if (!target.turns.IsOpen)
        {
            if (currWalkDirection == DefenseWalkDirection.defense_forward_half && Time.Now > stepsUp + Step)
                Go(DefenseWalkDirection.defense_stop);
            if (Time.Now < stepsUp + Forgotten) return;
            stepsUp = Time.Now;
            Go(distanceToTargetPlayer > OthersKeepOff ? DefenseWalkDirection.defense_forward : DefenseWalkDirection.defense_forward_half);
        }
        else if (Chance.Range(0, 1000) >= Eagerness(target)) ShuffleAbout(target);
        else if (barriers.StopABlow(target, ArmsLength)) WalkRoundWhatBlocks(target);
        else if (IsSeenBy(target) || HasCalled && Time.Now > words.CalledOut + Warned) StartAttack();
        else if (!HasCalled) words.CallOut();
    }

    /// <summary>Seconds after which what he has shown or said counts no more.</summary>
    private const float Forgotten = 3;

    /// <summary>The line that belongs to his next blow has been said.</summary>
    internal bool HasCalled => Time.Now < words.CalledOut + Forgotten;

    /// <summary>In his fight, on his feet, and master of his limbs.</summary>
    public bool IsReadyToStrike =>
        this is { State: EnemyState.Combat, IsInControl: true, isDead: false, isDragging: false, isWalkToAim: false, ThreateningIsPlaying: false }
        && !reactionSystem.IsReacting && !IsDazed && distanceToTargetPlayer < 1.2f * Far && HasBlowLeft;

    /// <summary>Cuffed by both hands a boxer can do nothing: were it his turn, nobody would strike.</summary>
    private bool HasBlowLeft => !leftHandLock.Exists() && !rightHandLock.Exists() || Array.Exists(Offense, actions.IsFreeFor);

    /// <summary>Out of 1000, in this frame.</summary>
    private float Eagerness(PlayerBip target) =>
        IsSeenBy(target) || Time.Now > strikes.Since + WaitsBehind ? difficulty : difficulty * FromBehind;

    public bool IsSeenBy(PlayerBip target) =>
        MathLib.Angle(Flat(animator!.Object.Position - target.getPlayerHeadPosition()), Flat(target.animator!.Object.Forward)) < HalfView;

    /// <summary>Nobody stands still for long.</summary>
    private void ShuffleAbout(PlayerBip target)
    {
        dontMove += Ticks * Time.Delta * restless;
        if (dontMove <= 30 || !Chance.Of(0.05f)) return;
        dontMove = 0;
        if (distanceToTargetPlayer >= (IsSomebodyElseMeant(target) ? Far : Middle))
        {
            Go(DefenseWalkDirection.defense_forward);
            WalkRoundWhatBlocks(target);
            return;
        }
        Go(Chance.Range(0, 100) switch
        {
            >= 61 => DefenseWalkDirection.defense_stop,
            int other => StepAside(target, other >= 31),
        });
    }

    /// <summary>Whoever the player looks at goes to and fro before his eyes, and not out of his sight.</summary>
    private DefenseWalkDirection StepAside(PlayerBip target, bool left)
    {
        const float Straight = 15; // degrees to either side
        Vector3 mine = Flat(animator!.Object.Position - target.getPlayerHeadPosition()), ahead = Flat(target.animator!.Object.Forward);
        if (IsSeenBy(target) && MathLib.Angle(mine, ahead) > Straight) left = Vector3.Cross(mine, ahead).Y >= 0;
        return left ? DefenseWalkDirection.defense_left : DefenseWalkDirection.defense_right;
    }

    /// <summary>He has just got up, and has to find out where he is before he strikes.</summary>
    internal bool IsDazed => Time.Now < dazedUntil;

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
        bool isOnHisWay = stopCombat;
        stopCombat = false;
        if (isOnHisWay) startHangingout();
        else startCombat(true);
    }

    /// <summary>From his place: he means the player, and it is plain why, and what comes next. That is the first of his angry words.</summary>
    public void Challenge()
    {
        TargetClosestPlayer();
        company.Stare(targetPlayer.OrNull()?.headPoint.OrNull()?.Object, emotionSystem.OrNull()?.expression.angryEmotionID);
        if (emotionSystem.OrNull()?.expression.Lines(DialogType.Aggressive) is [var reason, ..]) words.SpeakUp(reason);
    }

    private void SayAngryWords()
    {
        if (Chance.Of(0.01f) && !actingThroughPhysics && animator is { Speed: > 0 } && !Manager.Chatter.checkIsSomeoneSpeaking())
            words.Say(DialogType.Aggressive);
    }

    private static string AnyAggressiveWalk() => Chance.Of(0.5f) ? "walk_aggressive0" : "walk_aggressive1";
}
