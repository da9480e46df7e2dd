namespace LastOrders.Tests;

/// <summary>Somebody whose game has been changed: his friends' games believe nothing that he may not say.</summary>
public sealed class LiarTests
{
    [Fact]
    public void NobodyBelievesALiar()
    {
        using var table = Table.Of(3);
        var (host, friend, liar) = (table[0], table[1], table[2]);
        table.Run(2);
        string lives = host.Ask(static () => Peer.Standing()).Split(',')[0]; // the evening goes on meanwhile
        table.Wire.Forge = static (from, _, packet) => from == 2 ? [packet, .. Liar.Damage(packet, copies: 10)] : [packet];
        for (int i = 0; i < 150; i++)
        {
            liar.Do(static () => Liar.Speak(20));
            table.Step();
        }
        table.Wire.Forge = null;
        table.Run(2);
        string standing = host.Ask(static () => Peer.Standing());
        Assert.StartsWith(lives + ",", standing, StringComparison.Ordinal);
        Assert.Equal(standing, friend.Ask(static () => Peer.Standing()));
        Assert.Equal(2, host.Ask(static () => Conduit.Connections.Count));
        Assert.DoesNotContain(host.Ask(static () => Peer.Complaints), static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    /// <summary>He stands at the door and says that everything lies in pieces.</summary>
    [Theory, InlineData(GameScene.PoliceStation), InlineData(GameScene.SaloonBar), InlineData(GameScene.AlleyBar)]
    public void NobodyBreaksSceneryFromAfar(GameScene place)
    {
        using var table = Table.Of(3, scene: place);
        table.Run(2);
        string whole = table[0].Ask(Whole);
        table[2].Do(static () =>
        {
            var me = PlayerBip.Local!.getPlayerHeadPosition();
            foreach (var thing in Scenes.FindAll<ObjectNetwork>())
                if (Vector3.Distance(thing.Object.Position, me) > 18) DestructibleObjectBreak.Post(thing.entity);
        });
        table.Run(1);
        Assert.Equal(whole, table[0].Ask(Whole));
        Assert.Equal(whole, table[1].Ask(Whole));

        static string Whole() => $"{Scenes.FindAll<StaticDestructibleObject>().Count(static pane => !pane.hasExploded)} panes, "
            + $"{Scenes.FindAll<DestructibleObjectBase>().Count(static thing => !thing.hasExploded)} pieces of furniture, "
            + $"{Scenes.FindAll<ISetOff>().Count(static thing => thing.IsSetOff)} set off, "
            + $"{Scenes.FindAll<ClothGrip>().Count(static grip => grip.IsTorn)} torn";
    }
}
