using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What the button of a hand does with what it holds.</summary>
public sealed class UseTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.DebugItems);

    public UseTests() => night.Run(2.5);

    public void Dispose() => night.Dispose();

    private static SceneObject Eye => CameraRigs.cameraTransform!;
    private static TrackedHand Tracked => TrackedDevice.Current.Right;

    private GrabbableEntity Give(ItemUse use)
    {
        var thing = Barware.BeerBottle.Make(Eye.Position + Eye.Forward, Quaternion.Identity).Get<GrabbableEntity>()!;
        thing.itemGrabData = new ItemGrabData { use = use };
        night.Manager.playerBip!.rightEntityGrabber!.StartGrab(thing);
        night.Run(0.8);
        return thing;
    }

    /// <summary>How far the hand comes ahead within half a second of a press.</summary>
    private float Reaches(Key key)
    {
        float rest = Tracked.Pose.Position.Z, most = rest;
        Input.Press(key);
        for (int i = 0; i < 36; i++)
        {
            if (i == 6) Input.Release(key);
            night.World.RunFrames();
            most = Math.Max(most, Tracked.Pose.Position.Z);
        }
        night.Run(0.5);
        return most - rest;
    }

    [Fact]
    public void WhatIsAimedNeverPunchesUnlessItIsAskedTo()
    {
        Give(ItemUse.Aim);
        Assert.True(Reaches(Key.MouseRight) < 0.05f);
        Assert.True(Reaches(Key.F) > 0.2f);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(5)]
    public void WhatTouchesGoesGentlyToThePointLookedAt(int framesPressed)
    {
        var thing = Give(ItemUse.Touch);
        var wall = Scenes.Add(new SceneObject("wall", new BoxCollider { Size = new(3, 3, 0.2f) })
        {
            Position = Eye.Position + Eye.Forward * 2.6f, Rotation = Yaw.Turn(Yaw.Of(Eye.Forward)),
        });
        var (nearest, fastest) = (float.MaxValue, 0f);
        Input.Press(Key.MouseRight);
        for (int i = 0; i < 60; i++)
        {
            if (i == framesPressed) Input.Release(Key.MouseRight);
            night.World.RunFrames();
            nearest = Math.Min(nearest, Vector3.Distance(thing.colliders[0].ClosestPoint(wall.Position), wall.Position));
            fastest = Math.Max(fastest, thing.rigidbody!.Velocity.Length());
            Assert.True(thing.IsHeldGently, $"after {i} frames"); // nor does it strike on its way back
        }
        Input.Release(Key.MouseRight);
        Assert.True(nearest < 0.45f && fastest < 9, $"{nearest} near, {fastest} fast");
    }

    [Fact]
    public void WhatTouchesNothingIsHeldStill()
    {
        var thing = Give(ItemUse.Touch);
        Input.Press(Key.MouseRight);
        night.Run(1.2);
        float fastest = 0;
        for (int i = 0; i < 20; i++)
        {
            night.World.RunFrames();
            fastest = Math.Max(fastest, thing.rigidbody!.Velocity.Length());
        }
        Input.Release(Key.MouseRight);
        Assert.True(fastest < 1.5f, $"It trembles at {fastest} units a second.");
    }

    [Fact]
    public void TheMouseMovesAFreeHandAndNotTheView()
    {
        night.Tap(Key.MouseRight, then: 0.6);
        Input.Press(Key.R);
        night.Run(0.2);
        var (from, look) = (Tracked.Pose.Position, Eye.Forward);
        Input.MoveMouse(-150, -60);
        night.Run(0.3);
        Assert.True(Vector3.Dot(look, Eye.Forward) > 0.9999f);
        Assert.True(Tracked.Pose.Position.X < from.X - 0.1f && Tracked.Pose.Position.Y > from.Y + 0.03f, $"{from} to {Tracked.Pose.Position}");
        Input.Release(Key.R);
        night.Run(0.6);
        Assert.True(Vector3.Distance(from, Tracked.Pose.Position) < 0.05f);
    }

    /// <summary>Else swords would cut by looking round.</summary>
    [Fact]
    public void TurningTheViewIsNoSpeed()
    {
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        Give(ItemUse.Strike);
        float fastest = 0;
        for (int i = 0; i < 60; i++)
        {
            Input.MoveMouse(25, 0); // 4 radians a second
            night.World.RunFrames();
            if (i > 10) fastest = Math.Max(fastest, hand.GetCurrentCurrentVelocity().Length());
        }
        Assert.True(fastest < 1, $"{fastest} units a second");
    }

    [Fact]
    public void AFullHandLetsGoOfWhatItHeldWhenItIsGivenMore()
    {
        var first = Give(ItemUse.Strike);
        Give(ItemUse.Strike);
        Assert.False(first.IsGrabbed);
    }

    [Fact]
    public void BlowsFindWhatHangsThereToBeStruck()
    {
        var way = Vector3.Transform(Eye.Forward, Yaw.Turn(0.1f)); // beside the crosshair
        var mark = Scenes.Add(new SceneObject("ball", new SphereCollider { Radius = 0.3f }, new StrikeTarget()) { Position = Eye.Position + way * 3 });
        float nearest = float.MaxValue;
        night.Tap(Key.MouseRight);
        for (int i = 0; i < 20; i++)
        {
            night.World.RunFrames();
            nearest = Math.Min(nearest, Vector3.Distance(night.Manager.playerBip!.rightEntityGrabber!.Object.Position, mark.Position));
        }
        Assert.True(nearest < 0.6f, $"{nearest} beside it");
    }
}
