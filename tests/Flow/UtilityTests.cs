namespace LastOrders.Tests;

public sealed class UtilityTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(10, 10)]
    [InlineData(360, 0)]
    [InlineData(720, 0)]
    [InlineData(-10, 350)]
    [InlineData(370, 10)]
    public void AnglesWrap(float angle, float wrapped) => Assert.Equal(wrapped, ZUPUtils.Clamp360(angle));

    /// <summary>Whichever of its two signs a rotation comes with.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void AQuarterTurnInASecondIsMeasured(float sign)
    {
        var velocity = ZUPUtils.GetTransformAngularVelocity(Quaternion.Identity, Yaw.Turn(MathF.PI / 2) * sign, 1);
        Assert.True(Vector3.Distance(velocity, new(0, MathF.PI / 2, 0)) < 1e-4f, $"{velocity}");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(20_000)] // hours into a night
    public void TheBestLineThroughTheLastMomentsGivesTheSpeed(float since)
    {
        Vector3[] points = [new(0, 0, 0), new(1, 2, 0), new(2, 4, 0), new(99, 99, 99)];
        float[] times = [since, since + 0.5f, since + 1, since + 1.5f];
        Assert.True(Vector3.Distance(ZUPUtils.GetPredictedVariation(times, points, 0, 3), new(2, 4, 0)) < 1e-3f);
    }

    [Fact]
    public void AThingSnapsByItsAttachPoint()
    {
        var socket = new SceneObject("socket") { Position = new(3, 1, 2), Rotation = Quaternion.CreateFromYawPitchRoll(1, 0.4f, -0.2f) };
        var bottle = new SceneObject("bottle") { Position = new(-1, 0, 5), Rotation = Yaw.Turn(2) };
        var neck = bottle.Add(new SceneObject("neck") { LocalPosition = new(0, 0.8f, 0.1f), LocalRotation = Quaternion.CreateFromYawPitchRoll(0, 1, 0) });
        ZUPUtils.GetBaseItemSnappingPosition(socket, bottle, neck, out var position, out var rotation);
        bottle.SetPose(position, rotation);
        Assert.True(Vector3.Distance(neck.Position, socket.Position) < 1e-5f);
        Assert.True(MathF.Abs(Quaternion.Dot(neck.Rotation, socket.Rotation)) > 0.99999f);
    }
}
