using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>What is eaten, by whom, and what comes of it.</summary>
public sealed class FoodTests
{
    private static EntityGrabber Hand => PlayerBip.Local!.rightEntityGrabber!;

    private static SceneObject Give(Template food)
    {
        var made = food.Make(Hand.Object.Position, Hand.Object.Rotation);
        Hand.StartGrab(made.Get<GrabbableEntity>()!);
        return made;
    }

    [Fact]
    public void ADonutIsEatenBiteByBiteAndTheHandIsEmptyThen()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var donut = Give(Food.Donut);
        night.Run(0.6);
        HashSet<string> seen = [];
        Input.Press(Key.C);
        for (int i = 0; i < 70 && donut.Exists(); i++)
        {
            night.Run(0.1);
            if (donut.Exists())
                seen.UnionWith(donut.Children.Where(static c => c.IsActive && (c.Name == "whole" || c.Name.StartsWith("phase."))).Select(static c => c.Name));
        }
        Input.Release(Key.C);
        Assert.Equal(4, seen.Count);
        Assert.False(donut.Exists());
        Assert.Null(Hand.GetCurrentGrabbableEntity());
    }

    [Fact]
    public void UsedAsAClubItIsCrumbsAfterTheThirdBlow()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var donut = Give(Food.Donut);
        night.Run(0.6);
        for (int i = 0; i < 3; i++) donut.Get<FoodObject>()!.LoseOneHealthPoint();
        night.Run(0.2);
        Assert.False(donut.Exists());
    }

    [Fact]
    public void WhoeverIsFedToTheEndIsSick()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var otis = night.Manager.getEnemyWithID(0)!;
        var food = Give(Food.HotDog);
        night.Run(0.5);
        var face = otis.emotionSystem!.expression;
        for (int bite = 0; bite < 3; bite++)
        {
            Assert.True(food.Exists() && !otis.reactionSystem.IsReacting);
            food.Get<BaseItem>()!.InvokeItemAction(ItemComponent.ActivationEventType.OnCollisionTriggerEnter, new[] { otis.getBodyByName("head")!.Object });
            night.RunUntil(() => face.currentEmotionID == (bite < 2 ? face.enthralledID : face.disapprovingLookID), within: 0.5);
            night.Run(1);
        }
        Assert.False(food.Exists());
        Assert.True(otis.reactionSystem.IsReacting);
    }

    [Fact]
    public void WhoIsOfferedAHotDogIsntStruckWithIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3, fights: false);
        var food = Give(Food.HotDog);
        night.Run(0.6);
        for (int tries = 0; tries < 6 && food.Exists() && food.Get<EatableComponent>()!.currentAmount > 50; tries++)
        {
            Peer.LookAt(otis.mouthPoint!.Position);
            night.Hold(1, Key.MouseRight);
            night.Run(0.3);
        }
        Assert.True(!food.Exists() || food.Get<EatableComponent>()!.currentAmount <= 50, "He didn't bite.");
        Assert.Equal(100, otis.life);
        Assert.NotEqual(EnemyState.Combat, otis.State);
    }
}
