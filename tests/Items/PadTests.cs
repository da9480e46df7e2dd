using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever plays with a gamepad picks a thing up from the floor and uses it on somebody, without a key or the mouse's buttons.</summary>
public sealed class PadTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public PadTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    [Theory]
    [InlineData("CapGun", 4, 10)]
    [InlineData("PartyPopper", 30, 48)]
    public void ItIsFeltInTheHand(string name, int atLeast, int atMost)
    {
        night.Give(Catalogue.Named(name));
        int frames = 0;
        Input.Press(Key.PadRightTrigger);
        for (int i = 0; i < 72; i++)
        {
            if (i == 36) Input.Release(Key.PadRightTrigger);
            night.World.RunFrames();
            if (TrackedDevice.Current.Right.Vibration > 0) frames++;
        }
        Assert.InRange(frames, atLeast, atMost);
    }

    [Theory]
    [InlineData("Whip", 4, 0.1)]
    [InlineData("Sword", 4, 0.1)]
    [InlineData("Nunchaku", 3, 0.1)]
    [InlineData("Mace", 3.5f, 0.1)]
    [InlineData("WeedWhacker", 3.2f, 1)]
    [InlineData("GrapplingHook", 4.4f, 1)]
    [InlineData("Handcuffs", 2.5f, 0.8)]
    public void ItIsTakenAndUsed(string name, float distance, double seconds)
    {
        var thing = Catalogue.Named(name).Make(new(0.3f, 0.4f, -2), Quaternion.Identity);
        night.Run(1);
        night.LookAt(thing.Get<GrabbableEntity>()!.colliders[0].Bounds.Center);
        night.Hold(0.1, Key.PadRightShoulder);
        night.Run(1);
        Assert.Equal(thing, night.Manager.playerBip!.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object);

        night.LookAt(new(0, 5, 10));
        night.Run(0.5);
        var victim = night.Manager.currentAliveEnemies[0];
        for (int tries = 0; tries < 4 && !HasFelt(victim); tries++)
        {
            Sparring.Face(victim, distance, fights: name == "Handcuffs"); // who fights has his arms up
            night.Run(0.3);
            night.LookAt(victim.getBodyByName("torso")!.Object.Position);
            night.Hold(seconds, Key.PadRightTrigger);
            night.Run(0.5);
        }
        Assert.True(HasFelt(victim), $"life {victim.life}");
    }

    private static bool HasFelt(EnemyBip victim) => victim.life < 100 || victim.isDragging || victim.leftHandLock.Exists() || victim.rightHandLock.Exists();
}
