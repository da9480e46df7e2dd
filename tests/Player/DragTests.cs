using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever lies there can be taken by a limb and dragged along.</summary>
public sealed class DragTests
{
    [Theory]
    [InlineData("rLowerLeg")]
    [InlineData("torso")]
    public void TheFistIsAtWhatItDrags(string limb)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(2);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], 3);
        Sparring.Beat(patron);
        night.Run(2.5);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var part = patron.getBodyByName(limb)!.Object;
        CameraRigs.trackingBase!.SetPose(part.Position with { Y = 0 } + new Vector3(1.2f, 0, 0), Yaw.Turn(-MathF.PI / 2));
        night.Run(1.3); // he is only asked now and then whether somebody is near
        night.LookAt(part.Position);
        night.Tap(Key.E, then: 1.5);
        var held = hand.GetCurrentGrabbableEntity()!;
        Input.Press(Key.S);
        for (int i = 0; i < 5; i++)
        {
            float gap = Vector3.Distance(held.GetClosestGrabPoint(hand.Object, PlayerHand.RightHand)!.Position, hand.Object.Position);
            Assert.True(gap < 0.15f, $"{gap:F2} beside the fist after {i * 0.3:F1} s");
            night.Run(0.3);
        }
        Input.Release(Key.S);
    }

    /// <summary>Else the two would pass through each other for the rest of the night.</summary>
    [Fact]
    public void WhoeverIsFlooredWithSomebodyInHisHandsMeetsHimAgainWhenHeIsUp()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var player = night.Manager.playerBip!;
        var patron = night.Manager.currentAliveEnemies[0];
        patron.WakeUp();
        night.Run(0.3);
        player.leftTEntityGrabber!.StartGrab(patron.getBodyByName("torso")!.Object.Get<GrabbableEntity>()!);
        var bottle = night.Give(Barware.WhiskeyBottle).Get<GrabbableEntity>()!;
        night.Run(0.5);
        player.FallDown();
        night.Run(1);
        player.EndFallDown();
        night.RunUntil(() => !Physics.IsIgnored(player.getBodyByName("torso")!.Get<Collider>()!, patron.getBodyByName("head")!.Get<Collider>()!), within: 2);
        Assert.False(Physics.IsIgnored(player.rightEntityGrabber!.playerArm.lowArmCollider!, bottle.colliders[0]));
    }
}
