using LastOrders.Content;
using static LastOrders.DestructibleBodyPartType;

namespace LastOrders.Tests;

/// <summary>The fight at the end of a night, and that the night always goes on.</summary>
public sealed class BossTests
{
    /// <summary>Whoever is careful wins at the latest with the third try.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void FromTheLastDefeatToTheBoard(bool isPad) => Assert.Contains([4, 5, 6, 7, 8, 9, 10], seed => Wins(seed, isPad));

    private static bool Wins(int seed, bool isPad)
    {
        using var night = Night.In(GameScene.PoliceStation, seed);
        night.Manager.Waves.waveListOverride = [5];
        Scenes.KeepAcrossScenes(new SceneObject("player", Rehearsal.As("careful", isPad)));
        night.RunUntil(() => night.State is GameState.BossAnticipation or GameState.GameEnd, within: 120);
        if (night.State == GameState.GameEnd) return false;
        night.RunUntil(static () => BossManager.Boss is { aiEnabled: true }, within: 60);
        night.RunUntil(() => night.State == GameState.GameEnd, within: 480);
        return Preferences.GetInt("ZUP_BossIsFinished5") == 1 && GameGlobeData.getBarIsFinished(GameScene.PoliceStation);
    }

    /// <summary>Behind desks, in cells, in corners: he comes, or his claw does.</summary>
    [Theory]
    [InlineData(6.6f, -3), InlineData(-9.6f, 1.5f), InlineData(-16, -16), InlineData(-16, 16), InlineData(10, 15), InlineData(23, -15), InlineData(33, 0)]
    public void NobodyIsSafeAnywhere(float x, float z)
    {
        using var night = WithBossOut(seed: 3);
        Stand(night, x, z);
        night.RunUntil(() => night.Manager.playerBip!.isFallDown, within: 60);
    }

    /// <summary>Whoever has something between himself and the claw is safe: it comes back with that.</summary>
    [Theory, InlineData("TrashCan"), InlineData("Boombox"), InlineData("a patron")]
    public void HisClawTakesWhatIsInItsWay(string between)
    {
        using var night = WithBossOut(seed: 3);
        var (boss, claw) = ((BossBip)BossManager.Boss!.bipedal, Scenes.Find<BossHook>()!);
        BossManager.Boss.SetEnabled(false);
        boss.animator!.Object.SetPose(new(12, 0, 0), Rotations.Facing(-Vector3.UnitX));
        boss.marionette!.Rebuild();
        night.Run(0.5);
        var player = night.Manager.playerBip!;
        Stand(night, 0, boss.animator.Bone("lHand").Position.Z);
        boss.targetPlayer = player;
        var middle = Vector3.Lerp(boss.animator.Bone("lHand").Position, player.getPlayerHeadPosition(), 0.5f);
        RigidBody what;
        if (between == "a patron")
        {
            night.Manager.Waves.spawnEnemyWalkIn(0, isFight: false);
            night.RunUntil(static () => Peer.Patron(0) is { characterIsReady: true }, within: 2);
            what = Sparring.Stand(Peer.Patron(0), middle with { Y = 0 }).getBodyByName("torso")!.Get<RigidBody>()!;
        }
        else
        {
            what = Catalogue.Named(between).Make(middle, Quaternion.Identity).Get<RigidBody>()!;
            what.UseGravity = false;
        }
        night.Run(0.1);
        float before = what.Object.Position.X;
        claw.StartHook();
        night.Run(1.2);
        claw.EndHook();
        Assert.False(player.isFallDown);
        Assert.True(what.Object.Position.X > before + 3, $"it is at {what.Object.Position}, and was at {before}");
    }

    /// <summary>It would hold him by an arm for the rest of the night.</summary>
    [Fact]
    public void ACoatHookDoesntCatchHim()
    {
        using var night = WithBossOut(seed: 3);
        GameGlobeData.SetGodModeOn(true);
        var (he, hook) = (Scenes.Find<BossBip>()!, Scenes.Find("CoatHook")!.Position);
        var hand = he.marionette!.Muscles.First(static muscle => muscle.Name == "rLowerArm").Body;
        he.animator!.Object.Position = hook.SubtractZ(3.5f) with { Y = 0 };
        he.marionette!.Rebuild();
        for (int i = 0; i < 20; i++)
        {
            hand.Teleport(hook, hand.Object.Rotation);
            night.Run(0.1);
        }
        Assert.DoesNotContain(Scenes.FindAll<JointManager>(), joint => joint.TargetObject.Root == he.Object.Root);
    }

    /// <summary>Whatever he has lost, it isn't enough to stand there.</summary>
    [Theory, InlineData(leftArm, rightArm), InlineData(legs, camera)]
    public void WhatIsLeftOfHimStillFloorsWhoeverStays(DestructibleBodyPartType first, DestructibleBodyPartType second)
    {
        using var night = WithBossOut(seed: 5);
        GameGlobeData.SetGodModeOn(true);
        Sparring.Break(first);
        Sparring.Break(second);
        night.Run(1);
        GameGlobeData.SetGodModeOn(false);
        Stand(night, 0, 0);
        night.RunUntil(() => night.Manager.playerBip!.isFallDown, within: 40);
    }

    [Fact]
    public void WithoutArmsHeRamsAndWithoutLegsHeCrawls()
    {
        using var night = WithBossOut(seed: 5);
        GameGlobeData.SetGodModeOn(true);
        Stand(night, 0, 0);
        var boss = BossManager.Boss!;
        HashSet<string> moves = [];

        Sparring.Break(leftArm);
        Sparring.Break(rightArm);
        RunUntilSeen("BossRam");
        Sparring.Break(legs);
        Assert.True(boss.bipedal.isFallDown);
        Stand(night, 20, -10);
        RunUntilSeen("BossCrawl", "BossLunge");

        void RunUntilSeen(params string[] wanted)
        {
            for (int frame = 0; frame < 40 * World.FramesPerSecond && !moves.IsSupersetOf(wanted); frame++)
            {
                night.World.RunFrames();
                moves.Add(boss.bipedal.currentAnimation);
            }
            Assert.True(moves.IsSupersetOf(wanted),
                $"{string.Join(", ", moves)}; now {boss.currentState}, stage {boss.currentBattleStage}, lies {boss.bipedal.isFallDown}");
        }
    }

    /// <summary>He comes out of his own door, and gets up where he lay.</summary>
    [Fact]
    public void HeIsNeverSuddenlySomewhereElse()
    {
        using var night = WithBossOut(seed: 5);
        GameGlobeData.SetGodModeOn(true);
        var body = BossManager.Boss!.bipedal;
        var last = body.GetRootPosition();
        Assert.InRange(Vector3.Distance(last with { Y = 0 }, BossManager.instance!.bossSpawnPos!.Position with { Y = 0 }), 0, 2);
        Run(seconds: 8);
        Sparring.Break(legs);
        Run(seconds: 10);

        void Run(int seconds)
        {
            for (int frame = 0; frame < seconds * World.FramesPerSecond; frame++)
            {
                night.World.RunFrames();
                var hips = body.GetRootPosition(); // what is seen of him: the place he stands on moves under them, as he gets up
                Assert.InRange(Vector3.Distance(hips, last), 0, 0.5f);
                last = hips;
            }
        }
    }

    /// <summary>Each blow is announced in words that say what helps, to be heard and to be read.</summary>
    [Fact]
    public void AnOfficerWarnsBeforeHeStrikes()
    {
        using var night = WithBossOut(seed: 8);
        GameGlobeData.SetGodModeOn(true);
        Stand(night, 5, 0);
        night.RunUntil(static () => BossManager.Boss!.currentState is BossAttackState, within: 40);
        night.Run(seconds: 0.3);
        string? said = BossManager.Machine!.soundsController!.Lip!.Line?.Text;
        Assert.True(said is "Hands up!" or "Mind your head!", said);
        Assert.Contains(Camera.Main!.Object.Child("glass")!.Children, static strip => strip.Name == "speech" && strip.IsActive);
    }

    [Fact]
    public void ALostPartIsAThingThatCanBeTaken()
    {
        using var night = WithBossOut(seed: 6);
        Sparring.Break(rightArm);
        night.Run(seconds: 2);
        var fist = GrabbableEntity.Known.Single(static thing => thing.Object.Name == "Police.rightArm");
        Assert.InRange(fist.Object.Position.Y, 0, 2);
        Assert.True(fist.isGrabbable);
    }

    /// <summary>In his last stage it is gone with its rope, and the arm that is torn off later brings no second one.</summary>
    [Fact]
    public void HeLosesHisClawOnce()
    {
        using var night = WithBossOut(seed: 6);
        GameGlobeData.SetGodModeOn(true);
        Assert.Equal(0, Claws());
        foreach (var part in (DestructibleBodyPartType[])[siren, camera, head, body]) Sparring.Break(part);
        night.RunUntil(static () => BossManager.Boss!.battleStage == AIBattleStage.omega, within: 20);
        night.Run(seconds: 1);
        Assert.Equal(1, Claws());
        Sparring.Break(leftArm);
        night.Run(seconds: 1);
        Assert.Equal(1, Claws());

        static int Claws() => GrabbableEntity.Known.Count(static thing => thing.Object.Name == "Police.claw");
    }

    /// <summary>He dies by the hit after the last part, on his feet, and not before.</summary>
    [Fact]
    public void OneMoreHitThanPartsBeatsHim()
    {
        using var night = WithBossOut(seed: 7);
        GameGlobeData.SetGodModeOn(true);
        var boss = BossManager.Boss!;
        foreach (var part in Enum.GetValues<DestructibleBodyPartType>()) Sparring.Break(part);
        night.Run(seconds: 8);
        Assert.False(boss.IsDying);

        var chest = boss.bipedal.getBodyByName("torso")!;
        new Blow(chest, chest.Object.Position, default, 20) { By = night.Manager.playerBip }.Land();
        Assert.True(boss.IsDying);
        night.RunUntil(() => night.State == GameState.GameEnd, within: 12);
    }

    [Fact]
    public void TheHelmetTakesThreeBlowsAndNotTheFourth()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.RunUntil(() => night.Manager.playerBip is { characterIsReady: true }, within: 5);
        var player = night.Manager.playerBip!;
        var helmet = Scenes.Find<HelmetProp>()!;
        helmet.SetPropUser(player);
        helmet.OnPlayerWear();

        for (int blow = 0; blow < 3; blow++)
        {
            Assert.True(helmet.isBeingWorn);
            player.FallDown();
            Assert.False(player.isFallDown);
            night.Run(seconds: 1);
        }
        Assert.False(helmet.isBeingWorn);
        Assert.False(helmet.CanBeWorn(null));
        player.FallDown();
        Assert.True(player.isFallDown);
    }

    /// <summary>A daze is a chance, and not the end of the fight.</summary>
    [Fact]
    public void AfterADazeHeStrikesAsOftenAsBefore()
    {
        using var night = WithBossOut(seed: 4);
        GameGlobeData.SetGodModeOn(true);
        Stand(night, 5, 0);
        var boss = BossManager.Boss!;
        int before = BlowsIn(seconds: 30);
        boss.setState(boss.overheatState);
        int after = BlowsIn(seconds: 30);
        Assert.True(before >= 3 && after >= before / 2, $"{before} blows before, {after} afterwards");

        int BlowsIn(int seconds)
        {
            int blows = 0;
            bool wasStriking = false;
            for (int frame = 0; frame < seconds * World.FramesPerSecond; frame++, wasStriking = boss.currentState is BossAttackState)
            {
                night.World.RunFrames();
                if (boss.currentState is BossAttackState && !wasStriking) blows++;
            }
            return blows;
        }
    }

    /// <summary>Whoever raises his arms when the relay begins to tick has them there in time; whoever doesn't hear it lies on the floor.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WithTheSoundAloneOneIsSafe(bool listens)
    {
        const float Reaction = 0.3f; // seconds
        using var night = WithBossOut(seed: 8);
        var boss = BossManager.Boss!;
        boss.hasTaunted = true;
        var stop = new EnemyAttackController(boss).Offense.OfType<BossEnemyAttackData>().First(static blow => blow.animName == "BossStop");
        var ticks = BossManager.Machine!.windUpSoundsController.audioSource;
        Stand(night, 12, 0);
        night.LookAt(boss.bipedal.getBodyByName("head")!.Object.Position);
        night.RunUntil(() => boss.bipedal.DistanceTo(night.Manager.playerBip!) < 4.8f, within: 20);
        night.LookAt(boss.bipedal.getBodyByName("head")!.Object.Position);
        boss.setState(stop.MakeState());

        float heard = float.PositiveInfinity;
        for (float end = Time.Now + 2.4f; Time.Now < end; night.World.RunFrames())
        {
            if (ticks.IsHeard) heard = MathF.Min(heard, Time.Now);
            if (listens && Time.Now > heard + Reaction) Input.Press(Key.Space);
        }
        Input.Release(Key.Space);
        Assert.Equal(!listens, night.Manager.playerBip!.isFallDown);
    }

    [Theory, InlineData(6.4f), InlineData(4.4f)]
    public void HisHornsMeetWhoeverStaysInTheirWay(float distance)
    {
        using var night = WithBossOut(seed: 3);
        Stand(night, 5, 0);
        var (boss, player) = (BossManager.Boss!, night.Manager.playerBip!);
        (boss.hasTaunted, boss.readyAt) = (true, float.PositiveInfinity);
        Sparring.Break(leftArm);
        night.RunUntil(() => boss.bipedal.DistanceTo(player) < 5.2f && boss.bipedal.Walk.IsFacingTarget, within: 30);
        var (from, head) = (boss.bipedal.animator!.Object, player.getPlayerHeadPosition());
        boss.bipedal.setRootPosition((head + MathLib.Direction((from.Position - head) with { Y = 0 }) * distance) with { Y = 0 }, from.Rotation);
        boss.setState(new EnemyAttackController(boss).Offense.First(static blow => blow.animName == "BossRam").MakeState());
        night.RunUntil(() => player.isFallDown, within: 3);
    }

    [Fact]
    public void HisFaceShowsWhenHeIsBack()
    {
        using var night = WithBossOut(seed: 8);
        GameGlobeData.SetGodModeOn(true);
        Stand(night, 12, 0);
        var (boss, face) = (BossManager.Boss!, BossManager.Machine!.faceController);
        boss.hasTaunted = true;
        boss.setState(boss.stunState);
        var full = face.rows["Stun"][^1];
        night.RunUntil(() => face.view.OwnMaterial("screen").Picture == full, within: 4);
        Assert.Equal(boss.stunState, boss.currentState);
        night.RunUntil(() => boss.currentState != boss.stunState, within: 0.5);
    }

    [Fact]
    public void OverheatedHeStandsFastAndHisTrunkCanBeKnockedAbout()
    {
        using var night = WithBossOut(seed: 4);
        GameGlobeData.SetGodModeOn(true);
        Stand(night, 9, 0);
        var boss = BossManager.Boss!;
        night.Run(1);
        boss.setState(boss.overheatState);
        night.Run(1.2f);
        var body = boss.bipedal;
        var (torso, feet, hung) = (body.controller!.torso, (Feet(0), Feet(1)), body.controller.torso.Object.Up);
        new Blow(torso, torso.Object.Position + Vector3.UnitY, body.animator!.Object.Right * 900, 0) { By = night.Manager.playerBip }.Land();
        float bent = 0;
        for (int i = 0; i < 30; i++, night.Run(0.02)) bent = MathF.Max(bent, MathLib.Angle(hung, torso.Object.Up));
        Assert.True(bent > 12, $"His trunk bends by {bent:0} degrees.");
        Assert.True(Vector3.Distance(feet.Item1, Feet(0)) + Vector3.Distance(feet.Item2, Feet(1)) < 0.05f);
        night.RunUntil(() => boss.currentState!.Kind != AIStateType.overheat, within: 6);
        night.Run(1);
        Assert.False(body.getBodyByName("pelvis")!.body!.IsKinematic);

        Vector3 Feet(int side) => body.getBodyByName(side == 0 ? "lFoot" : "rFoot")!.Object.Position;
    }

    [Fact]
    public void AFistMeetsHimAlsoWhileHeStrikes()
    {
        using var night = WithBossOut(seed: 3);
        GameGlobeData.SetGodModeOn(true);
        var he = Scenes.Find<BossBip>()!;
        bool hasLanded = false;
        night.Manager.playerBip!.rightEntityGrabber!.handPoint!.Landed += (_, _) => hasLanded |= he.isAttacking;
        for (int i = 0; i < 300 && !hasLanded; i++)
        {
            night.Run(0.1);
            if (!he.isAttacking) continue;
            night.LookAt(he.getBodyByName("torso")!.Object.Position);
            night.Tap(Key.MouseRight, then: 0.2);
        }
        Assert.True(hasLanded);
    }

    private static Night WithBossOut(int seed)
    {
        var night = Night.In(GameScene.PoliceStation, seed);
        Sparring.CallBoss();
        night.Run(seconds: 0.5);
        BossManager.instance!.enableBoss();
        Scenes.Find<BossDoor>()!.oldDoor!.SetActive(false);
        night.RunUntil(static () => BossManager.Boss is { bipedal.characterIsReady: true }, within: 5);
        return night;
    }

    private static void Stand(Night night, float x, float z)
    {
        night.Manager.transferPlayerPosition(new(x, GameGlobeData.planeLevel, z), Quaternion.Identity, false);
        night.Run(seconds: 0.3);
    }
}
