using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What has left the hand, until it lies still.</summary>
public sealed class FlightTests : IDisposable
{
    private const float Ceiling = 9.9f;

    private readonly Night night = Night.In(GameScene.ModernBar);

    public FlightTests()
    {
        night.Run(2.5);     // in the first two seconds everything falls into place
        night.SendEverybodyHome();
    }

    public void Dispose() => night.Dispose();

    [Fact]
    public void FromTheDoorOneThrowsToTheFarWallUnderTheCeiling()
    {
        var door = new Vector3(-9.5f, 0, 3.5f);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        foreach (var kind in (Template[])[Barware.BeerBottle, Furniture.PoolCue, Furniture.Chair])
        {
            CameraRigs.SetCameraTfm(door, Yaw.Turn(MathF.PI / 2));
            night.Run(0.5);
            var thing = kind.Make(door + new Vector3(1, 3, 0), Quaternion.Identity);
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.LookAt(new(16.8f, 5, 3.5f));
            night.Run(0.6);
            night.Hold(0.45, Key.E);
            float highest = 0, far = 0;
            for (int i = 0; i < 100 && thing.Exists(); i++)
            {
                (highest, far) = (Math.Max(highest, thing.Position.Y), Math.Max(far, thing.Position.X - door.X));
                night.Run(0.02);
            }
            Assert.True(highest < Ceiling - 1, $"{kind} flies {highest} high");
            Assert.True(far > 17, $"{kind} flies {far} far");
        }
    }

    [Fact]
    public void AFryingPanTurnsOverAsItFlies()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        CameraRigs.SetCameraTfm(new(-9.5f, 0, 3.5f), Yaw.Turn(MathF.PI / 2));
        night.Run(0.5);
        Assert.True(Turns(Household.FryingPan) > 8);
        Assert.True(Turns(Barware.WineBottle) < 6);

        float Turns(Template kind)
        {
            var thing = kind.Make(hand.Object.Position, hand.Object.Rotation);
            hand.StartGrab(thing.Get<GrabbableEntity>()!);
            night.LookAt(new(16.8f, 5, 3.5f));
            night.Run(0.6);
            night.Hold(0.45, Key.E);
            night.RunUntil(() => hand.GetCurrentGrabbableEntity() is null, within: 1);
            night.Run(0.1);
            return Math.Abs(thing.Get<RigidBody>()!.AngularVelocity.Z);
        }
    }

    /// <summary>The mouse turns the wrist as it lets go. It still flies where one looks.</summary>
    [Fact]
    public void AFlickOfTheMouseSpinsWhatIsThrown()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        Assert.InRange(Spin(0), -2, 2);
        Assert.True(Spin(40) > 4);
        Assert.True(Spin(-40) < -4);

        float Spin(float pixels)
        {
            CameraRigs.SetCameraTfm(new(-9.5f, 0, 3.5f), Yaw.Turn(MathF.PI / 2));
            night.Run(0.5);
            var bottle = night.Give(Barware.BeerBottle, then: 1);
            night.LookAt(new(16.8f, 5, 3.5f));
            Input.Press(Key.E);
            night.Run(0.45);
            for (int frame = 0; frame < 10; frame++)
            {
                Input.MoveMouse(pixels, 0);
                if (frame == 4) Input.Release(Key.E);
                night.World.RunFrames();
            }
            night.RunUntil(() => hand.GetCurrentGrabbableEntity() is null, within: 1);
            return bottle.Get<RigidBody>()!.AngularVelocity.Y;
        }
    }

    [Fact]
    public void APaperPlaneSailsNoseAheadAndNoLongerOnceItHasMetAWall()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        CameraRigs.SetCameraTfm(new(-9.5f, 0, 3.5f), Yaw.Turn(MathF.PI / 2));
        night.Run(0.5);
        var plane = Toys.PaperPlane.Make(hand.Object.Position, hand.Object.Rotation);
        hand.StartGrab(plane.Get<GrabbableEntity>()!);
        night.LookAt(new(16.8f, 5, 3.5f));
        night.Run(0.6);
        night.Hold(0.45, Key.E);
        var body = plane.Get<RigidBody>()!;
        night.Run(0.8);
        Assert.InRange(body.Velocity.Length(), 8, 18);
        Assert.True(Vector3.Dot(plane.Forward, Vector3.Normalize(body.Velocity)) > 0.95f, $"{plane.Forward} {body.Velocity}");
        Assert.True(plane.Position.Y > 4, $"It sinks to {plane.Position}");
        night.RunUntil(() => plane.Position.Y < 0.5f, within: 5);
        night.Run(2);
        Assert.True(body.Velocity.Length() < 0.1f, "It doesn't come to rest.");
    }

    [Fact]
    public void ABottleOnItsSideRollsALittleWay()
    {
        var bottle = Barware.WineBottle.Make(new(-8, 0.6f, 1), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2));
        night.Run(1);
        var (from, body) = (bottle.Position, bottle.Get<RigidBody>()!);
        body.Velocity = new(4, 0, 0);
        night.Run(5);
        float way = Vector3.Distance(from, bottle.Position);
        Assert.InRange(way, 2, 7);
        night.Run(10);
        Assert.Equal(way, Vector3.Distance(from, bottle.Position), 1f);
    }
}
