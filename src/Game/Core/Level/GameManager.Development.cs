namespace LastOrders;

/// <summary>Short cuts for whoever works on the game; they do nothing without the development switch.</summary>
public sealed partial class GameManager
{
    private static readonly (Key Key, Action<GameManager> Do)[] developmentKeys =
    [
        (Key.Digit0, static _ => SceneLoader.LoadScene(GameScene.DebugItems, 0)),
        (Key.Digit5, static manager => manager.CallVictory()),
        (Key.Digit6, static manager => manager.SendEverybodyHome()),
        (Key.B, static _ => GameGlobeData.bodyIsDisplayed = !GameGlobeData.bodyIsDisplayed),
        (Key.L, static _ => GameGlobeData.SetSpectatorCameraOn(!CameraRigs.thirdPersonCameraModeEnabled)),
        (Key.O, static _ => GameGlobeData.setAllBarsFinished(false)),
    ];

    private void UpdateDevelopmentKeys()
    {
        if (!GameGlobeData.debugMode || GameGlobeData.isLoading) return;
        foreach (var (key, act) in developmentKeys)
            if (Input.WentDown(key)) act(this);
    }

    private void SendEverybodyHome()
    {
        foreach (var enemy in currentAliveEnemies.ToArray())
        {
            if (!enemy.Exists()) continue;
            RemoveAliveEnemy(enemy);
            enemy.Object.Root.Destroy();
        }
    }
}
