using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>Things that friends take, use and break, over a bad line. Seat 0 is the host's.</summary>
public sealed class ThingCompanyTests
{
    private const int Otis = 0;

    [Fact]
    public void AThrownBottleBreaksForBoth()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, Friend.getPlayerHeadPosition().SubtractY(1.5f)));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(bottle) is not null), within: 0.3);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        Assert.True(host.Ask(() => Peer.Thing(bottle)!.Get<GrabbableEntity>()!.IsGrabbed));
        Assert.InRange(Vector3.Distance(host.Ask(() => Peer.Thing(bottle)!.Position), guest.Ask(() => Peer.Thing(bottle)!.Position)), 0, 0.3f);

        guest.Do(static () => Peer.LookAt(CameraRigs.cameraTransform!.Position - Vector3.UnitY + CameraRigs.cameraTransform.Forward * 3));
        table.Run(0.2);
        guest.Do(static () => Input.Press(Key.E));
        table.Run(0.6);
        guest.Do(static () => Input.Release(Key.E));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(bottle) is null), within: 3);
        table.RunUntil(() => host.Ask(() => Peer.Thing(bottle) is null), within: 0.3);
        table.ExpectNoComplaints();
    }

    [Fact]
    public void WhatIsThrownAtAFriendMeetsHim()
    {
        using var table = Table.Of(2);
        var host = table[0];
        table.Run(1);
        host.Do(static () => Peer.StandBefore(Friend.getPlayerHeadPosition(), away: 4)); // whoever comes in walks through between where they begin
        table.Run(1);
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, PlayerBip.Local!.getPlayerHeadPosition() - Vector3.UnitY));
        host.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        host.Do(static () => Peer.LookAt(Friend.getPlayerHeadPosition()));
        table.Run(0.2);
        host.Do(static () => Input.Press(Key.E));
        table.Run(0.6);
        host.Do(static () => Input.Release(Key.E));
        float nearest = float.MaxValue;
        for (int i = 0; i < 100 && host.Ask(() => Peer.Thing(bottle) is not null); i++)
        {
            table.Step();
            var away = host.Ask(() => Peer.Thing(bottle)?.Position - Friend.getPlayerHeadPosition());
            nearest = Math.Min(nearest, away?.Length() ?? nearest);
        }
        Assert.InRange(nearest, 0, 0.8f);
    }

    /// <summary>They stand close together, and one of them looks about.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void BottlesOfFriendsClink(int turning)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int[] bottles = [.. table.Seats.Select((_, i) => table[0].Ask(() => Put(Barware.BeerBottle,
            (i == 0 ? PlayerBip.Local! : Friend).getPlayerHeadPosition() - Vector3.UnitY)))];
        table.Run(0.5);
        for (int i = 0; i < 2; i++)
        {
            int own = bottles[i];
            table[i].Do(() => MyHand.StartGrab(Peer.Thing(own)!.Get<GrabbableEntity>()!));
        }
        table.Run(1);
        var restless = table[turning];
        int mine = bottles[turning], met = bottles[1 - turning];
        float nearest = float.MaxValue;
        Func<float> apart = () => Peer.Thing(mine) is { } a && Peer.Thing(met) is { } b ? Vector3.Distance(a.Position, b.Position) : float.MaxValue;
        for (int i = 0; i < 6; i++)
        {
            restless.Do(() => // where a turn leads his bottle through the other one
            {
                var eyes = CameraRigs.cameraTransform!;
                var arm = Vector3.Transform(Peer.Thing(mine)!.Position - eyes.Position, Quaternion.Conjugate(Yaw.Turn(Yaw.Of(eyes.Forward))));
                var goal = Peer.Thing(met)!.Position;
                float yaw = Yaw.Of(Friend.getPlayerHeadPosition() - goal);
                GameManager.instance!.transferPlayerPosition(goal - Vector3.Transform(arm, Yaw.Turn(yaw)), Yaw.Turn(yaw - 1), false);
            });
            table.Run(0.5);
            for (int step = 0; step < 50; step++)
            {
                restless.Do(static () =>
                {
                    var eyes = CameraRigs.cameraTransform!;
                    Peer.LookAt(eyes.Position + Vector3.Transform(eyes.Forward, Yaw.Turn(0.08f)) * 5);
                });
                table.Step();
                nearest = Math.Min(nearest, restless.Ask(apart));
            }
        }
        Assert.InRange(nearest, 0, 0.6f);
        Assert.All(table.Seats, seat => Assert.True(IsWhole(seat, mine) && IsWhole(seat, met)));

        restless.Do(() => Peer.StandBefore(Peer.Thing(met)!.Position, away: 2.2f)); // in earnest
        table.Run(0.5);
        restless.Do(() => Peer.LookAt(Peer.Thing(met)!.Position));
        table.Run(0.2);
        restless.Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.6);
        restless.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => !IsWhole(table[0], mine) || !IsWhole(table[0], met), within: 1);
        table.ExpectNoComplaints();
    }

    /// <summary>Face to face, a short press each: only who winds up breaks them.</summary>
    [Theory, InlineData("Pint", 0), InlineData("Pint", 1), InlineData("BeerBottle", 0)]
    public void FriendsClinkWithAJab(string kind, int first)
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int[] glasses = [.. table.Seats.Select((_, i) => table[0].Ask(() => Put(Catalogue.Named(kind),
            (i == 0 ? PlayerBip.Local! : Friend).getPlayerHeadPosition() - Vector3.UnitY)))];
        table.Run(0.5);
        for (int i = 0; i < 2; i++)
        {
            int own = glasses[i];
            table[i].Do(() => MyHand.StartGrab(Peer.Thing(own)!.Get<GrabbableEntity>()!));
        }
        table.Run(1);
        int met = glasses[1 - first];
        Strike(0.06);
        Strike(0.06);
        Assert.All(table.Seats, seat => Assert.All(glasses, glass => Assert.True(IsWhole(seat, glass))));
        Strike(0.8);
        table.RunUntil(() => glasses.Any(glass => !IsWhole(table[0], glass)), within: 1);
        table.ExpectNoComplaints();

        void Strike(double pressed)
        {
            table[first].Do(() => Peer.StandBefore(Peer.Thing(met)!.Position, away: 2.2f));
            table.Run(0.5);
            table[first].Do(() => Peer.LookAt(Peer.Thing(met)!.Position));
            table.Run(0.2);
            table[first].Do(static () => Input.Press(Key.MouseRight));
            table.Run(pressed);
            table[first].Do(static () => Input.Release(Key.MouseRight));
            table.Run(0.6);
        }
    }

    private static bool IsWhole(Seat seat, int thing) => seat.Ask(() => Peer.Thing(thing) is not null);

    /// <param name="beside">Units from its middle that he looks; into his friend's face if there are none.</param>
    [Theory, InlineData(0f), InlineData(0.4f), InlineData(null)]
    public void WhoReachesForWhatAFriendHoldsIsHandedItWhenHeLetsGo(float? beside)
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int bottle = host.Ask(static () => Put(Barware.BeerBottle, Friend.getPlayerHeadPosition() - Vector3.UnitY));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(bottle) is not null), within: 0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(bottle)!.Get<GrabbableEntity>()!));
        table.Run(1);
        host.Do(() => Peer.StandBefore(Peer.Thing(bottle)!.Position, away: 2.5f));
        table.Run(1);
        host.Do(() =>
        {
            var middle = Peer.Thing(bottle)!.Get<GrabbableEntity>()!.colliders[0].Bounds.Center;
            Peer.LookAt(beside is { } away ? middle + CameraRigs.cameraTransform!.Right * away : Friend.getPlayerHeadPosition());
        });
        table.Run(0.2);
        host.Do(static () => Peer.Tap(Key.E));
        table.Run(0.5);
        Assert.Contains("You've asked", host.Ask(static () => UseHint.Current!.Card?.Text ?? ""));
        Assert.All(table.Seats, seat => Assert.True(seat.Ask(() => Peer.Thing(bottle)!.Get<GrabbableEntity>()!.IsGrabbed)));
        Assert.Contains("would like that", guest.Ask(static () => UseHint.Current!.Card?.Text ?? ""));
        guest.Do(static () => Peer.Tap(Key.E));
        table.RunUntil(() => host.Ask(() => MyHand.GetCurrentGrabbableEntity()?.Object == Peer.Thing(bottle) && Peer.Thing(bottle) is not null), within: 1);
        table.Run(0.5);
        Assert.True(guest.Ask(() => Peer.Thing(bottle)!.Get<GrabbableEntity>()!.GetCurrentEntityGrabber()!.playerBip == Friend));
    }

    /// <summary>Carried far from where it stood: there the newcomer looked for it, and then it floated before his friend's chest.</summary>
    [Fact]
    public void WhoeverComesLateSeesThingsInHisFriendsHands()
    {
        using var table = Table.Of(1, Wire.Bad());
        var host = table[0];
        table.Run(2);
        int glass = host.Ask(static () => Peer.NumberOf("Pint"));
        host.Do(() => MyHand.StartGrab(Peer.Thing(glass)!.Get<GrabbableEntity>()!));
        table.Run(1);
        host.Do(() => Peer.Thing(glass)!.Get<RigidBody>()!.Teleport(MyHand.Object.Position, Quaternion.Identity));
        host.Do(static () => GameManager.instance!.transferPlayerPosition(new Vector3(-25, 0, 0), Quaternion.Identity, true));
        table.Run(1);
        for (int guest = 1; guest <= 3; guest++)
        {
            var late = table.Join();
            table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
            table.RunUntil(() => late.Ask(() => Peer.Thing(glass)?.Get<GrabbableEntity>()?.GetCurrentEntityGrabber() is not null), within: 3);
            table.Run(1);
            Assert.InRange(Vector3.Distance(host.Ask(() => Peer.Thing(glass)!.Position), late.Ask(() => Peer.Thing(glass)!.Position)), 0, 0.5f);
            table.Leave(guest);
            table.Run(1);
        }
        Assert.True(host.Ask(() => MyHand.GetCurrentGrabbableEntity()?.Object == Peer.Thing(glass)));
    }

    [Fact]
    public void AGuestsShotIsFiredByEverybodyAndHitsOnce()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        int gun = host.Ask(static () => Put(Guns.Revolver, Friend.getPlayerHeadPosition() - Vector3.UnitY));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(gun) is not null), within: 0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 6)); // she stands alone
        table.Run(1);
        guest.Do(static () => Peer.LookAt(HeadOf(Otis)));
        table.Run(0.4);
        guest.Do(static () => Peer.LookAt(HeadOf(Otis)));
        table.Run(0.1);
        guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.1);
        guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => host.Ask(static () => Patron(Otis).isFallDown), within: 0.7);
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.Equal(5, seat.Ask(() => Peer.Thing(gun)!.Get<GunController>()!.currentBulletCount));
        table.ExpectNoComplaints();
    }

    [Fact]
    public void WhatAGuestDoesWithAThingHappensOnceForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        int gun = host.Ask(static () => Put(Catalogue.Named("CapGun"), Friend.getPlayerHeadPosition() - Vector3.UnitY));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(gun) is not null), within: 0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        table.Run(0.5);
        Assert.True(host.Ask(() => Peer.Thing(gun)!.Get<GrabbableEntity>()!.IsGrabbed));

        guest.Do(static () => MyHand.OnTriggerInputDown());
        table.Run(0.5);
        foreach (var seat in table.Seats) Assert.Equal(1, seat.Ask(() => Peer.Thing(gun)!.GetBelow<ProjectileEmitterComponent>()!.Activations));

        // a crate gives out bottles: the host makes them, and they come into the hand that asked
        int crate = host.Ask(static () => Put(Catalogue.Named("BeerCrate"), Friend.getPlayerHeadPosition() with { Y = 0.1f } + Vector3.UnitX * 2));
        table.RunUntil(() => guest.Ask(() => Peer.Thing(crate) is not null), within: 0.5);
        guest.Do(() => Peer.StandBefore(Peer.Thing(crate)!.Position, away: 1.8f));
        table.Run(0.6);
        guest.Do(() => Peer.LookAt(Peer.Thing(crate)!.Position + Vector3.UnitY * 0.5f));
        table.Run(0.2);
        guest.Do(static () => Peer.Tap(Key.Q));
        table.RunUntil(() =>
            guest.Ask(static () => PlayerBip.Local!.leftTEntityGrabber!.GetCurrentGrabbableEntity()?.Object.Name.Contains("Bottle") == true),
                within: 2);

        // and with that in one hand he lifts the crate itself
        guest.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.Run(0.5);
        guest.Do(() => Peer.LookAt(Peer.Thing(crate)!.Position + Vector3.UnitY * 0.5f));
        table.Run(1);
        guest.Do(static () => Peer.Tap(Key.E));
        table.Run(2);
        foreach (var seat in table.Seats)
        {
            Assert.True(seat.Ask(() => Peer.Thing(crate)!.Get<GrabbableEntity>()!.IsGrabbed));
            Assert.Equal(11 / 12f, seat.Ask(() => Peer.Thing(crate)!.GetBelow<SpawnItemComponent>()!.Left), 0.01f);
        }
        table.ExpectNoComplaints();
    }

    /// <summary>Or nobody could ever take it again, and whoever he dragged would never get up.</summary>
    [Fact]
    public void WhoeverLeavesLetsGoOfThingsAndPeople()
    {
        using var table = Table.Of(2, Wire.Bad());
        var (host, guest) = (table[0], table[1]);
        table.Run(1);
        guest.Do(static () => Peer.StandBefore(HeadOf(Otis), away: 2.2f));
        table.Run(1);
        int stool = host.Ask(static () => Put(Furniture.BarStool, Friend.getPlayerHeadPosition() + new Vector3(0, -2, 1.5f)));
        host.Do(static () => Floor(Otis));
        host.Do(static () => Patron(Otis).enableDrag());
        table.Run(0.5);
        guest.Do(() => MyHand.StartGrab(Peer.Thing(stool)!.Get<GrabbableEntity>()!));
        guest.Do(static () => MyHand.otherHandEntityGrabber!.StartGrab(Patron(Otis).getBodyByName("torso")!.Get<GrabbableEntity>()!));
        table.RunUntil(() => host.Ask(() => Patron(Otis).isDragging && Peer.Thing(stool)!.Get<GrabbableEntity>()!.IsGrabbed), within: 1);
        table.Leave(1);
        table.RunUntil(() => host.Ask(() => !Patron(Otis).isDragging && !Peer.Thing(stool)!.Get<GrabbableEntity>()!.IsGrabbed), within: 1);
    }

    /// <summary>What he has taken is elsewhere for the host, be it a thing, a cloth or somebody who lies there.</summary>
    [Fact]
    public void WhoeverHasTakenWhatIsNotThereLetsGo()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        var (host, guest) = (table[0], table[1]);
        table.Run(2);
        host.Do(static () => Floor(Otis));
        table.Run(1);
        int[] all =
        [
            host.Ask(static () => Put(Furniture.BarStool, HeadOf(Otis) + Vector3.UnitY)),
            host.Ask(static () => Scenes.Find<ClothGrip>()!.Get<ConduitEntity>()!.NetworkId),
            host.Ask(static () => Patron(Otis).network!.entity!.NetworkId),
        ];
        table.Run(1);
        foreach (int thing in all)
        {
            Assert.True(guest.Ask(() => Vector3.Distance(PlayerBip.Local!.getPlayerHeadPosition(), Grip(thing).Object.Position)) > 12, "he stands beside it");
            guest.Do(() => MyHand.StartGrab(Grip(thing)));
            Assert.True(guest.Ask(() => Grip(thing).IsGrabbed));
            table.RunUntil(() => !guest.Ask(() => Grip(thing).IsGrabbed), within: 0.5);
            table.Run(2);
            table.RunUntil(() => Vector3.Distance(host.Ask(() => PlaceOf(thing)), guest.Ask(() => PlaceOf(thing))) < 1, within: 8);
        }

        // He may be up again by then, and calm, when nobody can take him.
        static Vector3 PlaceOf(int thing) => Peer.Thing(thing)!.GetBelow<Bipedal>()?.GetRootPosition() ?? Peer.Thing(thing)!.Position;
        static GrabbableEntity Grip(int thing) =>
            (Peer.Thing(thing)!.GetBelow<Bipedal>()?.getBodyByName("torso")!.Object ?? Peer.Thing(thing)!).Get<GrabbableEntity>()!;
    }

    /// <summary>When it went on, his copy still stood where he had been before: from there he could have done none of it.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void WhatAFriendDoesElsewhereWhileOnesGameStandsStillIsDoneForBoth(int still)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.WallMart);
        var friend = table[1 - still];
        table.Run(2);
        var pane = friend.Ask(static () => Pane.Object.Position);
        int gun = table[0].Ask(() => Put(Guns.Revolver, pane + new Vector3(0, 3, 0)));
        friend.Do(() => Peer.StandBefore(pane + Vector3.UnitX * 12, away: 1));
        table.Run(2);
        Assert.True(friend.Ask(() => Vector3.Distance(PlayerBip.Local!.getPlayerHeadPosition(), pane)) > 10, "he stands beside it");

        table[still].HangsFor = 3.8;
        table.Run(1);
        friend.Do(() => Peer.StandBefore(pane, away: 1.5f));
        table.Run(0.1);
        friend.Do(() => MyHand.StartGrab(Peer.Thing(gun)!.Get<GrabbableEntity>()!));
        friend.Do(static () => Pane.Explode());
        for (int pull = 0; pull < 3; pull++)
        {
            table.Run(0.7);
            friend.Do(static () => MyHand.OnTriggerInputDown());
            table.Run(0.2);
            friend.Do(static () => MyHand.OnTriggerInputUp());
        }
        table.Run(3);
        Assert.All(table.Seats, seat => Assert.True(seat.Ask(() => Peer.Thing(gun)!.Get<GrabbableEntity>()!.IsGrabbed)));
        Assert.Equal(friend.Ask(Panes), table[still].Ask(Panes));
        friend.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.Run(0.5);
        Assert.InRange(friend.Ask(() => Left(gun)), 0, 4);
        Assert.Equal(friend.Ask(() => Left(gun)), table[still].Ask(() => Left(gun)));

        static int Left(int gun) => Peer.Thing(gun)!.Get<GunController>()!.currentBulletCount;
        static int Panes() => Scenes.FindAll<StaticDestructibleObject>().Count;
    }

    private static StaticDestructibleObject Pane => Scenes.FindAll<StaticDestructibleObject>().First(static pane => pane.Object.Name == "GlassPane");

    /// <summary>It has broken on his screen alone.</summary>
    [Fact]
    public void WhatAGuestGetsBackIsNoFullerThanItWas()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int tool = table[0].Ask(static () => Put(Motors.HedgeTrimmer, PlayerBip.Local!.getPlayerHeadPosition() + new Vector3(0, -3, 2)));
        table.Run(0.5);
        table[0].Do(() => Peer.Thing(tool)!.GetBelow<PowerTool>()!.Left = 0);
        table[1].Do(() => Peer.Thing(tool)!.Destroy());
        table.Run(1);
        Assert.True(table[1].Ask(() => Peer.Thing(tool) is null));
        table.RunUntil(() => table[1].Ask(() => Peer.Thing(tool) is not null), within: 10);
        table.Run(1);
        Assert.True(table[1].Ask(() => Peer.Thing(tool)!.GetBelow<PowerTool>()!.usageExpired));
    }

    /// <summary>Brought back while nobody looked, it is nobody's to hold up on a guest's side.</summary>
    [Theory]
    [InlineData("PoolCue", GameScene.ModernBar)]
    [InlineData("Shotgun", GameScene.SaloonBar)]
    public void WhatHangsOnAWallAgainHangsStillForAGuest(string name, GameScene scene)
    {
        using var table = Table.Of(2, scene: scene);
        table.Run(3);
        int wall = table[0].Ask(() =>
            Scenes.FindAll<ObjectSpawner>().TakeWhile(s => s.GetSpawnedObject()?.Name.StartsWith(name, StringComparison.Ordinal) != true).Count());
        table[0].Do(() => Scenes.FindAll<ObjectSpawner>()[wall].TryRespawnObject(true));
        table.Run(5);
        int thing = table[0].Ask(() => Scenes.FindAll<ObjectSpawner>()[wall].GetSpawnedObject()!.Get<ConduitEntity>()!.NetworkId);
        var (low, high) = (float.MaxValue, float.MinValue);
        for (int i = 0; i < 200; i++)
        {
            table.Step();
            float at = table[1].Ask(() => Peer.Thing(thing)!.Position.Y);
            (low, high) = (Math.Min(low, at), Math.Max(high, at));
        }
        Assert.InRange(high - low, 0, 0.005f);
    }
}
