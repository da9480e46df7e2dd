using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Every game of the fair, played with keys and mouse or a gamepad by somebody quick, and by somebody slow.</summary>
public sealed class FairTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData("striker", 2.5f)]
    [InlineData("darts", 2.5f)]
    [InlineData("hoops", 2.5f)]
    [InlineData("ducks", 2.5f)]
    [InlineData("water", 2.5f)]
    [InlineData("teeth", 2.5f)]
    [InlineData("archery", 6)]
    [InlineData("whack", 1.1f)]
    public void AGameIsWonByTheQuickAndLostByTheSlow(string stall, float slow)
    {
        Assert.Equal(MinigameState.win, Play(stall, 0.1f, isPad: false));
        Assert.Equal(MinigameState.lose, Play(stall, slow, isPad: false));
        // The others need some luck, too.
        Assert.Contains(MinigameState.win, Enumerable.Range(1, 3).Select(seed => Play(stall, 0.1f, isPad: true, seed)));
        Assert.All((int[])[0, 100], height =>
            Assert.Contains(MinigameState.win, Enumerable.Range(1, 3).Select(seed => Play(stall, 0.1f, isPad: false, seed, height))));
    }

    /// <summary>Giants' mallets once came down before the pad, and small people couldn't get at theirs.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(25)]
    [InlineData(50)]
    [InlineData(75)]
    [InlineData(100)]
    public void TheBellIsRungAtEveryHeight(int height) =>
        Assert.All((bool[])[false, true], isPad => Assert.Equal(MinigameState.win, Play("striker", 0.1f, isPad, height: height)));

    /// <summary>It once lay at the counter's end, and two winners went away without it.</summary>
    [Theory]
    [InlineData("striker")]
    [InlineData("darts")]
    [InlineData("hoops")]
    [InlineData("ducks")]
    [InlineData("water")]
    [InlineData("teeth")]
    [InlineData("archery")]
    [InlineData("whack")]
    public void APrizeFallsBeforeItsWinnerAndStaysThereWhole(string name)
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(5); // the bow takes its time to settle
        var stall = Scenes.Find("stall of " + name)!.Get<FairStall>()!;
        var stand = stall.targets[0].Object.Scene!.Roots.Select(root => root.Below($"marker.{name}.stand")).First(static found => found is not null)!;
        night.Manager.transferPlayerPosition(stand.Position with { Y = 0 }, stand.Rotation, true);
        SceneObject[] tools = [.. stall.Get<ToolRack>()!.Tools];
        Vector3[] lay = [.. tools.Select(static tool => tool.Position)];
        stall.start.ActivateComponent();
        night.Run(0.2);
        stall.game.AddScore(stall.game.winScore);
        night.Run(4);

        var prize = stall.prize!.GetSpawnedObject();
        Assert.True(prize.Exists() && stall.prize.IsWaiting, "it is gone");
        Assert.True(prize.Position.Y > 2.3f, $"it fell down, to {prize.Position:0.0}");
        var eye = CameraRigs.cameraTransform!;
        var way = Vector3.Normalize((prize.Position - eye.Position) with { Y = 0 });
        Assert.InRange(Vector3.Dot(way, Vector3.Normalize(eye.Forward with { Y = 0 })), 0.7f, 1);
        Assert.All(tools.Zip(lay), static tool => Assert.True(Vector3.Distance(tool.First.Position, tool.Second) < 0.15f, $"it pushed {tool.First.Name}"));
    }

    /// <summary>He hammers for a whole game, and not at them.</summary>
    [Fact]
    public void WhoeverWatchesAGameTakesNoBlowForHisOwn()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        var visitor = Scenes.Add(new SceneObject("visitor", new FairVisitor("striker") { pause = 0 }));
        var game = Scenes.Find("stall of striker")!.Get<MinigameControlComponent>()!;
        night.RunUntil(() => game.IsPlaying, within: 20);
        visitor.Destroy(); // who only hammers, and hits seldom when he should
        var behind = CameraRigs.cameraTransform!.Position - CameraRigs.cameraTransform.Forward with { Y = 0 } * 3.5f;
        var atlas = night.Manager.currentAliveEnemies.First(static patron => patron.Object.Root.Name == "Atlas");
        atlas.setRootPosition(behind with { Y = 0 }, Quaternion.Identity);
        for (int i = 0; i < 40; i++)
        {
            if (game.IsPlaying) Assert.False(atlas.patience.IsUneasy || atlas.isInCombat());
            night.Tap(Key.MouseRight, then: 0.2);
        }
    }

    [Fact]
    public void TheBoardSaysWhatAWrongHeadCostsAndThenCountsOn()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        var stall = Scenes.Find("stall of whack")!.Get<FairStall>()!;
        stall.start.ActivateComponent();
        night.Run(0.2);
        Assert.True(stall.score.Enabled && stall.call.Text == "", stall.call.Text);
        stall.targets.SelectMany(static head => head.Worth).First(static worth => worth.scoreValue < 0).ActivateComponent();
        night.Run(0.2);
        Assert.Equal(("NOT HER! -2", "NOT HER! -2"), (stall.call.Text, stall.rule.Text));
        Assert.False(stall.score.Enabled, "the points stand across it");
        night.Run(1.5);
        Assert.True(stall.score.Enabled && stall.call.Text == "", stall.call.Text);
        Assert.Equal("ONLY THE MEN", stall.rule.Text);
        Assert.Equal(-2, stall.game.currentScore);
    }

    [Fact]
    public void WhoeverLooksAtTheBullHitsIt()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        Scenes.Add(new SceneObject("visitor", new FairVisitor("archery")));
        var game = Scenes.Find("stall of archery")!.Get<MinigameControlComponent>()!;
        night.RunUntil(() => game.currentScore > 0, within: 10);
        Assert.Equal(8, game.currentScore);
        Assert.Contains(DiscoveryManager.DiscoveredAchievements, static move => move.ID == DiscoveryID.Bullzeye);
    }

    /// <summary>It once was back on the counter while somebody took his time.</summary>
    [Theory]
    [InlineData(0.2f, 0)]
    [InlineData(0.6f, 8)]
    [InlineData(1.3f, 8)]
    [InlineData(3, 8)]
    public void AnArrowFliesAsFarAsItWasDrawnHoweverLongThatTook(float seconds, int points)
    {
        using var night = AtTheBows();
        var stall = Scenes.Find("stall of archery")!;
        var arrow = Shoot(night, stall, seconds);
        Assert.Equal(points, stall.Get<MinigameControlComponent>()!.currentScore);
        Assert.True(arrow.Position.X < -26, $"{arrow.Position}"); // it lies or sticks behind the counter, where he sees it
    }

    /// <summary>What pulls at it until then once took it a hand's breadth to one side or the other.</summary>
    [Fact]
    public void WhereAnArrowComesDownIsNoMatterOfTheMomentInWhichItIsLoosed()
    {
        using var night = AtTheBows();
        var stall = Scenes.Find("stall of archery")!;
        var first = Shoot(night, stall, 0.9).Position;
        for (int i = 1; i < 4; i++) Assert.InRange(Vector3.Distance(first, Shoot(night, stall, 0.9 + i * 0.006).Position), 0, 0.03);
    }

    private static Night AtTheBows()
    {
        var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        night.SendEverybodyHome();
        night.Manager.transferPlayerPosition(new(-19.5f, 0, -8.7f), Yaw.Turn(-MathF.PI / 2), true);
        night.Run(0.5);
        Take(night, Scenes.Find("stall of archery")!.Get<ToolRack>()!.Tools.First(static tool => tool.Name == "ToyBow"), Key.Q);
        return night;
    }

    /// <returns>The arrow, in the target.</returns>
    private static SceneObject Shoot(Night night, SceneObject stall, double seconds)
    {
        var arrow = stall.Get<ToolRack>()!.Tools.First(static tool => tool.Name == "ToyArrow" && tool.Get<Clinging>() is not { IsStuck: true });
        Take(night, arrow, Key.E);
        LookAt(night, Scenes.Find("ArcheryButt")!.Position);
        night.Hold(seconds, Key.MouseRight);
        night.Run(0.9);
        return arrow;
    }

    private static void Take(Night night, SceneObject thing, Key key)
    {
        LookAt(night, thing.Position);
        night.Tap(key, then: 1);
    }

    private static void LookAt(Night night, Vector3 place)
    {
        for (int i = 0; i < 6; i++)
        {
            night.LookAt(place);
            night.Run(0.1);
        }
    }

    /// <summary>Its head may get between block and tower, and must not keep his arm there.</summary>
    [Fact]
    public void ASwungMalletComesBackIntoTheHand()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        night.SendEverybodyHome();
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var mallet = Fair.Mallet.Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!;
        hand.StartGrab(mallet);
        var pad = Scenes.Find("StrikerPad")!.Position;
        foreach (float ahead in (float[])[-0.6f, 0, 0.5f])
            foreach (float above in (float[])[0, 0.3f, 0.3f, 1])
            {
                night.Manager.transferPlayerPosition(pad with { Y = 0 } + new Vector3(-1.2f, 0, ahead - 2.9f), Quaternion.Identity, true);
                night.Run(0.3);
                for (int i = 0; i < 4; i++)
                {
                    night.LookAt(pad + Vector3.UnitY * above);
                    night.Run(0.1);
                }
                night.Hold(0.4, Key.MouseRight);
                night.Run(1.6);
                Assert.InRange(Vector3.Distance(mallet.GetClosestGrabPoint(hand.Object, hand.playerHand)!.Position, hand.GetAttachSocket().Position), 0, 0.3f);
            }
    }

    /// <summary>What he sees of his mallet seems to meet the pad.</summary>
    [Fact]
    public void ABlowAtThePadMeetsItOrOneIsToldToGoNearer()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        var pad = Scenes.Find("StrikerPad")!.Get<StrikerTarget>()!;
        bool isHit = false;
        pad.Touched += () => isHit = true;
        List<string> silent = [];
        foreach (bool armed in (bool[])[false, true])
        {
            if (armed) night.Give(Fair.Mallet);
            for (float away = 2; away < 6.2f; away += 0.5f)
            {
                night.Run(2.5); // the slide lands, and what was said goes
                isHit = false;
                night.Manager.transferPlayerPosition(pad.Object.Position with { Y = 0 } - Vector3.UnitZ * away, Quaternion.Identity, true);
                night.Run(0.3);
                for (int i = 0; i < 4; i++) night.LookAt(pad.Object.Position + Vector3.UnitY * 0.3f);
                night.Tap(Key.MouseRight, then: 0.6);
                bool isTold = UseHint.Current!.Card?.Text == "Go nearer";
                if (isHit == isTold) silent.Add($"{(armed ? "with a mallet" : "bare")} from {away}: {(isHit ? "hit, and told" : "neither")}");
            }
        }
        Assert.Empty(silent);
    }

    /// <summary>Fists and bottles come later: at a counter he plays.</summary>
    [Fact]
    public void NobodyIsTaughtToFightAtAStall()
    {
        using var night = Night.In(GameScene.Carnival);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        night.Run(1);
        var visitor = Scenes.Add(new SceneObject("visitor", new FairVisitor("darts") { pause = 2 }));
        var game = Scenes.Find("stall of darts")!.Get<MinigameControlComponent>()!;
        night.RunUntil(() => game.IsPlaying, within: 20);
        for (int second = 0; second < 15; second++)
        {
            night.Run(1);
            Assert.Null(Scenes.Find<Lessons>()!.Card?.Text);
        }
    }

    /// <param name="height">From 0 to 100, as the street's board sets it.</param>
    private MinigameState Play(string stall, float pause, bool isPad, int seed = 1, int height = 50)
    {
        using var night = Night.In(GameScene.Carnival, seed);
        night.RunUntil(() => night.Manager.playerBip.Exists(), within: 10);
        if (height != 50) night.Manager.playerBip!.heightController!.UpdateOffsetAndResizePuppet(height);
        night.Run(height == 50 ? 1 : 2); // he grows for a while
        var player = new FairVisitor(stall, isPad) { pause = pause };
        Scenes.Add(new SceneObject("visitor", player));
        night.Run(0.1);
        var game = Scenes.Find("stall of " + stall)!.Get<MinigameControlComponent>()!;
        double began = -1, t = 0;
        for (; t < 60 && game.minigameState is not (MinigameState.win or MinigameState.lose); t += 0.1)
        {
            if (game.IsPlaying && began < 0) began = t;
            night.Run(0.1);
        }
        var ended = game.minigameState;
        output.WriteLine($"{stall}{(isPad ? " by pad" : "")}, height {height}, {pause} s before each try: {ended}, {game.currentScore} of {game.winScore}, "
            + $"{player.Tries} tries, took {t - began:F1} of {game.timeLimitComponent!.delay} s");
        return ended;
    }
}
