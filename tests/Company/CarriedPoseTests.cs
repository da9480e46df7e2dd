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

    /// <summary>He turns round just when nothing comes: he is where he really is soon, but doesn't jump there.</summary>
    [Fact]
    public void WhatWasGuessedWronglyIsMadeGoodInAGlide()
    {
        var pose = new NetworkTransform { Bound = new SceneObject() };
        float fastest = 0, last = float.NaN;
        for (int frame = 0; frame < 60; frame++)
        {
            bool isLost = frame is > 20 and < 27;
            if (frame % 2 == 0 && !isLost) pose.Read(At(Way(frame)), frame / 72.0, isNew: true);
            pose.Show((frame - 2.5) / 72);
            if (frame > 4) fastest = MathF.Max(fastest, MathF.Abs(pose.Bound.Position.X - last));
            last = pose.Bound.Position.X;
        }
        Assert.InRange(fastest, 0.1f, 0.25f);
        Assert.Equal(Way(57), last, 0.1f);

        static float Way(int frame) => 0.1f * (20 - MathF.Abs(frame - 20));
    }

    private static Packet At(float x)
    {
        byte[] bytes = new byte[64];
        new Packet(bytes).PutPose(new(x, 0, 0), Quaternion.Identity);
        return new Packet(bytes);
    }
}
