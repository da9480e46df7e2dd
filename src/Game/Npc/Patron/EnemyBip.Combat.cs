namespace LastOrders;

/// <summary>How he gets into a fight, and what others ask about it. What he does there is said in <see cref="Doings"/>.</summary>
public partial class EnemyBip
{
    /// <summary>The distances in which he steps back, strikes with a short blow, and strikes with a long one.</summary>
    public Vector2 nearHitDistance = new(0.6f, 1.9f), middleHitDistance = new(1.9f, 4), farHitDistance = new(4, 6);

    /// <summary>His number among the fighters; -1 when he isn't one.</summary>
    public int zoneID = -1;

    /// <summary>How often he takes a step of his own accord: 1 is usual.</summary>
    public float restless = 1;

    private const float FindsHimself = 2.5f; // seconds

    internal float distanceToTargetPlayer;
    private float dazedUntil;

    /// <summary>Beaten, he is on his way to his next place: until he has reached it, a blow only holds him up.</summary>
    private bool stopCombat;

    internal float Near => nearHitDistance.Y;
    internal float Middle => middleHitDistance.Y;
    internal float Far => farHitDistance.Y;

    public bool isInCombat() => State == EnemyState.Combat;
    public bool checkIsInFightingArea() => true;

    /// <param name="startWalk">Not used: he always walks to the fight.</param>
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
        walks.GoToTheFight("walk_aggressive1");
    }

    public void StopCombatWalk() => walks.Stop();
    public void SetCombatStraightForward(bool value) => ring.ComesStraight = value;

    public string[] Threatening = [];
    public bool ThreateningIsPlaying => taunts.IsOn;

    /// <summary>Whether he still owes it or not.</summary>
    public void startThreatening()
    {
        if (!isNetworked && !ThreateningIsPlaying && Threatening.Length > 0 && targetPlayer.Exists()) doings.Begin(taunts, targetPlayer);
    }

    /// <summary>Seconds after which what he has shown or said counts no more.</summary>
    internal const float Forgotten = 3;

    /// <summary>The line that belongs to his next blow has been said.</summary>
    internal bool HasCalled => Time.Now < words.CalledOut + Forgotten;

    /// <summary>In his fight, on his feet, and master of his limbs.</summary>
    public bool IsReadyToStrike =>
        this is { State: EnemyState.Combat, IsInControl: true, isDead: false, isDragging: false, isWalkToAim: false, ThreateningIsPlaying: false }
        && !reactionSystem.IsReacting && !IsDazed && distanceToTargetPlayer < 1.2f * Far && HasBlowLeft;

    /// <summary>Cuffed by both hands a boxer can do nothing: were it his turn, nobody would strike.</summary>
    private bool HasBlowLeft => !leftHandLock.Exists() && !rightHandLock.Exists() || Array.Exists(Offense, actions.IsFreeFor);

    public bool IsSeenBy(PlayerBip target)
    {
        const float HalfView = 50; // degrees to either side
        var way = MathLib.Flat(animator!.Object.Position - target.getPlayerHeadPosition());
        return MathLib.Angle(way, MathLib.Flat(target.animator!.Object.Forward)) < HalfView;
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
}
