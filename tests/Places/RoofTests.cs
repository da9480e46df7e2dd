using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>A roof takes care of people in its own way.</summary>
public sealed class RoofTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.RooftopBar, seed: 4);

    public RoofTests() => night.Run(2.5);

    public void Dispose()
    {
        int errors = night.World.Errors;
        night.Dispose();
        Assert.Equal(0, errors);
    }

    /// <summary>From in front of each thing that stands at the edge.</summary>
    [Theory, InlineData("LetterO"), InlineData("LetterV"), InlineData("Trellis")]
    public void WhoeverIsThrownAgainstWhatStandsAtTheEdgeGoesOverWithItAndIsBeatenForGood(string fence)
    {
        var before = Scenes.FindAll<GivesWay>().Last(stands => stands.Object.Name == fence).Object.Position;
        var guest = Stand(Guest("Kevin"), before with { Y = 0, Z = before.Z - 3.5f });
        int beaten = night.Manager.defeatedEnemies;
        Throw(guest, new(0, 4, 11));
        night.RunUntil(() => !guest.Exists() || guest.GetRootPosition().Y < -40, within: 8);

        Assert.Equal((beaten + 1, 1), (night.Manager.defeatedEnemies, ScoreManager.GameKOs));
        Assert.DoesNotContain(guest, night.Manager.currentAliveEnemies);
        night.RunUntil(static () => Found(DiscoveryID.Dropz), within: 4);
        night.Run(6);
        Assert.InRange(guest.GetRootPosition().Y, -73, -68); // he lies in the street, for all to see
        night.RunUntil(() => !guest.Exists(), within: 16);
        Assert.Equal((beaten + 1, 1), (night.Manager.defeatedEnemies, ScoreManager.GameKOs));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TheScaffoldFallsForAFistAndForNobodyWhoWalksBy(bool strikes)
    {
        var foot = Scenes.FindAll<GivesWay>().First(static storey => storey.Object.Name == "ScaffoldFoot");
        Peer.StandBefore(foot.Object.Position with { Y = 3.5f }, 2.2f);
        night.Run(0.5);
        if (strikes)
        {
            var eye = CameraRigs.cameraTransform!.Position;
            Peer.LookAt(foot.Object.GetAllBelow<Collider>().Select(pole => pole.ClosestPoint(eye)).MinBy(point => Vector3.Distance(point, eye)));
            night.Run(0.1);
            Peer.Tap(Key.MouseRight);
        }
        else foreach (var way in (ReadOnlySpan<Key>)[Key.W, Key.D, Key.A]) night.Hold(1.2, way);
        night.Run(1);
        Assert.Equal(strikes, foot.isLoose);
    }

    /// <summary>Whatever the others think: it is their wedding.</summary>
    [Theory, InlineData("Kevin", "Stacy"), InlineData("Stacy", "Kevin")]
    public void BrideAndGroomStandUpForEachOther(string struck, string angry)
    {
        var (one, other) = (Guest(struck), Guest(angry));
        foreach (var guest in night.Manager.currentAliveEnemies.ToArray()) if (guest != one && guest != other) guest.Object.Root.DestroyNow();
        night.Run(0.2);
        var chest = one.getBodyByName("torso")!;
        new Blow(chest, chest.Object.Position, new(0, 0, 30), 15) { By = night.Manager.playerBip, Scores = true }.Land();
        night.RunUntil(() => other.State == EnemyState.Combat, within: 4);
    }

    /// <summary>It bursts before him, and nobody has thrown it.</summary>
    [Fact]
    public void WhoeverGetsTheWeddingCakeMinds()
    {
        var guest = Stand(Guest("Kevin"), new(-12, 0, -8));
        var cake = Wedding.WeddingCake.Make(CameraRigs.cameraTransform!.ToWorld(new(0, -1, 2)), Quaternion.Identity);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(cake.Get<GrabbableEntity>()!);
        night.Run(0.1);
        hand.EndGrab();
        cake.SetPose(guest.animator!.Object.ToWorld(new(0, 1.5f, 1.6f)), Quaternion.Identity);
        cake.Get<objectController>()!.Burst();
        night.Run(0.1);
        Assert.True(guest.reactionSystem.IsReacting);
    }

    /// <summary>No street is swept while somebody looks down on it.</summary>
    [Fact]
    public void WhoeverFellStaysWhereHeLiesUntilNobodyLooks()
    {
        var guest = Stand(Guest("Kevin"), new Vector3(-34, 0, 2));
        guest.setRootPosition(new(-34, 1, 9), Quaternion.Identity);
        night.RunUntil(() => guest.GetRootPosition().Y < -68, within: 6);
        var hand = guest.animator!.Bone("lHand");
        var eye = Scenes.Add(new SceneObject("eye", new Camera())
        {
            Position = guest.GetRootPosition() + new Vector3(0, 40, 1), Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2),
        });
        night.RunUntil(() => !guest.Object.IsActive, within: StreetBelow.Lies + 2);
        var lies = hand.Position;
        night.Run(5);
        Assert.True(guest.Exists(), "he vanished before everybody's eyes");
        Assert.Equal(lies, hand.Position);
        eye.Destroy();
        night.RunUntil(() => !guest.Exists(), within: 1);
    }

    [Fact]
    public void AButtonAtTheTurntablesChangesHowTheFloorDances()
    {
        var floor = Scenes.Find("Dance floor")!.Get<GameLightGroup>()!;
        var seen = new HashSet<LampsPattern> { floor.defaultPattern };
        var button = Scenes.Find("Light switch")!.GetBelow<SharedButton>()!;
        for (int i = 0; i < 3; i++, night.Run(0.5))
        {
            button.SetOff();
            seen.Add(floor.defaultPattern);
        }
        Assert.Equal(4, seen.Count);
    }

    [Fact]
    public void TheLiftComesForWhoeverStandsBeforeItAndLeavesWhenAllAreGone()
    {
        var lift = RooftopElevator.instance!;
        night.Run(4); // the stranger has just come up with it
        Assert.True(lift.isOpen, "it leaves the player behind a shut door");
        CameraRigs.trackingBase!.Position += new Vector3(0, 0, 14);
        night.RunUntil(() => !lift.isOpen, within: 6);
    }

    [Fact]
    public void AnUpdraftLiftsWhoeverStepsIntoItAndHasEnoughOfHimSoon()
    {
        var draft = Scenes.Find<GravityForceBehaviour>()!;
        var guest = Stand(Guest("Spin"), draft.Object.Position with { Y = 0 });
        float high = 0;
        for (int i = 0; i < 40; i++, night.Run(0.1))
        {
            high = MathF.Max(high, guest.GetRootPosition().Y);
            if (!guest.isInAir || Found(DiscoveryID.Comboz)) continue;
            Hit(null);
            Assert.False(Found(DiscoveryID.Comboz), "nobody's stunt");
            Hit(night.Manager.playerBip);
        }
        Assert.True(high > 6, $"he got {high:0.0} high");
        Assert.True(Found(DiscoveryID.Comboz));
        night.RunUntil(() => !guest.Exists() || !guest.isKeepFalldown, within: 12);

        void Hit(PlayerBip? by) => new Blow(guest.getBodyByName("torso")!, guest.GetRootPosition(), new(20, 0, 0), 5) { By = by }.Land();
    }

    /// <summary>Only who is pushed flies.</summary>
    [Fact]
    public void WhoeverGoesToTheOtherSideOfTheVentWalksRoundIt()
    {
        var draft = Scenes.Find<GravityForceBehaviour>()!;
        Vector3 from = new(-40.5f, 0, -2), to = new(-47, 0, -11);
        var guest = Stand(Guest("Kevin"), from);
        guest.StartWalkToAim(to, "Walk");
        night.RunUntil(() =>
        {
            Assert.False(guest.isFallDown);
            return ((guest.GetRootPosition() - to) with { Y = 0 }).Length() < 1.5f;
        }, within: 20);
        Assert.DoesNotContain(draft.Rigidbodies, static body => body.Exists());
    }

    /// <summary>Else the player would only have to wait in the corner behind it until all have flown off the roof.</summary>
    [Fact]
    public void OnceSomebodyHasFlownOthersComeRoundTheVentUnlessTheyAreThrownIntoIt()
    {
        var draft = Scenes.Find<GravityForceBehaviour>()!;
        GameGlobeData.SetGodModeOn(true);
        night.Manager.transferPlayerPosition(new(-50.6f, 0, -5.2f), Yaw.Turn(MathF.PI / 2), true);
        night.Manager.StartCombat();
        HashSet<EnemyBip> came = [], flew = [];
        for (int i = 0; i < 160; i++, night.Run(0.25))
        {
            if (i % 36 == 0)
                foreach (var guest in night.Manager.currentAliveEnemies.Where(static guest => guest.realName is "Kevin" or "Spin").ToArray())
                    if (!guest.isFallDown) night.Manager.Quarrel.MakeEnemyAggressive(guest);
            foreach (var guest in night.Manager.currentAliveEnemies)
                if (guest.GetRootPosition().Y > 5) flew.Add(guest);
                else if (Vector3.Distance(guest.GetRootPosition(), night.Manager.playerBip!.GetRootPosition()) < 4.5f) came.Add(guest);
        }
        Assert.InRange(flew.Count, 0, 1);
        Assert.True(came.Count >= 2, "they got stuck on their way");

        var thrown = Stand(came.First(guest => !flew.Contains(guest)), draft.Object.Position with { Y = 0 } + new Vector3(-3.1f, 0, 3.6f));
        Throw(thrown, ((draft.Object.Position - thrown.GetRootPosition()) * 1.6f) with { Y = 4 });
        night.RunUntil(() => thrown.GetRootPosition().Y > 6, within: 4);
    }

    /// <summary>The player does cross it, and whoever follows him isn't blown off the roof for that.</summary>
    [Fact]
    public void ThePlayerWalksOverTheVentAndNobodyFliesWhoFightsHimThere()
    {
        var draft = Scenes.Find<GravityForceBehaviour>()!;
        var middle = draft.Object.Position with { Y = 0 };
        night.Manager.transferPlayerPosition(middle.AddX(7), Yaw.Turn(-MathF.PI / 2), true);
        night.Run(1);
        Input.Press(Key.W);
        night.RunUntil(() => night.Manager.playerBip!.GetRootPosition().X < middle.X - 1.5f, within: 4);
        Input.Release(Key.W);
        var guest = Stand(Guest("Spin"), middle.AddX(0.7f)); // behind him
        night.Run(2);
        Assert.False(guest.isInAir || guest.isFallDown);

        Stand(guest, middle.AddX(9));
        night.Manager.transferPlayerPosition(middle.AddX(7), Yaw.Turn(-MathF.PI / 2), true);
        night.Run(0.2);
        Assert.True(draft.Get<Collider>()!.Enabled); // it blows again
    }

    [Theory, InlineData(-8, 0), InlineData(-4, -5), InlineData(-9, 4)]
    public void ThePoolCarriesWhoeverIsThrownIntoItOverTheEdge(float aside, float along)
    {
        var pool = Scenes.Find<BuoyantArea>()!.Object.Position;
        var guest = Stand(Guest("Kevin"), pool.AddX(5) with { Y = 0 });
        Throw(guest, new(aside, 8, along));
        night.RunUntil(() => !guest.Exists() || guest.GetRootPosition().Y < -20, within: 10);
    }

    /// <summary>Half over the rim, with a hand that bobs in and out of the water, he would never get up otherwise.</summary>
    [Fact]
    public void WaterThatOnlyLapsAtSomebodyDoesNotKeepHimDownForEver()
    {
        var guest = Stand(Guest("Kevin"), Scenes.Find<BuoyantArea>()!.Object.Position with { Y = 0 } + new Vector3(12, 0, 0));
        var waves = new SceneObject("waves", new BoxCollider { Size = new(14, 3, 14), IsTrigger = true }, new BuoyantArea());
        Scenes.Add(waves);
        var ashore = guest.GetRootPosition() with { Y = 0 };
        for (int wave = 0; wave < 80 && (wave < 4 || guest.isFallDown); wave++, night.Run(0.5)) waves.Position = ashore - Vector3.UnitY * (wave % 2 * 30);

        Assert.False(guest.isFallDown);
    }

    /// <summary>The whole roof holds its breath, and goes on.</summary>
    [Fact]
    public void WhoeverWaitsInTheLiftIsNoPunchingBag()
    {
        var (kevin, other) = (Guest("Kevin"), Guest("Spin"));
        RooftopElevator.instance!.FreezeNPC(kevin);
        new Blow(kevin.getBodyByName("torso")!, kevin.GetRootPosition(), new(20, 0, 0), 5) { By = night.Manager.playerBip }.Land();
        night.Run(0.3);
        Assert.Equal(0.5f, other.animator!.Speed);
        night.Run(2);
        Assert.Equal(1, other.animator.Speed);
    }

    [Fact]
    public void FrankSleepsInThePoolUntilSomebodyLetsTheAirOut()
    {
        var frank = Guest("Frank");
        night.Run(8);
        Assert.Equal("LieAsleep", frank.animator!.State);
        var mattress = Scenes.FindAll<NPCControllerComponent>()[0].Object;
        var bottle = Barware.BeerBottle.Make(mattress.Position + new Vector3(4, 1.6f, -1.8f), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(-14, -4, 0);
        night.RunUntil(() => !mattress.Exists(), within: 2);
        night.RunUntil(() => !frank.Exists() || frank.GetRootPosition().Y < -20, within: 14);
    }

    [Fact]
    public void TheAirIsOutForEverybody()
    {
        using var table = Rehearsals.Table.Of(2, Rehearsals.Wire.Bad(), GameScene.RooftopBar);
        table.Run(5);
        Assert.All(table.Seats, static seat => Assert.Equal("LieAsleep", seat.Ask(static () => Frank.animator!.State)));
        table[1].Do(static () =>
            Scenes.FindAll<NPCControllerComponent>()[0].Object.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCustomActionOne));
        table.RunUntil(() => table.All(static () => Scenes.FindAll<NPCControllerComponent>().Count == 0), within: 2);
        table.RunUntil(() => table.All(static () => Frank is not { } frank || frank.GetRootPosition().Y < -10), within: 15);
    }

    /// <summary>A guest's copy of him is drawn to its place in a hurry, and kicks about meanwhile.</summary>
    [Fact]
    public void FrankSleepsOnWhenTheNightBeginsAnewAndTheHostIsSlow()
    {
        using var table = Rehearsals.Table.Of(2, scene: GameScene.RooftopBar);
        table.Run(6);
        table[0].Do(static () => GameManager.instance!.RestartBar());
        table.Run(1.1);
        table[0].HangsFor = 1.4;
        table.Run(4);
        table.RunUntil(() => table.All(static () => Rehearsals.Peer.IsReady), within: 60);
        table.Run(6);
        foreach (var seat in table.Seats)
        {
            Assert.Equal("LieAsleep", seat.Ask(static () => Frank.animator!.State));
            Assert.Equal(GameState.Starting, seat.Ask(static () => GameManager.instance!.GameState));
        }
    }

    /// <summary>Whoever throws it sees it burst before the others do.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void EverybodySeesTheSameCreamOnTheGroom(int thrower)
    {
        using var table = Rehearsals.Table.Of(2, new Rehearsals.Wire(delay: 0.08), GameScene.RooftopBar);
        table.Run(4);
        table[0].Do(static () =>
        {
            foreach (var guest in Bipedal.Known.OfType<EnemyBip>().ToArray()) if (guest.realName != "Kevin") guest.Object.Root.DestroyNow();
            Sparring.Stand(Kevin!, new(-29, 0, -9));
        });
        var seat = table[thrower];
        seat.Do(static () => Peer.StandBefore(Scenes.Find("WeddingCake")!.Position, 3.6f));
        table.Run(0.7);
        seat.Do(static () => Peer.LookAt(Scenes.Find("WeddingCake")!.Position + Vector3.UnitY * 0.8f));
        table.Run(0.1);
        seat.Do(static () => Peer.Tap(Key.E));
        table.Run(1.2);
        seat.Do(static () => Peer.StandBefore(Kevin!.GetRootPosition(), 7));
        table.Run(0.7);
        seat.Do(static () =>
        {
            Peer.LookAt(Kevin!.getBodyByName("torso")!.Object.Position);
            Input.Press(Key.E);
        });
        table.Run(0.8);
        seat.Do(static () => Input.Release(Key.E));
        table.Run(2);
        string[] stains = [.. table.Seats.Select(static one => one.Ask(static () => string.Join(' ', Decals.OnThings
            .Where(static stain => stain.Mark.Shape == DecalShape.Splat).Select(static stain => $"{stain.Mark.Size.X:0.00} {stain.Mark.Colour.X:0.0}"))))];
        Assert.NotEqual("", stains[0]);
        Assert.Equal(stains[0], stains[1]);
    }

    [Fact]
    public void TheStreetIsSweptForEverybody()
    {
        using var table = Rehearsals.Table.Of(2, Rehearsals.Wire.Bad(), GameScene.RooftopBar);
        table.Run(5);
        table[0].Do(static () =>
        {
            Kevin!.WakeUp();
            Kevin.FallDown();
            Kevin.setRootPosition(new(-34, 1, 9), Quaternion.Identity);
        });
        table.RunUntil(() => table.All(static () => Kevin?.GetRootPosition().Y < -68), within: 12);
        table.RunUntil(() => table.All(static () => Kevin is null), within: 14);
    }

    /// <summary>Nobody would know otherwise why fewer are left, nor that the same man has to be beaten once more.</summary>
    [Fact]
    public void EverybodyReadsWhoFellAndWhoComesBackForMore()
    {
        using var table = Rehearsals.Table.Of(2, Rehearsals.Wire.Bad(), GameScene.RooftopBar);
        table.Run(5);
        int all = table[0].Ask(static () =>
        {
            GameGlobeData.SetGodModeOn(true); // or the night may be lost before he is back
            GameManager.instance!.StartCombat();
            return GameManager.instance.KnockOutsToGo;
        });
        table.Run(1);
        table[0].Do(static () =>
        {
            float aside = 0;
            foreach (string name in (string[])["Kevin", "Spin"])
            {
                var guest = GameManager.instance!.currentAliveEnemies.First(guest => guest.realName == name);
                guest.WakeUp();
                guest.FallDown();
                guest.setRootPosition(new(-34 + aside++ * 4, 1, 9), Quaternion.Identity);
            }
        });
        var read = table.Seats.Select(static _ => new HashSet<string>()).ToArray();
        ReadUntil($" {all - 1}.", $" {all - 2}.");
        Assert.All(read, static cards => Assert.Equal(2, cards.Count(static card => card.Contains("is out"))));
        table.RunUntil(() => table[0].Ask(static () => Kevin is { isDead: false, State: EnemyState.Hangingout or EnemyState.Combat }), within: 40); // the lift may be away
        table[0].Do(static () => GameManager.instance!.Quarrel.MakeEnemyAggressive(Kevin!)); // whose turn it is isn't asked here
        ReadUntil("Kevin is back");
        Assert.All(table.Seats, static seat => Assert.Contains(1, seat.Ask(static () => GameManager.instance!.currentAliveEnemies
            .Where(static guest => guest.realName == "Kevin" && !guest.isDead)
            .Select(static guest => guest.Object.Root.GetBelow<SkinView>()!.Bruises).ToArray())));

        void ReadUntil(params string[] words) => table.RunUntil(() =>
        {
            for (int i = 0; i < read.Length; i++) read[i].Add(table[i].Ask(static () => Scenes.Find<Tally>()?.Card?.Text ?? ""));
            return words.All(word => read.All(cards => cards.Any(card => card.Contains(word))));
        }, within: 40);
    }

    private static EnemyBip? Kevin => Bipedal.Known.OfType<EnemyBip>().FirstOrDefault(static guest => guest.Exists() && guest.realName == "Kevin");

    private static EnemyBip Frank => Bipedal.Known.OfType<EnemyBip>().FirstOrDefault(static guest => guest.realName == "Frank")!;

    [Fact]
    public void AStrokeAtTheFootOfTheScaffoldingBringsAllOfItDown()
    {
        CameraRigs.trackingBase!.Position += new Vector3(0, 0, 14); // out of the way
        night.Run(0.3);
        var foot = Scenes.Find("ScaffoldFoot")!;
        var top = Scenes.Find("ScaffoldTop")!;
        var below = Stand(Guest("Spin"), foot.Position with { Y = 0 } + new Vector3(-5, 0, 1.5f)); // beside its way it would only brush him
        var bottle = Barware.BeerBottle.Make(foot.Position + new Vector3(5, 2, 1), Quaternion.Identity);
        bottle.Get<objectController>()!.enableHit = true; // it comes out of a hand
        bottle.Get<RigidBody>()!.Velocity = new(-16, 1, 0);
        float life = 100; // he may have caught himself, and be as good as new, by then
        for (int i = 0; i < 40; i++, night.Run(0.1)) life = MathF.Min(life, below.life);
        Assert.True(!top.Exists() || top.Up.Y < 0.8f, $"it still stands at {top.Position}");
        Assert.True(life < 100, $"it fell on nobody: {below.animator!.Object.Position} {foot.Position} {top.Position}");
    }

    /// <summary>Whoever takes it stands at its table, among chairs.</summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void WhoeverTakesTheCakeMayTurnRoundWithIt(int way)
    {
        foreach (var guest in Bipedal.Known.OfType<EnemyBip>().ToArray()) guest.Object.Root.DestroyNow(); // on them it may break
        var cake = Scenes.Find("WeddingCake")!;
        Peer.StandBefore(cake.Position, 3.6f);
        night.Run(0.5);
        night.LookAt(cake.Position + Vector3.UnitY * 0.8f);
        night.Tap(Key.E, then: 1);
        Assert.Same(cake, night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object);
        for (int i = 0; i < 12; i++)
        {
            Input.MoveMouse(way * 110, 0);
            night.Run(0.03);
        }
        night.Run(1);
        Assert.True(cake.Exists() && !cake.Get<objectController>()!.IsBroken, "it broke");
        Assert.Same(cake, night.Manager.playerBip.rightEntityGrabber.GetCurrentGrabbableEntity()?.Object);
    }

    [Fact]
    public void AFriendMayTurnRoundWithTheCake()
    {
        using var table = Rehearsals.Table.Of(2, Rehearsals.Wire.Bad(), GameScene.RooftopBar);
        table.Run(4);
        table[0].Do(static () =>
        {
            foreach (var guest in Bipedal.Known.OfType<EnemyBip>().ToArray()) guest.Object.Root.DestroyNow();
        });
        table[1].Do(static () => Peer.StandBefore(Scenes.Find("WeddingCake")!.Position, 3.6f));
        table.Run(0.7);
        table[1].Do(static () => Peer.LookAt(Scenes.Find("WeddingCake")!.Position + Vector3.UnitY * 0.8f));
        table.Run(0.1);
        table[1].Do(static () => Peer.Tap(Key.E));
        table.Run(1.2);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Scenes.Find("WeddingCake")!.Get<GrabbableEntity>()!.IsGrabbed)));
        for (int i = 0; i < 12; i++)
        {
            table[1].Do(static () => Input.MoveMouse(-110, 0));
            table.Run(0.03);
        }
        table.Run(1);
        Assert.All(table.Seats, static seat => Assert.True(seat.Ask(static () => Scenes.Find("WeddingCake")?.Get<GrabbableEntity>()?.IsGrabbed == true)));
    }

    [Fact]
    public void TheEggIsInTheCake()
    {
        Assert.False(Scenes.Find("PickledEgg") is { IsActive: true });
        Scenes.Find("WeddingCake")!.Get<objectController>()!.Burst();
        night.Run(1.5);
        Assert.True(Scenes.Find("PickledEgg") is { IsActive: true });
    }

    [Fact]
    public void SomethingBlueForTheBride()
    {
        var bride = Sparring.Face(night.Manager.currentAliveEnemies.First(static guest => guest.role == EnemyRole.Bride), 2);
        night.Run(0.3);
        night.LookAt(bride.getBodyByName("torso")!.Object.Position);
        night.Manager.After(0, () => night.Manager.playerBip!.MagicManager.SendBarf(0));
        night.RunUntil(static () => Found(DiscoveryID.Bluez), within: 4);
    }

    private static bool Found(DiscoveryID stunt) => DiscoveryManager.DiscoveredAchievements.Any(found => found.ID == stunt);

    private EnemyBip Guest(string name) => night.Manager.currentAliveEnemies.First(guest => guest.realName == name);

    private EnemyBip Stand(EnemyBip guest, Vector3 at)
    {
        Sparring.Stand(guest, at);
        night.Run(0.7);
        return guest;
    }

    private static void Throw(EnemyBip guest, Vector3 velocity)
    {
        guest.FallDown();
        foreach (var segment in guest.cwRigidBodies) segment.body!.Velocity = velocity;
    }
}
