namespace LastOrders.Tests;

/// <summary>Whoever is beaten can be taken by the collar and thrown out.</summary>
public class BouncerTests
{
    [Fact]
    public void ABeatenManIsDraggedAlongAndThrownAcrossTheRoom()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(2.5);
        var otis = night.Manager.getEnemyWithID(0)!;
        var hand = night.Manager.playerBip!.rightEntityGrabber!;
        otis.WakeUp();
        var chest = otis.getBodyByName("torso")!;
        otis.OnReceiveDamage(new Damage(otis.animator!.Object.Forward * -150, 200, Damage.DamageType.Hit, Damage.SourceType.Player,
            Damage.SourceType.Enemy, chest.Object.Position, Element.None, default), chest);
        night.Run(1.6);

        // one lies across him
        foreach (var stool in GrabbableEntity.Known.Where(static thing => thing.Object.Name == "BarStool").ToArray()) stool.Object.Destroy();
        CameraRigs.SetCameraTfm(otis.GetRootPosition().AddZ(2) with { Y = 0 }, Quaternion.Identity);
        night.Run(0.5); // he hasn't begun to crawl
        night.LookAt(chest.Object.Position);
        night.Hold(0.05, Key.E);
        night.Run(1);
        Assert.Equal(otis, hand.GetCurrentGrabbableEntity()?.enemyBip);
        Assert.True(otis is { isDragging: true, marionette.PinWeight: 0 });
        Assert.All(otis.marionette!.Muscles, static muscle => Assert.True(muscle.Body.IsContinuous)); // or he could be pulled through a wall

        night.LookAt(new(0, 5, 0));
        night.Run(0.5);
        var from = otis.GetRootPosition();
        night.Hold(0.5, Key.E);
        night.Run(1);
        Assert.False(otis.isDragging);
        Assert.DoesNotContain(otis.marionette.Muscles, static muscle => muscle.Body.IsContinuous);
        Assert.True(Vector3.Distance(from, otis.GetRootPosition()) > 2.5f, "He merely dropped.");
        Assert.Equal(0, night.World.Errors);
    }
}
