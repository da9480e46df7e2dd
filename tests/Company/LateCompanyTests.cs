namespace LastOrders.Tests;

/// <summary>Whoever comes into a night that has been running for a while finds it as it is. Seat 0 is the host's.</summary>
public sealed class LateCompanyTests
{
    private static Seat SomebodyComes(Table table)
    {
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.Run(3);
        return late;
    }

    /// <summary>For friends it falls whoever brings it down.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AShackThatWasBroughtDownIsDownForAll(int first)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        table.Run(2);
        int whole = table[0].Ask(Boards);
        table[first].Do(static () => Scenes.Find<ShacksProxy>()!.SetOff());
        table.Run(8);
        int left = table[0].Ask(Boards);
        Assert.True(left < whole / 2, $"{left} of {whole} boards still hang there");
        Assert.InRange(table[1].Ask(Boards), 0, whole / 2);
        Assert.Equal(left, SomebodyComes(table).Ask(Boards));

        static int Boards() => Scenes.FindAll<ShackPart>().Count(static board => !board.jointBreaked);
    }

    [Fact]
    public void WhoeverWearsHandcuffsIsSeenInThem()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.PoliceStation);
        table.Run(2);
        table[0].Do(static () =>
        {
            var man = GameManager.instance!.currentAliveEnemies[0];
            man.WakeUp();
            var cuffs = Scenes.Find<HandCuff>()!;
            cuffs.Get<RigidBody>()!.Teleport(man.getBodyByName("lHand")!.Object.Position, Quaternion.Identity);
            cuffs.LockFromNetwork(man, "lLowerArm");
            cuffs.LockFromNetwork(man, "rLowerArm");
        });
        table.Run(3);
        Assert.Equal("left right", table[0].Ask(Bound));
        Assert.Equal("left right", SomebodyComes(table).Ask(Bound));

        static string Bound() => Scenes.Find<HandCuff>() is { lockedEnemy: { } man }
            ? $"{(man.leftHandLock.Exists() ? "left" : "")} {(man.rightHandLock.Exists() ? "right" : "")}" : "nobody";
    }

    [Theory, InlineData(GameScene.ModernBar), InlineData(GameScene.RooftopBar)]
    public void WhereTheNightIsWonThePoliceStandForAll(GameScene place)
    {
        using var table = Table.Of(1, Wire.Bad(), place);
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.CallVictory());
        table.Run(9);
        var there = table[0].Ask(Police);
        Assert.NotNull(there);
        var late = SomebodyComes(table);
        table.Run(3);
        Assert.Equal(there, late.Ask(Police));

        static Vector3? Police() => GameManager.instance!.policeCar is { ActiveSelf: true } car ? car.Position : null;
    }

    [Fact]
    public void ABurntFuseBoxDoesNotGoOffOnceMore()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.WallMart);
        table.Run(2);
        table[0].Do(static () => Scenes.Find<EletricExplosion>()!.PlayExplosionFX());
        table.Run(1);
        Assert.True(SomebodyComes(table).Ask(static () => Scenes.Find<EletricExplosion>()!.played));
    }
}
