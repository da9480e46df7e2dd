using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever strikes with his nose on a wall sees what his arm does there, and gets back what he holds.</summary>
public sealed class CornerTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);

    public CornerTests()
    {
        night.Run(2.5);
        var eye = CameraRigs.cameraTransform!;
        night.LookAt(eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }));
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;

    /// <param name="away">Units from the eyes, along the gaze and to the right of it.</param>
    private static void Wall(float away, bool toTheRight = false)
    {
        var eye = CameraRigs.cameraTransform!;
        var way = toTheRight ? eye.Right : eye.Forward;
        Scenes.Add(new SceneObject("wall", new BoxCollider { Size = new(12, 12, 0.5f) })
        {
            Position = eye.Position + way * (away + 0.25f), Rotation = Rotations.Facing(way), Layer = Layers.Scene,
        });
    }

    [Theory]
    [InlineData(false, 1.25f, 1.8f)] // arms grow for a moment, to reach as far as one means to
    [InlineData(true, 1, 1.25f)]
    public void AnArmIsOnlyAsLongAsItsFistGets(bool isAtAWall, float least, float most)
    {
        if (isAtAWall) Wall(1.1f);
        var (bones, longest) = (Player.animator!, 0f);
        float own = bones.Skeleton.Places[bones.Skeleton["rLowerArm"]].Length();
        Input.Tap(Key.MouseRight);
        for (int i = 0; i < 30; i++)
        {
            night.World.RunFrames();
            longest = Math.Max(longest, bones.Bone("rLowerArm").LocalPosition.Length() / own);
        }
        Assert.InRange(longest, least, most);
    }

    [Fact]
    public void AChairSwungInACornerComesBack()
    {
        const float Away = 0.8f, Longest = 0.6f; // units, seconds
        Wall(1.5f);
        Wall(1.2f, toTheRight: true);
        var chair = night.Give(Furniture.Chair, then: 1).Get<GrabbableEntity>()!;
        var hand = Player.rightEntityGrabber!;
        float since = 0;
        for (int i = 0; i < 240; i++)
        {
            if (i % 25 == 0 && i < 180) Input.Tap(Key.MouseRight);
            night.World.RunFrames();
            if (hand.GetCurrentGrabbableEntity() != chair) break; // it broke
            since = Vector3.Distance(chair.GetClosestGrabPoint(hand.Object, PlayerHand.RightHand)!.Position, hand.GetAttachSocket().Position) > Away
                ? since + Time.Delta : 0;
            Assert.True(since < Longest, $"stuck after {i} frames");
        }
    }
}
