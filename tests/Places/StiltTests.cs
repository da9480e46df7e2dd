namespace LastOrders.Tests;

public sealed class StiltTests
{
    [Fact]
    public void WhoeverLosesHisStiltsComesDownAndFightsOnHisFeet()
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(2.5);
        var stilts = Scenes.Find<StiltController>()!;
        var head = stilts.enemy.headTransform!;
        Assert.True(head.Position.Y > 6.5f, $"his head is at {head.Position.Y}");

        night.Manager.transferPlayerPosition(stilts.enemy.animator!.Object.Position - new Vector3(0, 0, 4), Quaternion.Identity, false);
        night.Run(0.5);
        stilts.DropStilts();
        stilts.DropStilts();
        float lowest = float.MaxValue;
        for (int i = 0; i < 30; i++)
        {
            night.Run(0.1);
            lowest = Math.Min(lowest, head.Position.Y);
        }
        Assert.True(lowest < 3, $"he stays on his feet: {lowest}");
        night.Run(1);
        Assert.All(GrabbableEntity.Known.Where(thing => thing.Object.Name == stilts.stilts), static stilt => Assert.Null(stilt.Get<FixedJoint>()));
        night.RunUntil(() => stilts.enemy is { isFallDown: false, isDragging: false }, within: 15);
        Assert.InRange(head.Position.Y, 3, 6);
    }
}
