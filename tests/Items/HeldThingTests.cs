using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Things in the player's hands, taken and used by the keys of the desk.</summary>
public sealed class HeldThingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public HeldThingTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        foreach (var patron in night.Manager.currentAliveEnemies.ToArray()) patron.Object.Root.DestroyNow();
        CameraRigs.SetCameraTfm(new(0, 0, -2), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    public static TheoryData<string> Everything =>
    [
        "BeerBottle", "WineBottle", "WhiskeyBottle", "VodkaBottle", "RumBottle", "BeerGlass", "Pint", "Plate", "Ashtray", "NapkinBox",
        "CashRegister", "Chair", "BarStool", "RoundTable", "PoolCue", "BaseballBat", "StoolLeg",
    ];

    [Theory, MemberData(nameof(Everything))]
    public void EveryThingCanBeTakenAndThrownAhead(string name)
    {
        var thing = Take(name);
        Vector3 thrown = default;
        thing.Get<GrabbableEntity>()!.OnReleaseObject += () => thrown = thing.Get<RigidBody>()!.Velocity;
        night.LookAt(new(0, 4.2f, 9));
        night.Hold(0.45, Key.E);
        night.Run(0.3);
        Assert.NotEqual(Hand.GetCurrentGrabbableEntity()?.Object, thing);
        Assert.True(thrown.Z > 4, $"{name} leaves the hand with {thrown}.");
    }

    [Fact]
    public void APintIsDrunkUntilTheRoomSways()
    {
        var pint = Take("Pint").Get<objectController>()!;
        Assert.Equal(1, pint.DrinkLeft);    // nothing is spilt on the way
        night.Hold(3, Key.C);
        Assert.True(night.Manager.playerBip!.MagicManager.IsDrunk);
        Assert.True(pint.DrinkLeft < 0.7f);
        var sway = CameraRigs.GetDrunkEffect()!.Object;
        Assert.True(Rotations.Between(Quaternion.Identity, sway.LocalRotation).Length() > 0.02f);
    }

    /// <summary>From a stand right before the player into his right hand.</summary>
    private SceneObject Take(string name)
    {
        Scenes.Add(new SceneObject("stand", new BoxCollider { Size = new(2, 2, 1.4f) }) { LocalPosition = new(0, 1, 1) });
        var template = typeof(Barware).GetField(name) ?? typeof(Furniture).GetField(name);
        var thing = ((Template)template!.GetValue(null)!).Make(new(0, 2.02f, 0.7f), Quaternion.Identity);
        night.Run(0.3);
        night.LookAt(thing.Get<GrabbableEntity>()!.GetClosestGrabPoint(Hand.Object, PlayerHand.RightHand)!.Position);
        night.Hold(0.05, Key.E);
        night.Run(1.2);
        Assert.Equal(thing, Hand.GetCurrentGrabbableEntity()?.Object);
        return thing;
    }
}
