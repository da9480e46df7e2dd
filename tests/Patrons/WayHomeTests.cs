using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Where the beaten crawl to.</summary>
public sealed class WayHomeTests
{
    [Fact]
    public void InANightWithoutEndHeGetsUpAtHisPlaceAndCanBeBeatenAgain()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        GameGlobeData.SetEndlessModeOn(true);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one));
        patron.seating = null;
        for (int round = 0; round < 2; round++)
        {
            if (round == 1) patron.StartRunAway(); // he doesn't get far
            Sparring.Beat(patron);
            Assert.True(patron.isDead);
            night.RunUntil(() => patron is { isDead: false, State: EnemyState.Hangingout, isFallDown: false }, within: 60);
            Assert.Equal(1, patron.getLifeFraction());
            Assert.False(patron.femaleRunningAway); // or nobody can quarrel with him any more
        }
    }

    [Fact]
    public void InTheAlleyHeHidesInACornerOfHisOwnUntilNobodyLooks()
    {
        using var night = Night.In(GameScene.AlleyBar, seed: 3);
        night.Run(1);
        int corners = night.Manager.alleyCrawlPositions.Count;
        var patron = night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one));
        for (int beating = 0; beating < 8 && !patron.isDead; beating++) // he has several places, and each beating costs him one
        {
            Sparring.Beat(patron);
            if (!patron.isDead) night.RunUntil(() => patron.State != EnemyState.ChangingSpot, within: 30);
        }
        night.RunUntil(() => night.Manager.alleyCrawlPositions.Count < corners, within: 20);
        night.RunUntil(() => patron.IsHiding, within: 40);
        night.Run(1.2);
        var place = patron.GetRootPosition();
        Assert.True(place.Y < 0.7f, $"He is on all fours: his hips are at {place.Y:F1}.");
        foreach (int pace in (ReadOnlySpan<int>)[0, 1]) // somebody looks at his phone
        {
            night.Manager.Pause.setEnemiesSpeed(pace);
            night.LookAt(patron.getBodyByName("head")!.Object.Position);
            night.Run(2.5);
            Assert.True(patron.IsHiding && Vector3.Distance(place, patron.GetRootPosition()) < 0.2f, $"{patron.GetRootPosition()}, not {place}");
        }
        CameraRigs.trackingBase!.Position += new Vector3(-400, 0, 0);
        night.RunUntil(() => !patron.Exists(), within: 10);
    }

    /// <summary>A heavy thing that he pushes along would floor him again and again, and he would never be home.</summary>
    [Fact]
    public void WhoeverCrawlsHomePushesAsideWhatLiesThere()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one));
        Sparring.Beat(patron);
        night.RunUntil(() => patron.IsCrawlingAway, within: 20);
        var ahead = patron.animator!.Object;
        var bank = Catalogue.Named("BottleBank").Make(ahead.Position + ahead.Forward * 3.5f + Vector3.UnitY * 0.6f,
            Quaternion.CreateFromYawPitchRoll(0, 0, MathF.PI / 2));
        for (int i = 0; i < 20; i++)
        {
            bank.Get<RigidBody>()!.Velocity = MathLib.Direction((patron.GetRootPosition() - bank.Position) with { Y = 0 }) * 4;
            night.Run(0.1);
            Assert.False(patron.isFallDown);
        }
    }

    [Fact]
    public void ASoreManTakesHisHandOffHisRibsToJumpBack()
    {
        using var night = InTheMiddle();
        var patron = Sparring.Face(night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one)), 3.2f);
        patron.setLife(patron.maxLife * 0.2f, false);
        night.RunUntil(() => patron.touching.IsTouching, within: 10);
        patron.startDefenseWalk(DefenseWalkDirection.defense_jump_backward, true, false);
        night.Run(0.1);
        Assert.False(patron.touching.IsTouching);
    }

    /// <summary>A blow turns him away, but he knows where it came from.</summary>
    [Fact]
    public void WhoeverReelsTurnsBackToHisOpponent()
    {
        using var night = InTheMiddle();
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], 3.2f);
        night.Run(0.5);
        var torso = patron.getBodyByName("torso")!;
        new Blow(torso, torso.Object.ToWorld(new(0.3f, 0.6f, 0.2f)), (patron.animator!.Object.Right - patron.animator.Object.Forward) * 110, 1)
        {
            By = night.Manager.playerBip,
        }.Land();
        night.RunUntil(() => !patron.isHurting || patron.isFallDown, within: 3);
        if (patron.isFallDown) return; // some can't take it
        var way = night.Manager.playerBip!.getPlayerHeadPosition() - patron.GetRootPosition();
        Assert.InRange(MathLib.Angle(patron.controller!.root.getWorldCoordinatesVector(Vector3.UnitZ) with { Y = 0 }, way with { Y = 0 }), 0, 40);
    }

    /// <summary>Where people fight, and nothing hurts the player.</summary>
    private static Night InTheMiddle()
    {
        var night = Night.In(GameScene.ModernBar, seed: 2);
        GameGlobeData.SetGodModeOn(true);
        night.Run(1);
        var room = night.Manager.boundFightArea!;
        CameraRigs.trackingBase!.SetPose(room.Position with { Y = 0 }, room.Rotation);
        night.Run(0.2);
        return night;
    }

    /// <summary>Bees, a dustbin over his head, a pellet in his ear: none of them floors anybody who has more left.</summary>
    [Theory, InlineData("stung", false), InlineData("stung", true), InlineData("under a can", true), InlineData("shot", true)]
    public void WhateverTakesHisLastSendsHimHome(string how, bool isFighting)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        night.Manager.StartCombat();
        var he = night.Manager.getEnemyWithID(0)!;
        if (isFighting) night.Manager.Quarrel.MakeEnemyAggressive(he);
        night.Run(1);
        he.setLife(10, false);
        var head = he.getBodyByName("head")!;
        if (how == "stung") he.PlayReaction(new SimpleReactionData { name = how, AnimationName = "LoopBlind", AnimationDuration = 3, damage = 15 });
        else if (how == "shot") new Blow(head, head.Object.Position, default, 12) { Answer = BlowAnswer.Nothing }.Land();
        else
        {
            var can = Content.Gadgets.TrashCan.Make(head.Object.Position + Vector3.UnitY, Quaternion.Identity);
            night.Run(0.02);
            he.PlayReaction(can.Get<TrashCan>()!.reaction, can.Get<objectController>()!);
        }
        night.RunUntil(() => he.IsCrawlingAway, within: 20); // blind for 7, and out cold for 6.5
        Assert.Equal((1, 1), (night.Manager.defeatedEnemies, ScoreManager.GameKOs));
    }

    /// <summary>Something with eight legs sits on him. He lay there, and doesn't shoot up like a jack.</summary>
    [Fact]
    public void WhoeverIsFrightenedOnTheFloorGetsUpBeforeHeRuns()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var he = night.Manager.getEnemyWithID(1)!;
        he.WakeUp();
        he.FallDown();
        night.Run(1);
        he.StartRunAway();
        bool rose = false;
        night.RunUntil(() =>
        {
            rose |= he.animator!.State.EndsWith("GetUp", StringComparison.Ordinal);
            return !he.isFallDown;
        }, within: 12);
        Assert.True(rose, $"he runs at once: {he.animator!.State}");
        night.RunUntil(() => !he.Exists(), within: 30);
        Assert.Equal(1, night.Manager.defeatedEnemies);
    }
}
