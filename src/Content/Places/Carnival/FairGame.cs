using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// A game of the fair. To add one: a line in <see cref="All"/>, and in art/places/carnival a stall of that name with its markers
/// <c>target</c>, <c>tool</c>, <c>bulb</c>, <c>board</c>, <c>stand</c> and <c>prize</c>.
/// </summary>
/// <param name="Wins">Points that win its prize.</param>
/// <param name="Invites">What its board says while nobody plays.</param>
internal sealed record FairGame(string Stall, MinigameID Id, int Wins, float Seconds, string Invites)
{
    public static readonly FairGame[] All =
    [
        new("striker", MinigameID.highStriker, Wins: 4, Seconds: 16, "HIT IT AS IT LANDS") { Target = FairTargets.Pad, Tool = Fair.Mallet, Prize = Toys.Trophy },
        new("darts", MinigameID.baloonDart, Wins: 10, Seconds: 18, "POP 10 BALLOONS") { Target = FairTargets.Balloon, Tool = Thrown.Dart, Prize = Fair.PrizeBear },
        new("hoops", MinigameID.basketballStand, Wins: 7, Seconds: 18, "SINK 7 BALLS") { Target = FairTargets.Hoop, Tool = Fair.Basketball, Prize = Thrown.BowlingBall },
        new("ducks", MinigameID.shootingRange, Wins: 20, Seconds: 20, "SHOOT 20 DUCKS") { Target = FairTargets.Duck, Tool = Fair.CorkRifle, Prize = Toys.CapGun },
        new("water", MinigameID.waterGun, Wins: 8, Seconds: 16, "BURST 8 HATS") { Target = FairTargets.Clown, Tool = Fair.WaterPistol, Prize = Toys.FishBowl },
        new("teeth", MinigameID.bigTeeth, Wins: 7, Seconds: 18, "FEED HIM 7 BALLS") { Target = FairTargets.Mouth, Tool = Fair.Ball, Prize = Toys.ChatteringTeeth },
        new("archery", MinigameID.archeryRange, Wins: 30, Seconds: 20, "30 POINTS")
        {
            Target = FairTargets.Butt, Worth = static _ => [5, 4, 3, 2, 1], Tool = Toys.ToyBow, Arrow = Toys.ToyArrow, Prize = Thrown.Boomerang,
        },
        new("whack", MinigameID.whackAMole, Wins: 15, Seconds: 20, "HIT ONE")
        {
            Target = FairTargets.Regular, Worth = FairTargets.WorthOfRegular, Show = FairTargets.Regulars, Tool = Fair.Mallet, Prize = Fair.PrizeRabbit,
        },
    ];

    /// <summary>What stands at each of its places; the figure is the place's number.</summary>
    public required Func<Markers, int, SceneObject> Target { get; init; }

    /// <summary>What a hit on it counts; several, where it matters how good it was.</summary>
    public Func<int, int[]> Worth { get; init; } = static _ => [1];

    public required Template Tool { get; init; }
    public Template? Arrow { get; init; }
    public required Template Prize { get; init; }

    /// <summary>For games whose targets come and go by a plan of their own.</summary>
    public Func<MinigameControlComponent, SceneObject[], Component>? Show { get; init; }

    /// <summary>Puts it into its stall.</summary>
    public IEnumerable<SceneObject> Build(Markers place)
    {
        SceneObject board = place.One(Stall + ".board"), stand = place.One(Stall + ".stand");
        var limit = new DelayComponent { delay = Seconds, activationEventList = [OnGameStart] };
        var control = new MinigameControlComponent { miniGameID = Id, autoWinScore = false, winScore = Wins, timeLimitComponent = limit, activationEventList = [OnGameStart] };
        var reset = new CallMinigameActionComponent { minigameID = Id, actionToCall = MinigameAction.reset };
        var start = new CallMinigameActionComponent { minigameID = Id, actionToCall = MinigameAction.start };
        SceneObject[] targets = [.. place[Stall + ".target"].Select((_, i) => Scoring(Target(place, i), Worth(i)))];
        SceneObject[] tools = [.. Laid(place[Stall + ".tool"], Tool), .. Arrow is null ? [] : Laid(place[Stall + ".arrow"], Arrow)];
        var rack = new ToolRack { places = [.. tools.Select(static t => t.Get<ObjectSpawner>()).OfType<ObjectSpawner>()], middle = stand.Position + stand.Forward * 8 };
        var prize = new ObjectSpawner { spawnPrefabs = [new(Prize)], spawnOnStart = false };
        var (call, score, time) = (FairBoard.Line(board, 0, 1, 0.62f), FairBoard.Line(board, -0.25f, 0.5f, 0.42f), FairBoard.Line(board, 0.25f, 0.5f, 0.42f));

        var stall = new SceneObject("stall of " + Stall, new BaseItem { canBeDestroyedOffCamera = false }, limit, control, reset, start, rack,
            new MinigameScoreDisplay { minigameID = Id, textMesh = score },
            new FairStall
            {
                game = control, reset = reset, start = start, targets = [.. targets.Select(static t => t.Get<FairTarget>()!)], invites = Invites, prize = prize,
                call = call, score = score, time = time, bulbs = FairBoard.Bulbs(place[Stall + ".bulb"], out var row),
                startSound = Sounds.Countdown, winSound = Sounds.Cheer, loseSound = Sounds.Boo,
            }) { LocalPosition = board.Position };
        foreach (var target in targets)
            if (target.Get<CatchTarget>() is { } ring) (ring.game, ring.swallow) = (control, ring.jaw is null ? null : rack.Return);
        if (Show is { } show) stall.Add(show(control, targets));
        return [stall, row, .. targets, .. tools, new SceneObject("prize", prize) { LocalPosition = place.One(Stall + ".prize").Position, LocalRotation = stand.Rotation * Yaw.Turn(MathF.PI) },
            call.Object, score.Object, time.Object];
    }

    private SceneObject Scoring(SceneObject target, int[] worth)
    {
        target.Add(new BaseItem { canBeDestroyedOffCamera = false });
        foreach (int points in worth) target.Add(new MinigameScoreAddComponent { minigameID = Id, scoreValue = points, activateOnce = false });
        return target;
    }

    /// <summary>One at each place. What is broken or gone comes back by itself, and at the latest when the next game begins.</summary>
    private IEnumerable<SceneObject> Laid(SceneObject[] places, Template tool)
    {
        foreach (var place in places)
        {
            var thing = tool.Build();
            thing.SetPose(place.Position, place.Rotation);
            var spawner = new ObjectSpawner { spawnPrefabs = [new(tool)], respawn = true, respawnOnlyInFreeSpace = true };
            spawner.SetSpawnedObject(thing);
            yield return thing;
            yield return new SceneObject("place of " + tool.Name, spawner, new SpawnOnMinigameReset { minigameID = Id, spawner = spawner })
            {
                LocalPosition = place.Position, LocalRotation = place.Rotation,
            };
        }
    }
}
