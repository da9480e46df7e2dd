namespace LastOrders.Tests;

/// <summary>What has no bones.</summary>
public sealed class WobbleTests
{
    [Fact]
    public void AJellyThatIsStruckWobblesForAWhileAndStandsAgain()
    {
        using var night = Night.In(GameScene.ModernBar);
        var jelly = Scenes.Active.Roots.First(static root => root.Name == "Jelly");
        night.Run(3);
        var wobble = jelly.Get<Wobble>()!;
        Assert.True(wobble.Unrest < 0.03f, $"at rest {wobble.Unrest}");
        CameraRigs.SetCameraTfm(jelly.Position with { Y = 0 } - Vector3.UnitZ * 2.5f, Quaternion.Identity);
        night.Run(0.5);
        night.LookAt(jelly.Position + Vector3.UnitY * 0.35f);
        night.Tap(Key.MouseRight);
        float most = 0;
        for (int i = 0; i < 30; i++)
        {
            night.Run(0.02);
            most = Math.Max(most, wobble.Unrest);
        }
        Assert.True(most is > 0.2f and < 1.01f, $"{most}");
        night.Run(4);
        Assert.True(!jelly.Exists() || wobble.Unrest < 0.05f, $"afterwards {wobble.Unrest}");
    }

    [Fact]
    public void ACushionGivesWayAndStaysOne()
    {
        using var night = Night.In(GameScene.DebugItems);
        var (cube, ball) = (Scenes.Find("SoftCube")!, Scenes.Find("SoftBall")!);
        Assert.DoesNotContain(ball.Children, static part => part.Has<RigidBody>()); // nobody has touched it yet
        night.Run(5);
        Assert.InRange(Highest(cube), 0.9f, 1.9f);

        ball.Get<BoneSphere>()!.StartSoftBodyPhysics();
        ball.Get<BoneSphere>()!.StartSoftBodyPhysics();
        Assert.Equal((7, 6), (ball.Children.Count(static part => part.Has<RigidBody>()), ball.Children.Count(static part => part.Has<SpringJoint>())));
        foreach (var part in cube.Children.Concat(ball.Children)) part.Get<RigidBody>()?.AddVelocity(new(6, 5, 0));
        night.Run(5);
        foreach (var soft in (SceneObject[])[cube, ball]) Assert.InRange(Highest(soft), 0.6f, 2.2f);
    }

    private static float Highest(SceneObject soft) =>
        soft.Children.Where(static part => part.Has<RigidBody>()).Max(static part => part.Position.Y + part.Get<SphereCollider>()!.Radius);
}
