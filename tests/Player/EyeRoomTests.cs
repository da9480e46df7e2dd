namespace LastOrders.Tests;

public class EyeRoomTests
{
    /// <summary>He would see the inside of a jacket.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.7f)]
    public void NobodyIsSeenFromWithin(float distance)
    {
        using var night = Night.In(GameScene.ModernBar);
        night.Run(1);
        var eye = CameraRigs.ActiveCamera!.Object;
        var otis = Sparring.Face(night.Manager.currentSceneEnemies.Find(static patron => patron.realName == "Otis")!, distance, fights: false);
        night.World.RunFrames(2);
        Assert.InRange(otis.marionette!.Muscles.Min(muscle => Away(muscle.Body.Get<Collider>()!)), 0.3f, 2);

        otis.Object.Root.Destroy();
        night.Run(1);
        Assert.True(eye.LocalPosition.Length() < 0.001f);

        float Away(Collider part) => Vector3.Distance(part.ClosestPoint(eye.Position), eye.Position);
    }
}
