namespace LastOrders.Tests;

/// <summary>Everybody reckons his own cloth; who pulls at it and where it tears is the same for all.</summary>
public sealed class LinenCompanyTests
{
    [Fact]
    public void AGuestWhoPullsTheTableclothHasTheCakeOnBothFloors()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(5);
        var (host, guest) = (table[0], table[1]);
        guest.Do(static () => Peer.StandBefore(Hem.Object.Position, 1.4f));
        table.Run(1);
        guest.Do(static () => PlayerBip.Local!.rightEntityGrabber!.StartGrab(Hem.Get<GrabbableEntity>()!));
        table.RunUntil(() => host.Ask(static () => Hems.Any(static grip => grip.Get<GrabbableEntity>()!.IsGrabbed)), within: 0.3);
        guest.Do(static () => Input.Press(Key.S));
        table.Run(2.5);
        guest.Do(static () => Input.Release(Key.S));
        table.Run(1.5);
        foreach (var seat in table.Seats) Assert.True(seat.Ask(static () => Scenes.Find("WeddingCake") is not { Position.Y: > 1.5f }), "the cake still stands");
    }

    [Fact]
    public void WhereTheHostsTarpaulinTearsTheFriendsDoes()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        table.Run(4);
        foreach (var seat in table.Seats) seat.Do(static () => Scenes.Find("tarpaulin")!.Get<Cloth>()!.Torn += static _ => tears++);
        table[0].Do(static () => Hems.First().Tear());
        table.RunUntil(() => table.All(static () => tears > 0), within: 0.3);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady && Hems.Any(static grip => grip.IsTorn)), within: 40);
    }

    // Called at a seat.
    private static int tears;
    private static List<ClothGrip> Hems => Scenes.FindAll<ClothGrip>();
    private static ClothGrip Hem => Hems.MinBy(static grip => grip.Object.Position.Z)!;
}
