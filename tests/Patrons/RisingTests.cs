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
}
