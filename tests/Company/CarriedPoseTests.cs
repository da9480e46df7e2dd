namespace LastOrders.Tests;

/// <summary>How others see something move whose poses come now and then.</summary>
public sealed class CarriedPoseTests
{
    /// <summary>A movement goes on for a moment when nothing comes; a hand that was put somewhere else doesn't fly on through the town.</summary>
    [Theory]
    [InlineData(0.4f, 0.1, 0.6f)]
    [InlineData(6, 0.03, 6)]
    [InlineData(6, 2, 6)]
    public void OnlyWhatMovesGoesOn(float way, double after, float seen)
    {
        var pose = new NetworkTransform();
        pose.Read(At(0), 10, isNew: true);
        pose.Read(At(way), 10 + after, isNew: true);
        Assert.Equal(seen, pose.At(10 + after + 0.05).Position.X, 0.01f);
    }

    private static Packet At(float x)
    {
        byte[] bytes = new byte[64];
        new Packet(bytes).PutPose(new(x, 0, 0), Quaternion.Identity);
        return new Packet(bytes);
    }
}
