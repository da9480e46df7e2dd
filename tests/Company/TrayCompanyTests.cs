/*
 * Plays two seats at one table over a bad line and compares what the host's game and the guest's
 * game show of a tray and its glasses. Things are named by their network number, which is passed
 * between seats as an int and looked up again inside the game that is asked. Do and Ask act in one
 * seat's game, and table.Run lets time pass, so the results of a step are read only after a run.
 */
using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>A waiter among friends, over a bad line. Seat 0 is the host's.</summary>
public sealed class TrayCompanyTests
{
    [Fact]
    public void WhatStandsOnAGuestsTrayStaysThereForBoth()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.DebugItems);
        table[0].Do(static () => Stand(new(-6, 0, 0)));
        table[1].Do(static () => Stand(default));
        table.Run(1);
        int tray = table[0].Ask(static () =>
        {
            var desk = Conduit.Spawn(Furniture.RoundTable, new(0, 0, 2.6f), Quaternion.Identity)!;
            // The tray goes 0.1 above the table's top and at z 2.2, which is 0.4 nearer to the
            // guest at the origin than the table's middle.
            return Put(Barware.Tray, new(0, Sight.RoomOf(desk)!.Value.Max.Y + 0.1f, 2.2f));
        });
        table.Run(1);
        int glass = table[0].Ask(() => Put(Barware.Pint, Peer.Thing(tray)!.Position + new Vector3(0.25f, 0.12f, 0)));
        table.Run(1.5);
        // The glass stands 0.25 to the side, so the guest looks at the near part of the tray
        // instead, for the key to take the tray and not the glass.
        table[1].Do(() => Peer.LookAt(Peer.Thing(tray)!.Position + new Vector3(0.05f, 0, -0.4f)));
        table.Run(0.4);
        table[1].Do(static () => Peer.Tap(Key.E));
        table.Run(1.5);
        Assert.True(table[1].Ask(() => MyHand.GetCurrentGrabbableEntity()?.Object == Peer.Thing(tray)));
        table[1].Do(static () => Input.Press(Key.D));
        table.Run(1);
        table[1].Do(static () => Input.Release(Key.D));
        table.Run(0.5);
        // Measured in the tray's own frame, so carrying it about doesn't matter. The glass was let
        // go 0.12 up, more than the 0.1 allowed: it must have settled as well as stayed.
        foreach (var seat in table.Seats)
            Assert.InRange(Vector3.Distance(seat.Ask(() => Peer.Thing(tray)!.ToLocal(Peer.Thing(glass)!.Position)), new(0.25f, 0, 0)), 0, 0.1f);
    }

    /// <summary>In the host's game, too, the glass comes out from among the others.</summary>
    [Theory]
    [InlineData(0, 2.4f)]
    [InlineData(2.4f, 0)]
    public void AGuestTakesOneBeerAndLeavesTheOthers(float aside, float before)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int tray = host.Ask(static () => NumberOf("ServingTray"));
        int[] pints = host.Ask(() => Scenes.FindAll<ObjectNetwork>().Where(thing => thing.Object.Name == Barware.Pint.Name
            && Vector3.Distance(thing.Object.Position, Peer.Thing(tray)!.Position) < 0.5f).Select(static thing => (int)thing.entity!.NetworkId).ToArray());
        Assert.Equal(4, pints.Length);
        // Taken before the guest comes near. The order is that of pints, so index i means the same
        // glass in both.
        var places = host.Ask(() => pints.Select(static pint => Peer.Thing(pint)!.Position).ToArray());
        guest.Do(() => Stand(Peer.Thing(tray)!.Position with { Y = 0 } + new Vector3(aside, 0, before)));
        table.Run(0.5);
        guest.Do(() => Peer.LookAt(Peer.Thing(pints[2])!.Position + new Vector3(0, 0.3f, 0)));
        table.Run(0.5);
        guest.Do(static () => Peer.Tap(Key.E));
        table.Run(2);
        // The host is asked, not the guest, so the grab must have reached the other game.
        Assert.True(host.Ask(() => Peer.Thing(pints[2])!.Get<GrabbableEntity>()!.IsGrabbed));
        foreach (int i in new[] { 0, 1, 3 }) Assert.InRange(Vector3.Distance(host.Ask(() => Peer.Thing(pints[i])!.Position), places[i]), 0, 0.1f);
    }

    private static void Stand(Vector3 place) => GameManager.instance!.transferPlayerPosition(place, Quaternion.Identity, true);
}
