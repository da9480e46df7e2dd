namespace LastOrders.Tests;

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

    /// <summary>Walls and tables lead on whoever comes at a slant.</summary>
    [Theory]
    [InlineData(-13, -11, -18, -6)]
    [InlineData(7, -3, 11, 1)]
    public void NobodySticksToWhatHeGrazes(float x, float z, float toX, float toZ)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Manager.transferPlayerPosition(new(x, 0, z), Quaternion.Identity, true);
        night.Run(0.5);
        night.LookAt(new(toX, 5.1f, toZ));
        var start = Head;
        night.Hold(2, Key.W);
        Assert.True(Head.Z - start.Z > 4, $"from {start:0.0} to {Head:0.0}");
    }

    /// <summary>It is screwed to the floor: he neither goes through it nor pushes it over.</summary>
    [Fact]
    public void WhoeverRunsIntoTheJukeboxStandsBeforeIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        var box = night.Manager.RadioPlayer!.Object;
        var before = box.Position;
        night.Manager.transferPlayerPosition(new(-8, 0, -5), Quaternion.Identity, true);
        night.Run(0.5);
        night.LookAt(before with { Y = 5 });
        night.Hold(4, Key.W);
        Assert.InRange(Vector3.Distance(box.Position, before), 0, 0.01f);
        Assert.True(Head.Z > before.Z + 1, $"He stands at {Head:0.0}.");
    }

    /// <summary>The store's fridges: nobody sees them from inside.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(15)]
    public void WhoeverGrazesAWallKeepsHisEyesOutOfIt(float degrees)
    {
        using var night = Night.In(GameScene.WallMart);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Manager.transferPlayerPosition(new(-9, 0, 11.5f), Yaw.Turn(MathF.PI / 2 - float.DegreesToRadians(degrees)), true);
        night.Run(0.5);
        night.Hold(2.8, Key.W);
        Assert.True(Physics.Ray(Head, Vector3.UnitZ, 2, out var glass, Layers.Mask(Layers.Scene, Layers.PropsLayer)));
        Assert.InRange(glass.Distance, 0.2f, 0.8f); // the door gives a little
    }

    /// <summary>Neither when his fists push the door in, nor when it stands open.</summary>
    [Theory]
    [InlineData(-1.4f, 0, false)]
    [InlineData(-1.4f, 0, true)]
    [InlineData(1.8f, 10, false)]
    [InlineData(8.4f, -20, true)]
    public void AFridgeIsNoPlaceForAHead(float x, float degrees, bool takesSomething)
    {
        const float Door = 12.81f;
        using var night = Night.In(GameScene.WallMart);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        var way = Yaw.Turn(float.DegreesToRadians(degrees));
        night.Manager.transferPlayerPosition(new Vector3(x, 0, Door) - Vector3.Transform(Vector3.UnitZ * 3, way), way, true);
        night.Run(0.5);
        if (takesSomething) night.Tap(Key.E, then: 0.6);
        for (int step = 0; step < 20; step++)
        {
            night.Hold(0.15, Key.W);
            Assert.True(Head.Z < Door - 0.3f, $"He stands at {Head:0.0}.");
        }
        Assert.True(Head.Z > Door - 0.9f, $"He stands at {Head:0.0}.");
    }

    /// <summary>From the pavement a little to the side, against the edge of an open door.</summary>
    [Theory]
    [InlineData(-20)]
    [InlineData(20)]
    public void TheEdgeOfADoorLetsHimIn(float degrees)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        night.Manager.transferPlayerPosition(new(-24.9f, 0, 0), Yaw.Turn(MathF.PI / 2 + float.DegreesToRadians(degrees)), true);
        night.Run(0.2);
        night.Hold(4, Key.W);
        Assert.True(Head.X > -12, $"He stands at {Head:0.0}.");
    }

    [Fact]
    public void ATurnLeavesTheHeadWhereItIs()
    {
        using var night = Night.In(GameScene.DebugItems);
        CameraRigs.cameraTransform!.LocalPosition += new Vector3(0.3f, 0, 0.4f);
        var (position, forward) = (Head, CameraRigs.trackingBase!.Forward);
        night.Manager.PlayArea.RotatePlayerArea(90);
        Assert.True(Vector3.Distance(position, Head) < 1e-3f);
        Assert.True(MathF.Abs(Vector3.Dot(forward, CameraRigs.trackingBase.Forward)) < 1e-3f);
    }

    /// <summary>With the arrows, and no farther than people fight.</summary>
    [Fact]
    public void TheCameraOutsideIsMovedByArrowsWhileHeStands()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.RunUntil(static () => AppReady.IsReady, within: 5);
        night.Tap(Key.L, then: 0.5);
        var (camera, player) = (CameraRigs.RpgCamera!.Object.Position, CameraRigs.trackingBase!.Position);
        night.Hold(1, Key.Up);
        night.Run(0.2);
        Assert.InRange(Vector3.Distance(CameraRigs.RpgCamera.Object.Position, camera), 3, 8);
        Assert.Equal(player, CameraRigs.trackingBase.Position);
        night.Hold(30, Key.Up);
        Assert.InRange(Vector3.Distance(CameraRigs.RpgCamera.Object.Position, camera), 3, 30);
    }

    private static Vector3 Head => CameraRigs.cameraTransform!.Position;
}
