using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What some players like better, and nobody gets unasked at a desk.</summary>
public sealed class DeskSettingsTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public DeskSettingsTests() => night.RunUntil(static () => AppReady.IsReady, within: 5);

    public void Dispose() => night.Dispose();

    [Fact]
    public void AStickTurnsInJumpsOnceThatIsChosen()
    {
        Assert.False(GameGlobeData.snapRotation || GameGlobeData.triggerHold);
        GameGlobeData.snapRotation = true;
        float before = Yaw.Of(CameraRigs.trackingBase!.Forward);
        Input.SetAxis(PadAxis.RightX, 1);
        night.Run(0.1);
        Input.SetAxis(PadAxis.RightX, 0);
        night.Run(0.3);
        Assert.Equal(45, float.RadiansToDegrees(MathF.Abs(MathF.IEEERemainder(Yaw.Of(CameraRigs.trackingBase.Forward) - before, MathF.Tau))), 0.5f);
    }

    [Fact]
    public void AHandLetsGoWithItsKeyOnceThatIsChosen()
    {
        GameGlobeData.triggerHold = true;
        var player = night.Manager.playerBip!;
        var pint = Barware.Pint.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward * 2.2f - Vector3.UnitY * 0.6f,
            Quaternion.Identity);
        pint.Get<RigidBody>()!.IsKinematic = true;
        night.LookAt(pint.Position + Vector3.UnitY * 0.2f);
        Input.Press(Key.E);
        night.RunUntil(() => player.rightEntityGrabber!.GetCurrentGrabbableEntity() is not null, within: 3);
        night.Run(1);
        Assert.NotNull(player.rightEntityGrabber!.GetCurrentGrabbableEntity());
        Input.Release(Key.E);
        night.Run(0.4);
        Assert.Null(player.rightEntityGrabber.GetCurrentGrabbableEntity());
    }
}
