namespace LastOrders;

/// <summary>
/// A patron of the bar: he hangs out on his spot, drinks and chats, gets angry, fights, is hurt, falls, gets up, and crawls or
/// runs home. Each concern has a file of its own; the dispatch (EnemyBip.Dispatch.cs) calls them in the order of their importance.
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
    public int level = 1;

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

    /// <summary>Calls that reactions and other peers make by number.</summary>
    public EventList[] EnemyEvents = [];

    /// <summary>True once he has started; before, nobody draws him into a fight.</summary>
    public bool firstEnabled;
    public bool _canBeAggressiveWithoutInteraction = true, _canBeSelectedToCasualDialogue;
    public CharacterSpot? spot;
    public List<int> CasualDialogIndex = [];
    public CWRigidBody[] cwRigidBodies = [];

    private readonly List<int> BeingHitDialogIndex = [], AggressiveDialogIndex = [];

    public EnemyBip() => reactionSystem = new ReactionSystem(this);

    public ReactionSystem reactionSystem { get; }
    public EnemyState State { get; private set; }

    private static GameManager Manager => GameManager.instance!;

    public string GetRealName() => realName != "" ? realName : Object.Parent?.Name ?? Object.Name;

    /// <summary>A guest's copy mirrors the state and can't change it.</summary>
    public void SetState(EnemyState newState, bool fromEvent)
    {
        if (fromEvent || GameGlobeData.multiPlayerRole != MultiPlayerRole.client) State = newState;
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
        _canBeSelectedToCasualDialogue = canBeSelectedToCasualDialogue;
        Object.Add(new EnemyControlManager());
        if (animationData is not null) LoadAnimationData(animationData);
        agent ??= Object.Root.GetBelow<NavAgent>(inactive: true);
        disabledCharacterColliderObject ??= Object.Root.GetBelow<DisabledCharacterCollision>(inactive: true)?.Object;
        cwRigidBodies = [.. Object.Root.GetAllBelow<CWRigidBody>(inactive: true)];
    }

    public override void initCharacter(SimBodyData statesData)
    {
        base.initCharacter(statesData);
        Run(Appear());
    }

    /// <summary>The body has settled into the first pose before anybody sees it move.</summary>
    private IEnumerator<Wait> Appear()
    {
        yield return Wait.Frame;
        for (int i = 0; i < 3; i++) yield return Wait.Step;
        if (animator.Exists()) animator.Enabled = true;
        OnCharacterInit.Invoke();
    }

    public override void startCharacter()
    {
        if (agent.Exists())
        {
            (agent.Radius, agent.StoppingDistance, agent.Height, agent.Priority) = (agentCombatRadius, 0.5f, agentHeight, 50);
            agent.AngularSpeed = 0;
        }
        SetBruises(0);
        femaleCombatTimer = null;
        firstEnabled = true;
        startHangingout();
        StartWatchingBody();
        if (!Manager.EnemyCountsScore(this)) hasScored = true; // his defeat shall never count
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameManager.instance.OrNull()?.RemoveSceneEnemy(this);
        StopWatchingBody();
    }
}
