namespace LastOrders;

/// <summary>
/// A patron of the bar: he hangs out on his spot, drinks and chats, gets angry, fights, is hurt, falls, gets up, and crawls or
/// runs home. Each concern has a file or a part of its own; the dispatch (EnemyBip.Dispatch.cs) calls them in the order of their importance.
/// </summary>
public partial class EnemyBip : Bipedal, IEnemy
{
    // Sizes on the navigation mesh
    private const float agentCombatRadius = 0.95f, agentIdleRadius = 0.6f, agentCrawlRadius = 0.95f, agentHeight = 5.1f;

    /// <summary>His name in the log; empty takes that of the object above.</summary>
    public string realName = "";

    /// <summary>Number in the venue: his place in the spawner's table.</summary>
    public int id;
    public EnemyRole role;

    /// <summary>She flees five seconds into a fight, doesn't count as beaten, and who hits her is booed.</summary>
    public bool isFemale;

    /// <summary>Toughness: full life is 100, 150 or 200.</summary>
    public int level { get; set; } = 1;

    /// <summary>Chance of an attack in each frame in which one is possible, out of 1000.</summary>
    public int difficulty = 1;

    /// <summary>Stands like a statue: decides nothing and pulls no faces.</summary>
    public bool isFreezen;
    public bool isBucketOnHead;
    public bool canBeSelectedToCasualDialogue = true;
    public EnemyAnimationData? animationData;
    public VomitReaction? vomitReaction;
    public SceneObject? headTransform;
    public bool debugReactions;

    public EventList OnCharacterInit = new(), OnStartHurt = new(), OnEndHurt = new(), OnStartFallDown = new();

    /// <summary>A fist has ended on his raised arms.</summary>
    public EventList OnCaught = new();

    /// <summary>Calls that reactions and other peers make by number.</summary>
    public EventList[] EnemyEvents = [];

    /// <summary>True once he has started; before, nobody draws him into a fight.</summary>
    public bool firstEnabled;
    public bool _canBeAggressiveWithoutInteraction = true, _canBeSelectedToCasualDialogue;
    public CharacterSpot? spot { get => parking.spot; set => parking.spot = value; }

    // His parts. Each keeps to itself what it needs to know; these are told by him alone
    private readonly Parking parking;
    private readonly Watchdog watchdog;
    private readonly Elbowroom elbowroom;
    private readonly Barriers barriers;
    private readonly Stranded stranded;
    private readonly Hideout hideout;
    private readonly Gait gait;
    private readonly Clutching clutching;

    // What he does in a fight
    private readonly Taunts taunts;
    private readonly LeapsBack leapsBack;
    private readonly Tumbles tumbling;
    private readonly Circles circles;
    private readonly Walks walks;
    private readonly Doings doings;

    // and these by others, too
    public ReactionSystem reactionSystem { get; }
    public BipedalActionController actions { get; }
    public Company company { get; }
    public Patience patience { get; }
    public Habits habits { get; }
    public Words words { get; }
    public Weariness weariness { get; }
    public AtEase atEase { get; }
    public Booth booth { get; }
    public Ring ring { get; }
    public Strikes strikes { get; }
    public Dodges dodges { get; }

    public EnemyBip()
    {
        (parking, watchdog) = (new(this), new(this, () => isAttackPlaying() || reactionSystem!.IsReacting));
        (elbowroom, barriers, stranded, hideout, gait, clutching) = (new(this), new(this), new(this), new(this), new(this), new(this));
        (reactionSystem, actions, company, patience, habits) = (new(this), new(this), new(this), new(this), new(this));
        (words, weariness, atEase, booth) = (new(this), new(this), new(this), new(this));
        (taunts, leapsBack, tumbling) = (new(this), new(this), new(this));
        (strikes, dodges) = (new(this, leapsBack), new(this));
        ring = new(this, barriers);
        walks = new(this, ring, barriers, stranded);
        circles = new(this, taunts, leapsBack, strikes, walks, ring, barriers);
        doings = new(taunts, strikes, dodges, tumbling, walks, leapsBack, circles, new Gloats(this));
    }

    public EnemyState State { get; private set; }

    /// <summary>He hangs out, and nothing has struck, floored or startled him.</summary>
    public bool IsUndisturbed => this is { State: EnemyState.Hangingout, IsInControl: true, IsReacting: false, isFreezen: false, characterIsReady: true };

    /// <summary>Nor is he on his way, or pushed about: he may do what he likes.</summary>
    public bool IsFree => this is { IsUndisturbed: true, IsSteady: true, isWalkToAim: false, isDragging: false };

    private static GameManager Manager => GameManager.instance!;

    public string GetRealName() => realName != "" ? realName : Object.Parent?.Name ?? Object.Name;

    /// <summary>A guest's copy mirrors the state and can't change it.</summary>
    public void SetState(EnemyState newState, bool fromEvent)
    {
        if (fromEvent || !Conduit.IsGuest) State = newState;
        if (State != EnemyState.Hangingout) habits.LeaveOff();
        // some ways out are for the beaten only: a fighter doesn't step back there, where nobody could follow him
        if (agent.Exists()) agent.Areas = State is EnemyState.GoingToBarExit or EnemyState.LeavingLevel ? NavMesh.AllAreas : NavMesh.Walkable;
        if (animator?.Get<WallIK>() is { } arms) arms.IsAtHome = State == EnemyState.Hangingout && !strolls;
    }

    public void LoadAnimationData(EnemyAnimationData data)
    {
        animationData = data;
        (Hangingout, Threatening, Offense, Defense) = (data.HangingOut, data.Threatening, data.Offense, data.Defense);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        characterType = CharacterType.enemy;
        if (emotionSystem.Exists()) emotionSystem.whose = this;
        if (animator.Exists()) animator.View.Enabled = false; // until he has taken his first pose
        _canBeSelectedToCasualDialogue = canBeSelectedToCasualDialogue;
        Object.Add(new EnemyControlManager());
        OnStartHurt.Add(ring.BeStruck);
        if (animationData is not null) LoadAnimationData(animationData);
        agent ??= Object.Root.GetBelow<NavAgent>(inactive: true);
        disabledCharacterColliderObject ??= Object.Root.GetBelow<DisabledCharacterCollision>(inactive: true)?.Object;
    }

    public override void initCharacter(SimBodyData statesData)
    {
        base.initCharacter(statesData);
        if (Object.IsActive) Run(Appear());
        else Manager.Run(Appear()); // he hides somewhere, and comes out of it later
    }

    /// <summary>The body has settled into the first pose before anybody sees it move.</summary>
    private IEnumerator<Wait> Appear()
    {
        yield return Wait.Frame;
        for (int i = 0; i < 3; i++) yield return Wait.Step;
        if (!this.Exists()) yield break;
        if (animator.Exists()) animator.Enabled = animator.View.Enabled = true;
        OnCharacterInit.Invoke();
    }

    public override void startCharacter()
    {
        if (agent.Exists())
        {
            (agent.Radius, agent.StoppingDistance, agent.Height, agent.Priority) = (agentCombatRadius, 0.5f, agentHeight, 50);
            agent.AngularSpeed = 0;
        }
        SetBruises(0);      // or those of his last fight tonight
        femaleCombatTimer = null;
        firstEnabled = true;
        startHangingout();
        watchdog.Start();
        if (!Manager.EnemyCountsScore(this)) hasScored = true; // his defeat shall never count
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.instance.OrNull()?.RemoveSceneEnemy(this);
        watchdog.Stop();
    }

    public override void setLife(float num, bool add)
    {
        if (State == EnemyState.ChangingSpot && num <= 0 || !float.IsFinite(num)) return;
        life = Math.Clamp(add ? life + num : num, 0, maxLife);
        if (isDead) isRunningAway = true;
        if (life > 0) isDead = false;
        else if (spotList.Count > 1) MoveToNextSpot();
        else
        {
            if (isNetworked && characterIsReady && !isDead) TellKnockOut(); // his host counts it
            SetDead();
        }
        network.OrNull()?.SetLife(life);
    }

    public void SetHealthToFull() => setLife(level switch { 3 => 200, 2 => 150, _ => 100 }, false);

    public override void AddScoreForDefeat()
    {
        if (hasScored || !Manager.EnemyCountsScore(this)) return;
        base.AddScoreForDefeat();
        network.OrNull()?.SetLife(0); // of a fall a guest hears nothing else
        Scenes.Find<Tally>()?.Count(this);
    }

    public void ForceFinishEnemy() => SetDead();

    /// <summary>
    /// Damage that comes before a networked patron has arrived is lost. Whoever is beaten and on his way home only pushes aside what lies there.
    /// </summary>
    public override void OnReceiveDamage(Damage damage, CWRigidBody hitBodyPart)
    {
        if (isDead && isWalkToAim && damage is { dealerSourceType: Damage.SourceType.Item, damageType: Damage.DamageType.Hit, by: null }) return;
        if (!GameGlobeData.isNetwork || network is { IsNetworkSetupDone: true }) base.OnReceiveDamage(damage, hitBodyPart);
    }

    // Playing together: the host decides, guests mirror.

    /// <summary>Null while nobody else plays.</summary>
    public EnemyNetwork? network;

    private void MeanWhomHeFaces()
    {
        var faced = Opponent.Of(this, targetPlayer, strikes.IsUnderWay);
        if (faced == targetPlayer) return;
        targetPlayer = faced;
        StopLooking();
    }

    /// <summary>A guest's copy only looks about, pulls faces and strikes: its blow is what knocks out the guest's own player.</summary>
    private void UpdateMirror()
    {
        if (targetPlayer is { isFallDown: false })
        {
            if (lookState == HeadLookState.none) LookAt(targetPlayer);
        }
        else if (lookState != HeadLookState.none) StopLooking();
        if (isAttacking) strikes.Follow();
        if (!IsInControl || emotionSystem.OrNull() is not { expression: var face } feelings) return;
        if (feelings is { isDialogPlaying: true, IsCalm: false }) return; // he pulls it at what he says
        ShowFace(State switch
        {
            EnemyState.Combat => targetPlayer is { isFallDown: true } ? face.enthralledID : life > 30 ? face.angryEmotionID : face.inPainEmotionID,
            EnemyState.GoingToBarExit when isDead => face.totallyDefeatedEmotionID,
            _ => null,
        });
    }

    public override void switchAnimation(string state, int actionID, bool isCross, int layer, float normal)
    {
        base.switchAnimation(state, actionID, isCross, layer, normal);
        SendSwitch(state, actionID);
    }

    public override void switchAnimationFixedFade(string state, int actionID, bool isCross, int layer, float normal)
    {
        base.switchAnimationFixedFade(state, actionID, isCross, layer, normal);
        SendSwitch(state, actionID);
    }

    private void SendSwitch(string state, int actionID)
    {
        if (GameGlobeData.isNetwork && !isNetworked) network.OrNull()?.SendSwitchAnimation(state, actionID, State, LookTarget());
    }

    private Vector3 LookTarget() => lookState != HeadLookState.lookTarget ? default : lookObject.OrNull()?.Position ?? lookLocalPos;

    /// <param name="layerName">"body", "left fingers" or "right fingers".</param>
    public void SetAnimatorLayerWeight(string layerName, float weight) => animator!.SetLayerWeight(layerName, weight);

    /// <inheritdoc cref="SetAnimatorLayerWeight"/>
    public float GetAnimatorLayerWeight(string layerName) => animator!.GetLayerWeight(layerName);

    public void SendEnemyBarf(int vomitId)
    {
        BodyDeeds.SendEnemyBarf(this, vomitId);
        StartBarf(vomitId);
    }

    public void StartBarf(int vomitId)
    {
        if (vomitReaction is null) return;
        vomitReaction.SetVomitPrefab(vomitId);
        PlayReaction(vomitReaction);
    }

    /// <summary>The beaten lose what made them solid, and are cleared away while nobody looks.</summary>
    public void SendDeadState(float delay)
    {
        if (GameGlobeData.isNetwork) DragDeeds.SendEnemyDeadState(this, delay);
        else grabbableBodyController.OrNull()?.RemoveComponents(delay, Manager.deadStateOutOfSight);
    }

    public void CallEnemyEvent(int index) => CallEnemyEvent(index, false);

    public void CallEnemyEvent(int index, bool fromNetwork)
    {
        if (index < 0) return;
        Log.Info("Patron", $"Calling enemy event {index} from network {fromNetwork}");
        if (index < EnemyEvents.Length) EnemyEvents[index].Invoke();
        if (GameGlobeData.isNetwork && !fromNetwork) network.OrNull()?.CallEnemyEvent(index);
    }

    /// <summary>Whom he fights, and who hit him last.</summary>
    public PlayerBip? targetPlayer, punchPlayer;

    public PlayerBip? getTargetPlayer() => targetPlayer;

    /// <summary>Accepted only once he has been set up, and if the player has a body that can be fought.</summary>
    public override void SetTargetPlayer(PlayerBip? target)
    {
        if (characterIsReady && target.Exists() && target.controller is not null) targetPlayer = punchPlayer = target;
    }

    /// <summary>Without a check: for callers who know that the player can be fought, or that there is none.</summary>
    /// <param name="sendNetworkMessage">Not used: nothing is sent.</param>
    public void SetTargetPlayer(PlayerBip? target, bool sendNetworkMessage) => targetPlayer = target;

    public void TargetClosestPlayer()
    {
        if (GameManager.instance.OrNull() is not { } manager) return;
        var here = GetRootPosition();
        SetTargetPlayer(manager.players.Where(static p => p.Exists()).MinBy(p => Vector3.Distance(p.GetRootPosition(), here)) ?? manager.playerBip);
    }

    public float DistanceTo(PlayerBip target) => MathLib.Flat(target.getPlayerHeadPosition() - GetRootPosition()).Length();

    internal void LookAt(PlayerBip target) => setLookState(HeadLookState.lookTarget, target.controller?.head?.Object, default);

    internal void StopLooking() => setLookState(HeadLookState.none, null, default);

    public void ShowFace(int? emotion)
    {
        if (emotion is { } shape && emotionSystem!.expression.currentEmotionID != shape) emotionSystem.startEmotion(shape);
    }
}
