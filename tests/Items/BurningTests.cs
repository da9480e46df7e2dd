using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Wood that was held into a fire.</summary>
public sealed class BurningTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public BurningTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.6);
    }

    public void Dispose() => night.Dispose();

    [Fact]
    public void WhomABurningBatStrikesIsSeenToBurnAndSoonTheBatGoesOut()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var bat = Furniture.BaseballBat.Make(hand.Object.Position, hand.Object.Rotation);
        hand.StartGrab(bat.Get<GrabbableEntity>()!);
        night.Run(0.6);
        var fire = new SceneObject("fire", new SphereCollider { Radius = 0.7f, IsTrigger = true }, new Flame()) { LocalPosition = bat.Position };
        Scenes.Add(fire);
        night.Run(0.4);
        fire.Destroy();
        Assert.True(Burns(bat));

        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.4f, fights: false);
        night.Run(0.1);
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Tap(Key.MouseRight, then: 0.5);
        Assert.True(victim.life < 100);
        Assert.True(Burns(victim.Object.Root));
        night.Run(3);
        Assert.False(Burns(victim.Object.Root));
        night.Run(7);
        Assert.False(Burns(bat));
    }

    [Fact]
    public void WoodBurnsWhileAnyOfItIsInAFlameAndSomeSecondsMore()
    {
        var bat = Furniture.BaseballBat.Make(new(0, 3, 0), Quaternion.Identity);
        bat.Get<RigidBody>()!.IsKinematic = true;
        Scenes.Add(new SceneObject("fire", new SphereCollider { Radius = 0.4f, IsTrigger = true }, new Flame()) { LocalPosition = new(0, 4.6f, 0) });
        night.Run(0.4);
        Assert.True(Burns(bat));
        bat.Position -= Vector3.UnitY * 0.8f; // its thick end is still in it
        night.Run(10);
        Assert.True(Burns(bat));
        bat.Position += Vector3.UnitX * 3;
        night.Run(10);
        Assert.False(Burns(bat));
    }

    private static bool Burns(SceneObject thing) => thing.GetAllBelow<BurnSmokeRotation>().Any(static flames => flames.Get<ParticleSystem>()!.IsPlaying);
}
