namespace LastOrders.Tests;

/// <summary>Somebody who stands at arm's length pushes the barrel aside.</summary>
public sealed class ArmsLengthTests
{
    [Theory, InlineData(4, 2.4f), InlineData(5, 1.8f), InlineData(5, 2.2f)]
    public void AShotgunFellsWhomeverOneLooksAt(int seed, float away)
    {
        using var night = Night.In(GameScene.SaloonBar, seed);
        GameGlobeData.SetGodModeOn(true);
        night.Run(2);
        var he = night.Manager.currentAliveEnemies.First(static one => !one.isFemale && one.role != EnemyRole.Bartender);
        Sparring.Face(he, 5.5f);
        night.Run(0.2);
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        var gun = Content.Catalogue.Named("Shotgun").Make(hand.Object.Position, hand.Object.Rotation);
        night.Run(0.05);
        hand.StartGrab(gun.Get<GrabbableEntity>()!);
        night.Run(1);
        var head = he.getBodyByName("head")!.Object;
        for (int i = 0; i < 60 && ((head.Position - CameraRigs.cameraTransform!.Position) with { Y = 0 }).Length() > away; i++)
        {
            night.LookAt(head.Position);
            night.Hold(0.05, Key.W);
        }
        for (int shot = 0; shot < 2 && !he.isFallDown; shot++)
        {
            night.LookAt(head.Position);
            night.Run(0.3);
            night.Hold(0.1, Key.MouseRight);
            night.Run(0.7);
        }
        Assert.True(he.isFallDown, $"He stands there with {he.life:0}.");
    }
}
