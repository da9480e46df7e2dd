using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Tools that run while the button is down.</summary>
public sealed class MotorTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public MotorTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Theory]
    [InlineData("WeedWhacker", 30)]
    [InlineData("HedgeTrimmer", 30)]
    [InlineData("BeltSander", 10)]
    public void ItWorksOnWhoeverIsBeforeItAndBurnsOutWhenItRunsTooLong(string name, float seconds)
    {
        var tool = night.Give(Catalogue.Named(name)).GetBelow<PowerTool>()!;
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 2.8f, fights: false);
        night.Run(0.1);
        night.LookAt(victim.getBodyByName("torso")!.Object.Position);
        bool cuts = false;
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 20; i++)
        {
            night.Run(0.05);
            cuts |= tool.isHitting;
        }
        Input.Release(Key.MouseRight);
        night.Run(0.1);
        Assert.True(cuts && !tool.isOn && victim.life < 100, $"cuts {cuts}, life {victim.life}");

        GameGlobeData.SetGodModeOn(true); // his friends don't like to see it
        Assert.Equal(seconds, tool.usageDuration);
        tool.usageDuration = 1; // nobody would let him stand there for so long
        night.Hold(0.8, Key.MouseRight);
        night.Run(0.1);
        night.Hold(0.8, Key.MouseRight);
        Assert.False(tool.usageExpired); // each go counts anew
        night.Run(0.1);
        Input.Press(Key.MouseRight);
        night.Run(1.2);
        Assert.True(tool.usageExpired && !tool.isOn);
        Input.Release(Key.MouseRight);
        night.Hold(0.5, Key.MouseRight);
        Assert.False(tool.isOn);
    }

    [Fact]
    public void WhoeverLetsGoOfTheButtonWithHisPhoneOpenHasSwitchedItOff()
    {
        var tool = night.Give(Motors.WeedWhacker).GetBelow<PowerTool>()!;
        Input.Press(Key.MouseRight);
        night.Run(0.5);
        Assert.True(tool.isOn);
        night.Tap(Key.Tab, then: 0.5);
        Input.Release(Key.MouseRight);
        night.Run(0.2);
        night.Tap(Key.Tab, then: 1);
        Assert.False(tool.isOn);
    }

    [Fact]
    public void WhoeverHasLostOneThatRanTakesItUpSwitchedOff()
    {
        var thing = night.Give(Motors.WeedWhacker);
        var tool = thing.GetBelow<PowerTool>()!;
        Input.Press(Key.MouseRight);
        night.Run(0.3);
        Assert.True(tool.isOn);
        Hand.OpenHand(ForceDropObject.force, true);
        Input.Release(Key.MouseRight);
        night.Run(0.1);
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(0.2);
        Assert.False(tool.isOn);
    }

    [Fact]
    public void AWavedFanBlowsAndARestingOneDoesnt()
    {
        var fan = night.Give(Motors.HandFan).GetBelow<HandFanController>()!;
        night.Run(0.5);
        Assert.Equal(0, fan.ScaleToRigidbodyMagnitude(1), 0.1f);
        float best = 0;
        night.Tap(Key.MouseRight);
        for (int i = 0; i < 15; i++)
        {
            night.Run(0.02);
            best = Math.Max(best, fan.ScaleToRigidbodyMagnitude(1));
        }
        Assert.True(best > 0.8f, $"{best}");
    }
}
