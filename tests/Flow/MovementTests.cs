namespace LastOrders.Tests.Flow;

public sealed class MovementTests
{
    /// <summary>However often the picture is drawn.</summary>
    [Theory]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(144)]
    public void ASecondOfWalkingIsFourAndAHalfMetres(int pictures)
    {
        using var night = Night.In(GameScene.DebugItems);
        var start = Head;
        Input.Press(Key.W);
        for (int i = 0; i < pictures; i++) night.Run(1.0 / pictures);
        Assert.InRange(Vector3.Distance(start, Head), 4.3f, 4.7f);
    }

    [Fact]
    public void AWallStopsTheHeadAndNothingElse()
    {
        using var night = Night.In(GameScene.DebugItems);
        Input.Press(Key.S);
        night.Run(5);
        Physics.Ray(Head, -Vector3.UnitZ, 10, out var wall, Layers.Mask(Layers.Scene));
        Assert.InRange(wall.Distance, 0.4f, 0.5f);
    }

    [Fact]
    public void ATurnLeavesTheHeadWhereItIs()
    {
        using var night = Night.In(GameScene.DebugItems);
        CameraRigs.cameraTransform!.LocalPosition += new Vector3(0.3f, 0, 0.4f);
        var (position, forward) = (Head, CameraRigs.trackingBase!.Forward);
        night.Manager.RotatePlayerArea(90);
        Assert.True(Vector3.Distance(position, Head) < 1e-3f);
        Assert.True(MathF.Abs(Vector3.Dot(forward, CameraRigs.trackingBase.Forward)) < 1e-3f);
    }

    private static Vector3 Head => CameraRigs.cameraTransform!.Position;
}
