namespace LastOrders.Tests;

/// <summary>Somebody sleeps on a chair behind the desk of the police station.</summary>
public sealed class SleeperTests
{
    private static EnemyBip Sleeper => Bipedal.Known.OfType<EnemyBip>().Single(static who => who.realName == "Wendell");
    private static Snoring Snores => Scenes.FindAll<Snoring>().Single(static who => who.enemy == Sleeper);

    [Fact]
    public void HeSleepsUntilAnAlarmClockRingsBesideHim()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(4);
        var wendell = Sleeper;
        Assert.Equal("SitAsleep", wendell.animator!.State);
        Peer.StandBefore(wendell.GetRootPosition(), away: 1.6f); // so close wakes everybody else
        night.Run(3);
        Assert.True(Snores is { IsAsleep: true, voice.IsPlaying: true });
        Assert.False(wendell._canBeSelectedToCasualDialogue, "he talks in his sleep");

        var clock = GrabbableEntity.Known.First(static thing => thing.Object.Name == "AlarmClock");
        clock.Get<BaseItem>()!.CallDropAction();
        night.Run(3.5);
        Assert.True(Snores.IsAsleep, "it only ticks");
        night.RunUntil(() => !Snores.IsAsleep, within: 1);
        Assert.Equal("Cover", wendell.animator.State);
        night.RunUntil(wendell.isInCombat, within: 5);
    }

    [Theory]
    [InlineData("blow")]
    [InlineData("turn")]
    public void ABlowWakesHimAndSoDoesHisTurnToFight(string cause)
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(4);
        var wendell = Sleeper;
        night.Manager.StartCombat();
        if (cause == "turn") night.Manager.Quarrel.SetAggressiveEnemies(9);
        else new Blow(wendell.controller!.torso, wendell.controller.torso.Object.Position, new Vector3(60, 0, 0), 5) { Kind = BlowKind.Thing }.Land();
        night.RunUntil(static () => Snores is { IsAsleep: false, voice.IsPlaying: false }, within: 0.5);
        night.RunUntil(wendell.isInCombat, within: 12); // he may have fallen off his chair, and get up between it and the desk
        night.Run(2);
        Assert.True(wendell.GetRootPosition().Y > 2.2f || wendell.isFallDown, "he still sits, on nothing");
    }

    [Fact]
    public void AGuestsClockWakesHimForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.PoliceStation);
        table.Run(4);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Snores.IsAsleep)));
        table[1].Do(static () =>
        {
            var clock = GrabbableEntity.Known.First(static thing => thing.Object.Name == "AlarmClock");
            Peer.StandBefore(clock.Object.Position, away: 2.6f);
            PlayerBip.Local!.rightEntityGrabber!.StartGrab(clock);
        });
        table.Run(1);
        table[1].Do(static () => PlayerBip.Local!.rightEntityGrabber!.EndGrab());
        table.RunUntil(() => table.All(static () => !Snores.IsAsleep), within: 9);
    }
}
