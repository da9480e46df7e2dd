using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Cream, bruises and ink are on the same faces for everybody, whatever another screen saw of the blow.</summary>
public sealed class MarkCompanyTests : IDisposable
{
    private readonly Table table = Table.Of(3, Wire.Bad());

    public MarkCompanyTests() => table.Run(2);

    private Seat Host => table[0];
    private Seat Guest => table[1];

    public void Dispose() => table.Dispose();

    /// <summary>The host's own face, too: he sees it from outside.</summary>
    [Fact]
    public void APieIsInTheFaceIntoWhichItsHolderPressedIt()
    {
        int pie = Host.Ask(static () => Peer.Put(Catalogue.Named("CreamPie"), Peer.Friend.getPlayerHeadPosition() + Vector3.UnitX * 2));
        int host = Host.Ask(static () => PlayerBip.Local!.network!.entity!.NetworkId);
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(pie) is not null), within: 0.5);
        Guest.Do(() => Peer.MyHand.StartGrab(Peer.Thing(pie)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Host.Do(() => Press(pie, Peer.Patron(0))); // where his friend's hand only seems to be
        table.Run(0.5);
        Assert.Equal("False False False", Each(() => Peer.Thing(pie)!.Get<SimpleModelSwapLogic>()!.swapComplete));
        Guest.Do(() => Press(pie, Peer.Thing(host)!.GetBelow<PlayerBip>()!));
        table.Run(1);
        Assert.Equal("True True True", Each(() => Peer.Thing(pie)!.Get<SimpleModelSwapLogic>()!.swapComplete));
        Assert.Equal("0 0 0", Each(static () => On(Peer.Patron(0))));
        string marks = Each(() => On(Peer.Thing(host)!.GetBelow<PlayerBip>()!));
        Assert.InRange(int.Parse(marks.Split(' ')[0]), 5, 10);
        Assert.Single(marks.Split(' ').Distinct());
    }

    /// <summary>One guest sees him two steps away from where he was struck.</summary>
    [Fact]
    public void ABruiseIsSeenByWhoeverSawHimElsewhere()
    {
        table[2].Do(static () => Peer.Patron(0).WakeUp());
        Guest.Do(static () => Peer.Patron(0).WakeUp());
        table.Run(0.5);
        Guest.Do(static () =>
        {
            var head = Peer.Patron(0).getBodyByName("head")!;
            new Blow(head, Peer.Patron(0).nosePoint!.Position, -head.Object.Forward * 50, 20) { By = PlayerBip.Local }.Land();
        });
        table[2].Do(static () => Peer.Patron(0).animator!.Object.Position += Vector3.UnitX * 2);
        table.Run(1);
        Assert.Equal("1 1 1", Each(static () => On(Peer.Patron(0))));
    }

    private static void Press(int pie, Bipedal face)
    {
        var head = face.getBodyByName("head")!.Get<Collider>()!;
        Peer.Thing(pie)!.Get<SimpleModelSwapLogic>()!.Swap(head, head.Bounds.Center);
    }

    private static int On(Bipedal person) => Decals.OnThings.Count(mark => mark.On.GetAbove<ConduitEntity>() == person.Object.GetAbove<ConduitEntity>());
    private string Each<T>(Func<T> ask) => string.Join(' ', table.Seats.Select(seat => seat.Ask(ask)));
}
