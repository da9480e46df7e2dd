using LastOrders.Content;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>What the parts of toys promise to whoever puts the next one together.</summary>
public sealed class PartTests : IDisposable
{
    private static readonly Vector3 Free = new(27, 0, -7);

    private readonly Night night = Night.In(GameScene.DebugItems);
    private readonly List<ItemComponent.ActivationEventType> told = [];

    public PartTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(Free, Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private static GameManager Manager => GameManager.instance!;

    [Fact]
    public void ThirtyBoxesVanishInAPortableHoleOneByOne()
    {
        var hole = Toys.PortableHole.Make(Free + new Vector3(4, 0.4f, 4), Quaternion.Identity);
        hole.Get<BaseItem>()!.InvokeItemAction(OnDrop);
        night.Run(1);
        for (int i = 0; i < 30; i++)
        {
            var box = Barware.NapkinBox.Make(hole.Position + Vector3.UnitY * 1.2f, Quaternion.Identity);
            night.Run(1);
            Assert.False(box.Exists(), $"Number {i + 1} stays.");
        }
    }

    [Fact]
    public void WhatSleepsInTheAirFallsWhenItHasItsWeightBack()
    {
        var ball = new SceneObject("ball", new SphereCollider { Radius = 0.2f }, new RigidBody { UseGravity = false })
        {
            LocalPosition = Free + new Vector3(4, 5, 4),
        };
        Scenes.Add(ball);
        night.Run(3);
        Assert.True(ball.Get<RigidBody>()!.IsSleeping);
        ball.Get<RigidBody>()!.UseGravity = true;
        night.Run(0.5);
        Assert.True(ball.Position.Y < 4, $"It still hangs at {ball.Position.Y}.");
    }

    [Fact]
    public void ABlastBreaksSixThingsAtMostFourOfThemPanes()
    {
        var middle = Free + new Vector3(8, 3, 8);
        for (int i = 0; i < 8; i++) Panes.Window.Make(middle + new Vector3(1, i * 0.1f, 0), Quaternion.Identity);
        var bottles = Enumerable.Range(0, 6).Select(i => Barware.BeerBottle.Make(middle + new Vector3(2.5f, 0, i * 0.5f), Quaternion.Identity)).ToArray();
        foreach (var bottle in bottles) bottle.Get<RigidBody>()!.UseGravity = false;
        night.Run(0.1);
        int before = Scenes.FindAll<StaticDestructibleObject>().Count;
        var bomb = new SceneObject("bomb", new ExploderRange { force = 2 }, new SphereCollider { Radius = 6, IsTrigger = true }) { LocalPosition = middle };
        Scenes.Add(new SceneObject("holder")).Add(bomb);
        bomb.Get<ExploderRange>()!.explode();
        night.Run(0.5);
        Assert.Equal((4, 2), (before - Scenes.FindAll<StaticDestructibleObject>().Count, bottles.Count(static b => !b.Exists())));
    }

    [Fact]
    public void WhatABlastReachesFliesBeforeItBursts()
    {
        var middle = Free + new Vector3(8, 3, 8);
        var bottle = Barware.BeerBottle.Make(middle + new Vector3(2.5f, 0, 0), Quaternion.Identity);
        bottle.Get<RigidBody>()!.UseGravity = false;
        night.Run(0.1);
        var blast = new ExploderRange { force = 20 };
        Scenes.Add(new SceneObject("bomb", blast, new SphereCollider { Radius = 6, IsTrigger = true }) { LocalPosition = middle });
        blast.explode();
        night.Run(0.15);
        Assert.True(bottle.Get<RigidBody>()!.Velocity.X > 1, "After a tenth of a second it still stands.");
        night.Run(0.15);
        Assert.False(bottle.Exists());
    }

    [Fact]
    public void AMagnetPullsOnceAStep()
    {
        var (magnet, iron) = (Item(new GrabbableComponent()), new BaseItemProperty());
        magnet.baseItem!.SetIsGrabbed(true);
        var coin = new SceneObject("coin", new SphereCollider { Radius = 0.1f }, new RigidBody { UseGravity = false }, new BaseItem { properties = [iron] })
        {
            LocalPosition = magnet.Object.Position.AddX(4),
        };
        Scenes.Add(coin);
        var pull = new MagneticEffectData { InteractiveProperties = [iron], maxAttractionForce = 1 };
        pull.GetNewEffectInstance(magnet.baseItem).ActivateEffect(coin.Get<BaseItem>()!);
        night.Run(0.5);
        Assert.Equal(2, coin.Get<RigidBody>()!.Velocity.Length(), 0.2f);    // 4 N on 1 kg for half a second
    }

    /// <summary>A cup on a string flies against a crate. Either goes on after the jerk as if there hadn't been one, and then draws the other along.</summary>
    [Theory]
    [InlineData(true, 1.5f, 3)]
    [InlineData(false, 0, 0.5f)]
    public void WhatStickTogetherCanKeepTheirSpeedAndStayClearOfTheItem(bool cupGoesOn, float least, float most)
    {
        var (cup, crate) = (Ball("cup", 10, 0), Ball("crate", 50, 0.95f));
        var item = new BaseItem { mainRigidBody = Ball("item", 10, -0.95f) };
        var holds = new AttacherComponent
        {
            baseItem = item, ignoreBaseItemRigidbody = true, ignoreCollisionBetweenConnectedBodies = cupGoesOn, resetVelocityAfterAttach = true,
            rigidBodyToResetVelocity = cupGoesOn ? null : crate,
        };
        item.mainRigidBody.Object.Add(item);
        cup.Object.Add(holds);
        cup.Velocity = new(6, 0, 0);
        holds.ActivateComponent(new[] { item.mainRigidBody.Object, crate.Object });
        Assert.True(crate.Object.Has<JointManager>());
        night.Run(0.1);
        Assert.InRange(crate.Velocity.X, least, most);
        Assert.Equal(!cupGoesOn, crate.IsTouching);

        static RigidBody Ball(string name, float mass, float aside)
        {
            var body = new RigidBody { Mass = mass, UseGravity = false };
            Scenes.Add(new SceneObject(name, new SphereCollider { Radius = 0.5f }, body) { LocalPosition = Free + new Vector3(4 + aside, 5, 4) });
            return body;
        }
    }

    [Fact]
    public void EqualTimesAreToldEach()
    {
        var clock = Item(new TimeCounterComponent { timeThresholds = [1, 0.4f, 0.4f] });
        clock.ActivateComponent();
        night.Run(0.5);
        Assert.Equal([OnFirstTimeThreshold, OnSecondTimeThreshold], told);
        night.Run(0.7);
        Assert.Equal([OnFirstTimeThreshold, OnSecondTimeThreshold, OnThirdTimeThreshold], told);
    }

    [Fact]
    public void SparksThatWereSwitchedOffAreAllFreeAgain()
    {
        ParticleSystem[] pool = [new() { playOnStart = false }, new() { playOnStart = false }];
        var emitter = Item(new ParticleEmitterComponent { pooling = pool });
        foreach (var one in pool) emitter.Object.Add(new SceneObject("sparks", one));
        for (int i = 0; i < 2; i++) emitter.ActivateComponent();
        emitter.DeactivateComponent();
        Assert.All(pool, static one => Assert.False(one.IsPlaying));
        for (int i = 0; i < 2; i++) emitter.ActivateComponent();
        Assert.All(pool, static one => Assert.True(one.IsPlaying));
    }

    [Fact]
    public void TheEndOfAnItemIsToldOnce()
    {
        var end = Item(new WaitToDestroyItemComponent());
        end.ActivateComponent();
        night.Run(0.3);
        Assert.False(end.Exists());
        Assert.Equal([OnDestroy], told);
    }

    [Fact]
    public void WhatCantFellThePlayerIsFeltNoMoreAfterAWhile()
    {
        var nettle = Item(new PlayerDamageComponent { canKillPlayer = false, timeBetweenHits = 0.2f, onHitActivationType = OnCauseDamage });
        nettle.ActivateComponent(new[] { Manager.playerBip!.Object });
        night.Run(2);
        Assert.Equal([OnCauseDamage, OnCauseDamage, OnCauseDamage], told);
    }

    /// <summary>A weight that has long hung still is let go, and falls past one detector of each kind.</summary>
    [Fact]
    public void DetectorsCanKeepTheirSecretsFromTheItem()
    {
        List<string> heard = [];
        var near = Item(new DeprecatedTriggerDetectionComponent { collisionMask = Layers.Mask(Layers.Debris), triggerRadius = 0.5f, sendItemEventMessages = false });
        near.manualEvent.Add(thing => heard.Add($"{thing.Name} is near"));
        near.ActivateComponent();
        var gate = new NewTriggerDetectionComponent { sendItemEventMessages = false, maxActivations = 0, layers = Layers.Mask(Layers.Debris) };
        gate.manualEvent.Add(thing => heard.Add($"{thing.Name} comes"));
        gate.manualExitEvent.Add(thing => heard.Add($"{thing.Name} goes"));
        near.Object.Add(new SceneObject("gate", new SphereCollider { Radius = 0.5f, IsTrigger = true }, gate) { LocalPosition = -Vector3.UnitY * 1.5f });
        var weight = new SceneObject("weight", new SphereCollider { Radius = 0.1f }, new RigidBody { IsKinematic = true }, new UnKinematic())
        {
            LocalPosition = near.Object.Position + Vector3.UnitY, Layer = Layers.Debris,
        };
        Scenes.Add(weight);
        gate.ActivateComponent();
        night.Run(3);
        Assert.Empty(heard);
        weight.Get<UnKinematic>()!.UnKinematicMethod();
        night.Run(2);
        Assert.Equal(["weight is near", "weight comes", "weight goes"], heard);
        Assert.Empty(told);
    }

    /// <summary>It can notice somebody once: nothing is spent behind the player's back.</summary>
    [Fact]
    public void ADetectorThatWantsAnAudienceWaitsForIt()
    {
        List<SceneObject> noticed = [];
        var item = Item(new GrabbableComponent()).Object;
        item.Add(new ItemCameraBehaviour());
        item.Position = Free + new Vector3(0, 3, -6);
        var gate = new NewTriggerDetectionComponent { requireVisibilityForLocalActivation = true, layers = Layers.Mask(Layers.Debris) };
        item.Add(new SceneObject("gate", new SphereCollider { IsTrigger = true }, gate));
        gate.manualEvent.Add(noticed.Add);
        gate.ActivateComponent();
        var ball = new SceneObject("ball", new SphereCollider { Radius = 0.1f }, new RigidBody { UseGravity = false }) { Layer = Layers.Debris };
        Scenes.Add(ball);
        Visit();
        Assert.Empty(noticed);
        CameraRigs.SetCameraTfm(Free, Yaw.Turn(MathF.PI));
        Visit();
        Visit();
        Assert.Equal([ball], noticed);

        void Visit()
        {
            ball.Position = item.Position;
            night.Run(0.2);
            ball.Position = item.Position + Vector3.UnitY * 3;
            night.Run(0.2);
        }
    }

    /// <summary>A needle on a wheel: it sways about north, however the wheel turns below it.</summary>
    [Fact]
    public void WhatTurnsInTheWorldDoesntCareWhatItHangsOn()
    {
        var wheel = new SceneObject("wheel", new RigidBody { IsKinematic = true }, new CircularForceBehaviour { speed = 1, orbitAxis = Vector3.UnitX })
        {
            LocalPosition = Free + new Vector3(4, 5, 4),
        };
        var needle = wheel.Add(new SceneObject("needle", new RotateAnimationByCurveComponent
        {
            activationEventList = [OnStart], useGlobalRotation = true, yAxis = static way => 30 * way,
        }));
        wheel.Add(new SceneObject("left out", new ScenarioDeletePc()));
        Scenes.Add(wheel);
        for (int i = 0; i < 10; i++)
        {
            night.Run(0.18);
            Assert.True(needle.Up.Y > 0.99f);
            Assert.InRange(Yaw.Of(needle.Forward), 0, 0.53f);
        }
        Assert.True(wheel.Up.Z > 0.99f);    // a quarter turn: its top has gone forward
        Assert.Equal([needle], wheel.Children);
    }

    [Fact]
    public void ALampLightsTheMaterialThatItIsToldTo()
    {
        var sign = new MeshView(new Mesh("sign", [], [], [], [new Material("frame"), new Material("tube")]));
        var lamp = Item(new GameLightComponent
        {
            lampType = LampType.Material, meshRendererMaterialIndex = 1, matON = new Material("lit") { Glow = Vector3.One }, matOFF = new Material("dark"),
            meshON = new SceneObject("sign", sign),
        });
        lamp.TurnON();
        Assert.Equal([Vector3.Zero, Vector3.One], sign.Materials.Select(static material => material.Glow));
        lamp.TurnOFF();
        Assert.Equal(Vector3.Zero, sign.Materials[1].Glow);
    }

    /// <summary>An item with this part alone; what happens to it is written down.</summary>
    private T Item<T>(T part) where T : ItemComponent
    {
        var item = new BaseItem();
        Scenes.Add(new SceneObject("item", new RigidBody { IsKinematic = true }, item, part) { LocalPosition = Free + new Vector3(4, 3, 4) });
        foreach (var type in Enum.GetValues<ItemComponent.ActivationEventType>()) item.Event(type).Add(_ => told.Add(type));
        night.Run(0.05);
        told.Clear();
        return part;
    }
}
