using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class PunchMachineTests
{
    [Fact]
    public void AHaymakerIsWorthMoreThanAJabAndARunUpMoreThanThat()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        foreach (var guest in night.Manager.currentAliveEnemies.ToArray()) guest.Object.Root.DestroyNow();
        night.Manager.currentAliveEnemies.Clear();
        night.Manager.currentSceneEnemies.Clear();
        var ball = Scenes.Find<PunchBall>()!;
        var middle = ball.Object.ToWorld(new(0, -0.65f, 0));
        Assert.Equal("TRY ME", ball.best.Text);

        int jab = Strike(3, charge: 0.02f), swing = Strike(3, charge: 0.8f), run = Strike(8, charge: 0.8f);
        Assert.True(jab > 50 && swing > jab * 2 && run > swing, $"{jab}, {swing}, {run}");
        Assert.Equal($"BEST {run:000}", ball.best.Text);
        Assert.Equal(0, ball.Object.LocalRotation.X, 0.02f); // it hangs still again

        var bottle = Catalogue.Named("WineBottle").Make(middle + Vector3.UnitX * 1.5f, Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(-18, 1, 0);
        night.Run(2);
        Assert.True(ball.Points > 100, $"A bottle: {ball.Points}");

        int Strike(float from, float charge)
        {
            var area = CameraRigs.trackingBase!;
            area.Position = new(middle.X + from, area.Position.Y, middle.Z);
            night.LookAt(middle);
            night.Run(0.2);
            Input.Press(Key.MouseRight);
            if (from > 4) Input.Press(Key.W);
            night.Run(charge);
            Input.Release(Key.MouseRight);
            night.Run(0.4);
            Input.Release(Key.W);
            night.Run(1.5);
            int points = ball.Points;
            night.Run(7);
            return points;
        }
    }
}
