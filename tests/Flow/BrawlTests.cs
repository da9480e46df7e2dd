using LastOrders.Engine;

namespace LastOrders.Tests.Flow;

/// <summary>Whole nights, played with keys and mouse as anybody would.</summary>
public sealed class BrawlTests
{
    private static readonly Vector3 OnThePavement = new(-18, 5, 0), InTheRoom = new(-5, 5, 0);

    [Fact]
    public void OnFootFromTheStreetThroughTheFightAndHomeAgain()
    {
        using var night = Night.FromTheStart(seed: 3);
        Input.Press(Key.W);
        night.RunUntil(() => GameManager.instance.OrNull()?.GameState == GameState.Starting, within: 20);
        night.RunUntil(() => night.State == GameState.Fighting, within: 20);
        Input.Release(Key.W);

        GameGlobeData.SetGodModeOn(true);
        while (night.State == GameState.Fighting && Time.Now < 600) Fight(night);
        Assert.Equal(GameState.GameEnd, night.State);
        night.Run(12);
        night.Tap(Key.Enter, then: 3);

        Assert.Equal((GameScene.MainMenu, true), (GameGlobeData.currentScene, GameGlobeData.getBarIsFinished(GameScene.ModernBar)));
        Assert.Equal(0, night.World.Errors);
    }

    [Fact]
    public void WhoeverStandsStillIsKnockedOutAndMayTryAgain()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 3);
        night.RunUntil(() => night.State == GameState.Starting, within: 5);
        Input.Press(Key.W);
        night.RunUntil(() => night.State == GameState.Fighting, within: 20);
        Input.Release(Key.W);
        while (night.Manager.getFightingEnemyCount() == 0 && Time.Now < 60) Fight(night);

        night.RunUntil(() => night.State == GameState.PlayerKO, within: 120);
        night.RunUntil(() => night.State == GameState.GameEnd, within: 20);
        night.Run(10);
        var lost = night.Manager;
        night.Tap(Key.Tab, then: 2);
        night.RunUntil(() => GameManager.instance.OrNull()?.GameState == GameState.Starting, within: 5);

        Assert.NotSame(lost, night.Manager);
        Assert.False(night.Manager.playerBip!.isFallDown);
        Assert.Equal(0, night.World.Errors);
    }

    /// <summary>A step towards the nearest of them, or two blows.</summary>
    private static void Fight(Night night)
    {
        var eye = CameraRigs.cameraTransform!.Position;
        var heads = night.Manager.currentAliveEnemies.Where(static e => e.Exists() && !e.isDead).Select(static e => e.headTransform!.Position);
        var head = heads.DefaultIfEmpty(InTheRoom).MinBy(head => Vector3.Distance(head, eye));
        if (Vector3.Distance(head, eye) < 2.4f)
        {
            night.LookAt(head);
            foreach (var fist in new[] { Key.MouseLeft, Key.MouseRight })
            {
                night.Hold(0.08, fist);
                night.Run(0.12);
            }
            return;
        }
        Walk(night, head);
        if (Vector3.Distance(eye, CameraRigs.cameraTransform.Position) < 0.1f) // something is in the way
            for (int i = 0; i < 3; i++) Walk(night, IsOutside(eye) && MathF.Abs(eye.Z) > 1 ? OnThePavement : InTheRoom);
    }

    private static void Walk(Night night, Vector3 to)
    {
        night.LookAt(to);
        night.Hold(0.3, Key.W);
    }

    private static bool IsOutside(Vector3 point) => point.X < -15;
}
