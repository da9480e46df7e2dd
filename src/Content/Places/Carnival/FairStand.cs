using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>Puts a game into its stall: rules, targets, what one plays with, board and prize, bound to each other.</summary>
internal static class FairStand
{
    private const float Depth = 8; // units from where one stands to the middle of what one throws at

    public static IEnumerable<SceneObject> Build(FairGame game, Markers place)
    {
        var (board, stand) = (place.One(game.Stall + ".board"), place.One(game.Stall + ".stand"));
        var limit = new DelayComponent { delay = game.Seconds, activationEventList = [OnGameStart] };
        var control = new MinigameControlComponent
        {
            miniGameID = game.Id, autoWinScore = false, winScore = game.Wins, timeLimitComponent = limit, activationEventList = [OnGameStart],
        };
        var (reset, start) = (Calls(MinigameAction.reset), Calls(MinigameAction.start));
        SceneObject[] targets = [.. Places("target").Select((_, i) => Scoring(game, i, place))];
        var aside = Vector3.Transform(Vector3.UnitX, stand.Rotation) * game.ToolsAside;
        SceneObject[] tools = [.. Laid(game, Places("tool"), game.Tool, aside), .. game.Arrow is { } arrow ? Laid(game, Places("arrow"), arrow, aside) : []];
        ObjectSpawner[] spawners = [.. tools.Select(static tool => tool.Get<ObjectSpawner>()).OfType<ObjectSpawner>()];
        var rack = new ToolRack { places = spawners, middle = stand.Position + stand.Forward * Depth };
        var prize = new ObjectSpawner { spawnPrefabs = [new(game.Prize)], spawnOnStart = false };
        TextView call = FairBoard.Line(board, 0, 1, 0.62f), score = FairBoard.Line(board, -0.28f, 0.42f, 0.42f),
            wanted = FairBoard.Line(board, -0.11f, 0.2f, 0.42f), time = FairBoard.Line(board, 0.28f, 0.42f, 0.42f),
            rule = FairBoard.Flat(From(game.RuleAt), stand.Rotation);

        var stall = new SceneObject("stall of " + game.Stall, new BaseItem { canBeDestroyedOffCamera = false }, limit, control, reset, start, rack)
        {
            LocalPosition = board.Position,
        };
        stall.Add(new MinigameScoreDisplay { minigameID = game.Id, textMesh = score });
        stall.Add(new FairStall
        {
            game = control, reset = reset, start = start, targets = [.. targets.Select(static t => t.Get<FairTarget>()!)], prize = prize,
            call = call, score = score, wanted = wanted, time = time, rule = rule, invites = game.Invites, demands = game.Rule,
            bulbs = FairBoard.Bulbs(Places("bulb"), out var row),
            startSound = Sounds.Countdown, winSound = Sounds.Cheer, loseSound = Sounds.Boo,
        });
        if (game.Show is { } show) stall.Add(show(control, targets));
        foreach (var target in targets)
            if (target.Get<CatchTarget>() is { } ring) (ring.game, ring.swallow) = (control, ring.jaw is null ? null : rack.Return);
        var dispenser = new SceneObject("prize", prize) { LocalPosition = From(game.PrizeAt), LocalRotation = stand.Rotation * Yaw.Turn(MathF.PI) };
        return [stall, row, dispenser, .. targets, .. tools, call.Object, score.Object, wanted.Object, time.Object, rule.Object];

        Vector3 From(Vector3 seen) => stand.Position + Vector3.Transform(seen, stand.Rotation);

        // Two friends may hit at once, and it begins but once.
        CallMinigameActionComponent Calls(MinigameAction what) =>
            new() { minigameID = game.Id, actionToCall = what, useTimeLock = true, reactivationDelay = 1 };

        SceneObject[] Places(string kind) => place[$"{game.Stall}.{kind}"] is { Length: > 0 } found
            ? found
            : throw new InvalidDataException($"The fair's '{game.Stall}' can't be played: its stall has no 'marker.{game.Stall}.{kind}.0'.");
    }

    private static SceneObject Scoring(FairGame game, int i, Markers place)
    {
        var target = game.Target(place, i);
        target.Add(new BaseItem { canBeDestroyedOffCamera = false });
        foreach (int points in game.Worth(i))
            target.Add(new MinigameScoreAddComponent { minigameID = game.Id, scoreValue = points, activateOnce = false });
        return target;
    }

    /// <summary>One at each place. What is broken or gone comes back by itself, and at the latest when the next game begins.</summary>
    private static IEnumerable<SceneObject> Laid(FairGame game, SceneObject[] places, Template tool, Vector3 aside)
    {
        foreach (var place in places)
        {
            var thing = tool.Build();
            thing.SetPose(place.Position + aside, place.Rotation);
            var spawner = new ObjectSpawner { spawnPrefabs = [new(tool)], respawn = true, respawnOnlyInFreeSpace = true };
            spawner.SetSpawnedObject(thing);
            yield return thing;
            yield return new SceneObject("place of " + tool.Name, spawner, new SpawnOnMinigameReset { minigameID = game.Id, spawner = spawner })
            {
                LocalPosition = place.Position + aside, LocalRotation = place.Rotation,
            };
        }
    }
}
