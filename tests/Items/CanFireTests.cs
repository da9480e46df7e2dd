using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>A lighter in one hand, a can in the other.</summary>
public sealed class CanFireTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public CanFireTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;

    [Theory]
    [InlineData("GraffitiSpray")]
    [InlineData("PepperSpray")]
    public void LitItIsAFlameThatReachesFourUnitsAndBurstsAtALighterBlow(string name)
    {
        var can = night.Give(Catalogue.Named(name), Player.rightEntityGrabber!, 0.8);
        var (logic, gas) = (can.Get<objectController>()!, can.GetBelow<FlammableGasLogic>()!);
        night.Give(Fireworks.StormLighter, Player.leftTEntityGrabber!, 0.8);
        var muzzle = can.Below("marker.muzzle")!;
        var cracker = Fireworks.Firecracker.Make(muzzle.Position + muzzle.Forward * 4, Quaternion.Identity);
        cracker.Get<RigidBody>()!.IsKinematic = true;
        night.LookAt(cracker.Position);
        Input.Press(Key.MouseRight);
        night.Run(0.6);
        Assert.False(gas.onFire);
        Assert.Equal(FireworksState.initial, cracker.Get<Firework>()!.state);
        Assert.Equal(20, logic.exploderSpeed);
        night.Hold(0.1, Key.MouseLeft);
        Assert.True(gas.onFire);
        night.Run(1);
        Assert.True(gas.onFire);
        Assert.NotEqual(FireworksState.initial, cracker.Get<Firework>()!.state);
        Assert.Equal(14, logic.exploderSpeed);
        cracker.DestroyNow();

        var near = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.5f);
        night.Run(0.4);
        float life = near.life;
        logic.ExplodeActivate(null);
        night.Run(0.2);
        Assert.NotNull(Scenes.Find<FireBall>());
        Assert.True(life - near.life is > 14 and < 16,
            $"{life} {near.life} {Scenes.Find<FireBall>()!.Object.Position} {near.GetRootPosition()} {Bipedal.Known.Contains(near)} {near.Object.IsActive} "
                + $"{near.cwRigidBodies.Count()} {string.Join(',', near.cwRigidBodies.Select(p => p.Object.Position))}");
        Input.Release(Key.MouseRight);
    }

    [Fact]
    public void ItGoesOutWithItsGas()
    {
        var gas = night.Give(Guns.GraffitiSpray, Player.rightEntityGrabber!, 0.8).GetBelow<FlammableGasLogic>()!;
        night.Give(Fireworks.StormLighter, Player.leftTEntityGrabber!, 0.8);
        Input.Press(Key.MouseRight);
        night.Run(0.3);
        night.Hold(0.1, Key.MouseLeft);
        Assert.True(gas.onFire);
        Input.Release(Key.MouseRight);
        night.Run(0.7);
        Assert.False(gas.onFire);
    }
}
