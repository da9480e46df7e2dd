namespace LastOrders.Tests;

/// <summary>How the player looks to himself in mirrors and in the small picture.</summary>
public sealed class ArmsFromOutsideTests
{
    [Fact]
    public void HisArmsHangInPicturesFromOutsideAndNowhereElse()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(8);
        var lens = new Camera().WithPlayerWhole();
        Scenes.Add(new SceneObject("mirror", lens));
        var body = PlayerBip.Local!;
        var (hand, thumb) = (body.animator!.Bone("rHand"), body.animator.Bone("rThumb1"));
        night.World.Views.Picture++;
        var (seen, version) = ((hand.DrawnPose(night.World), thumb.DrawnPose(night.World)), hand.PoseVersion);
        Assert.InRange(BelowEyes(), 0, 1.3f);

        lens.TellBeforeDraw();
        Assert.InRange(BelowEyes(), 2, 3.5f);
        Assert.InRange(Vector3.Distance(hand.DrawnPose(night.World).Position, thumb.DrawnPose(night.World).Position), 0.01f, 0.5f);
        lens.TellAfterDraw();
        Assert.Equal(seen, (hand.DrawnPose(night.World), thumb.DrawnPose(night.World)));
        Assert.Equal(version, hand.PoseVersion);

        night.Run(0.1);
        Input.Press(Key.Space); // a guard is seen as it is
        night.Run(0.5);
        night.World.Views.Picture++;
        float guard = BelowEyes();
        lens.TellBeforeDraw();
        Assert.InRange(BelowEyes(), guard - 0.05f, guard + 0.05f);
        lens.TellAfterDraw();

        float BelowEyes() => body.playerHeadController!.Object.Position.Y - hand.DrawnPose(night.World).Position.Y;
    }
}
