using LastOrders.Content;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Tests;

/// <summary>What toys do when something comes near, strikes them or is glued to them.</summary>
public sealed class ToyTrickTests : IDisposable
{
    private static readonly Vector3 Free = new(27, 0.1f, -7);

    private Night night = Night.In(GameScene.DebugItems);

    public ToyTrickTests() => night.Run(2.5);   // in the first two seconds everything falls into place

    public void Dispose() => night.Dispose();

    [Fact]
    public void ATrayWithThreeThingsGluedToItGlidesUpToTheCeiling()
    {
        GoTo(GameScene.ModernBar);
        var place = night.Manager.boundFightArea!.Position with { Y = 3 };
        var tray = Toys.FloatingTray.Make(place, Quaternion.Identity);
        tray.Get<BaseItem>()!.InvokeItemAction(OnDrop);
        night.Run(1);
        Assert.Equal(3, tray.Position.Y, 0.05f);
        for (int i = 0; i < 3; i++)
        {
            var shoe = Toys.Horseshoe.Make(tray.Position + new Vector3(0.8f * (i - 1), -0.5f, 0.7f), Quaternion.Identity);
            tray.Add(new FixedJoint { Connected = shoe.Get<RigidBody>() });
        }
        Assert.True(Physics.Ray(tray.Position, Vector3.UnitY, 20, out var ceiling, Layers.Mask(Layers.Scene)));
        night.Run(10);
        Assert.Equal(ceiling.Point.Y - 1, tray.Position.Y, 0.1f);
        Assert.Equal(3,
            GrabbableEntity.Known.Count(thing => thing.Object != tray && thing.Object.Position.Y > tray.Position.Y
            && Vector3.Distance(thing.Object.Position, tray.Position) < 0.7f));
    }

    [Fact]
    public void AGoldfishDartsOffFromWhatFliesPast()
    {
        var fish = Toys.Goldfish.Make(Free, Quaternion.Identity);
        night.Run(1.2);
        Toys.Horseshoe.Make(fish.Position + new Vector3(2, 0.4f, 0.6f), Quaternion.Identity).Get<RigidBody>()!.Velocity = new(-14, 1, 0);
        float fastest = 0;
        for (int i = 0; i < 15; i++)
        {
            night.Run(0.02);
            fastest = Math.Max(fastest, -fish.Get<RigidBody>()!.Velocity.X);
        }
        Assert.True(fastest > 2, $"{fastest}");
    }

    [Fact]
    public void APufferFishCalmsDownSixSecondsAfterTheLastKnock()
    {
        var fish = Toys.PufferFish.Make(Free + Vector3.UnitY, Quaternion.Identity);
        var (whole, first) = (fish.Child("whole")!, fish.Child("whole")!.LocalScale);
        night.Run(2);
        Assert.True(whole.LocalScale.X > first.X * 1.3f, $"{whole.LocalScale}");
        night.Run(6.5);
        Assert.Equal(0, Vector3.Distance(first, whole.LocalScale), 0.02f);
    }

    [Fact]
    public void ASpiderGoesUpAndDownOnItsThreadUntilItIsTaken()
    {
        GoTo(GameScene.AlleyBar);
        var spider = Scenes.FindAll<BaseItem>().First(static item => item.Object.Name == "Spider");
        var (low, high) = (float.MaxValue, float.MinValue);
        for (int i = 0; i < 45; i++)
        {
            night.Run(0.2);
            (low, high) = (Math.Min(low, spider.Object.Position.Y), Math.Max(high, spider.Object.Position.Y));
        }
        Assert.InRange(high - low, 1.2f, 1.5f);
        spider.InvokeItemAction(OnGrab);
        night.Run(1);
        Assert.True(spider.Object.Position.Y < low - 1, "It still hangs there.");
    }

    [Fact]
    public void OnePartyLampIsStruckAndAllFlashUntilOneIsStruckAgain()
    {
        GoTo(GameScene.RooftopBar);
        var lamps = Scenes.FindAll<BaseItem>().FindAll(static item => item.Object.Name == "PartyLamp");
        Assert.True(lamps.Count >= 4);
        Assert.All(Changes(), static changes => Assert.Equal(0, changes));
        Strike(lamps[0].Object);
        Assert.All(Changes(), static changes => Assert.InRange(changes, 1, 10)); // the next colour may be the same
        Strike(lamps[1].Object);
        Assert.All(Changes(), static changes => Assert.Equal(0, changes));

        int[] Changes()
        {
            var (changes, last) = (new int[lamps.Count], new Vector3[lamps.Count]);
            for (int i = 0; i < 40; i++)
            {
                for (int k = 0; k < lamps.Count; k++)
                {
                    var glow = lamps[k].Object.Child("part.shade")!.Get<MeshView>()!.OwnMaterial().Glow;
                    if (i > 0 && glow != last[k]) changes[k]++;
                    last[k] = glow;
                }
                night.Run(0.05);
            }
            return changes;
        }
    }

    private void GoTo(GameScene place)
    {
        night.Dispose();
        night = Night.In(place);
        night.Run(3);
    }

    private void Strike(SceneObject thing)
    {
        var duck = Toys.RubberDuck.Make(thing.Position.AddY(0.8f), Quaternion.Identity);
        night.Run(0.6);
        duck.Destroy();
    }
}
