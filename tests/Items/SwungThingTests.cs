using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What hangs on something and is swung with the button of the hand that holds it.</summary>
public sealed class SwungThingTests : IDisposable
{
    private readonly Night night = Night.In(GameScene.ModernBar);

    public SwungThingTests()
    {
        night.Run(2.5);
        CameraRigs.SetCameraTfm(new(0, 0, -4), Quaternion.Identity);
        night.Run(0.5);
    }

    public void Dispose() => night.Dispose();

    private EntityGrabber Hand => night.Manager.playerBip!.rightEntityGrabber!;

    [Fact]
    public void APressOfTheButtonIsOneCrackOfTheWhipRightAhead()
    {
        night.LookAt(new(0, 6, 30));
        var whip = Give(Ropes.Whip).GetBelow<VerletChain>()!;
        List<Vector3> cracks = [];
        whip.Cracked += cracks.Add;
        night.Run(2);
        Assert.Empty(cracks);   // taking it is no stroke
        int good = 0;
        for (int i = 0; i < 12; i++)
        {
            cracks.Clear();
            night.Tap(Key.MouseRight, then: i % 2 == 0 ? 0.7 : 1.2);
            if (cracks is [var at] && (at - CameraRigs.cameraTransform!.Position) is { Z: > 2, X: > -2 and < 2 }) good++;
        }
        Assert.InRange(good, 11, 12);
    }

    [Theory]
    [InlineData("Whip", 2.5)]
    [InlineData("Whip", 6)]
    [InlineData("Reins", 2.5)]
    [InlineData("Reins", 4)]
    [InlineData("Mace", 2.5)]
    [InlineData("Mace", 4.5)]
    [InlineData("Nunchaku", 2.5)]
    [InlineData("Nunchaku", 4)]
    public void ItStrikesWhoeverIsMeant(string name, float distance)
    {
        Give(Catalogue.Named(name));
        night.Run(1.5);
        var patron = Sparring.Face(night.Manager.currentAliveEnemies[0], distance, fights: false);
        night.Run(0.25);
        night.LookAt(patron.getBodyByName("torso")!.Object.Position);
        night.Tap(Key.MouseRight, then: 1);
        Assert.InRange(patron.life, 30, 95);
        Assert.Equal(1, night.Manager.currentAliveEnemies.Count(static other => other.life < 100));
    }

    [Fact]
    public void WhoeverTurnsWithABallOnAChainHasStruckNobody()
    {
        Give(Ropes.Mace);
        night.Run(1.5);
        Sparring.Face(night.Manager.currentAliveEnemies.First(static one => one.isFemale), 2, fights: false);
        for (int turn = 0; turn < 8; turn++)
            for (int step = 0; step < 24; step++)
            {
                Input.MoveMouse(turn % 2 == 0 ? 60 : -60, 0);
                night.Run(World.StepSeconds);
            }
        Assert.True(Scenes.FindAll<Mace>()[0].hitsOnEnemy > 0, "the ball meets her");
        Assert.DoesNotContain(night.Manager.currentAliveEnemies, static one => one.State == EnemyState.Combat);
    }

    [Theory]
    [InlineData("Whip", 4)]
    [InlineData("Whip", 6.5)]
    [InlineData("Reins", 3)]
    [InlineData("Mace", 4)]
    [InlineData("Nunchaku", 3.5)]
    public void ABottleThatThePlayerLooksAtIsKnockedOffItsShelf(string name, float distance)
    {
        night.SendEverybodyHome();
        Give(Catalogue.Named(name));
        var place = CameraRigs.cameraTransform!.Position.AddZ(distance) with { Y = 3.3f };
        Scenes.Add(new SceneObject("shelf", new BoxCollider { Size = new(1.5f, 0.2f, 0.8f) })
        {
            LocalPosition = place - Vector3.UnitY * 0.1f, Layer = Layers.Scene,
        });
        var bottle = Barware.BeerBottle.Make(place, Quaternion.Identity);
        night.Run(1.5);
        night.LookAt(bottle.Get<Collider>()?.Bounds.Center ?? place + Vector3.UnitY * 0.3f);
        for (int i = 0; i < 3 && bottle.Exists(); i++) night.Tap(Key.MouseRight, then: 1);
        Assert.True(!bottle.Exists() || Vector3.Distance(bottle.Position, place) > 0.5f, $"it still stands at {bottle}");
    }

    /// <summary>The hand pulls it back as fast as it struck, and it whirls.</summary>
    [Theory]
    [InlineData("Mace", true)]
    [InlineData("Mace", false)]
    [InlineData("Nunchaku", false)]
    public void WhatFliesOnAChainPassesBesideThePlayersEyes(string name, bool isLeft)
    {
        night.SendEverybodyHome();
        var body = night.Manager.playerBip!;
        var held = night.Give(Catalogue.Named(name), isLeft ? body.leftTEntityGrabber : body.rightEntityGrabber, then: 1.5).Get<GrabbableEntity>();
        var (end, eyes) = (Scenes.FindAll<FlyingEnd>().Single(end => end.Handle == held).Object, CameraRigs.cameraTransform!);
        float nearest = float.MaxValue;
        foreach (double pause in (double[])[1, 0.35, 0.35, 0.35, 1])
        {
            Input.Tap(isLeft ? Key.MouseLeft : Key.MouseRight);
            for (double left = pause; left > 0; left -= World.StepSeconds)
            {
                night.Run(World.StepSeconds);
                var way = end.Position - eyes.Position;
                if (Vector3.Dot(way, eyes.Forward) > 0.05f) nearest = Math.Min(nearest, way.Length());
            }
        }
        Assert.True(nearest > 0.7f, $"it comes as near as {nearest}");
    }

    [Theory]
    [InlineData("Whip")]
    [InlineData("Reins")]
    [InlineData("Nunchaku")]
    public void TheFreeHandTakesItsOtherEndAndLetsGoOfIt(string name)
    {
        var thing = Give(Catalogue.Named(name));
        night.Run(2);
        var other = thing.Get<objectController>()!.OtherGrip!;
        var left = night.Manager.playerBip!.leftTEntityGrabber!;
        night.Hold(0.05, Key.Q);
        night.Run(1);
        Assert.Equal(other, left.GetCurrentGrabbableEntity());
        Assert.InRange(Vector3.Distance(other.Object.Position, left.Object.Position), 0, 1);

        night.Hold(0.05, Key.Q);
        night.Run(1);
        Assert.Null(left.GetCurrentGrabbableEntity());
        Assert.Equal(thing, Hand.GetCurrentGrabbableEntity()!.Object);
    }

    private SceneObject Give(Template template)
    {
        var thing = template.Make(Hand.Object.Position, Quaternion.Identity);
        Hand.StartGrab(thing.Get<GrabbableEntity>()!);
        return thing;
    }
}
