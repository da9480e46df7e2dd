namespace LastOrders.Tests;

/// <summary>Several at once, and still fair.</summary>
public sealed class BrawlTests
{
    /// <summary>A key can be held for ever, arms can't.</summary>
    [Fact]
    public void ArmsThatAreHeldUpForTooLongSinkAndAreSoonFreshAgain()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        Sparring.Face(night.Manager.getEnemyWithID(0)!, 5); // where nobody fights they don't tire
        float Height() => TrackedDevice.Current.Left.Pose.Position.Y;
        bool IsGuarded() => night.Manager.playerBip!.RaisedHand.Exists();

        Input.Press(Key.Space);
        night.Run(2);
        float up = Height();
        night.Run(3.5);
        Assert.True(IsGuarded(), "they only tremble yet");
        night.Run(3);
        Assert.False(IsGuarded());
        Assert.True(Height() < up - 0.1f, $"{Height()} after {up}");

        Input.Release(Key.Space);
        night.Run(0.6);
        Input.Press(Key.Space);
        night.Run(1);
        Assert.True(IsGuarded());
        Assert.Equal(up, Height(), 0.05f);
    }

    /// <summary>From the moment in which she is angry, whether she strikes or not.</summary>
    [Fact]
    public void AWomanHasEnoughOfAFightAfterFiveSeconds()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        var mia = Sparring.Face(night.Manager.getEnemyWithID(2)!, 6);
        night.RunUntil(() => mia.femaleRunningAway, within: 7);
    }

    /// <summary>His arms are as short as his legs: he has to come nearer than others.</summary>
    [Fact]
    public void AShortManHitsWhoeverStandsStillBeforeHim()
    {
        using var night = Night.In(GameScene.SaloonBar, seed: 7);
        night.Run(2);
        var ned = night.Manager.currentSceneEnemies.First(static one => one.Object.Root.Name == "Ned");
        night.Manager.transferPlayerPosition(new(-2.5f, 0, -6.2f), Quaternion.Identity, true);
        night.Run(1);
        night.Manager.Quarrel.MakeEnemyAggressive(ned);
        night.RunUntil(() =>
        {
            night.LookAt(ned.headTransform!.Position);
            return night.Manager.playerBip!.isFallDown;
        }, within: 25);
    }

    /// <summary>Through the gap beside a bench nobody walks: knocked in behind it, he would stand there for the rest of the night.</summary>
    [Theory]
    [InlineData(0.9f)]
    [InlineData(0)]
    public void WhoeverIsShutInBehindABenchComesOutOverIt(float gap)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 6.5f);
        var middle = otis.agent!.Object.Position;
        foreach (var side in (Vector3[])[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
        {
            float wide = side.X == 0 ? 3.5f : 2.5f - 2 * gap;
            var bench = new BoxCollider { Size = new(wide, 2.2f, 0.5f), Center = new(0, 1.1f, 0) };
            Scenes.Add(new SceneObject("bench", bench) { Position = middle + side * 1.5f, Rotation = Yaw.Turn(Yaw.Of(side)), Layer = Layers.Scene });
        }
        Scenes.Find<NavMesh>()!.Build();
        night.RunUntil(() => Vector3.Distance(otis.GetRootPosition() with { Y = 0 }, middle) > 2.2f, within: 9);
        night.Run(1);
        Assert.True(otis is { isFallDown: false, State: EnemyState.Combat });
    }

    /// <summary>Who comes near with open cuffs needn't explain himself.</summary>
    [Fact]
    public void OpenCuffsAreUnderstoodByWhoeverIsAwake()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(3);
        var rico = Sparring.Face(night.Manager.getEnemyWithID(1)!, 2.4f, fights: false);
        night.Run(0.5);
        Assert.Equal(EnemyState.Hangingout, rico.State);
        var made = Content.Arrest.Handcuffs.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward, Quaternion.Identity);
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(made.Get<GrabbableEntity>()!);
        night.RunUntil(() => rico.State == EnemyState.Combat, within: 2);
    }

    /// <summary>The tablet on the counter: he has another face, and stands where he stood.</summary>
    [Fact]
    public void WhoeverGetsANewFaceIsMadeAnewOnHisPlace()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(3);
        var hank = night.Manager.getEnemyWithID(3)!;
        int before = night.Manager.currentAliveEnemies.Count;
        CharacterSpawnManager.instance!.ResetCharacter("Hank");
        night.RunUntil(() => night.Manager.getEnemyWithID(3) is { characterIsReady: true } other && other != hank, within: 3);
        night.Run(1);
        Assert.Equal(before, night.Manager.currentAliveEnemies.Count);
        Assert.InRange(Vector3.Distance(night.Manager.getEnemyWithID(3)!.animator!.Object.Position, hank.OriginalPosition), 0, 1.5f);
    }

    /// <summary>Who has been sent back to his evening is often called again at once: without a turn he would dance round the player for ever.</summary>
    [Fact]
    public void WhoeverIsCalledToTheFightAgainMayStrike()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(0.5);
        var otis = night.Manager.getEnemyWithID(0)!;
        night.Manager.StartCombat();
        night.Manager.Quarrel.MakeEnemyAggressive(otis);
        otis.startHangingout();
        Assert.Equal(EnemyState.Combat, otis.State);
        night.RunUntil(() => night.Manager.playerBip!.isFallDown, within: 60);
    }

    [Fact]
    public void TheyComeOneAfterTheOtherAndWhoIsntMeantMakesRoom()
    {
        const float Room = 4;
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        night.Manager.transferPlayerPosition(new Vector3(-3, 0, -1), Quaternion.Identity, true);
        var fighters = new[] { 0, 1, 3 }.Select(id => night.Manager.getEnemyWithID(id)!).ToArray();
        var watches = night.Manager.getEnemyWithID(2)!;
        Sparring.Stand(watches, new(-1, 0, 1));
        watches.SetCharacterSpotRepositionFallBack(true);
        night.Manager.StartCombat();
        foreach (var patron in fighters) night.Manager.Quarrel.MakeEnemyAggressive(patron);

        var eyes = CameraRigs.cameraTransform!;
        int unseen = 0;
        List<float> blows = [];
        var striking = new HashSet<EnemyBip>();
        float least = VenueRules.Here.breath * 0.6f / 3;
        for (int i = 0; i < 40 * World.FramesPerSecond; i++)
        {
            night.World.RunFrames();
            foreach (var patron in fighters)
                if (!patron.isAttacking) striking.Remove(patron);
                else if (striking.Add(patron))
                {
                    blows.Add(Time.Now);
                    if (MathLib.Angle(eyes.Forward with { Y = 0 }, (patron.animator!.Object.Position - eyes.Position) with { Y = 0 }) > 50) unseen++;
                }
        }
        Assert.True(blows.Count >= 4, $"{blows.Count} blows");
        Assert.All(blows.Zip(blows.Skip(1)), pair => Assert.True(pair.Second - pair.First >= least, $"{pair.Second - pair.First:0.00} s between two blows"));
        Assert.True(unseen * 4 <= blows.Count, $"{unseen} of {blows.Count} blows from beside or behind a player who never turns");
        Assert.True(((watches.animator!.Object.Position - eyes.Position) with { Y = 0 }).Length() > Room);
    }

    /// <summary>Else whoever was floored would floor the player with his first blow.</summary>
    [Fact]
    public void WhoeverHasJustGotUpHasToFindHimselfBeforeHeStrikes()
    {
        const float Least = 2; // seconds
        using var night = Night.In(GameScene.ModernBar, seed: 5);
        night.Run(1);
        GameGlobeData.SetGodModeOn(true);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        otis.difficulty = 1000; // he would strike at once
        for (int i = 0; i < 3; i++)
        {
            otis.FallDown();
            night.RunUntil(() => !otis.isFallDown, within: 20);
            float up = Time.Now;
            night.RunUntil(() => otis.IsStriking, within: 60);
            Assert.True(Time.Now - up > Least, $"{Time.Now - up:0.0} s");
        }
    }

    /// <summary>The list has him once more, and nobody else is left: no player waits until he has crawled out and walked in again.</summary>
    [Fact]
    public void WhoWouldComeAgainTurnsRoundBeforeTheDoorWhenNobodyElseIsLeft()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Manager.Waves.waveListOverride = [0, 0];
        night.Manager.Waves.initEnemyList();
        night.Run(1);
        var otis = night.Manager.getEnemyWithID(0)!;
        foreach (var other in night.Manager.currentSceneEnemies.Where(patron => patron != otis).ToArray())
        {
            night.Manager.currentAliveEnemies.Remove(other);
            other.Object.Root.DestroyNow();
        }
        (night.Manager.Waves.CurrentPhase, night.Manager.defeatedEnemies) = (1, 0);
        GameGlobeData.SetGodModeOn(true);
        night.Manager.transferPlayerPosition(new Vector3(-12, 0, -6), Quaternion.Identity, true);
        night.Manager.StartCombat();

        PatronTests.Strike(otis, 200);
        night.RunUntil(() => otis.isDead, within: 2);
        night.RunUntil(() => !otis.isDead && otis is { isFallDown: false, State: EnemyState.Combat }, within: 20);
        Assert.Equal((1, GameState.Fighting), (night.Manager.defeatedEnemies, night.State));
        Assert.True(otis.life >= 100);

        PatronTests.Strike(otis, 300);
        night.RunUntil(() => night.State == GameState.GameEnd, within: 20);
    }

    /// <summary>From the first blow on: no lull, and no queue.</summary>
    [Fact]
    public void ThereIsAlwaysSomebodyToFightAndOftenTwo()
    {
        const float Longest = 5, Seconds = 80;
        using var night = Night.In(GameScene.ModernBar, seed: 11);
        GameGlobeData.SetGodModeOn(true);
        Scenes.KeepAcrossScenes(new SceneObject("stranger", Newcomer.As("attentive", seed: 11)));
        night.RunUntil(() => night.State == GameState.Fighting, within: 20);
        float alone = 0, several = 0, fought = 0;
        for (; fought < Seconds && night.State == GameState.Fighting; fought += Time.Delta)
        {
            night.World.RunFrames();
            var here = night.Manager.currentAliveEnemies.Where(patron => patron is { isDead: false } && night.Manager.EnemyCountsScore(patron)).ToArray();
            alone = here.Any(static patron => patron.State != EnemyState.Coming) ? 0 : alone + Time.Delta;
            Assert.True(alone < Longest, $"Nobody there after {fought:0} s");
            if (here.Count(static patron => patron is { State: EnemyState.Combat, isFallDown: false }) > 1) several += Time.Delta;
        }
        Assert.True(several > 0.3f * fought, $"{several:0} s of {fought:0}");
    }

    [Fact]
    public void WhoeverGloatsOverAPlayerStandsInNobodyElse()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Manager.transferPlayerPosition(new(-4, 0, 3), Yaw.Turn(1), true);
        night.Run(2);
        var (one, other) = (Sparring.Face(night.Manager.getEnemyWithID(0)!, 5), Sparring.Face(night.Manager.getEnemyWithID(1)!, 7));
        night.Run(0.5);
        night.Manager.playerBip!.DealLethalDamage();
        night.RunUntil(() => night.State == GameState.PlayerKO, within: 15);
        other.agent!.Warp(one.agent!.Object.Position.AddX(0.4f));
        night.Run(0.7);
        Assert.InRange(Vector3.Distance(one.agent.Object.Position, other.agent.Object.Position), 1.5f, 6);
    }
}
