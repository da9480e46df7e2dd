using LastOrders.Content;
using LastOrders.Rehearsals;

namespace LastOrders.Tests;

/// <summary>What lies about in alleys, stores and offices, and what it does to people.</summary>
public sealed class GadgetTests
{
    private static PlayerBip Player => GameManager.instance!.playerBip!;

    private static SceneObject Give(Template thing)
    {
        var made = thing.Make(CameraRigs.cameraTransform!.Position + CameraRigs.cameraTransform.Forward, Quaternion.Identity);
        Player.rightEntityGrabber!.StartGrab(made.Get<GrabbableEntity>()!);
        return made;
    }

    private static void TouchHead(Night night, EnemyBip victim, Func<bool> isDone)
    {
        for (int tries = 0; tries < 6 && !isDone(); tries++) // he steps about
        {
            Peer.LookAt(victim.getBodyByName("head")!.Object.Position);
            night.Hold(1, Key.MouseRight);
            night.Run(0.3);
        }
    }

    [Fact]
    public void ACanComesDownOverAHeadUntilSomebodyStrikesIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var can = Give(Gadgets.TrashCan);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 3);
        night.Run(0.6);
        TouchHead(night, otis, () => otis.reactionSystem.IsReacting);
        Assert.True(otis.reactionSystem.IsReacting);
        Assert.Equal(PropLocation.On(otis, PropLocation.LocationEnum.Hat), can.Parent);
        Assert.Null(Player.rightEntityGrabber!.GetCurrentGrabbableEntity());
        night.Run(0.5);
        Assert.True(can.Up.Y < -0.5f, "It doesn't lie upside down.");

        var head = otis.getBodyByName("head")!;
        float life = otis.life;
        new Blow(head, head.Object.Position, otis.animator!.Object.Forward * -60, 5) { By = Player }.Land();
        night.Run(1.5);
        Assert.Null(can.Parent);
        Assert.InRange(otis.life, 0, life - 20);
        Assert.False(can.Has<TrashCan>());
    }

    [Fact]
    public void ACartStandsUpAgainWhereItLooks()
    {
        using var night = Night.In(GameScene.DebugItems);
        night.Run(2.5);
        var cart = Gadgets.ShoppingCart.Make(new(0, 1.5f, 4), Yaw.Turn(1) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.5f));
        night.Run(1.5);
        Assert.True(cart.Up.Y > 0.98f, $"It lies there: {cart.Up}.");
        cart.Get<RigidBody>()!.Velocity = cart.Forward * 6;
        var from = cart.Position;
        night.Run(0.5);
        Assert.InRange(Vector3.Distance(from, cart.Position), 1.5f, 3.2f);
    }

    [Fact]
    public void APieHasOneFaceInIt()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        var pie = Give(Gadgets.CreamPie);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f);
        night.Run(0.6);
        TouchHead(night, otis, () => pie.Get<SimpleModelSwapLogic>()!.swapComplete);
        Assert.True(pie.Get<SimpleModelSwapLogic>()!.swapComplete);
        Assert.False(pie.Child("part.full")!.IsActive);
    }

    [Fact]
    public void WhomTheAlligatorBitesRunsForHisLife()
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(3);
        Give(Gadgets.Alligator);
        var otis = Sparring.Face(night.Manager.getEnemyWithID(0)!, 2.6f);
        night.Run(0.6);
        TouchHead(night, otis, () => otis.State == EnemyState.GoingToBarExit);
        Assert.Equal(EnemyState.GoingToBarExit, otis.State);
    }
}
