/*
 * Lets a guest act on ropes, straps and the chandelier over a bad line, and then asks the other
 * seats whether they see the same outcome. The helpers at the bottom are read anew at each use,
 * inside the Do or Ask of a seat, so the same name gives that seat's own view. Where the line
 * needs time, the tests either run a fixed while or use RunUntil with a limit.
 */
using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>What a guest lashes out at comes down for everybody.</summary>
public sealed class WhipCompanyTests
{
    [Fact]
    public void AGuestsWhipBringsTheChandelierDownOnBothFloors()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(5);
        var (host, guest) = (table[0], table[1]);
        int whip = host.Ask(static () => Put(Ropes.Whip, new(0, 3, 0)));
        guest.Do(static () => GameManager.instance!.transferPlayerPosition(Lamp!.Position.SubtractZ(4) with { Y = 0 }, Quaternion.Identity, true));
        table.Run(1.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(whip)!.Get<GrabbableEntity>()!));
        table.Run(2);
        // Ends as soon as the guest's own lamp is at 6 or lower, or is gone, and after six strokes
        // at the latest.
        for (int stroke = 0; stroke < 6 && guest.Ask(static () => Lamp is { Position.Y: > 6 }); stroke++) // now and then one misses
        {
            guest.Do(static () => Peer.LookAt(Lamp is { } lamp ? lamp.Position - Vector3.UnitY * 2 : default));
            guest.Do(static () => Input.Press(Key.MouseRight));
            // The button has to stay down for a moment of game time; pressed and released without
            // a run between, the stroke would have no length.
            table.Run(0.05);
            guest.Do(static () => Input.Release(Key.MouseRight));
            table.Run(1.5);
        }
        // The loop stops on what the guest sees; this gives the host's game time to follow before
        // both are asked.
        table.Run(1.5);
        foreach (var seat in table.Seats)
        {
            Assert.True(seat.Ask(static () => Lamp is not { Position.Y: > 6 }), "it still hangs");
            // Both games must also agree on the rope: one pin is left in it.
            Assert.Equal(1, seat.Ask(static () => Scenes.Find("strands")!.Get<Rope>()!.Pins.Count));
        }
    }

    /// <summary>Two hands at a strap hold somebody off, wherever he is moved; and whoever has helium to his lips is heard to squeak.</summary>
    [Theory, InlineData("Whip"), InlineData("Reins"), InlineData("Balloon")]
    public void WhatAFriendTakesByBothEndsHeHasInBothHandsForAll(string name)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        int thing = table[0].Ask(() => Put(Catalogue.Named(name), Friend.getPlayerHeadPosition() + new Vector3(0, -1, 1.5f)));
        table.Run(1);
        table[1].Do(() => MyHand.StartGrab(Peer.Thing(thing)!.Get<GrabbableEntity>()!));
        table.Run(0.5);
        // The second hand takes the other grip of the same thing, so the first grab has to be in
        // place already.
        table[1].Do(() => MyHand.otherHandEntityGrabber!.StartGrab(Peer.Thing(thing)!.Get<objectController>()!.OtherGrip!));
        table.RunUntil(() => table[0].Ask(static () => OtherHandOfAFriend) == table[1].Ask(static () => OtherHand), within: 0.5);
        // The newcomer sits down after both grabs were made, so he can know of them only from what
        // he is told on joining.
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady && GameManager.instance!.players.Count == 3), within: 60);
        // He isn't told whose hand to look at, so any player's left hand that holds something will
        // do.
        table.RunUntil(() => late.Ask(static () => GameManager.instance!.players.Exists(static one => HeldBy(one.leftTEntityGrabber) != "")), within: 3);
        // Only the second hand opens; the host must then see it empty within half a second.
        table[1].Do(static () => MyHand.otherHandEntityGrabber!.OpenHand(ForceDropObject.force, true));
        table.RunUntil(() => table[0].Ask(static () => OtherHandOfAFriend) == "", within: 0.5);
        table.ExpectNoComplaints();
    }

    private static string OtherHand => HeldBy(MyHand.otherHandEntityGrabber);
    private static string OtherHandOfAFriend => HeldBy(Friend.leftTEntityGrabber);
    /// <summary>
    /// Gives an empty string for a missing hand as well as for one that holds nothing, so callers
    /// can compare without looking for null.
    /// </summary>
    private static string HeldBy(EntityGrabber? hand) => hand?.GetCurrentGrabbableEntity()?.Object.Name ?? "";

    /// <summary>The board tells him to.</summary>
    [Theory, InlineData(-3, 0), InlineData(-1, -2.5f)] // a step away
    public void AGuestsFistAtTheRopeBringsTheChandelierDownOnBothFloors(float x, float z)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.SaloonBar);
        table.Run(5);
        var guest = table[1];
        // The offset is taken on the floor: the cases stand 3 and about 2.7 away from the rope.
        guest.Do(() => GameManager.instance!.transferPlayerPosition(AtTheRope with { Y = 0 } + new Vector3(x, 0, z), Quaternion.Identity, true));
        table.Run(1.5);
        guest.Do(static () => Peer.LookAt(AtTheRope));
        table.Run(0.5);
        guest.Do(static () => Peer.Tap(Key.MouseRight));
        table.Run(3.5); // it creaks first
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Lamp is not { Position.Y: > 6 }), "it still hangs"));
    }

    /// <summary>
    /// Keeps the rope's x and z but sets the height to 4.7, the point to look at; who wants to
    /// stand there puts Y back to 0.
    /// </summary>
    private static Vector3 AtTheRope => Scenes.Find("rope")!.Position with { Y = 4.7f };
    private static SceneObject? Lamp => Scenes.Find("Chandelier");
}
