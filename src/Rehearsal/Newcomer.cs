namespace LastOrders.Rehearsals;

/// <summary>
/// Somebody on his first evening: sees things late, aims beside them, and overlooks some of the blows that come. With other habits
/// he only hammers, or hides behind his arms all night.
/// </summary>
public sealed class Newcomer(int seed) : Component
{
    private const float ArmsLength = 3.7f, TooNear = 2.3f, HalfPicture = 0.87f; // units, units, radians
    private const float Pursuit = 0.15f; // seconds: the mouse follows sooner than one understands

    private sealed record Seen(EnemyBip Who, Vector3 Head, bool Swings, bool IsInPicture, bool Counts, bool Fights, float Distance);

    /// <summary>Seconds until he has understood what he sees, and degrees that he aims beside it.</summary>
    public float reaction = 0.35f, error = 3.5f;

    /// <summary>Of the blows that he could see, and of the others, which only have a sign: how many he notices.</summary>
    public float attention = 0.8f, intuition = 0.5f;

    /// <summary>He never lets the guard go.</summary>
    public bool hides;

    /// <summary>He uses his fists. Otherwise only until somebody fights him.</summary>
    public bool strikes = true;

    /// <summary>Radians a second that he turns at most.</summary>
    public float turns = 5;

    private readonly Random chance = new(seed);
    private readonly Controls controls = new(isPad: false);
    private readonly Queue<(float At, Seen[] All)> past = new();
    private readonly Dictionary<EnemyBip, bool> swings = []; // and whether he has noticed
    private Seen[] known = [];
    private Legs? legs;
    private DeskAction? drawnBack;
    private Vector2 beside;
    private float chosenAt, aimsUntil, nextBlow, guardsUntil, swingsAt;
    private bool left;

    /// <summary>Whom he means to hit.</summary>
    public EnemyBip? opponent { get; private set; }

    public static Newcomer As(string manner, int seed) => manner switch
    {
        "newcomer" => new(seed),
        "attentive" => new(seed) { attention = 1, intuition = 1 },
        "hammering" => new(seed) { attention = 0, intuition = 0 },
        "hiding" => new(seed) { hides = true },
        "guarding" => new(seed) { hides = true, strikes = false },
        "stiff" => new(seed) { turns = 0.3f },
        "idling" => new(seed) { attention = 0, intuition = 0, strikes = false },
        _ => throw new ArgumentException($"Nobody comes as '{manner}': newcomer, attentive, hammering, hiding, guarding, stiff and idling are known."),
    };

    protected override void OnDisabled() => controls.LetGo();

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull() is not { } night || CameraRigs.cameraTransform.OrNull() is not { } eye || GameGlobeData.isLoading
            || night.playerBip.OrNull() is not { isFallDown: false } player || night.GameState == GameState.GameEnd)
        {
            controls.LetGo();
            return;
        }
        if (night.GameState is GameState.BossAnticipation or GameState.BossWalkin or GameState.BossFight)
        {
            Object.Add(new Rehearsal { alertness = attention, reaction = reaction }); // who is so big is a lesson in itself
            Enabled = false;
            return;
        }
        legs ??= new Legs(controls);
        if (night.GameState is GameState.OutSide or GameState.Starting or GameState.Loading)
        {
            if (Scenes.Find("engagement") is { } door) legs.WalkTo(eye, door.Position + door.Forward * 4, look: true);
            return;
        }
        past.Enqueue((Time.Now, [.. night.currentAliveEnemies.Where(static e => e.Exists() && e is { isDead: false, isFallDown: false })
            .Select(e => See(night, player, eye, e))]));
        while (past.Count > 0 && past.Peek().At <= Time.Now - reaction) known = past.Dequeue().All;
        bool saves = Defend();
        Choose();
        if (opponent.Exists()) Fight(eye, opponent, saves);
        else
        {
            legs.Halt();
            controls.Turn(0.02f, 0); // looks round
        }
    }

    private static Seen See(GameManager night, PlayerBip player, SceneObject eye, EnemyBip e)
    {
        var head = e.getBodyByName("head")?.Object.Position ?? e.Object.Position;
        float aside = MathF.Abs(MathF.IEEERemainder(Yaw.Of((head - eye.Position) with { Y = 0 }) - Yaw.Of(eye.Forward), MathF.Tau));
        return new(e, head, e.BlowComing > 0 && e.targetPlayer == player, aside < HalfPicture, night.EnemyCountsScore(e) && e.State != EnemyState.Coming,
            e.State == EnemyState.Combat, Vector3.Distance(head with { Y = 0 }, eye.Position with { Y = 0 }));
    }

    /// <summary>Raises his arms when he has noticed somebody swing.</summary>
    private bool Defend()
    {
        const float Near = 8, Longer = 0.2f; // units, seconds
        foreach (var one in known)
        {
            if (!one.Swings || one.Distance > Near) swings.Remove(one.Who);
            else if (swings.TryGetValue(one.Who, out bool notices) ? notices
                : swings[one.Who] = chance.NextSingle() < (one.IsInPicture ? attention : intuition))
                guardsUntil = Time.Now + Longer;
        }
        bool saves = Time.Now < guardsUntil;
        controls.Hold(DeskAction.Guard, saves || hides);
        return saves && !hides;
    }

    /// <summary>Whoever swings, else who fights, else who is nearest; not another one in every moment.</summary>
    private void Choose()
    {
        if (opponent is { isDead: false, isFallDown: false } && opponent.Exists() && Time.Now < chosenAt + 0.7f) return;
        var next = known.Where(static one => one.Who.Exists() && one.Who is { isDead: false, isFallDown: false } && (one.Counts || one.Fights))
            .MinBy(one => one.Distance + (one.Swings ? -20 : one.Fights ? 0 : 12) + (one.IsInPicture ? 0 : 3) + (one.Who.isFemale ? 30
                : 0) - (one.Who == opponent ? 1 : 0));
        if (next?.Who != opponent) chosenAt = Time.Now;
        opponent = next?.Who;
    }

    private void Fight(SceneObject eye, EnemyBip foe, bool saves)
    {
        if ((past.LastOrDefault(static p => p.At <= Time.Now - Pursuit).All ?? known).FirstOrDefault(one => one.Who == foe) is not { } seen) return;
        var (aside, up) = Gaze.To(seen.Head - Vector3.UnitY * 0.3f) is var way ? (way.Aside + Beside.X, way.Up + Beside.Y) : default;
        const float Fastest = 0.07f; // in a frame
        float most = turns / World.FramesPerSecond;
        controls.Turn(Math.Clamp(aside * 0.22f, -most, most), Math.Clamp(up * 0.22f, -Fastest, Fastest));
        if (seen.Distance > ArmsLength && !saves) legs!.WalkTo(eye, seen.Head, look: false);
        else
        {
            legs!.Halt();
            controls.Hold(DeskAction.Back, seen.Distance < TooNear);
        }
        bool canReach = MathF.Abs(aside) + MathF.Abs(up) < 0.3f && seen.Distance < ArmsLength + 0.3f && !foe.isFemale;
        if (drawnBack is not null) Swing(saves);
        else if ((strikes || !known.Any(static one => one.Fights)) && canReach && !saves && Time.Now > nextBlow) Strike();
    }

    /// <summary>A hand that holds a mouse wanders.</summary>
    private Vector2 Beside
    {
        get
        {
            if (Time.Now > aimsUntil) (beside, aimsUntil) = (new Vector2(Gauss(), Gauss()) * float.DegreesToRadians(error),
                Time.Now + 0.25f + 0.3f * chance.NextSingle());
            return beside;
        }
    }

    private float Gauss() => MathF.Sqrt(-2 * MathF.Log(1 - chance.NextSingle())) * MathF.Cos(MathF.Tau * chance.NextSingle());

    /// <summary>Jabs mostly; now and then he draws back.</summary>
    private void Strike()
    {
        var hand = (left = !left) ? DeskAction.LeftFist : DeskAction.RightFist;
        if (chance.NextSingle() < 0.15f)
        {
            (drawnBack, swingsAt) = (hand, Time.Now + 0.5f + 0.5f * chance.NextSingle());
            controls.Hold(hand, true);
            return;
        }
        controls.Tap(hand);
        nextBlow = Time.Now + 0.3f + 0.3f * chance.NextSingle();
    }

    private void Swing(bool saves)
    {
        if (Time.Now < swingsAt && !saves) return;
        controls.Hold(drawnBack!.Value, false);
        drawnBack = null;
        nextBlow = Time.Now + 0.4f;
    }
}
