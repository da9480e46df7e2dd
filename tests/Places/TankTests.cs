using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class TankTests
{
    [Fact]
    public void WhoeverStandsBeforeTheTankGoesDownWithItsWater()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(3);
        var tank = Scenes.Find<FishtankLogic>()!;
        Assert.Equal(tank.fishes.numberOfEntities, tank.fishes.theFlock.Count);
        Assert.All(tank.fishes.theFlock, fish =>
        {
            var (place, half) = (Vector3.Abs(fish.Object.LocalPosition), tank.fishes.shoalBound2 / 2 + new Vector3(0.01f));
            Assert.True(place.X < half.X && place.Y < half.Y && place.Z < half.Z, $"a fish swims through the glass at {fish.Object.LocalPosition}");
        });

        var chief = night.Manager.currentAliveEnemies.MinBy(patron => Vector3.Distance(patron.GetRootPosition(), tank.Object.Position))!;
        Sparring.Face(chief, 3); // whoever only looks on makes room
        chief.agent!.Warp((tank.Object.Position + tank.Object.Forward * 2.5f) with { Y = 0 });
        night.Run(0.3);
        var bottle = Barware.BeerBottle.Make(tank.Object.Position + new Vector3(2, 0, 3), Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(0, 1, -15);
        night.Run(0.6);
        Assert.True(tank.isBroken, "the glass holds");
        Assert.True(chief.isFallDown, $"{chief.realName} keeps his feet dry");
        night.Run(12);
        Assert.InRange(tank.fishes.theFlock.Count(static fish => fish.Exists() && fish.Object.Position.Y > 1.5f), 0, 6); // a few may have landed on a desk
    }

    [Fact]
    public void WhoeverComesLaterSeesNoFishSwimInABrokenTank()
    {
        using var table = Table.Of(1, scene: GameScene.PoliceStation);
        table[0].Do(static () => Scenes.Find<FishtankLogic>()!.glass.Explode());
        table.Run(1);
        var late = table.Join();
        table.RunUntil(() => late.Ask(static () => Peer.IsReady), within: 60);
        table.Run(1);
        Assert.Equal(0, late.Ask(static () => Scenes.Find<FishtankLogic>()!.Object.GetAllBelow<Entity>().Count));
    }

    [Fact]
    public void AShotAndABangLetTheWaterOutAsWell()
    {
        using var night = Night.In(GameScene.PoliceStation);
        night.Run(3);
        var tank = Scenes.Find<FishtankLogic>()!;
        var glass = tank.glass.Object.GetBelow<Collider>()!.Bounds.Center;
        night.Manager.transferPlayerPosition((tank.Object.Position + tank.Object.Forward * 7) with { Y = 0 }, Yaw.Turn(MathF.PI), movePuppet: false);
        night.Give(Guns.Revolver);
        night.LookAt(glass);
        night.Hold(0.05, Key.MouseRight);
        night.Run(0.3);
        Assert.True(tank.isBroken, "a shot leaves the water standing in the air");

        var pane = Panes.Window.Make(new(0, 0, 0), Quaternion.Identity).Get<StaticDestructibleObject>()!;
        bool isTold = false;
        pane.onStaticDestructibleExplode += () => isTold = true;
        night.Run(0.1);
        var blast = new ExploderRange { force = 100 };
        Scenes.Add(new SceneObject("blast", new SphereCollider { Radius = 3, IsTrigger = true }, blast) { LocalPosition = new(0, 2, 1) });
        blast.explode();
        night.Run(0.4);
        Assert.True(isTold, "whatever stands behind the glass doesn't hear of the blast");
    }
}
