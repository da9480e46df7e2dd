using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

namespace LastOrders.Tests;

/// <summary>A guest uses things that take hold of somebody: he lives at the host's.</summary>
public sealed class ArmedGuestTests : IDisposable
{
    private const int Mia = 2; // she stands alone

    private readonly Table table = Table.Of(2, Wire.Bad());

    public ArmedGuestTests() => table.Run(2);

    public void Dispose() => table.Dispose();

    private Seat Host => table[0];
    private Seat Guest => table[1];

    [Fact]
    public void HisSwordStaysInHerForBothAndTakesHerAlong()
    {
        int sword = Arm("Sword", distance: 4.3f); // a thrust needs its way, also to whoever sits
        Impale(Guest, sword);
        table.RunUntil(() => HasHer(Host, sword), within: 0.5);
        var before = Host.Ask(static () => Patron(Mia).getBodyByName("pelvis")!.Object.Position);
        Guest.Do(static () => Input.Press(Key.S));
        table.Run(1.2);
        Guest.Do(static () => Input.ReleaseAll());
        float way = Vector3.Distance(before, Host.Ask(static () => Patron(Mia).getBodyByName("pelvis")!.Object.Position));
        Assert.True(way > 1.5f, $"she went {way}");
        table.ExpectNoComplaints();
    }

    /// <summary>Whoever has nailed her there, and whoever comes to help her, also if he wasn't there yet.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void ASwordThroughHerIntoAWallHoldsHerForBothUntilAFriendDrawsItOut(int who)
    {
        var one = table[who];
        foreach (var seat in table.Seats) seat.Do(static () => GameGlobeData.SetGodModeOn(true)); // her friends come to her help
        Host.Do(static () => Sparring.Stand(Patron(Mia), new(4, 0, -11)));
        int sword = Host.Ask(static () => Put(Blades.Sword, new(4, 3, -7.5f)));
        StandThere(one);
        one.Do(() => MyHand.StartGrab(Peer.Thing(sword)!.Get<GrabbableEntity>()!));
        table.Run(1);
        for (int i = 0; i < 3; i++, table.Run(0.1)) one.Do(static () => Peer.LookAt(Patron(Mia).getBodyByName("torso")!.Object.Position));
        Impale(one, sword);
        table.Run(0.8);
        one.Do(static () => Input.Press(Key.W));
        table.Run(2.5);
        one.Do(static () => Peer.Tap(Key.E));
        table.Run(0.1);
        one.Do(static () => Input.ReleaseAll());
        table.Run(5);
        var other = one == Host ? table.Join() : Host;
        table.RunUntil(() => other.Ask(static () => Peer.IsReady), within: 60);
        table.Run(1);
        foreach (var seat in table.Seats)
        {
            Assert.True(HasHer(seat, sword) && seat.Ask(() => Peer.Thing(sword)!.Get<Sword>()!.IsNail));
            Assert.InRange(seat.Ask(static () => Patron(Mia).getBodyByName("torso")!.Object.Position.Z), -13.2f, -12);
        }

        one.Do(static () => GameManager.instance!.transferPlayerPosition(new(0, 0, -4), Quaternion.Identity, true));
        StandThere(other);
        other.Do(() => MyHand.StartGrab(Peer.Thing(sword)!.Get<GrabbableEntity>()!));
        table.Run(1);
        other.Do(static () => Peer.Tap(Key.MouseRight));
        table.Run(1.5);
        foreach (var seat in table.Seats)
            Assert.True(seat.Ask(() => Peer.Thing(sword)!.Get<Sword>() is { Victim: null, IsStuck: false } && !Patron(Mia).isKeepHurting));
        table.ExpectNoComplaints();

        void StandThere(Seat seat)
        {
            seat.Do(static () => GameManager.instance!.transferPlayerPosition(new(4, 0, -6.5f), Yaw.Turn(MathF.PI), true));
            table.Run(1);
        }
    }

    private static bool HasHer(Seat seat, int sword) => seat.Ask(() => Peer.Thing(sword)!.Get<Sword>()!.Victim == Patron(Mia));

    /// <summary>And keeps her on it.</summary>
    private void Impale(Seat seat, int sword)
    {
        for (int thrust = 0; thrust < 4 && !HasHer(seat, sword); thrust++)
        {
            seat.Do(static () => Peer.Tap(Key.MouseRight));
            for (int i = 0; i < 16 && !HasHer(seat, sword); i++) table.Run(0.05);
        }
        seat.Do(static () => Input.Press(Key.MouseRight)); // or it would come out again
        Assert.True(HasHer(seat, sword), "four thrusts, and none of them found her");
    }

    [Fact]
    public void TheHostBelievesAStabOnlyToWhoeverHoldsTheSword()
    {
        int sword = Arm("Sword", distance: 5.5f); // or it falls into her when he lets go
        bool HasHer() => Host.Ask(() => Peer.Thing(sword)!.Get<Sword>()!.Victim == Patron(Mia));
        void Tell(string limb) =>
            Guest.Do(() => WeaponDeeds.SendDartHitEnemy(Peer.Thing(sword)!.Get<Sword>()!, Patron(Mia), limb, Head, Quaternion.Identity));
        Tell("torso");
        table.RunUntil(HasHer, within: 0.5);
        Tell("");
        table.RunUntil(() => !HasHer(), within: 0.5);

        Guest.Do(static () => MyHand.OpenHand(ForceDropObject.force, true));
        table.Run(0.5);
        Tell("torso");
        table.Run(0.5);
        Assert.False(HasHer());
    }

    [Fact]
    public void SheDancesOnHisWiresForBothAndFallsWhenHeLetsGo()
    {
        int taser = Arm("Taser", distance: 5);
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => table.All(static () => Patron(Mia).reactionSystem.IsReacting), within: 1.2);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => table.All(static () => Patron(Mia).isFallDown), within: 1.2);
        table.Run(0.5);
        Assert.Equal(50, Host.Ask(static () => (int)Patron(Mia).life));
        foreach (var seat in table.Seats) Assert.Equal(3, seat.Ask(() => Peer.Thing(taser)!.Get<TaserController>()!.currentBulletCount));
        table.ExpectNoComplaints();
    }

    /// <summary>The water is judged where she lives: the host sees at whom his friend looks.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheRoomOnlyTurnsAgainstHimIfHisJetWasForHer(bool isMeant)
    {
        const int otis = 0;
        Arm("FireHose", distance: 5);
        var there = Guest.Ask(static () => Head) with { Y = 0 };
        var between = Vector3.Lerp(there, Guest.Ask(static () => MyHand.Object.Position) with { Y = 0 }, 0.5f);
        if (!isMeant)
        {
            // two steps aside, so that her copy is there as soon as she is; as if on her stool the water would pass above her
            Host.Do(() => Sparring.Stand(Patron(Mia), between - 2.2f * Vector3.UnitX).IdleAs("BarWatch"));
            Host.Do(() => Sparring.Stand(Patron(otis), there));
            table.Run(1);
            Guest.Do(static () => Peer.LookAt(HeadOf(otis) - 1.8f * Vector3.UnitY));
            table.Run(1);
        }
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => Host.Ask(() => Patron(isMeant ? Mia : otis).isHurting), within: 4);
        if (!isMeant) Host.Do(() => Sparring.Stand(Patron(Mia), between));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).isHurting), within: 3);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        foreach (var seat in table.Seats)
            Assert.Equal(isMeant, seat.Ask(static () =>
                NotificationsManager.instance!.notificationList.Exists(static told => told.notificationTitle == NotificationTitle.HITGIRL)));
    }

    [Fact]
    public void TheHotDogThatHeHoldsOutToHerIsEatenForBothAndDisagreesWithHer()
    {
        int food = Arm("HotDog", distance: 2.4f);
        for (int bite = 0; bite < 6 && Guest.Ask(() => Peer.Thing(food) is not null); bite++)
        {
            Guest.Do(static () => Input.Press(Key.MouseRight));
            table.Run(1);
            Guest.Do(static () => Input.Release(Key.MouseRight));
            table.Run(0.6);
        }
        Assert.True(table.All(() => Peer.Thing(food) is null));
        Assert.True(Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting));
        Assert.Equal(100, Host.Ask(static () => (int)Patron(Mia).life));
    }

    [Fact]
    public void TheSpiderThatHeShowsHerSitsOnHerHeadForBoth()
    {
        int spider = Arm("Spider", distance: 2.2f);
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(1);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => table.All(() => Vector3.Distance(Peer.Thing(spider)!.Position, Head) < 1.3f), within: 1);
        table.Run(2); // she runs, and his hand is empty
        Assert.True(table.All(() => !Peer.Thing(spider)!.Get<GrabbableEntity>()!.IsGrabbed));
        foreach (var seat in table.Seats) Assert.InRange(seat.Ask(() => Vector3.Distance(Peer.Thing(spider)!.Position, Head)), 0, 1.3f);
    }

    [Fact]
    public void HisGrenadeBlowsHerAwayForBoth()
    {
        int grenade = Arm("Grenade", distance: 6);
        Guest.Do(static () => Peer.Tap(Key.Digit8));
        table.Run(0.5);
        var before = Host.Ask(static () => Patron(Mia).GetRootPosition());
        Guest.Do(static () => Peer.LookAt(Patron(Mia).getBodyByName("torso")!.Object.Position));
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.5);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => table.All(() => Peer.Thing(grenade) is null && Patron(Mia).isFallDown), within: 3);
        table.Run(1);
        Assert.InRange(Host.Ask(static () => Patron(Mia).life), 0, 35); // bang and splinters
        Assert.Equal(Host.Ask(static () => Patron(Mia).isDead), Guest.Ask(static () => Patron(Mia).isDead));
        foreach (var seat in table.Seats) Assert.True(seat.Ask(() => Vector3.Distance(before, Patron(Mia).GetRootPosition())) > 3);
        table.ExpectNoComplaints();
    }

    /// <summary>As when the host shoots.</summary>
    [Fact]
    public void HisPaintballInHerFaceMakesHerCoverIt()
    {
        Arm("PaintballGun", distance: 4);
        Guest.Do(static () => Peer.Tap(Key.MouseRight));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting), within: 1);
        Assert.False(Host.Ask(static () => Patron(Mia).isHurting));
    }

    [Fact]
    public void SheDancesForBothWhenHeTouchesHerWithALiveWire()
    {
        Arm("LiveWire", distance: 2.2f);
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => Guest.Ask(static () => Patron(Mia).reactionSystem.IsReacting), within: 2);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting), within: 0.4);
        table.RunUntil(() => table.All(static () => Patron(Mia).isFallDown && Patron(Mia).life == 0), within: 5);
        table.ExpectNoComplaints();
    }

    [Fact]
    public void HisHandcuffsHaveHerWristForBoth()
    {
        int cuffs = Arm("Handcuffs", distance: 3);
        Guest.Do(static () => Peer.LookAt(Patron(Mia).getBodyByName("torso")!.Object.Position));
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => Host.Ask(() => Peer.Thing(cuffs)!.Get<HandCuff>()!.lockedEnemy == Patron(Mia)), within: 2);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        var before = Host.Ask(static () => Patron(Mia).getBodyByName("pelvis")!.Object.Position);
        Guest.Do(static () => Input.Press(Key.S));
        table.Run(1.5);
        Guest.Do(static () => Input.Release(Key.S));
        float way = Vector3.Distance(before, Host.Ask(static () => Patron(Mia).getBodyByName("pelvis")!.Object.Position));
        Assert.True(way > 1, $"she went {way}");
        table.ExpectNoComplaints();
    }

    [Fact]
    public void TheClawOfHisGrapplingHookComesOutAndHasHerForBoth()
    {
        int hook = Arm("GrapplingHook", distance: 4.4f);
        Guest.Do(static () => Peer.LookAt(Patron(Mia).getBodyByName("torso")!.Object.Position));
        table.Run(0.2);
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => Host.Ask(() => Claw(hook).Extended > 30), within: 0.8);
        table.RunUntil(() => Host.Ask(() => Claw(hook).isHoldingSomething && Patron(Mia).isDragging), within: 1.2);
        float far = Host.Ask(() => Vector3.Distance(Claw(hook).Object.Position, Patron(Mia).getBodyByName("pelvis")!.Object.Position));
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.Run(1.5);
        float near = Host.Ask(() => Vector3.Distance(Claw(hook).Object.Position, Patron(Mia).getBodyByName("pelvis")!.Object.Position));
        Assert.True(near < far - 0.5f, $"from {far} to {near}");
        foreach (var seat in table.Seats) Assert.InRange(seat.Ask(() => Claw(hook).Extended), 0, 5);

        Guest.Do(static () => Peer.Tap(Key.MouseRight));
        table.RunUntil(() => Host.Ask(() => !Claw(hook).isHoldingSomething && Patron(Mia).isFallDown), within: 1.5);
        table.RunUntil(() => Guest.Ask(static () => Patron(Mia).isFallDown), within: 0.5);
        table.ExpectNoComplaints();
    }

    [Fact]
    public void HisTrashCanIsOverHerHeadForBothAndNoLongerInHisHand()
    {
        int can = Arm("TrashCan", distance: 2.5f);
        Guest.Do(static () => Input.Press(Key.MouseRight));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).isBucketOnHead), within: 3);
        Guest.Do(static () => Input.Release(Key.MouseRight));
        table.Run(1);
        foreach (var seat in table.Seats)
        {
            Assert.False(seat.Ask(() => Peer.Thing(can)!.Get<GrabbableEntity>()!.IsGrabbed));
            Assert.InRange(seat.Ask(() => Vector3.Distance(Peer.Thing(can)!.Position, Head)), 0, 1.2f);
        }
        table.RunUntil(() => Host.Ask(static () => !Patron(Mia).isBucketOnHead), within: 8);
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(can) is not { Parent: not null }), within: 0.5);
        table.ExpectNoComplaints();
    }

    /// <summary>The host sees it on his body, a little later and somewhere else.</summary>
    [Theory]
    [InlineData("Sunglasses")]
    [InlineData("CowboyHat")]
    public void WhatHeHasPutOnStaysBeforeHisEyesWhenHeWalks(string kind)
    {
        int thing = Arm(kind, distance: 6);
        Guest.Do(() => Peer.Thing(thing)!.Get<BaseWearable>()!.PutOn(PlayerBip.Local!));
        table.Run(0.5);
        var before = Guest.Ask(() => Peer.Thing(thing)!.LocalPosition);
        Guest.Do(static () => Input.Press(Key.S));
        table.Run(1);
        Assert.Equal(before, Guest.Ask(() => Peer.Thing(thing)!.LocalPosition));
        Guest.Do(static () => Input.Release(Key.S));
    }

    [Fact]
    public void AJarThatHeThrowsFloorsHerAtTheHosts()
    {
        Arm("PeeJar", distance: 4, side: new(0.72f, 0, 0.7f));
        Guest.Do(static () => Input.Press(Key.E));
        table.Run(0.7);
        Guest.Do(static () => Input.Release(Key.E));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting || Patron(Mia).isFallDown), within: 2);
    }

    /// <summary>As when the host swings it.</summary>
    [Fact]
    public void HisMalletFloorsHerForBoth()
    {
        Arm("Mallet", distance: 3);
        for (int swing = 0; swing < 2 && !Host.Ask(static () => Patron(Mia).isFallDown); swing++)
        {
            Guest.Do(static () => Input.Press(Key.MouseRight));
            table.Run(0.5);
            Guest.Do(static () => Input.Release(Key.MouseRight));
            table.Run(1);
        }
        Assert.True(table.All(static () => Patron(Mia).isFallDown));
        table.ExpectNoComplaints();
    }

    /// <summary>Without a microphone: his friend hears the button, and she minds it each time.</summary>
    [Fact]
    public void HisMegaphoneShoutsForBothAndMoreThanOnce()
    {
        Arm("Megaphone", distance: 5);
        Guest.Do(static () => Input.Press(Key.C));
        table.Run(1);
        for (int shout = 0; shout < 2; shout++)
        {
            Guest.Do(static () => Peer.LookAt(Head));
            table.Run(0.2);
            Guest.Do(static () => Input.Press(Key.MouseRight));
            table.Run(0.2);
            Guest.Do(static () => Input.Release(Key.MouseRight));
            table.RunUntil(() => Host.Ask(static () => Hears("Oi")), within: 0.4);
            table.RunUntil(() => Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting), within: 0.8);
            table.Run(7);
        }
        Guest.Do(static () => Input.Release(Key.C));
    }

    [Fact]
    public void HisSyringeMakesHerSwayAtTheHosts()
    {
        int syringe = Arm("Syringe", distance: 4);
        Guest.Do(() =>
            WeaponDeeds.SendDartHitEnemy(Peer.Thing(syringe)!.Get<DartGrab>()!, Patron(Mia), "torso",
                Patron(Mia).getBodyByName("torso")!.Object.Position, Quaternion.Identity));
        table.RunUntil(() => Host.Ask(static () => Patron(Mia).reactionSystem.IsReacting), within: 1);
    }

    /// <param name="side">Of her, on which he stands.</param>
    /// <returns>The network's number of what he now holds, while he looks at her.</returns>
    private int Arm(string kind, float distance, Vector3? side = null)
    {
        int thing = Host.Ask(() => Put(Catalogue.Named(kind), Friend.getPlayerHeadPosition() - Vector3.UnitY));
        table.RunUntil(() => Guest.Ask(() => Peer.Thing(thing) is not null), within: 0.5);
        Guest.Do(() => MyHand.StartGrab(Peer.Thing(thing)!.Get<GrabbableEntity>()!));
        Guest.Do(() =>
        {
            var floor = Head with { Y = GameGlobeData.planeLevel };
            NavMesh.Nearest(floor + (side ?? Vector3.UnitZ) * distance, 2, out var free, radius: 0.5f);
            GameManager.instance!.transferPlayerPosition(free, Yaw.Turn(Yaw.Of(floor - free)), false);
        });
        table.Run(1);
        for (int i = 0; i < 3; i++)
        {
            Guest.Do(static () => Peer.LookAt(Head));
            table.Run(0.15);
        }
        return thing;
    }

    // Called at a seat.

    private static hookControll Claw(int hook) => Peer.Thing(hook)!.Get<hookControll>()!;
    private static Vector3 Head => HeadOf(Mia);

    private static bool Hears(string clip) =>
        SoundManager.instance!.audioSourcesComponentsList.Exists(source => source is { IsPlaying: true, Clip: { } sound } && sound.Name == clip);
}
