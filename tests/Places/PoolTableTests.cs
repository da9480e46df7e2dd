using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class PoolTableTests
{
    [Fact]
    public void ACueSendsABallAcrossTheTableAndHolesSwallowIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.SendEverybodyHome();
        var balls = GrabbableEntity.Known.Where(static thing => thing.Object.Name == Furniture.PoolBall.Name).Select(static thing => thing.Object).ToList();
        var white = balls[0];
        foreach (var ball in balls.Skip(1)) ball.DestroyNow();

        var area = CameraRigs.trackingBase!;
        area.SetPose(new(white.Position.X, area.Position.Y, white.Position.Z - 3), Quaternion.Identity);
        night.Run(0.3);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(Furniture.PoolCue.Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
        night.Run(0.8);
        var (from, felt) = (white.Position, white.Position.Y);
        for (int i = 0; i < 3; i++) // he bows, and looks again
        {
            night.LookAt(from);
            night.Run(0.15);
        }
        Input.Press(Key.MouseRight);
        night.Run(0.1);
        Input.Release(Key.MouseRight);
        night.RunUntil(() => white.Position.Z > from.Z + 1, within: 2);
        Assert.Equal(from.X, white.Position.X, 0.2f); // where he looks
        night.Run(1);
        Assert.Equal(felt, white.Position.Y, 0.05f); // and not off the table

        var hole = Scenes.FindAll<Pocket>()[0].Object;
        white.Get<RigidBody>()!.Teleport(hole.Position + new Vector3(1, 0, 1), Quaternion.Identity);
        white.Get<RigidBody>()!.Velocity = new(-4, 0, -4);
        night.Run(1);
        Assert.False(white.Exists());
    }

    /// <summary>Over a corner the cue would catch at the table, and be gone.</summary>
    [Theory]
    [InlineData(11.3f, 4.2f, 180)]
    [InlineData(7.4f, 2, 120)]
    public void WhoCantReachTheBallKeepsHisCue(float x, float z, float degrees)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.Manager.transferPlayerPosition(new(x, GameGlobeData.planeLevel, z), Yaw.Turn(float.DegreesToRadians(degrees)), true);
        night.Run(1);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        hand.StartGrab(Furniture.PoolCue.Make(hand.Object.Position, hand.Object.Rotation).Get<GrabbableEntity>()!);
        night.Run(0.8);
        for (int i = 0; i < 3; i++)
        {
            night.LookAt(Balls().First().Position);
            night.Run(0.15);
        }
        night.Tap(Key.MouseRight, then: 2);
        Assert.NotNull(hand.GetCurrentGrabbableEntity());
    }

    [Fact]
    public void ABallThatReturnsHasItsColourOnEveryScreen()
    {
        using var table = Table.Of(2);
        foreach (var seat in table.Seats) seat.Do(static () => Peer.LookAt(new(-30, 5, 0))); // things come back while nobody looks
        table.Run(6);
        var (red, place) = table[0].Ask(static () =>
        {
            var ball = Balls().First(static ball => ColourOf(ball) is { X: > 0.6f, Y: < 0.1f });
            return (ColourOf(ball), ball.Position);
        });
        table[0].Do(() => Balls().First(ball => Vector3.Distance(ball.Position, place) < 0.05f).Destroy());
        table.Run(1);
        table.RunUntil(() => IsThere(0) && IsThere(1), within: 20);
        foreach (var seat in table.Seats) Assert.Equal(red, seat.Ask(() => ColourOf(Balls().First(ball => Vector3.Distance(ball.Position, place) < 0.1f))));

        bool IsThere(int seat) => table[seat].Ask(() => Balls().Any(ball => Vector3.Distance(ball.Position, place) < 0.1f));
    }

    /// <summary>A small difference grows with each knock.</summary>
    [Fact]
    public void AGuestsShotEndsTheSameForEverybody()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(1);
        table[1].Do(static () =>
        {
            var (area, white) = (CameraRigs.trackingBase!, Balls().First().Position);
            area.SetPose(new(white.X, area.Position.Y, white.Z + 3), Quaternion.Identity);
        });
        table.Run(0.5);
        table[1].Do(static () => PlayerBip.Local!.rightEntityGrabber!.StartGrab(
            GrabbableEntity.Known.First(static thing => thing.Object.Name == Furniture.PoolCue.Name)));
        table.Run(1);
        for (int i = 0; i < 3; i++)
        {
            table[1].Do(static () => Peer.LookAt(Balls().First().Position));
            table.Run(0.15);
        }
        var before = Places(1);
        table[1].Do(static () => Input.Press(Key.MouseRight));
        table.Run(0.1);
        table[1].Do(static () => Input.Release(Key.MouseRight));
        table.Run(1);
        table[1].Do(static () => CameraRigs.trackingBase!.Position += new Vector3(0, 0, 3)); // a ball may lie against his cue
        table.Run(1);
        for (int i = 0; i < 6; i++)
        {
            table.Run(0.5);
            Assert.All(Places(0).Zip(Places(1)), static both => Assert.InRange(Vector3.Distance(both.First, both.Second), 0, 0.1f));
        }
        Assert.True(Places(0).Zip(before).Count(static both => Vector3.Distance(both.First, both.Second) > 0.3f) > 1);

        Vector3[] Places(int seat) => table[seat].Ask(static () => Balls().Select(static ball => ball.Position).ToArray());
    }

    private static IEnumerable<SceneObject> Balls() =>
        GrabbableEntity.Known.Where(static thing => thing.Object.Name == Furniture.PoolBall.Name).Select(static thing => thing.Object);

    private static Vector4 ColourOf(SceneObject ball) => ball.GetBelow<MeshView>()!.OwnMaterial().Colour;
}
