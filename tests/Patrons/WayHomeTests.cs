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
        var guest = night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one));
        guest.seating = null;
        for (int round = 0; round < 2; round++)
        {
            Sparring.Beat(guest);
            Assert.True(guest.isDead);
            night.RunUntil(() => guest is { isDead: false, State: EnemyState.Hangingout, isFallDown: false }, within: 60);
            Assert.Equal(1, guest.getLifeFraction());
        }
    }

    [Fact]
    public void InTheAlleyHeHidesInACornerOfHisOwnUntilNobodyLooks()
    {
        using var night = Night.In(GameScene.AlleyBar, seed: 3);
        night.Run(1);
        int corners = night.Manager.alleyCrawlPositions.Count;
        var guest = night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one));
        for (int beating = 0; beating < 8 && !guest.isDead; beating++) // he has several places, and each beating costs him one
        {
            Sparring.Beat(guest);
            if (!guest.isDead) night.RunUntil(() => guest.State != EnemyState.ChangingSpot, within: 30);
        }
        night.RunUntil(() => night.Manager.alleyCrawlPositions.Count < corners, within: 20);
        night.RunUntil(() => !guest.Exists() || guest.animator!.Speed == 0, within: 40);
        CameraRigs.trackingBase!.Position += new Vector3(-400, 0, 0);
        night.RunUntil(() => !guest.Exists(), within: 10);
    }

    [Fact]
    public void ASoreManTakesHisHandOffHisRibsToJumpBack()
    {
        using var night = InTheMiddle();
        var guest = Sparring.Face(night.Manager.currentAliveEnemies.First(one => night.Manager.EnemyCountsScore(one)), 3.2f);
        guest.setLife(guest.maxLife * 0.2f, false);
        night.RunUntil(() => guest.touching.IsTouching, within: 10);
        guest.startDefenseWalk(DefenseWalkDirection.defense_jump_backward, true, false);
        night.Run(0.1);
        Assert.False(guest.touching.IsTouching);
    }

    /// <summary>A blow turns him away, but he knows where it came from.</summary>
    [Fact]
    public void WhoeverReelsTurnsBackToHisOpponent()
    {
        using var night = InTheMiddle();
        var guest = Sparring.Face(night.Manager.currentAliveEnemies[0], 3.2f);
        night.Run(0.5);
        var torso = guest.getBodyByName("torso")!;
        new Blow(torso, torso.Object.ToWorld(new(0.3f, 0.6f, 0.2f)), (guest.animator!.Object.Right - guest.animator.Object.Forward) * 110,
            1)
        { By = night.Manager.playerBip }.Land();
        night.RunUntil(() => !guest.isHurting || guest.isFallDown, within: 3);
        if (guest.isFallDown) return; // some can't take it
        var way = night.Manager.playerBip!.getPlayerHeadPosition() - guest.GetRootPosition();
        Assert.InRange(MathLib.Angle(guest.controller!.root.getWorldCoordinatesVector(Vector3.UnitZ) with { Y = 0 }, way with { Y = 0 }), 0, 40);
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
}
