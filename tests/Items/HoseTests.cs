namespace LastOrders.Tests;

public sealed class HoseTests
{
    [Fact]
    public void TheHoseUnwindsWashesSomebodyAwayAndWindsItselfUp()
    {
        using var night = Night.In(GameScene.DebugItems);
        Scenes.FindAll<RigidBody>().First(static body => body.Object.Name == "crate" && body.Mass > 10).Object.Destroy(); // the sack hangs in the way
        // and these stand behind whoever pulls, or before Otis
        foreach (var shelf in Scenes.FindAll<ObjectSpawner>().ToArray()) shelf.Object.Destroy(); // it would bring new ones
        foreach (string name in (string[])["SoftBall", "Suitcase", "SuitcaseTeal", "GrandBear"]) Scenes.Find(name)!.Destroy();
        night.Run(2);
        var hose = Scenes.FindAll<FireHose>().First(static h => h.kordRope is not null);
        var rope = hose.kordRope!;
        night.RunUntil(() => rope.IsStill, within: 12);
        var start = hose.Object.Position;
        Assert.InRange(start.Y, 1, 4);

        CameraRigs.SetCameraTfm(new(6, 0, -12), Yaw.Turn(MathF.PI));
        night.Run(0.5);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        night.LookAt(hose.Object.Position);
        night.Hold(0.05, Key.E);
        night.Run(1);
        Assert.Equal(hose.Object, hand.GetCurrentGrabbableEntity()?.Object);
        night.LookAt(new(6, 5, -15));
        night.Hold(1.8, Key.S);
        Assert.True(!rope.IsTorn && rope.Length > 6, $"{rope.Length} units came off the reel");

        var otis = Scenes.FindAll<PracticeFigure>().First().controller!.torso!;
        var stood = otis.Object.Position;
        night.LookAt(stood);
        night.Hold(2, Key.MouseRight);
        Assert.True(Vector3.Distance(otis.Object.Position, stood) > 0.7f, $"{otis.Object.Position - stood}");

        night.LookAt(new(3, 0, 0));
        night.Hold(0.05, Key.E);
        night.Run(20);
        Assert.InRange(Vector3.Distance(hose.Object.Position, start), 0, 1);
        Assert.False(rope.IsTorn);
    }
}
