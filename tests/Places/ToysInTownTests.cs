namespace LastOrders.Tests;

/// <summary>Whoever walks through the town with his eyes open goes home with his arms full.</summary>
public sealed class ToysInTownTests
{
    private const float Arm = 2;    // units from a thing to whoever takes it

    [Theory]
    [InlineData(GameScene.WallMart, "Candle JackInTheBox MooBox RainStick Sparkler BottleBank")]
    [InlineData(GameScene.SaloonBar, "Horseshoe FoolsGold ThreeCups MusicBox CowboyHat RubberDuck")]
    [InlineData(GameScene.Carnival, "ClownNose PufferFish MarbleBag PigMask PopcornMachine")]
    [InlineData(GameScene.Airport, "LaserPointer Magnet Strongbox PaperPlane")]
    [InlineData(GameScene.PoliceStation, "AlarmClock Glasses")]
    [InlineData(GameScene.AlleyBar, "Spider StinkBomb PortableHole DevilMask HeadLamp")]
    [InlineData(GameScene.RooftopBar, "Lifebuoy Saucer TopHat FloatingTray PartyLamp BubbleGun")]
    public void EveryToyLiesWhereAHandReachesIt(GameScene place, string toys)
    {
        using var night = Night.In(place);
        PlayerProgressionManager.instance!.unlockAllItems = true;
        night.Run(1);
        foreach (var spawner in Scenes.FindAll<ObjectSpawner>().Where(static one => one.UnlockCondition > 0 && one.GetSpawnedObject() is null))
            spawner.TrySpawnObject();
        night.SendEverybodyHome();
        night.Run(3);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        List<string> missing = [];
        foreach (string toy in toys.Split(' '))
        {
            if (!GrabbableEntity.Known.Any(thing => thing.Object.Name == toy && thing.Object.IsActive)) missing.Add($"{toy} isn't here");
            else if (!Enumerable.Range(0, 8).Any(side => Takes(toy, side * MathF.PI / 4))) missing.Add($"nobody reaches the {toy}");
        }
        Assert.Empty(missing);

        bool Takes(string toy, float side)
        {
            var thing = GrabbableEntity.Known.FirstOrDefault(thing => thing.Object.Name == toy && thing.Object.IsActive);
            if (thing is null) return false;
            var at = thing.Object.Position;
            CameraRigs.SetCameraTfm((at + Vector3.Transform(new(0, 0, -Arm), Yaw.Turn(side))) with { Y = 0 }, Yaw.Turn(side));
            night.Run(0.4);
            night.LookAt(thing.colliders[0].Bounds.Center);
            night.Run(0.1);
            night.Tap(Key.E, then: 0.9);
            bool isHad = hand.GetCurrentGrabbableEntity()?.Object.Name == toy;
            night.Tap(Key.E, then: 0.3);
            return isHad;
        }
    }

    /// <summary>A gun turns round in the hand, and an arm that lies across a table is still there when he begins to aim.</summary>
    [Theory, InlineData(0), InlineData(0.4f), InlineData(0.8f)]
    public void WhoeverTakesTheGunLeavesTheCardTableStanding(float aside)
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(1);
        var gun = GrabbableEntity.Known.First(static thing => thing.Object.Name == "Revolver" && thing.Object.Position.Z > 8);
        var table = GrabbableEntity.Known.Where(static thing => thing.Object.Name == "CardTable")
            .MinBy(thing => Vector3.Distance(thing.Object.Position, gun.Object.Position))!.Object;
        var stood = table.Position;
        CameraRigs.SetCameraTfm(new(aside - 2.2f, 0, aside + 5.3f), Quaternion.Identity);
        night.Run(0.6);
        night.LookAt(gun.Object.Position);
        night.Run(0.3);
        night.Tap(Key.Q, then: 1.5);
        Assert.True(gun.IsGrabbed && Vector3.Distance(table.Position, stood) < 0.2f && table.Up.Y > 0.98f);
    }
}
