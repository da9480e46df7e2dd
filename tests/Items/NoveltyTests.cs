using LastOrders.Content;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>Fire and water on things, and toys that do a whole turn by themselves.</summary>
public sealed class NoveltyTests : IDisposable
{
    private static readonly Vector3 Free = new(27, 0, -7);

    private readonly Night night = Night.In(GameScene.DebugItems);

    public NoveltyTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        CameraRigs.SetCameraTfm(Free, Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    [Fact]
    public void ABatBurnsAsLongAsItTouchesFireAndEightSecondsMoreOrUntilItIsWet()
    {
        var bat = Furniture.BaseballBat.Make(Free + new Vector3(3, 0.3f, 3), Quaternion.Identity).Get<objectController>()!;
        bat.isNeeded = true;    // nobody looks
        night.Run(0.5);
        Touch(bat, 3);
        Assert.Equal(Element.Fire, bat.damageElement);
        var flames = bat.Object.GetAllBelow<ParticleSystem>().Where(static system => system.IsPlaying).ToList();
        Assert.Contains(flames, flame => flame.Particles.Length > 0);
        night.Run(7);
        Assert.Equal(Element.Fire, bat.damageElement);
        night.Run(1.5);
        Assert.Equal(Element.None, bat.damageElement);
        Touch(bat, 0.5);
        Water.Wets(bat);
        Assert.Equal(Element.None, bat.damageElement);
    }

    [Fact]
    public void AtMostEightThingsBurnAndTheFirstGoesOut()
    {
        var bats = Enumerable.Range(0, 9)
            .Select(i => Furniture.BaseballBat.Make(Free + new Vector3(2 + i * 0.8f, 0.3f, 3), Quaternion.Identity).Get<objectController>()!).ToArray();
        night.Run(0.5);
        foreach (var bat in bats) Touch(bat, 0.1);
        Assert.Equal(Element.None, bats[0].damageElement);
        Assert.All(bats[1..], static bat => Assert.Equal(Element.Fire, bat.damageElement));
    }

    [Fact]
    public void TheFigureInTheMusicBoxDancesOnceAndGoesBackToBed()
    {
        var box = Toys.MusicBox.Make(Free + new Vector3(3, 0.1f, 3), Quaternion.Identity);
        night.Run(0.5);
        var (lid, figure) = (box.Child("part.lid")!, box.Child("part.stage")!.Child("figure")!);
        Assert.False(figure.IsActive);
        for (int time = 0; time < 2; time++)
        {
            box.Get<BaseItem>()!.InvokeItemAction(OnGunTriggerStart);
            night.Run(1.5);
            Assert.True(figure.IsActive && lid.LocalRotation.X < -0.5f, "It stays shut.");
            night.RunUntil(() => !figure.IsActive && MathF.Abs(lid.LocalRotation.X) < 0.01f, within: 12);
        }
    }

    [Fact]
    public void BubblesSailOffWhileTheWhaleIsPressedAndNoneIsLeftInTheEnd()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var whale = Toys.BubbleGun.Make(hand.Object.Position, hand.Object.Rotation);
        hand.StartGrab(whale.Get<GrabbableEntity>()!);
        night.Run(0.5);
        hand.OnTriggerInputDown();
        night.Run(2);
        int floating = Bubbles();
        Assert.True(floating > 5, $"Only {floating} are in the air.");
        Assert.NotNull(whale.Child("marker.muzzle")!.Child("SoapBubble"));
        hand.OnTriggerInputUp();
        night.RunUntil(static () => Bubbles() == 0, within: 9);

        static int Bubbles() => Scenes.FindAll<BaseItem>().Count(static thing => thing.Object.Name == "SoapBubble");
    }

    [Fact]
    public void ARobotThatIsWoundUpSetsOffByItself()
    {
        var robot = Toys.TinRobot.Make(Free + new Vector3(2, 0.05f, 2), Quaternion.Identity);
        var impatience = Scenes.Add(Toys.Impatience()).Get<BaseItemEventController>()!;
        night.Run(1);
        var stood = robot.Position;
        impatience.SendActivationEvent(impatience.baseItems.Count); // one of them is this one
        night.Run(4);
        Assert.True(Vector3.Distance(robot.Position, stood) > 0.5f, "It waits for somebody to let it go.");
    }

    [Fact]
    public void TheTroutTurnsItsHeadToWhoeverComesBySingsAndRests()
    {
        var trout = Toys.SingingTrout.Make(Free + new Vector3(0, 4.6f, 3), Quaternion.Identity);
        trout.Get<RigidBody>()!.IsKinematic = true;
        var head = trout.Child("part.head")!;
        night.RunUntil(() => MathF.Abs(head.LocalRotation.Y) > 0.3f, within: 3);
        night.RunUntil(() => MathF.Abs(head.LocalRotation.Y) < 0.05f, within: 12);
        night.Run(5);
        Assert.InRange(MathF.Abs(head.LocalRotation.Y), 0, 0.05f);
    }

    [Fact]
    public void AHeadLampShinesAsLongAsSomebodyWearsIt()
    {
        var lamp = HeadLamps.HeadLamp.Make(Free + new Vector3(1, 0.5f, 1), Quaternion.Identity);
        night.Run(0.3);
        var (worn, beam) = (lamp.Get<BaseWearable>()!, lamp.Child("marker.light")!.Child("beam")!);
        Assert.False(beam.IsActive);
        worn.PutOn(night.Manager.playerBip!);
        night.Run(0.2);
        Assert.True(beam.IsActive, "It stays dark.");
        worn.TakeItOff();
        night.Run(1);
        Assert.True(beam.IsActive, "It goes out as it falls.");
        night.RunUntil(() => !beam.IsActive, within: 8);
    }

    [Fact]
    public void TheBottleBankPaysForEveryThirdBottleAndSpitsOutTheRest()
    {
        var bank = Toys.BottleBank.Make(Free + new Vector3(3, 0.05f, 3), Quaternion.Identity);
        var mouth = bank.Child("marker.mouth")!;
        int before = Count("Coin");
        night.Run(1);
        var wood = Gadgets.Pencil.Make(mouth.Position, Quaternion.Identity);
        night.Run(1);
        Assert.True(wood.Exists() && Vector3.Distance(wood.Position, mouth.Position) > 0.5f, "It swallows wood.");
        for (int i = 1; i <= 3; i++)
        {
            Assert.Equal(before, Count("Coin"));
            var bottle = Barware.BeerBottle.Make(mouth.Position, Quaternion.Identity);
            night.Run(1);
            Assert.False(bottle.Exists(), $"Number {i} stays.");
        }
        Assert.Equal(before + 1, Count("Coin"));
    }

    [Fact]
    public void ThreeButtonsOpenTheStrongbox()
    {
        var box = Toys.Strongbox.Make(Free + new Vector3(3, 0.1f, 3), Quaternion.Identity);
        night.Run(0.8);
        for (int i = 1; i <= 3; i++)
        {
            Assert.True(Rotations.Between(box.Rotation, box.Child("part.lid")!.Rotation).Length() < 0.1f, $"{i - 1} are enough.");
            box.Child($"marker.button.{i}")!.Get<HandPressComponent>()!.onSinglePress.Invoke();
        }
        night.Run(0.4);
        Assert.True(Rotations.Between(box.Rotation, box.Child("part.lid")!.Rotation).Length() > 0.5f);
    }

    [Fact]
    public void MistPutsACandleOutAndAFlameLightsItAgain()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var candle = Toys.Candle.Make(Free + new Vector3(0, 3, 3), Quaternion.Identity);
        candle.Get<RigidBody>()!.IsKinematic = true;
        hand.StartGrab(Guns.MistSpray.Make(hand.Object.Position, Quaternion.Identity).Get<GrabbableEntity>()!);
        night.LookAt(candle.Below("marker.flame")!.Position);
        night.Run(1);
        Assert.NotNull(candle.GetBelow<Flame>());
        night.Hold(0.2, Key.MouseRight);
        night.Run(0.2);
        Assert.Null(candle.GetBelow<Flame>());
        candle.GetBelow<IFlammable>()!.Ignite(null);
        Assert.NotNull(candle.GetBelow<Flame>());
    }

    private void Touch(objectController thing, double seconds)
    {
        var fire = new SceneObject("flame", new SphereCollider { Radius = 0.3f, IsTrigger = true }, new Flame()) { LocalPosition = thing.Object.Position };
        Scenes.Add(fire);
        night.Run(seconds);
        fire.Destroy();
        night.Run(0.05);
    }

    private static int Count(string name) => Scenes.FindAll<GrabbableEntity>().Count(thing => thing.Object.Name == name);
}
