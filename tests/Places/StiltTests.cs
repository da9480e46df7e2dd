using LastOrders.Content;
using static LastOrders.Rehearsals.Peer;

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

        night.Manager.transferPlayerPosition(stilts.enemy.animator!.Object.Position.SubtractZ(4), Quaternion.Identity, false);
        night.Run(0.5);
        var torso = stilts.enemy.getBodyByName("torso")!;
        new Blow(torso, torso.Object.Position, new(0, 0, 60), 0) { By = PlayerBip.Local }.Land();
        night.Run(0.5);
        Assert.True(head.Position.Y > 6, $"one blow, and he sinks through his stilts: {head.Position.Y}");
        stilts.DropStilts();
        stilts.DropStilts();
        var (lowest, highest) = (float.MaxValue, 0f);
        for (int i = 0; i < 30; i++)
        {
            night.Run(0.1);
            (lowest, highest) = (Math.Min(lowest, head.Position.Y), Math.Max(highest, head.Position.Y));
        }
        Assert.True(lowest < 3, $"he stays on his feet: {lowest}");
        Assert.True(highest < 7, $"he jumps off them: {highest}");
        night.Run(1);
        Assert.All(GrabbableEntity.Known.Where(thing => thing.Object.Name == stilts.stilts), static stilt => Assert.Null(stilt.Get<FixedJoint>()));
        night.RunUntil(() => stilts.enemy is { isFallDown: false, isDragging: false }, within: 15);
        Assert.InRange(head.Position.Y, 3, 6);
    }

    /// <summary>Also for a friend. A stilt that stood there by itself would look like a post.</summary>
    [Fact]
    public void HisStiltsLieThereForWhoeverWantsAClub()
    {
        using var table = Table.Of(2, Wire.Bad(), GameScene.Carnival);
        table.Run(2.5);
        table[0].Do(static () => Floor(0));
        table.Run(5);
        Assert.True(table[0].Ask(static () => Stilts.All(static stilt => MathF.Abs(stilt.Object.Up.Y) < 0.5f)));
        table[1].Do(static () => StandBefore(Middle, away: 2));
        table.Run(0.3);
        table[1].Do(static () => LookAt(Middle));
        table.Run(0.3);
        table[1].Do(static () => Tap(Key.E));
        table.Run(1.5);
        Assert.Equal("Stilt", table[1].Ask(static () => MyHand.GetCurrentGrabbableEntity()?.Object.Name));
        Assert.Equal("Stilt", table[0].Ask(static () => Friend.rightEntityGrabber!.GetCurrentGrabbableEntity()?.Object.Name));
    }

    [Fact]
    public void APortableHoleTakesHisStiltsAndHimWithThem()
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(2.5);
        var bobo = Scenes.Find<StiltController>()!.enemy;
        var hole = Toys.PortableHole.Make(bobo.animator!.Object.Position with { Y = 0.3f }, Quaternion.Identity);
        hole.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnDrop);
        night.RunUntil(() => Stilts.Length == 0, within: 3);
        night.RunUntil(() => !bobo.Exists() || bobo.isFallDown, within: 4);
    }

    [Fact]
    public void WhoeverIsGoneAtOnceLeavesNoStiltsInTheAir()
    {
        using var night = Night.In(GameScene.Carnival);
        night.Run(2.5);
        Scenes.Find<StiltController>()!.enemy.Object.Root.Destroy();
        night.Run(4);
        Assert.Equal(2, Stilts.Length);
        Assert.All(Stilts, static stilt => Assert.True(MathF.Abs(stilt.Object.Up.Y) < 0.5f, $"{stilt.Object.Position}"));
    }

    private static GrabbableEntity[] Stilts => [.. GrabbableEntity.Known.Where(static thing => thing.Object.Name == "Stilt")];
    private static Vector3 Middle => Stilts[1].GetPhysicalColliders().First(static part => part.IsRunning).Bounds.Center;
}
