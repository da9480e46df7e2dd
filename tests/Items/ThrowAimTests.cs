using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>For whom a throw is.</summary>
public sealed class ThrowAimTests
{
    /// <param name="aside">Units from the middle of his neck to the crosshair.</param>
    [Theory]
    [InlineData(2.6f, 0, true)]
    [InlineData(3.3f, 0.45f, true)]
    [InlineData(8, -0.45f, true)]
    [InlineData(3.3f, 1.2f, false)]
    [InlineData(8, 1.2f, false)]
    public void ABottleThrownAtTheEdgeOfACalmPatronHitsHim(float distance, float aside, bool hits)
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(2.5);
        var (man, fights) = (night.Manager.currentAliveEnemies[0], night.Manager.boundFightArea!);
        foreach (var other in night.Manager.currentAliveEnemies.Skip(1).ToArray()) other.Object.Root.DestroyNow();
        night.Manager.transferPlayerPosition(fights.Position with { Y = 0 }, Quaternion.Identity, true);
        night.Run(0.5);
        Sparring.Face(man, distance, fights: false);
        night.Give(Barware.BeerBottle, then: 1);
        Input.Press(Key.E);
        night.Run(0.45);
        var neck = man.getBodyByName("head")!.Get<Collider>()!.Bounds.Center - Vector3.UnitY * 0.35f;
        night.LookAt(neck + CameraRigs.cameraTransform!.Right * aside);
        Input.Release(Key.E);
        night.Run(1.5);
        Assert.Equal(hits, man.life < 100);
    }
}
