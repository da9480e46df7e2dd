using LastOrders.Content;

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
        liar.Do(static () =>
        {
            for (int i = 0; i < 40; i++) Conduit.Instantiate(ConduitPrefabs.Player_Network_Loader, default, Quaternion.Identity); // all of them he
        });
        table.Run(2);
        string standing = host.Ask(static () => Peer.Standing());
        Assert.StartsWith(lives + ",", standing, StringComparison.Ordinal);
        Assert.Equal(standing, friend.Ask(static () => Peer.Standing()));
        Assert.Equal(2, host.Ask(static () => Conduit.Connections.Count));
        Assert.InRange(host.Ask(static () => Scenes.FindAll<PlayerNetwork>().Count), 3, 5);
        Assert.DoesNotContain(host.Ask(static () => Peer.Complaints), static line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    /// <summary>He would hold it for ever, and three of them a whole bar.</summary>
    [Fact]
    public void WhoeverSaysNothingAndNeverComesLosesHisSeat()
    {
        using var table = Table.Of(1);
        var silent = table.Join();
        table.RunUntil(() => table[0].Ask(static () => Conduit.Connections.Count) == 1, within: 30);
        silent.HangsFor = 1000;
        table.RunUntil(() => table[0].Ask(static () => Conduit.Connections.Count) == 0, within: 120);
    }

    /// <summary>He asks one of them on and on how tall he is, and the host how the night stands: nobody would hear anything else for minutes.</summary>
    [Fact]
    public void NobodyShoutsTheOthersDown()
    {
        using var table = Table.Of(3);
        table.Run(2);
        table[2].Do(static () =>
        {
            var friend = GameManager.instance!.players.Find(static player => player.network!.entity!.Owner == 1)!.network!.entity;
            for (int i = 0; i < 10_000; i++)
            {
                PlayerRequestHeight.Post(friend);
                ClientRequestGameInfo.Post(GlobalTargets.OnlyServer);
            }
        });
        table.Run(4);
        Assert.InRange(table[0].Ask(static () => Conduit.Connections[0].Talk.Unheard), 0, 50);
        Assert.InRange(table[1].Ask(static () => Conduit.Connections[0].Talk.Unheard), 0, 50);
    }

    /// <summary>A second body of his has the host's head and hands.</summary>
    [Fact]
    public void NobodyTakesAnothersHands()
    {
        using var table = Table.Of(3);
        table.Run(2);
        table[2].Do(static () =>
        {
            var his = GameManager.instance!.players.Find(static player => player.network!.entity!.Owner == 0)!.network!.state!;
            var twin = Conduit.Instantiate(ConduitPrefabs.Player_Network_Loader, default, Quaternion.Identity).Get<PlayerNetwork>()!.state!;
            (twin.characterID, twin.headController, twin.leftHandController, twin.rightHandController) =
                (2, his.headController, his.leftHandController, his.rightHandController);
        });
        table.Run(2);
        Assert.All(table.Seats.Take(2), static seat => Assert.True(seat.Ask(static () =>
            GameManager.instance!.players.TrueForAll(static player => player.playerRightHandController!.OwnerPlayer == player))));
    }

    /// <summary>He says that it lies on a bow now: the hand would open.</summary>
    [Fact]
    public void NobodyTakesAnArrowOutOfAnothersHand()
    {
        using var table = Table.Of(3);
        table.Run(2);
        int bow = table[0].Ask(static () => Peer.Put(Catalogue.Named("ToyBow"), Peer.Friend.getPlayerHeadPosition()));
        int arrow = table[0].Ask(static () => Peer.Put(Catalogue.Named("ToyArrow"), PlayerBip.Local!.rightEntityGrabber!.Object.Position));
        table.Run(0.5);
        table[0].Do(() => PlayerBip.Local!.rightEntityGrabber!.StartGrab(Peer.Thing(arrow)!.Get<GrabbableEntity>()!));
        table.Run(1);
        table[2].Do(() => ThingDeeds.SendSnapGrabbableItem(Peer.Thing(bow)!.Get<ObjectNetwork>()!, Peer.Thing(arrow)!.Get<ObjectNetwork>()!, true));
        table.Run(1);
        foreach (var seat in table.Seats.Take(2))
            Assert.True(seat.Ask(() => Peer.Thing(arrow)!.Get<GrabbableEntity>()!.IsGrabbed && Scenes.Find<SnapGrabbableItemComponent>()!.Snapped is null));
    }

    /// <summary>He is a giant of giants, has a list of friends for a name, and a brush that is wider than the bar.</summary>
    [Fact]
    public void NobodyIsMoreThanAGameAllows()
    {
        using var table = Table.Of(2);
        table.Run(2);
        string before = table[0].Ask(Seen);
        table[1].Do(static () =>
        {
            var me = PlayerBip.Local!.network!;
            SendPlayerHeight.Post(me.entity, 15);
            MarkLeft.Post(null, "", "", (int)DecalShape.Stroke, default, Vector3.UnitY, Vector3.UnitX, -60, -60, default, 1, 300);
            me.state!.nameString = "Eve\n4711\t1\tQueen of Lies";
        });
        table.Run(1);
        Assert.Equal(before, table[0].Ask(Seen));

        static string Seen() => $"{Peer.Friend.Object.LocalScale.X} {Peer.Friend.network!.state!.nameString} {Decals.OnRoom.Count()}";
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

    /// <summary>From the other end of the bar he says what only somebody beside them can have done.</summary>
    [Fact]
    public void NobodyLaysHandsOnWhatIsFarAway()
    {
        using var table = Table.Of(3);
        var (host, liar) = (table[0], table[2]);
        table.Run(1);
        var here = liar.Ask(static () => PlayerBip.Local!.getPlayerHeadPosition() with { Y = 1 });
        var far = host.Ask(() => new[] { 20, -20 }.SelectMany(static way => new Vector3[] { new(way, 0, 0), new(0, 0, way) })
            .Select(way => NavMesh.Nearest(here + way, 12, out var free, NavMesh.Walkable) ? free : here).MaxBy(free => Vector3.Distance(here, free)));
        Assert.True(Vector3.Distance(here, far) > 13);
        int[] things = [.. new[] { "Grenade", "Firecracker", "Donut", "Balloon" }.Select((name, i) =>
            host.Ask(() => Peer.Put(Catalogue.Named(name), far + new Vector3(i, 0.5f, 0))))];
        host.Do(() => GameManager.instance!.transferPlayerPosition(far - Vector3.UnitZ, Quaternion.Identity, true));
        table.Run(2);
        string before = host.Ask(State);
        liar.Do(() =>
        {
            var (grenade, cracker, food) = (Entity(things[0]), Entity(things[1]), Entity(things[2]));
            PinDetached.Post(grenade);
            startFireworkBurn.Post(cracker);
            FoodBitten.Post(food, 1);
            ThingPushed.Post(food, food.Object.Position, new(0, 70, 0), default);
            var friend = GameManager.instance!.players.Find(static player => player.network!.entity!.Owner == 0)!;
            PlayerStartHurt.Post(friend.network!.entity, "torso", 100, new(0, 0, 500), friend.getBodyByName("torso")!.Object.Position);
            OnFinalScoreboardDown.Post();
            FireSupressionStart.Post(true, 0);
        });
        table.Run(0.5);
        Assert.Equal(before, host.Ask(State));

        host.Do(() => GrabbableEntity.Known.First(end => end.otherEndOf == Peer.Thing(things[3])).rigidbody!.Velocity = new(0, -10, 0));
        liar.Do(() => DestructibleObjectBreak.Post(String())); // while the balloon itself flies about there
        table.Run(0.5);
        Assert.False(host.Ask(() => String().Get<ISetOff>()!.IsSetOff));

        ConduitEntity String() => Entity(things[3]).Object.Child("knot")!.Get<ConduitEntity>()!;
        string State() => $"{Entity(things[0]).Get<GrenadeController>()!.isPinAttached} {Entity(things[1]).Get<Firework>()!.state} "
            + $"{Entity(things[2]).Get<FoodObject>()!.foodAmount} {Entity(things[2]).Object.Position.Y:0.0} {PlayerBip.Local!.life} "
            + $"{PlayerBip.Local.isFallDown} {ScoreManager.instance!.scoreMenuShown} {GameGlobeData.fireSuppressionCount}";
        static ConduitEntity Entity(int thing) => Peer.Thing(thing)!.Get<ConduitEntity>()!;
    }
}
