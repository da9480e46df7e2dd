using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Things of a place that answer whoever touches them, or only comes near.</summary>
public sealed class AnsweringSceneryTests
{
    [Fact]
    public void AFanBlowsCardsAwayAndItsBladesRunDownSlowly()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var fan = Make(Household.TableFan, new(0, 0.05f, 0));
        var card = Make(Household.Sock, new(0, 0.1f, 2.2f));
        night.Run(1.5);
        Press(fan);
        night.Run(1.6);
        Assert.Equal(30, fan.Get<fan>()!.bladeSpeed);
        night.Run(1);
        Assert.True(card.Position.Z > 3, $"it lies at {card.Position}");
        Press(fan);
        night.Run(2);
        Assert.InRange(fan.Get<fan>()!.bladeSpeed, 5, 15);
        night.Run(1.1);
        Assert.Equal(0, fan.Get<fan>()!.bladeSpeed);
    }

    [Fact]
    public void AFanBlowsAPatronsHatOff()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var man = Sparring.Stand(night.Manager.currentAliveEnemies[0], default);
        night.Run(0.5);
        var hat = Worn.TopHat.Make().Get<BaseWearable>()!;
        hat.SetPropUser(man);
        hat.OnEnemyWear();
        var fan = Make(Household.TableFan, man.hatPoint!.Position - new Vector3(0, 0.8f, 2));
        fan.Get<RigidBody>()!.IsKinematic = true;
        night.Run(0.5);
        Assert.True(hat.isBeingWorn);
        Press(fan);
        night.Run(1);
        Assert.False(hat.isBeingWorn);
        Assert.InRange(Vector3.Distance(hat.Object.Position, man.hatPoint.Position), 1, 15);
    }

    [Fact]
    public void TheDryerKeepsItsSocksAndGivesBackWhatIsThrownIn()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(1);
        var drum = Scenes.FindAll<CircularForceBehaviour>().Single();
        var ball = Make(Thrown.BouncyBall, drum.Object.Position + drum.Object.Forward * 0.3f);
        night.Run(3);
        Assert.True(Away(ball) < 1, $"it has gone {Away(ball)}");
        night.Run(3);
        Assert.True(Away(ball) > 1.5f, "it never comes out");
        Assert.All(drum.belongs, sock => Assert.True(Away(sock) < 1, "a sock is missing"));

        float Away(SceneObject thing) => Vector3.Distance(thing.Position, drum.Object.Position);
    }

    [Fact]
    public void TheStationsGateSwingsUntilSomebodyPressesTheBuzzer()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var leaf = Scenes.FindAll<EntranceDoor>()[0];
        float open = Yaw.Of(leaf.Object.Forward);
        leaf.Get<RigidBody>()!.AngularVelocity = new(0, 9 * MathF.Sign(-leaf.openRotation), 0); // its hinge takes most of that
        night.Run(0.4);
        Assert.True(Turned() > 0.3f, $"it turned by {Turned()}");

        Press(Scenes.Find("Buzzer")!);
        night.Run(1);
        Assert.True(leaf.IsShut);
        Assert.False(leaf.grip!.isGrabbable);
        night.Run(6);
        Assert.False(leaf.IsShut);
        night.Run(3);
        Assert.True(Turned() < 0.3f, $"it stands open by {Turned()}");

        float Turned() => MathF.Abs(MathF.IEEERemainder(Yaw.Of(leaf.Object.Forward) - open, MathF.Tau));
    }

    [Fact]
    public void WhoeverPullsAtTheStationsGateTurnsItInItsHinges()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        var leaf = Scenes.FindAll<EntranceDoor>()[0];
        var (hinges, edge) = (leaf.Object.Position, leaf.Get<Collider>()!.Bounds.Center);
        night.Manager.transferPlayerPosition((edge - leaf.Object.Forward * 2.2f) with { Y = 0 }, Yaw.Turn(Yaw.Of(leaf.Object.Forward)), true);
        night.Run(0.5);
        night.LookAt(edge);
        night.Tap(Key.E, then: 0.6);
        Assert.True(leaf.grip!.IsGrabbed);
        night.Hold(1.5, Key.S);
        Assert.True(leaf.Object.Up.Y > 0.98f && Vector3.Distance(leaf.Object.Position, hinges) < 0.3f, $"{leaf.Object.Position} {leaf.Object.Up}");
    }

    [Fact]
    public void ABlowOnTheBuzzerShutsTheGateToo()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(1);
        CameraRigs.SetCameraTfm(new(-12.2f, 0, 3.6f), Yaw.Turn(MathF.PI / 2));
        night.Run(0.4);
        night.LookAt(Scenes.Find("Buzzer")!.Position);
        night.Tap(Key.MouseRight, then: 1);
        Assert.All(Scenes.FindAll<EntranceDoor>(), static leaf => Assert.True(leaf.IsShut));
    }

    [Fact]
    public void FishComeToWhoeverWaitsAtTheGlassAndGoBackAfterwards()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(2);
        var fishes = Scenes.Find<App>()!;
        Stand(fishes.Object.ToWorld(new(1.5f, 0, 2.4f)));
        night.Run(0.7);
        Assert.Equal(default, fishes.Shoal);
        night.Run(6);
        Assert.InRange(fishes.Shoal.X, 0.7f, 0.81f);
        Stand(new(0, 0, 0));
        night.Run(6);
        Assert.InRange(fishes.Shoal.Length(), 0, 0.1f);
    }

    [Fact]
    public void ThePinataHangsUntilTheFourthBlowAndBurstsWithTheFifth()
    {
        using var night = Night.In(GameScene.RooftopBar);
        night.Run(3);
        var (pinata, line) = (Scenes.Find("Pinata")!, Scenes.Find("Pinata's line")!);
        Assert.InRange(pinata.Position.Y, 4, 7);
        for (int blow = 1; blow <= 4; blow++)
        {
            Assert.True(line.Get<LineView>()!.Enabled && pinata.Position.Y > 4, $"blow {blow}: {pinata.Position}");
            pinata.Get<BaseItem>()!.ReceiveDamage(1);
            night.Run(0.3);
        }
        night.Run(0.4);
        Assert.False(line.Get<LineView>()!.Enabled);
        Assert.True(!pinata.Exists() || pinata.Position.Y < 4, "It still hangs there.");
    }

    [Fact]
    public void ACatAnswersTheHand()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(2.5);
        var cat = Scenes.FindAll<TouchyPet>().MinBy(static cat => Vector3.Distance(cat.Object.Position, new(-6.9f, 4, -5)))!;
        int answers = 0;
        cat.WasSetOff += () => answers++;
        night.Manager.transferPlayerPosition(cat.Object.Position with { Y = 0, Z = -1.7f }, Yaw.Turn(MathF.PI), true);
        night.Run(0.5);
        night.LookAt(cat.Object.Position);
        night.Run(0.2);
        night.Tap(Key.E, then: 1);
        Assert.Equal(1, answers);
    }

    /// <summary>It comes along to his hand, and whoever walks off with it has the tassel.</summary>
    [Fact]
    public void ACurtainsCordCanBePulled()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2.5);
        var tassel = GrabbableEntity.Known.First(static thing => thing.Object.Name == "Tassel").Object;
        var rope = tassel.Get<Cord>()!.rope;
        night.Manager.transferPlayerPosition(tassel.Position with { Y = 0, Z = tassel.Position.Z + 2.4f }, Yaw.Turn(MathF.PI), true);
        night.Run(0.5);
        night.LookAt(tassel.Position - Vector3.UnitY * 0.2f);
        night.Run(0.2);
        night.Tap(Key.E, then: 1);
        Assert.True(tassel.Get<GrabbableEntity>()!.IsGrabbed && !rope.IsTorn);
        night.Hold(1.5, Key.S);
        Assert.True(tassel.Get<GrabbableEntity>()!.IsGrabbed && rope.IsTorn);
    }

    [Fact]
    public void UnderTheSprinklersNobodyStaysDryNorHasHaze()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(2);
        var wet = Sparring.Stand(night.Manager.currentAliveEnemies[0], new(8, 0, -1.5f));
        night.Run(1);
        Scenes.Find<FireSupression>()!.OnFireSupressionCollision();
        night.RunUntil(() => wet.reactionSystem.IsReacting, within: 0.6);
        Assert.Equal(0, Scenes.Find<PlaceLight>()!.fogDensity);
        for (int time = 0; time < 3; time++) // however often he wipes his eyes
        {
            night.RunUntil(() => !wet.reactionSystem.IsReacting && !wet.isFallDown, within: 20);
            night.RunUntil(() => wet.reactionSystem.IsReacting, within: 1.2);
        }
    }

    [Fact]
    public void ThePlasticDancerShovesWhoeverComesNear()
    {
        using var night = Night.In(GameScene.WallMart);
        night.Run(2);
        var dancer = Scenes.FindAll<SyncAnimator>().Single(static one => one.animatorRigidbodies.Length > 0);
        var beside = (dancer.Object.Position + dancer.Object.Forward * 0.7f) with { Y = 0 };
        var guest = Sparring.Stand(night.Manager.currentAliveEnemies[0], beside);
        night.Run(5);
        Assert.InRange(Vector3.Distance(guest.animator!.Object.Position, beside), 0.4f, 4);
        Stand(beside);
        night.Run(5);
        Assert.InRange(Vector3.Distance(CameraRigs.cameraTransform!.Position with { Y = 0 }, beside), 0.4f, 4);
    }

    [Fact]
    public void WhoeverHasWonEverywhereGetsTheBearAndAllSeeTheLamps()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(1);
        for (int i = 0; i < 8; i++)
        {
            int game = i;
            foreach (var seat in table.Seats) seat.Do(() => MinigameManager.instance!.minigames[(MinigameID)game].SetMinigameState(MinigameState.win));
            table.Run(0.2);
            Assert.Equal(i == 7, table[0].Ask(static () => Scenes.Find("GrandBear") is not null));
        }
        table.Run(4);
        foreach (var seat in table.Seats)
        {
            Assert.Equal(8, seat.Ask(static () => Scenes.Find("Grand prize board")!.GetAllBelow<GameLightComponent>().Count(static lamp => lamp.lampState)));
            var bear = seat.Ask(static () => Scenes.Find("GrandBear")!.Position);
            Assert.True(bear.Y < 3 && MathF.Abs(bear.X) < 12 && bear.Z is > -10 and < 15, $"it lies at {bear}");
        }
    }

    /// <summary>Not whoever carries something broad past it, his arm above it.</summary>
    [Fact]
    public void APlateTakesWhoeverStandsOnIt()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var (area, plate) = (CameraRigs.trackingBase!, Scenes.FindAll<FloorPlate>()[0]);
        Stand(plate.Object.Position + new Vector3(1.7f, 0, -1.5f));
        night.Run(0.5);
        var here = area.Position;
        night.Give(Toys.BottleBank, then: 1.5);
        Assert.True(Vector3.Distance(here, area.Position) < 1);
        night.Manager.playerBip!.rightEntityGrabber!.EndGrab();
        Stand(plate.Object.Position);
        night.Run(2);
        Assert.True(Vector3.Distance(plate.target, area.Position) < 2);
    }

    [Fact]
    public void LuggageGoesRoundWithoutComingNearerToTheEdge()
    {
        using var night = Night.In(GameScene.DebugItems);
        var disc = new SceneObject("disc", new CylinderCollider { Radius = 5, Height = 0.4f }, new RigidBody { IsKinematic = true },
            new CircularForceBehaviour { size = new(10, 1, 10), speed = 0.35f })
        { LocalPosition = new(0, 8, 0), Layer = Layers.Scene };
        Scenes.Add(disc);
        var suitcase = Make(Travel.Suitcase, new(3.5f, 8.3f, 0));
        night.Run(3);
        float before = Away();
        night.Run(360 / (0.35 * 72));
        Assert.InRange(Away() / before, 0.99f, 1.01f);

        float Away() => ((suitcase.Position - disc.Position) with { Y = 0 }).Length();
    }

    private static void Press(SceneObject thing)
    {
        var button = thing.GetBelow<SharedButton>()!;
        button.SetOff();
    }

    private static void Stand(Vector3 at) => GameManager.instance!.transferPlayerPosition(at with { Y = 0 }, Quaternion.Identity, false);

    private static SceneObject Make(Template thing, Vector3 at) => thing.Make(at, Quaternion.Identity);
}
