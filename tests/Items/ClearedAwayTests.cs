using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What lies about is cleared away in time, and never before anybody's eyes.</summary>
public sealed class ClearedAwayTests
{
    /// <summary>Seconds on the ground after which it may still be there, and after which it may not.</summary>
    [Theory]
    [InlineData("fallen", 9, 12)]
    [InlineData("put down", 29, 33)]
    [InlineData("item put down", 29, 33)]
    [InlineData("shard", 22, 26)]
    [InlineData("item's shard", 0, 2)]
    [InlineData("rubble", 4, 6)]
    public void WhatLiesAboutGoesWhenNobodyLooks(string what, double stays, double goes)
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2.5);
        night.SendEverybodyHome();
        night.Manager.transferPlayerPosition(night.Manager.boundFightArea!.Position with { Y = GameGlobeData.planeLevel }, Quaternion.Identity, true);
        night.Run(0.5);
        var eyes = CameraRigs.cameraTransform!;
        var floor = eyes.Position with { Y = GameGlobeData.planeLevel + 0.3f };
        var way = Vector3.Normalize(eyes.Forward with { Y = 0 });
        var (unseen, seen) = (Drop(night, what, floor - way * 3), Drop(night, what, floor + way * 3));
        night.LookAt(floor + way * 3);
        night.Run(stays);
        Assert.True(unseen.Exists());
        night.RunUntil(() => !unseen.Exists(), within: goes - stays);
        night.Run(5);
        Assert.True(seen.Exists());
    }

    /// <summary>Behind the host's back, it would vanish before a guest's eyes. Of a balloon, each has the upper end for himself.</summary>
    [Theory, InlineData("Pint"), InlineData("Balloon")]
    public void WhatAFriendSeesStaysAndThenGoesForBoth(string what)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        var (at, away) = table[1].Ask(static () =>
        {
            var eyes = CameraRigs.cameraTransform!;
            var way = Vector3.Normalize(eyes.Forward with { Y = 0 }) * 3;
            return (eyes.Position + way, eyes.Position - way * 30);
        });
        int thing = table[0].Ask(() => Peer.Put(Catalogue.Named(what), at with { Y = 0.5f }));
        table.Run(0.5);
        foreach (var seat in table.Seats)
            seat.Do(() =>
            {
                var upperEnd = GrabbableEntity.Known.FirstOrDefault(end => end.otherEndOf is { } tip && tip == Peer.Thing(thing));
                if (upperEnd is not null) upperEnd.rigidbody!.Velocity = new(0, -15, 0); // down to the floor, and up again
            });
        table[0].Do(() => Peer.LookAt(away));
        table[1].Do(() => Peer.LookAt(at with { Y = 0 }));
        table.Run(14);
        Assert.True(table.All(() => Peer.Thing(thing) is not null));
        table[1].Do(() => Peer.LookAt(away));
        table.RunUntil(() => table.All(() => Peer.Thing(thing) is null), within: 2);
    }

    private static SceneObject Drop(Night night, string what, Vector3 at)
    {
        if (what == "rubble") return Scenes.Add(new SceneObject("rubble", new BoxCollider(), new DestroyOnInvisible()) { LocalPosition = at });
        var thing = (what.StartsWith("item", StringComparison.Ordinal) ? Toys.PiggyBank : Barware.Pint).Make(at, Quaternion.Identity);
        night.Run(0.1);
        if (what.EndsWith("put down", StringComparison.Ordinal))
        {
            var hand = night.Manager.playerBip!.rightEntityGrabber!;
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.Run(0.3);
            hand.OpenHand(ForceDropObject.force, true);
            thing.SetPose(at, Quaternion.Identity);
            thing.Get<RigidBody>()!.Velocity = default;
        }
        if (!what.EndsWith("shard", StringComparison.Ordinal)) return thing;
        var pieces = thing.Child(ExploderObject.FragmentContainer)!;
        pieces.SetActive(true);
        pieces.SetParent(null);
        thing.DestroyNow();
        return pieces.Children[0];
    }
}
