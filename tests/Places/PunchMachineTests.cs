using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class PunchMachineTests
{
    [Fact]
    public void AHaymakerIsWorthMoreThanAJabAndARunUpMoreThanThat()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        night.SendEverybodyHome();
        var ball = Scenes.Find<PunchBall>()!;
        var middle = ball.Object.ToWorld(new(0, -0.65f, 0));
        Assert.Equal("TRY ME", ball.best.Text);

        int jab = Strike(3, charge: 0.02f), near = Strike(2, charge: 0.8f), swing = Strike(3, charge: 0.8f), run = Strike(8, charge: 0.8f);
        Assert.True(jab > 50 && near > jab * 2 && swing > jab * 2 && run > swing, $"{jab}, {near}, {swing}, {run}");
        Assert.Equal($"BEST {run:000}", ball.best.Text);
        Assert.Equal(0, ball.Object.LocalRotation.X, 0.02f); // it hangs still again

        var bottle = Catalogue.Named("WineBottle").Make(middle + Vector3.UnitX * 1.5f, Quaternion.Identity);
        bottle.Get<RigidBody>()!.Velocity = new(-18, 1, 0);
        night.Run(2);
        Assert.True(ball.Points > 100, $"A bottle: {ball.Points}");

        night.Run(7);
        var record = new Damage(new(0, 0, 20), 1, Damage.DamageType.Hit, Damage.SourceType.Player, Damage.SourceType.Environment, middle, Element.None,
            new(0, 0, 20));
        Assert.Equal(Damage.DamageResult.Failure, ball.Get<DamageReceiver>()!.TryReceiveDamage(record)); // from the side

        Assert.True(Strike(3, charge: 0.8f, looksAt: ball.figures.Object.Position) > 100, "Who looks at the screen strikes past the ball.");

        int Strike(float from, float charge, Vector3? looksAt = null)
        {
            var area = CameraRigs.trackingBase!;
            area.Position = new(middle.X + from, area.Position.Y, middle.Z);
            night.LookAt(looksAt ?? middle);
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

    [Fact]
    public void ABestIsStillThereAnotherNightAndWhoeverOnlyFallsAgainstItTakesNothingFromIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        Strike(25);
        int best = Ball.Best;
        Assert.True(best > 500, $"{best}");

        SceneLoader.LoadScene(GameScene.ModernBar, 0);
        night.Run(1);
        night.RunUntil(static () => !GameGlobeData.isLoading && Scenes.Find<PunchBall>() is not null, within: 20);
        night.Run(1);
        Assert.Equal($"BEST {best:000}", Ball.best.Text);
        Strike(4.2f);
        Assert.Equal($"BEST {best:000}", Ball.best.Text);

        void Strike(float speed)
        {
            var blow = Vector3.Transform(-Vector3.UnitZ, Ball.Object.Rotation) * speed;
            Ball.ReceiveDamage(new Damage(blow, 1, Damage.DamageType.Hit, Damage.SourceType.Player, Damage.SourceType.Environment, Ball.Object.Position,
                Element.None, blow));
            night.Run(3);
            Assert.True(Ball.Points > 0);
        }
    }

    [Fact]
    public void WhatAGuestStrikesLikeIsTheSameOnEveryScreen()
    {
        using var table = Table.Of(2, Wire.Bad());
        table.Run(2);
        int[] Shown() => [.. table.Seats.Select(static seat => seat.Ask(static () => Ball.Points))];
        table[1].Do(static () => Peer.StandBefore(Ball.Object.ToWorld(new(0, -0.65f, 0)), 3));
        table.Run(0.5);
        for (int blow = 0; blow < 3 && Shown()[1] == 0; blow++)
        {
            table[1].Do(static () => Peer.LookAt(Ball.Object.ToWorld(new(0, -0.65f, 0))));
            table.Run(0.2);
            table[1].Do(static () => Input.Press(Key.MouseRight));
            table.Run(0.6);
            table[1].Do(static () => Input.Release(Key.MouseRight));
            table.Run(1);
        }
        Assert.True(Shown()[1] > 0, "three blows, and none of them counted");
        Assert.Equal(Shown()[1], Shown()[0]);
        table.Run(2);
        Assert.Equal(table[1].Ask(static () => Ball.best.Text), table[0].Ask(static () => Ball.best.Text));

        table.Join();
        table.RunUntil(() => table[2].Ask(static () => Peer.IsReady && Ball.Best > 0), within: 60);
        Assert.Equal(table[0].Ask(static () => Ball.Best), table[2].Ask(static () => Ball.Best));
    }

    private static PunchBall Ball => Scenes.Find<PunchBall>()!;
}
