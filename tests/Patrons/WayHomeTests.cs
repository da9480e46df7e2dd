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
}
