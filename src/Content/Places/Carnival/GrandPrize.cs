using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>The big wheel that watches all games, and what it has for whoever has won each of them: on one evening, all players together.</summary>
internal static class GrandPrize
{
    private const int Bulbs = 24;
    private const float Rim = 20.4f, Front = -1.9f, Large = 5; // units in the wheel; times a stall's bulb

    private static readonly Vector3 Board = new(7.2f, 8.4f, 18.6f), Falls = new(5, 24, 30), Lands = new(1, 0, 4);

    private static readonly AudioClip fanfare = new("Fanfare", 1.6f, static () =>
    {
        var notes = new Sketch(1.6);
        foreach (var (at, hertz, lasts) in ((double, double, double)[])[(0, 392, 0.1), (0.13, 523, 0.1), (0.26, 659, 0.1), (0.39, 784, 0.16), (0.62, 659, 0.1),
            (0.75, 784, 0.6)])
            for (int overtone = 1; overtone < 7; overtone++) notes.Sine(at, hertz * overtone, hertz * overtone, 0.1, 0.012, lasts, 0.6 / overtone);
        return notes.Driven(1.3).InRoom(0.4, 0.3, 0.2).Faded().Loud(-12).Samples;
    });

    public static IEnumerable<SceneObject> Over(SceneObject wheel)
    {
        yield return Watching(wheel);
        var (board, lamps) = Sign();
        yield return board;
        yield return Count(lamps);
    }

    private static SceneObject Watching(SceneObject wheel)
    {
        SceneObject[] places =
            [.. Enumerable.Range(0, Bulbs).Select(static i => MathF.SinCos(i * MathF.Tau / Bulbs)).Select(static at => new SceneObject("bulb")
        {
            LocalPosition = new(at.Cos * Rim, at.Sin * Rim, Front),
        })];
        var bulbs = FairBoard.Bulbs(places, out var row);
        foreach (var bulb in row.Children) bulb.LocalScale = new(Large);
        row.Add(new Clockwork());
        wheel.Add(row);
        var games = FairGame.All.Select(static game => new MinigameActionsBinder { minigameID = game.Id, activationEventList = [OnStart] }).ToArray();
        var spin = wheel.Add(new SpinBehaviour { axis = Vector3.UnitZ, speed = 0.11f });
        return new SceneObject("Big wheel",
            [new BaseItem { canBeDestroyedOffCamera = false }, .. games, new FairWheel { spin = spin, bulbs = bulbs, games = games }]);
    }

    /// <summary>On a mast between the stalls, a lamp for each.</summary>
    private static (SceneObject Board, GameLightComponent[] Lamps) Sign()
    {
        const float Wide = 4.6f, High = 1.5f;
        var wood = new Material("prize board") { Colour = new(0.34f, 0.05f, 0.04f, 1), Roughness = 0.5f };
        var gold = new Material("prize rim") { Colour = new(0.8f, 0.5f, 0.12f, 1), Roughness = 0.3f, Metal = 0.5f };
        var board = new SceneObject("Grand prize board", new MeshView(Shapes.Box(new(Wide, High, 0.16f), wood))) { LocalPosition = Board };
        board.Add(new SceneObject("rim", new MeshView(Shapes.Box(new(Wide + 0.2f, High + 0.2f, 0.1f), gold))) { LocalPosition = new(0, 0, 0.05f) });
        board.Add(new SceneObject("mast", new MeshView(Shapes.Box(new(0.24f, Board.Y, 0.24f), gold)), new BoxCollider { Size = new(0.24f, Board.Y, 0.24f) })
        {
            LocalPosition = new(0, -Board.Y / 2, 0.2f), Layer = Layers.Scene,
        });
        board.Add(new SceneObject("words", new TextView
        {
            Text = YOX_LanguageSystem.Sign("GRAND PRIZE"), size = new(Wide * 0.9f, High * 0.5f),
            height = 0.62f, colour = new(1, 0.62f, 0.16f, 1), isHeadline = true
        })
        { LocalPosition = new(0, 0.28f, -0.1f) });
        SceneObject[] places =
            [.. FairGame.All.Select(static (_, i) =>
                new SceneObject("lamp") { LocalPosition = new((i - (FairGame.All.Length - 1) / 2f) * 0.54f, -0.42f, -0.1f) })];
        var lamps = FairBoard.Bulbs(places, out var row).lamps;
        row.Get<GameLightGroup>()!.activationEventList.Clear(); // each is lit by itself
        foreach (var bulb in row.Children) (bulb.LocalScale, bulb.LocalRotation) = (new(2.2f), Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        board.Add(row);
        return (board, [.. lamps]);
    }

    /// <summary>The first win of each counts.</summary>
    private static SceneObject Count(GameLightComponent[] lamps)
    {
        var wins = FairGame.All.Select(static game => new ReceiveMinigameActionComponent { minigameID = game.Id, actionToBindTo = MinigameAction.win })
            .ToArray();
        for (int i = 0; i < wins.Length; i++) wins[i].activateEvents.Add(lamps[i].TurnON);
        var all = new ScoringComponent { targetCount = wins.Length, ScoreAddingComponents = [.. wins] };
        bool isGiven = false;
        all.OnCounterReached.Add(() =>
        {
            if (isGiven) return;
            isGiven = true;
            Drop();
        });
        all.activateEvents.Add(() =>
        {
            if (Array.TrueForAll(wins, static win => win.isActivated)) SoundManager.instance.OrNull()?.playSound(fanfare, Board, 1);
        });
        return new SceneObject("Grand prize", [new BaseItem { canBeDestroyedOffCamera = false }, .. wins, all]);
    }

    /// <summary>Out of the wheel, over the roofs, into the middle of the square.</summary>
    private static void Drop()
    {
        const float Seconds = 2;
        if (Conduit.Spawn(Fair.GrandBear, Falls, Yaw.Turn(MathF.PI)) is not { } bear) return;
        var body = bear.Get<RigidBody>()!;
        body.Velocity = (Lands - Falls) / Seconds + Vector3.UnitY * (Physics.Gravity * Seconds / 2);
        if (bear.Get<objectController>() is { } prop) prop.isNeeded = true;
    }
}
