using LastOrders.Engine;

namespace LastOrders.Tests;

public class DeskTests
{
    private static SceneObject Eye => CameraRigs.cameraTransform!;

    [Fact]
    public void HeWalksWhereHeLooks()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(1);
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
}
