namespace LastOrders.Tests;

/// <summary>Whoever lies there needs room to get up: on the floor, and among those who stand about.</summary>
public sealed class RisingTests
{
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(0.8f, 1.5f, false)]
    [InlineData(-0.3f, -1, true)]
    public void WhoeverIsFlooredOnAPoolTableSlipsOffItBeforeHeMoves(float x, float z, bool isBeaten)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies[0];
        patron.WakeUp();
        night.Run(0.3);
        patron.setRootPosition(new(10.95f + x, 3.6f, -1.35f + z), Quaternion.Identity);
        if (isBeaten) patron.setLife(0, false);
        patron.FallDown();
        night.Run(1);
        Assert.True(patron.GetRootPosition().Y > 2.5f, "he fell beside it");
        night.RunUntil(() => patron.marionette!.PinWeight > 0, within: 9);
        Assert.InRange(patron.GetRootPosition().Y, 0, 1.9f);
    }

    /// <summary>On a stove or a dumpster, where no floor seems near.</summary>
    [Theory]
    [InlineData(GameScene.SaloonBar, -14.7f, 3.6f, 13.4f)]
    [InlineData(GameScene.AlleyBar, -7.8f, 3.6f, -5.6f)]
    public void WhoeverIsThrownOntoSomethingHighIsSoonDownAgain(GameScene place, float x, float top, float z)
    {
        using var night = Night.In(place);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies[0];
        patron.WakeUp();
        night.Run(0.3);
        patron.setRootPosition(new(x, top + 1.2f, z), Quaternion.Identity);
        patron.FallDown();
        night.Run(1);
        Assert.True(patron.GetRootPosition().Y > top, "he fell beside it");
        night.RunUntil(() => patron.GetRootPosition().Y < 1.9f, within: 4);
    }

    /// <summary>He has fallen in between bench and table, and comes out by the floor, not through the wood.</summary>
    [Theory]
    [InlineData(-3.6f, -11)]
    [InlineData(-6.6f, -11)]
    [InlineData(0.8f, -10.5f)]
    public void WhoeverIsThrownIntoABoothGetsOutOfItBeforeHeGetsUp(float x, float z)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies[0];
        patron.WakeUp();
        night.Run(0.3);
        patron.setRootPosition(new(x, 0.6f, z), Quaternion.Identity);
        patron.FallDown();
        night.Run(1);
        Assert.True(NavMesh.RoomAt(patron.GetRootPosition() with { Y = 0 }) < 0.5f, "he fell beside it");
        night.RunUntil(() => NavMesh.RoomAt(patron.GetRootPosition() with { Y = 0 }) > 0.5f, within: 3);
        night.RunUntil(() => patron.marionette!.PinWeight > 0, within: 9);
        Assert.False(patron.marionette!.SlipsThrough);
        Assert.True(NavMesh.RoomAt(patron.GetRootPosition() with { Y = 0 }) > 0.5f, $"he gets up at {patron.GetRootPosition()}");
    }

    [Fact]
    public void NobodyStaysWhereSomebodyWillGetUp()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        EnemyBip fallen = night.Manager.currentAliveEnemies[0], onlooker = night.Manager.getEnemyWithID(1)!;
        var feet = onlooker.animator!.Object;
        fallen.WakeUp();
        night.Run(0.3);
        fallen.setRootPosition(feet.Position + feet.Forward * -1.2f, Quaternion.Identity);
        fallen.FallDown();
        night.RunUntil(() => !fallen.isFallDown, within: 12);
        Assert.True(Vector3.Distance(fallen.GetRootPosition() with { Y = 0 }, onlooker.GetRootPosition() with { Y = 0 }) > 2);
    }

    /// <summary>Driven against its edge he leans over it, and catches himself there with his feet still before it.</summary>
    [Fact]
    public void NobodyIsLiftedOntoAStage()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var patron = night.Manager.currentAliveEnemies[0];
        GameGlobeData.SetGodModeOn(true);
        foreach (var other in night.Manager.currentSceneEnemies.ToArray()) if (other != patron) other.Object.Root.DestroyNow();
        float lifted = 0;
        for (int i = 0; i < 12; i++)
        {
            night.Manager.transferPlayerPosition(new(14, 0, -3.6f), Yaw.Turn(MathF.PI), false);
            Sparring.Face(patron, 3.3f);
            night.Run(0.3);
            var hips = patron.getBodyByName(i % 2 == 0 ? "pelvis" : "torso")!;
            new Blow(hips, hips.Object.Position, -Vector3.UnitZ * (100 + 10 * i), 0) { By = night.Manager.playerBip }.Land();
            for (int frame = 0; frame < 2 * World.FramesPerSecond; frame++)
            {
                night.World.RunFrames();
                var (left, right) = (patron.Sole(true), patron.Sole(false));
                if (patron.IsHeld() && !patron.isFallDown && MathF.Min(left.Y, right.Y) > 0.6f && MathF.Max(left.Z, right.Z) > -7.5f)
                    lifted += 1f / World.FramesPerSecond;
            }
        }
        Assert.InRange(lifted, 0, 0.5f);
    }
}
