namespace LastOrders.Tests;

public class DeskTests
{
    private static SceneObject Eye => CameraRigs.cameraTransform!;

    private static Night InAnEmptyRoom()
    {
        var night = Night.In(GameScene.DebugItems);
        foreach (var thing in Scenes.FindAll<GrabbableEntity>().Where(static thing => thing.GrabType == GrabbableEntity.GrabbableType.Object))
            thing.Object.Root.Destroy();
        night.Run(1);
        return night;
    }

    [Fact]
    public void HeWalksWhereHeLooks()
    {
        using var night = InAnEmptyRoom(); // pushing costs pace
        Input.MoveMouse(500, 0); // 1.1 rad to the right
        night.Run(0.1);
        var (from, ahead) = (Eye.Position, Eye.Forward);
        night.Hold(1, Key.W);
        var way = Eye.Position - from;
        Assert.Equal(GameGlobeData.movementSpeed, way.Length(), 0.2f);
        Assert.True(Vector3.Dot(Vector3.Normalize(way), Vector3.Normalize(ahead with { Y = 0 })) > 0.999f);
    }

    [Fact]
    public void LookingAroundMovesNeitherTheHeadNorTheSpeedOfAHand()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var from = Eye.Position;
        var hand = TrackedDevice.Current.Right;
        var held = hand.Pose.Position;
        Input.MoveMouse(1400, 0); // half a turn within a frame
        night.World.RunFrames();
        Assert.True(Vector3.Distance(from, Eye.Position) < 0.01f);
        Assert.True(Vector3.Distance(held, hand.Pose.Position) < 0.01f);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1000, false)]
    [InlineData(-400, false)]
    [InlineData(300, true)]
    [InlineData(1000, true)]
    public void HisFeetStayOnTheFloorWhereverHeLooks(int down, bool ducks)
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        Input.MoveMouse(0, down);
        if (ducks) Input.Press(Key.LeftControl);
        night.Run(1.5);
        foreach (string ankle in (string[])["lFoot", "rFoot"])
            Assert.InRange(night.Manager.playerBip!.animator!.Bone(ankle).Position.Y, 0.2f, 0.4f);
    }

    /// <summary>As one does over a friend who lies there: his back would stay as it was, and his own shirt come before his eyes.</summary>
    [Fact]
    public void WhoLooksStraightDownTurnsAsAWhole()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        Input.MoveMouse(0, 1400);
        night.Run(0.5);
        Input.MoveMouse(1000, 0); // more than a quarter turn
        night.Run(0.5);
        var chest = night.Manager.playerBip!.animator!.Bone("torso").Position;
        Assert.True(Vector3.Dot(Eye.Position - chest, Eye.Up) > 0.5f); // behind his eyes
    }

    /// <summary>Pictures come when they like, between frames and steps: nothing may shake in them.</summary>
    [Fact]
    public void WhoWalksAndTurnsSeesASteadyWorldAndSteadyHands()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1.5);
        Input.Press(Key.W);
        List<(float Step, float Turn, float Hand)> seen = [];
        var (before, yaw) = (Vector3.Zero, 0f);
        for (int picture = 0; picture < 60; picture++)
        {
            Input.MoveMouse(12, 0);
            night.Run(1 / 60.0);
            night.World.Views.Picture++;
            var (at, turn) = Eye.DrawnPose(night.World);
            var hand = Vector3.Transform(night.Manager.playerBip!.animator!.Bone("rHand").DrawnPose(night.World).Position - at, Quaternion.Conjugate(turn));
            float now = Yaw.Of(Vector3.Transform(Vector3.UnitZ, turn));
            if (picture > 20) seen.Add((Vector3.Distance(before, at), MathF.IEEERemainder(now - yaw, MathF.Tau), hand.X));
            (before, yaw) = (at, now);
        }
        Assert.True(seen.Max(static s => s.Step) - seen.Min(static s => s.Step) < 0.002f);
        Assert.True(seen.Max(static s => s.Turn) - seen.Min(static s => s.Turn) < 0.001f);
        Assert.True(seen.Max(static s => s.Hand) - seen.Min(static s => s.Hand) < 0.004f);
    }

    /// <summary>Else he would see stumps.</summary>
    [Fact]
    public void AHandAtRestStaysOffTheWallAlongWhichHeWalks()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        foreach (var other in GrabbableEntity.Known.ToArray()) other.Object.Root.Destroy();
        const float Away = 2.5f, Thick = 1, Forearm = 0.2f; // units
        var way = Vector3.Normalize(Eye.Right with { Y = 0 });
        var wall = new SceneObject("wall", new BoxCollider { Size = new(20, 20, Thick) }) { Layer = Layers.Scene };
        wall.SetPose(Eye.Position + way * (Away + Thick / 2), Rotations.Facing(way));
        Scenes.Add(wall);
        night.Hold(2, Key.D);
        var fist = night.Manager.playerBip!.animator!.Bone("rHand").Position;
        Assert.InRange(Vector3.Dot(wall.Position - fist, way), Thick / 2 + Forearm, Away);
    }

    [Fact]
    public void APadPlaysAsWell()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
        var (from, ahead) = (Eye.Position, Eye.Forward);
        Input.SetAxis(PadAxis.LeftY, 1);
        Input.SetAxis(PadAxis.RightX, 1);
        night.Run(0.3);
        Assert.True(Vector3.Distance(from, Eye.Position) > 1);
        Assert.True(Vector3.Dot(ahead, Eye.Forward) < 0.8f);
        Input.SetAxis(PadAxis.LeftY, 0);
        Input.SetAxis(PadAxis.RightX, 0);

        var fist = TrackedDevice.Current.Right;
        float rest = fist.Pose.Position.Z;
        night.Tap(Key.PadRightTrigger, then: 0.08);
        Assert.True(fist.Pose.Position.Z > rest + 0.2f);
    }

    /// <summary>Who builds the game puts hands exactly where he wants them; nobody else meets that rig.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyDevelopersHaveARigOfTheirOwn(bool isDeveloper)
    {
        using var night = InAnEmptyRoom(); // nobody turns against what stands before him
        GameGlobeData.debugMode = isDeveloper;
        night.Tap(Key.F6, then: 0.1);
        var ahead = Eye.Forward;
        night.Hold(1, Key.Right);
        float turned = float.RadiansToDegrees(MathF.Acos(Math.Clamp(Vector3.Dot(ahead, Eye.Forward), -1, 1)));
        Assert.Equal(isDeveloper ? 70 : 0, turned, 3f);
    }
}
