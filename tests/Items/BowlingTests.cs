using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What is thrown, rolled and trodden on, by somebody at a desk.</summary>
public sealed class BowlingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public BowlingTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(1);
    }

    public void Dispose() => night.Dispose();

    private PlayerBip Player => night.Manager.playerBip!;

    [Fact]
    public void ABowlingBallGoesWhereItIsAimed()
    {
        var eye = CameraRigs.cameraTransform!;
        var goal = eye.Position + Vector3.Normalize(eye.Forward with { Y = 0 }) * 5 - Vector3.UnitY * 1.5f;
        Scenes.Add(new SceneObject("mark", new BoxCollider { Size = new(2, 2, 0.2f) }) { Position = goal + Vector3.UnitZ * 0.1f, Layer = Layers.Scene });
        for (int i = 0; i < 5; i++)
        {
            var ball = night.Give(Thrown.BowlingBall, then: 0.8);
            night.LookAt(goal);
            night.Hold(0.5, Key.MouseRight);
            float nearest = 99;
            for (int k = 0; k < 60; k++)
            {
                night.World.RunFrames();
                nearest = Math.Min(nearest, Vector3.Distance(ball.Position, goal));
            }
            Assert.True(nearest < 0.85f, $"{nearest}"); // as near as its own size lets it
            ball.DestroyNow();
        }
    }

    [Fact]
    public void OneThatIsMeantForTheFloorRollsThere()
    {
        var ball = night.Give(Thrown.BowlingBall, then: 0.8);
        night.LookAt(new(0, 0, 4));
        night.Hold(0.5, Key.MouseRight);
        night.Run(0.6);
        Assert.True(ball.Position.Y < 1 && ball.Get<RigidBody>()!.Velocity.Length() > 3, $"{ball.Position} {ball.Get<RigidBody>()!.Velocity}");
    }

    [Fact]
    public void ADartIsAPrickAndASecondOneOfTheSameCostsNothing()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 4);
        night.Run(0.3);
        var dart = Thrown.Dart.Make(victim.getBodyByName("torso")!.Object.Position - Vector3.UnitZ * 2, Quaternion.Identity);
        var logic = dart.Get<objectController>()!;
        float before = victim.life;
        for (int i = 0; i < 2; i++)
        {
            dart.Get<DartGrab>()!.tossDarts(null);
            dart.SetPose(victim.getBodyByName("torso")!.Object.Position - Vector3.UnitZ * 2, Quaternion.Identity);
            logic.SetEnableFullUpdate();
            logic.EnableHit(0f);
            logic.entityGrabber = Player.rightEntityGrabber;
            dart.Get<RigidBody>()!.Velocity = new(0, 1, 20);
            night.Run(0.5);
            Assert.True(dart.Get<DartGrab>()!.IsStuck);
        }
        Assert.InRange(before - victim.life, 2, 10);
    }

    [Fact]
    public void WhoeverTreadsOnASkateboardFalls()
    {
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 5);
        night.Run(0.3);
        var foot = victim.cwRigidBodies.First(static part => part.bodyName == "rFoot").Object.Position;
        Gadgets.Skateboard.Make(foot with { Y = 0.05f }, Quaternion.Identity);
        bool falls = false;
        for (int i = 0; i < 40; i++)
        {
            night.Run(0.05);
            falls |= victim.isFallDown;
        }
        Assert.True(falls);
    }

    [Fact]
    public void WithoutAMicrophoneTheMegaphonesButtonShouts()
    {
        var megaphone = night.Give(Gadgets.Megaphone, then: 0.8).Get<Megaphone>()!;
        var victim = Sparring.Face(night.Manager.currentAliveEnemies[0], 5, fights: false);
        Input.Press(Key.C);
        night.LookAt(victim.getBodyByName("head")!.Object.Position);
        night.Run(1);
        Assert.True(megaphone.isRecording && victim.canReactToMegaphone);
        night.Hold(0.2, Key.MouseRight);
        night.Run(0.4);
        Assert.False(victim.canReactToMegaphone);
        Input.Release(Key.C);
    }

    [Fact]
    public void ANoteClingsToTheNearestLooseThingAtOnce()
    {
        var stool = Furniture.BarStool.Make(new(0, 0.1f, -1), Quaternion.Identity);
        night.Run(0.5);
        var note = Thrown.StickyNote.Make(stool.Position + new Vector3(0.2f, 2.2f, 0), Quaternion.Identity);
        night.Run(0.2);
        Assert.True(note.Get<Clinging>()!.IsStuck);
        stool.Position += Vector3.UnitX * 2;
        night.Run(0.2);
        Assert.True(note.Position.X > 1.5f);
    }
}
