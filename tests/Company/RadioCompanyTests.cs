using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

public sealed class RadioCompanyTests
{
    /// <summary>Hands are hands: whoever presses a button, everybody hears the same song.</summary>
    [Fact]
    public void OneJukeboxForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.ModernBar);
        table.Run(3);
        foreach (var seat in (Seat[])[table[0], table[1]]) Assert.Equal(Stations.Smoke, seat.Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation));
        table[1].Do(static () =>
        {
            var radio = Scenes.Find<JukeboxPlayer>()!;
            foreach (var chair in GrabbableEntity.Known.Where(e => e.fixture == GrabbableEntity.Fixture.None
                && Vector3.Distance(e.Object.Position, radio.Object.Position) < 5).ToArray()) chair.Object.Root.Destroy();
            GameManager.instance!.transferPlayerPosition((radio.Object.Position + radio.Object.Forward * 3.4f) with { Y = 0 },
                Yaw.Turn(Yaw.Of(-radio.Object.Forward)), true);
        });
        table.Run(2);
        table[1].Do(static () => Peer.LookAt(Scenes.Find<JukeboxPlayer>()!.Object.Child("7")!.Position));
        table.Run(0.2);
        table[1].Do(static () => Peer.Tap(Key.E));
        table.Run(2);
        Assert.Equal(Stations.Breaker, table[1].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation));
        Assert.Equal(Stations.Breaker, table[0].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation));
        foreach (var seat in (Seat[])[table[0], table[1]])
            Assert.Equal((true, false), seat.Ask(static () => Scenes.Find<JukeboxPlayer>()!.HeardNow()));
    }

    /// <summary>Also by whoever comes later, and only from that one.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void WhatSomebodyChoosesOnABoomboxIsHeardFromItByAll(int who)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.RooftopBar);
        table.Run(3);
        int box = table[0].Ask(static () => Scenes.Find<BoomboxPlayer>()!.entity!.NetworkId);
        table[who].Do(() => Radio(box).PlayRadioStationFromButton(Stations.Harbour, true));
        table.Run(2);
        var newcomer = table.Join();
        table.RunUntil(() => newcomer.Ask(static () => Peer.IsReady), within: 60);
        table.Run(2);
        Assert.Equal(1, newcomer.Ask(static () => Scenes.FindAll<BoomboxPlayer>().Count(static one => !one.IsInStep)));
        foreach (var seat in (Seat[])[table[0], table[1], newcomer])
            Assert.Equal(("Radio_Harbour", true), seat.Ask(() => (Radio(box).radioMusicSource!.Clip!.Name, Radio(box).radioMusicSource!.IsPlaying)));

        static BoomboxPlayer Radio(int box) => Peer.Thing(box)!.Get<BoomboxPlayer>()!;
    }

    /// <summary>Not by one of its buttons, which are nearer to his hand than its handle.</summary>
    [Fact]
    public void ABoomboxThatAGuestTakesIsInHisHandForTheHost()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        int box = table[0].Ask(static () => Put(Wedding.Boombox, Friend.getPlayerHeadPosition() with { Y = 0.1f } + Vector3.UnitX * 2));
        table.RunUntil(() => table[1].Ask(() => Peer.Thing(box) is not null), within: 0.5);
        table[1].Do(() => MyHand.StartGrab(Peer.Thing(box)!.Get<GrabbableEntity>()!));
        table.RunUntil(() => table[0].Ask(() => Peer.Thing(box)!.Get<GrabbableEntity>()!.IsGrabbed), within: 0.5);
    }

    /// <summary>In every place, whether it has a jukebox or only a loudspeaker.</summary>
    [Theory]
    [InlineData(GameScene.ModernBar)]
    [InlineData(GameScene.WallMart)]
    public void TheHostDrawsWhatPlaysNext(GameScene where)
    {
        using var table = Table.Of(2, Wire.Bad(), where);
        table.Run(2);
        int first = table[0].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation);
        table[1].Do(static () => Scenes.Find<JukeboxPlayer>()!.SetRandomStationToPlay());
        table.Run(0.5);
        Assert.Equal(first, table[1].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation));
        while (table[0].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation) == first)
        {
            table[0].Do(static () => Scenes.Find<JukeboxPlayer>()!.SetRandomStationToPlay());
            table.Run(0.5);
        }
        table.Run(0.5);
        Assert.Equal(table[0].Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation), table[1]
            .Ask(static () => Scenes.Find<JukeboxPlayer>()!.CurrentStation));
    }
}
