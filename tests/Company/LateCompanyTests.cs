using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever comes into a night that has been running for a while finds it as it is. Seat 0 is the host's.</summary>
public sealed class LateCompanyTests
{
    private static Seat SomebodyComes(Table table)
    {
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        table.Run(3);
        return late;
    }

    /// <summary>For friends it falls whoever brings it down.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void AShackThatWasBroughtDownIsDownForAll(int first)
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.AlleyBar);
        table.Run(2);
        table[first].Do(static () => Peer.StandBefore(Scenes.Find<ShacksProxy>()!.Object.Position, away: 3));
        table.Run(0.5);
        int whole = table[0].Ask(Boards);
        table[first].Do(static () => Scenes.Find<ShacksProxy>()!.SetOff());
        table.Run(8);
        int left = table[0].Ask(Boards);
        Assert.True(left < whole / 2, $"{left} of {whole} boards still hang there");
        Assert.InRange(table[1].Ask(Boards), 0, whole / 2);
        Assert.Equal(left, SomebodyComes(table).Ask(Boards));

        static int Boards() => Scenes.FindAll<ShackPart>().Count(static board => !board.jointBreaked);
    }

    /// <summary>He knew nobody who had left before, and gave their flights to others.</summary>
    [Fact]
    public void DeparturesReadAlikeForWhoeverComesLate()
    {
        using var table = Table.Of(1, scene: GameScene.Airport);
        table.Run(2);
        foreach (int gone in (int[])[1, 7])
        {
            table[0].Do(() => GameManager.instance!.getEnemyWithID(gone)!.Object.Root.Destroy());
            table.Run(1);
        }
        var late = SomebodyComes(table);
        table.Run(10);
        string board = table[0].Ask(Read);
        Assert.Contains("DEPARTED", board);
        Assert.Equal(board, late.Ask(Read));

        static string Read()
        {
            var all = Scenes.Find<DepartureBoard>()!;
            return $"{all.times.Text}\n{all.passengers.Text}\n{all.remarks.Text}";
        }
    }

    [Fact]
    public void TheSlateSaysTheSameToAllAndChangesWhenNobodyLooks()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(2);
        string first = table[0].Ask(Read);
        foreach (var seat in table.Seats) seat.Do(static () => Look(at: true));
        table.Run(2);
        table[0].Do(static () => Look(at: false));
        table.Run(2);
        Assert.Equal([first, first], table.Seats.Select(static seat => seat.Ask(Read)));
        table[1].Do(static () => Look(at: false));
        table.Run(2);
        string next = table[0].Ask(Read);
        Assert.NotEqual(first, next);
        Assert.Equal(next, table[1].Ask(Read));
        Assert.Equal(next, SomebodyComes(table).Ask(Read));

        static void Look(bool at)
        {
            var (slate, eyes) = (Scenes.Find<Chalkboard>()!.Object.Position, CameraRigs.cameraTransform!.Position);
            Peer.LookAt(at ? slate : 2 * eyes - slate);
        }

        static string Read() => Scenes.Find<Chalkboard>()!.Chalks.Single(static chalk => chalk.ActiveSelf).Get<TextView>()!.Text;
    }

    /// <summary>One newcomer was announced, and then the host was silent for longer than anybody is patient.</summary>
    [Fact]
    public void NobodyIsMissedForGoodWhenTheLineFallsSilent()
    {
        using var table = Table.Of(2);
        table.Run(1);
        for (int beaten = 0; beaten < 4; beaten++)
        {
            table[0].Do(static () => Sparring.Beat(GameManager.instance!.currentAliveEnemies.First(static one =>
                !one.isDead && GameManager.instance!.EnemyCountsScore(one))));
            table.Run(0.5);
        }
        table.RunUntil(() => table[1].Ask(static () => Scenes.FindAll<EnemyNetwork>().Any(static one => string.IsNullOrEmpty(one.state!.animation))), within: 60);
        table.Wire.Forge = static (_, _, _) => [];
        table.Run(20);
        table.Wire.Forge = null;
        table.Run(5);
        Assert.Equal(table[0].Ask(Patrons), table[1].Ask(Patrons));

        static string Patrons() => string.Join(", ", GameManager.instance!.currentSceneEnemies.Where(Existence.Exists).Select(static one => one.id).Order());
    }

    [Fact]
    public void WhoeverWasBeatenTonightLooksItForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int otis = table[0].Ask(static () => Peer.Patron(0).id);
        table[0].Do(() => Sparring.Beat(Peer.Patron(otis)));
        table.RunUntil(() => table[1].Ask(Beaten) == 1, within: 1);
        var late = SomebodyComes(table);
        Assert.Equal(1, late.Ask(Beaten));
        Assert.NotEqual(0, late.Ask(() => GameManager.instance!.GetEnemyBip(otis, false)!.Object.Root.GetBelow<SkinView>()!.Bruises));

        static int Beaten() => GameManager.instance!.KnockOuts.Values.Sum();
    }

    /// <summary>A lit candle was still on its way there, and set alight what stood beside it.</summary>
    [Fact]
    public void WhatWasMovedIsInItsPlaceBeforeANewcomerSeesAnything()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.WallMart);
        table.Run(2);
        table[0].Do(static () => Candle.Get<RigidBody>()!.Teleport(Candle.Position + new Vector3(0, 1, 2.5f), Quaternion.Identity));
        table.Run(4);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        Assert.InRange(Vector3.Distance(late.Ask(static () => Candle.Position), table[0].Ask(static () => Candle.Position)), 0, 0.15f);
    }

    private static SceneObject Candle => Scenes.Find("Candle")!;

    [Fact]
    public void WhoeverWearsHandcuffsIsSeenInThem()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.PoliceStation);
        table.Run(2);
        table[0].Do(static () =>
        {
            var man = GameManager.instance!.currentAliveEnemies[0];
            man.WakeUp();
            var cuffs = Scenes.Find<HandCuff>()!;
            cuffs.Get<RigidBody>()!.Teleport(man.getBodyByName("lHand")!.Object.Position, Quaternion.Identity);
            cuffs.LockFromNetwork(man, "lLowerArm");
            cuffs.LockFromNetwork(man, "rLowerArm");
        });
        table.Run(3);
        Assert.Equal("left right", table[0].Ask(Bound));
        Assert.Equal("left right", SomebodyComes(table).Ask(Bound));

        static string Bound() => Scenes.Find<HandCuff>() is { lockedEnemy: { } man }
            ? $"{(man.leftHandLock.Exists() ? "left" : "")} {(man.rightHandLock.Exists() ? "right" : "")}" : "nobody";
    }

    [Theory, InlineData(GameScene.ModernBar), InlineData(GameScene.RooftopBar)]
    public void WhereTheNightIsWonThePoliceStandForAll(GameScene place)
    {
        using var table = Table.Of(1, Wire.Bad(), place);
        table.Run(2);
        table[0].Do(static () => GameManager.instance!.CallVictory());
        table.Run(9);
        var there = table[0].Ask(Police);
        Assert.NotNull(there);
        var late = SomebodyComes(table);
        table.Run(3);
        Assert.Equal(there, late.Ask(Police));

        static Vector3? Police() => GameManager.instance!.policeCar is { ActiveSelf: true } car ? car.Position : null;
    }

    [Fact]
    public void ABurntFuseBoxDoesNotGoOffOnceMore()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.WallMart);
        table.Run(2);
        table[0].Do(static () => Scenes.Find<EletricExplosion>()!.PlayExplosionFX());
        table.Run(1);
        Assert.True(SomebodyComes(table).Ask(static () => Scenes.Find<EletricExplosion>()!.played));
    }

    /// <summary>It stands again by now.</summary>
    [Fact]
    public void ATableThatHasLostItsCardsHasNoneForWhoeverComesLate()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(2);
        int cards = table[0].Ask(static () => Peer.Put(Frontier.CardTable, new(0, 0.1f, 0)));
        table.Run(1);
        Assert.True(table[0].Ask(() => HasCards(cards)));
        table[0].Do(() => Peer.Thing(cards)!.Get<RigidBody>()!.Velocity = new(0, 7, 0));
        table.Run(3);
        Assert.False(table[0].Ask(() => HasCards(cards)));
        Assert.False(SomebodyComes(table).Ask(() => HasCards(cards)));

        static bool HasCards(int table) => Peer.Thing(table)!.Child("part.laid") is not null;
    }

    /// <summary>The walls, a thing that has been moved since, and a face.</summary>
    [Fact]
    public void MarksStayWhereTheyAre()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(2);
        table[0].Do(static () =>
        {
            foreach (var met in new[] { Chair.GetBelow<Collider>()!, Otis.getBodyByName("head")!.Get<Collider>()! })
                Paint.On(met, new Decal(DecalShape.Splat, met.ClosestPoint(met.Bounds.Center + Vector3.UnitZ), Vector3.UnitZ, new(0.5f), Vector4.One));
            Decals.Add(DecalShape.Splat, new(1, 0.01f, 1), Vector3.UnitY, 2, new(1, 1, 0.8f, 1));
            Chair.Get<RigidBody>()!.Teleport(Chair.Position + Vector3.UnitX, Yaw.Turn(2));
        });
        table.Run(2);
        var late = SomebodyComes(table);
        Assert.Equal("BarStool Otis", table[0].Ask(Marked));
        Assert.Equal("BarStool Otis", late.Ask(Marked));
        Assert.Equal(table[0].Ask(OnTheFloor), late.Ask(OnTheFloor));

        static string Marked() => string.Join(' ', Decals.OnThings.Select(static mark => mark.On.GetAbove<ConduitEntity>()!.Object)
            .Select(static thing => thing.GetBelow<Bipedal>(inactive: true)?.Object.Root.Name ?? thing.Name).Distinct().Order());
        static Vector3 OnTheFloor() => Decals.OnRoom.First(static mark => mark.Shape == DecalShape.Splat).Point;
    }

    [Fact]
    public void GlueOnAThingIsThereForWhoeverComesLateAndStillHoldsIt()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(2);
        int pint = table[0].Ask(static () => Peer.Put(Barware.Pint, new(1, 0.05f, 1)));
        table.Run(1);
        table[0].Do(() => Gadgets.GlueGlob.Make(Top(pint), Quaternion.Identity));
        table.Run(1);
        int plate = table[0].Ask(() => Peer.Put(Catalogue.Named("Plate"), Top(pint)));
        table.Run(2);
        string glued = table[0].Ask(Glued);
        Assert.Equal("Pint to Plate", glued.Split('(')[0]);
        Assert.Equal(glued, SomebodyComes(table).Ask(Glued));

        static Vector3 Top(int thing) => Peer.Thing(thing)!.GetBelow<Collider>()!.Bounds is var box ? box.Center with { Y = box.Max.Y + 0.15f } : default;
        static string Glued() => string.Join(' ', SuperGlueGlobLogic.Stuck.Select(static glob =>
            $"{glob.Thing?.Name} to {glob.Seam?.To.Object.Name}({glob.Thing!.ToLocal(glob.Object.Position).Y:0.0})"));
    }

    private static SceneObject Chair => Peer.Thing(Peer.NumberOf("BarStool"))!;
    private static EnemyBip Otis => GameManager.instance!.currentSceneEnemies.First(static guest => guest.realName == "Otis");

    [Fact]
    public void AnOraclesAnswerIsTheSameForAll()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int ball = table[0].Ask(static () => Peer.Put(Toys.FortuneBall, new(0, 1, 0)));
        table.Run(1);
        for (int i = 0; i < 4; i++)
        {
            // each clock runs out by itself
            foreach (var seat in table.Seats) seat.Do(() => Peer.Thing(ball)!.GetBelow<ColorSortComponent>()!.ActivateComponent());
            table.Run(0.5);
            Assert.Equal(Answer(table[0]), Answer(table[1]));
        }
        Assert.Equal(Answer(table[0]), Answer(SomebodyComes(table)));

        Vector4 Answer(Seat seat) => seat.Ask(() => Peer.Thing(ball)!.Child("part.answer")!.Get<View>()!.Materials[0].Colour);
    }

    /// <summary>At the beginning of a night some things lie in drawers, and a note hangs on the wall.</summary>
    [Fact]
    public void WhatWasTakenFromItsPlaceLiesWhereItWasLeft()
    {
        using var table = Table.Of(1, Wire.Bad(), GameScene.PoliceStation);
        table.Run(2);
        int taken = table[0].Ask(static () => Scenes.FindAll<DrawerTrigger>().SelectMany(static drawer => drawer.drawerItems).First()
            .Get<ConduitEntity>()!.NetworkId);
        int note = table[0].Ask(static () => Scenes.FindAll<PostIt>().First(static note => note.Get<Clinging>()!.IsStuck).Get<ConduitEntity>()!.NetworkId);
        foreach (int thing in new[] { taken, note })
        {
            table[0].Do(() => Peer.MyHand.StartGrab(Peer.Thing(thing)!.Get<GrabbableEntity>()!));
            table.Run(1);
            table[0].Do(static () => Peer.MyHand.OpenHand(ForceDropObject.force, true));
            table.Run(2);
        }
        var late = SomebodyComes(table);
        foreach (int thing in new[] { taken, note })
            Assert.InRange(Vector3.Distance(table[0].Ask(() => Peer.Thing(thing)!.Position), late.Ask(() => Peer.Thing(thing)!.Position)), 0, 0.5f);
    }

    [Fact]
    public void WhatIsUsedUpIsSoForWhoeverComesLate()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(2);
        table[0].Do(static () =>
        {
            Template[] all = [Barware.Pint, Potions.Surprise, Fireworks.Grenade, Motors.HedgeTrimmer, Toys.CapGun, Toys.Candle];
            foreach (var (i, thing) in all.Index())
                Peer.Put(thing, PlayerBip.Local!.getPlayerHeadPosition() + new Vector3(i - 2, -1, 2));
        });
        table.Run(0.5);
        string[] fresh = table[0].Ask(Used).Split('\n');
        table[0].Do(static () =>
        {
            Scenes.Find("Pint")!.Get<objectController>()!.Left = 0.4f;
            Peer.MyHand.StartGrab(Scenes.Find("SurprisePotion")!.Get<GrabbableEntity>()!);
            Scenes.Find<GrenadeController>()!.SetPinDetached();
            Scenes.Find<PowerTool>()!.Left = 0;
            Scenes.Find("CapGun")!.Get<GunTriggerComponent>()!.Left = 0.4f;
            Scenes.Find<Wick>()!.PutOut();
        });
        table.Run(1);
        string used = table[0].Ask(Used);
        Assert.Empty(fresh.Intersect(used.Split('\n')));
        Assert.Equal(used, SomebodyComes(table).Ask(Used));

        static string Used() => $"drink {Scenes.Find("Pint")!.Child("liquid")!.LocalScale.Y:0.0}\n"
            + $"cork {Scenes.Find("SurprisePotion")!.Child("part.cork") is null}\n"
            + $"pin {Scenes.Find<GrenadeController>()!.isPinAttached} {Scenes.FindAll<Joint>().Count(static held => held.Object.Name == "part.pin")}\n"
            + $"candle {Scenes.Find<Wick>()!.flame.ActiveSelf}\n"
            + $"motor {Scenes.Find<PowerTool>()!.usageExpired}\nmagazine {Scenes.Find("CapGun")!.Below("part.magazine")!.LocalPosition.Y:0.00}";
    }

    /// <summary>His own copy lay there from the beginning, and nothing had woken it.</summary>
    [Fact]
    public void ADrinkThatFallsOverWhileSomebodyComesIsSpiltForHimToo()
    {
        using var table = Table.Of(1, Wire.Bad());
        table.Run(2);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 40);
        int pint = table[0].Ask(static () => Peer.Put(Barware.Pint, new(1, 0.4f, 1)));
        table.RunUntil(() => late.Ask(() => Peer.Thing(pint) is not null), within: 1);
        table[0].Do(() =>
        {
            var glass = Peer.Thing(pint)!;
            glass.Get<objectController>()!.SetEnableFullUpdate();
            glass.Get<RigidBody>()!.Teleport(glass.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        });
        table.Run(6);
        Assert.InRange(table[0].Ask(() => Left(pint)), 0, 0.8f);
        Assert.Equal(table[0].Ask(() => Left(pint)), late.Ask(() => Left(pint)), 0.02f);

        static float Left(int glass) => Peer.Thing(glass)!.Get<objectController>()!.Left;
    }
}
