namespace LastOrders;

/// <summary>
/// What all stalls do: the first hit begins the game, the board tells how it stands, bulbs are the clock, and whoever wins gets something.
/// </summary>
public sealed class FairStall : Component
{
    private const float Rests = 2.5f, Boasts = 4.5f; // seconds until the next game may begin, and until the board invites again
    private const float Hears = 0.5f; // seconds until the friend's last hit is known here, too: it may have won
    private const float Scolds = 1.3f; // seconds: no longer, he wants to see his points
    private const float Fetches = 0.8f; // seconds: a winner has let his hands sink

    public required MinigameControlComponent game;

    /// <summary>Whoever hits first presses them, and all peers hear it.</summary>
    public required CallMinigameActionComponent reset, start;

    public FairTarget[] targets = [];
    public GameLightGroup? bulbs;
    public ObjectSpawner? prize;
    public string invites = "", demands = "";

    /// <summary>The whole board; what the score display writes on its left, how many win beside that; the clock on its right.</summary>
    public required TextView call, score, wanted, time;

    /// <summary>Before whoever looks at his targets and not at the board: what he has to heed, and what he has just lost.</summary>
    public required TextView rule;

    public AudioClip? startSound, winSound, loseSound;

    private static readonly List<FairStall> all = [];

    private float endsAt, ended = -Boasts, scoldsUntil;
    private int lost;

    static FairStall() => World.OnFresh(all.Clear);

    private float Limit => game.timeLimitComponent?.delay ?? 0;
    private float Left => Math.Max(0, endsAt - Time.Now);

    /// <summary>He plays at a counter, or is about to.</summary>
    public static bool IsBefore(PlayerBip player)
    {
        foreach (var stall in all) if (stall.Get<ToolRack>()?.Surrounds(player.GetRootPosition()) == true) return true;
        return false;
    }

    protected override void OnEnabled() => all.Add(this);
    protected override void OnDisabled() => all.Remove(this);

    protected override void OnStart()
    {
        foreach (var target in targets)
        {
            target.Touched += Begin;
            if (Conduit.IsGuest)
                foreach (var worth in target.Worth) worth.activateEvents.Add(() => game.AddScore(worth.scoreValue)); // his board, too
            foreach (var worth in target.Worth)
                if (worth.scoreValue < 0) worth.activateEvents.Add(() => (lost, scoldsUntil) = (worth.scoreValue, Time.Now + Scolds));
        }
        foreach (var call in (ItemComponent[])[reset, start]) call.activateEvents.Add(() => call.SetComponentActivated(false));
        game.timeLimitComponent?.deactivateEvents.Add(() => After(Hears, game.OnLoseGame)); // a friend's clock was ahead: this one won't ring any more
        game.StartGame.Add(Started);
        game.WinGame.Add(() => End(winSound));
        game.WinGame.Add(() => After(Fetches, () => prize?.PrizeDispenserRespawn()));
        game.LoseGame.Add(() => End(loseSound));
    }

    /// <summary>Also where one only sees others play: their clock runs.</summary>
    private void Begin()
    {
        float rests = game.minigameState == MinigameState.win ? Boasts : Rests; // the winning arrow's successor is on its way
        if (game.IsPlaying || game.timeLimitComponent is { isActivated: true } || Time.Now < ended + rests) return;
        reset.ActivateComponent();
        start.ActivateComponent();
    }

    private void Started()
    {
        endsAt = Time.Now + Limit;
        game.OnChangeScore.Invoke(0);
        Say(startSound);
    }

    private void End(AudioClip? clip)
    {
        game.timeLimitComponent?.DeactivateComponent();
        game.SetComponentActivated(false); // whoever comes now doesn't see a game that nobody plays
        ended = Time.Now;
        Say(clip);
    }

    private void Say(AudioClip? clip) => SoundManager.instance.OrNull()?.playSound(clip, Object.Position, 0.8f);

    protected override void OnFrame()
    {
        bool boasts = Time.Now < ended + Boasts;
        bool scolds = game.IsPlaying && Time.Now < scoldsUntil, counts = game.IsPlaying && !scolds;
        string scolding = scolds ? $"{YOX_LanguageSystem.GetText("ID_CELLPHONE_NOTIFICATION_23", "Not her!").ToUpperInvariant()} {lost}" : "";
        rule.Text = scolds ? scolding : demands.Length > 0 ? YOX_LanguageSystem.Sign(demands) : "";
        call.Text = counts ? ""
            : scolds ? scolding
            : !boasts ? YOX_LanguageSystem.Sign(invites)
            : game.minigameState == MinigameState.win ? YOX_LanguageSystem.Sign("WINNER!")
            : YOX_LanguageSystem.Format("{0} OF {1}. LOSER", "{0} OF {1}. LOSER", game.currentScore, game.winScore);
        score.Enabled = counts;
        wanted.Text = counts ? $" \n/ {game.winScore}" : "";
        time.Text = counts ? $"{YOX_LanguageSystem.GetText("ID_SCOREBOARD_TIME", "Time").ToUpperInvariant()}\n{MathF.Ceiling(Left):0}" : "";
        if (bulbs is null) return;
        var (pattern, pause) = game.minigameState switch
        {
            MinigameState.playing => (LampsPattern.progress, 0),
            MinigameState.win when boasts => (LampsPattern.flip_flop, 0.12f),
            MinigameState.lose when boasts => (LampsPattern.wave, 0.08f),
            _ => (LampsPattern.alternade, 0.7f),
        };
        bulbs.progress = Limit > 0 ? Left / Limit : 1;
        if (bulbs.defaultPattern == pattern) return;
        bulbs.timeBetweenStates = pause;
        bulbs.SetPattern(pattern);
    }
}

/// <summary>
/// What one plays with lies on the counter, and comes back there: at once what was thrown into the stall, and what somebody has dropped
/// elsewhere as soon as nobody looks. What sticks in its target stays there as long as others lie ready. What is gone for good its spawner replaces.
/// </summary>
public sealed class ToolRack : Component
{
    private const float InTheStall = 1.4f, Elsewhere = 6; // seconds
    private const int Ready = 2; // of a kind: somebody may play with both hands

    public required ObjectSpawner[] places;

    /// <summary>The stall behind the counter.</summary>
    public Vector3 middle;
    public float reach = 12;

    private float[] loose = [];

    public IEnumerable<SceneObject> Tools => places.Select(static place => place.GetSpawnedObject()).OfType<SceneObject>();

    protected override void OnStart() => loose = new float[places.Length];

    protected override void OnStep()
    {
        if (Conduit.IsGuest) return;
        for (int i = 0; i < places.Length; i++)
        {
            if (places[i].GetSpawnedObject() is not { } tool) continue;
            if (tool.Get<objectController>() is { } prop) prop.shouldDestroyNotLook = false;
            loose[i] = IsInPlace(places[i], tool) || IsInHand(tool) ? 0 : loose[i] + World.StepSeconds;
            if (IsInStall(tool) ? loose[i] > InTheStall && !MayStay(tool) : loose[i] > Elsewhere && !Sight.IsSeen(tool.Position)) Return(tool);
        }
    }

    private static bool IsInHand(SceneObject tool) =>
        tool.Get<GrabbableEntity>() is { IsGrabbed: true } || tool.Get<SnappableGrabbableItem>() is { IsLaidOn: true };

    private static bool IsInPlace(ObjectSpawner place, SceneObject tool) => Vector3.Distance(tool.Position, place.Object.Position) < 0.7f;

    private bool MayStay(SceneObject tool)
    {
        if (tool.Get<Clinging>() is not { IsStuck: true }) return false;
        int ready = 0;
        foreach (var place in places)
            if (place.GetSpawnedObject() is { } other && other.Name == tool.Name && IsInPlace(place, other)) ready++;
        return ready >= Ready;
    }

    public void Return(SceneObject tool)
    {
        int i = Array.FindIndex(places, place => place.GetSpawnedObject() == tool);
        if (i < 0 || Conduit.IsGuest) return;
        loose[i] = 0;
        tool.Get<Clinging>()?.ComeOff();
        var body = tool.Get<RigidBody>()!;
        Hold(tool, body);
        body.Teleport(places[i].Object.Position, places[i].Object.Rotation);
        (body.Velocity, body.AngularVelocity) = (default, default);
    }

    /// <summary>Some don't stand well, and would fall and come back for ever: so it waits for a hand.</summary>
    private static void Hold(SceneObject tool, RigidBody body)
    {
        if (tool.Get<GrabbableEntity>() is not { } grip || body.IsKinematic) return;
        body.IsKinematic = true;
        grip.OnGrabbedEntity += Free;

        void Free()
        {
            grip.OnGrabbedEntity -= Free;
            body.IsKinematic = false;
        }
    }

    /// <summary>The stall, and the floor before its counter.</summary>
    public bool Surrounds(Vector3 place) => ((place - middle) with { Y = 0 }).Length() < reach;

    private bool IsInStall(SceneObject tool) => Surrounds(tool.Position);
}
