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

    private SceneObject Give(Template template)
    {
        var hand = Player.rightEntityGrabber!;
        var thing = template.Make(hand.Object.Position, hand.Object.Rotation);
        hand.StartGrab(thing.Get<GrabbableEntity>()!);
        night.Run(0.8);
        return thing;
    }

    [Theory]
    [InlineData(3.6f, 8)]  // at his chest; some step aside
    [InlineData(0.3f, 7)]  // at his feet
    public void TenBowlingBallsFromFiveUnits(float high, int least)
    {
        int hits = 0;
        string ways = "";
        for (int i = 0; i < 10; i++)
        {
            night.Run(1);
            var victim = night.Manager.currentAliveEnemies.Where(static one => !one.isFallDown).ElementAt(i % 3);
            victim.setLife(100, false);
            var ball = Give(Thrown.BowlingBall);
            Sparring.Face(victim, 5, fights: false);
            night.Run(0.3);
            bool isHit = false;
            float nearest = 99;
            Input.Press(Key.MouseRight);
            for (int k = 0; k < 20; k++)
            {
                night.LookAt(victim.GetRootPosition() with { Y = high });
                night.Run(0.02);
            }
            Input.Release(Key.MouseRight);
            for (int k = 0; k < 50; k++)
            {
                night.Run(0.03);
                nearest = Math.Min(nearest, victim.cwRigidBodies.Min(part => Vector3.Distance(part.Object.Position, ball.Position)));
                isHit |= high > 1 ? victim.life < 100 || nearest < 0.8f : victim.isFallDown;
            }
            if (isHit) hits++;
            ways += $"{isHit} {nearest:0.0}; ";
            ball.DestroyNow();
        }
        Assert.True(hits >= least, $"{hits}: {ways}");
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
        var megaphone = Give(Gadgets.Megaphone).Get<Megaphone>()!;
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
