namespace LastOrders.Content;

/// <summary>The values by which this game is tuned.</summary>
public static class Tuning
{
    public static void Offer()
    {
        Resources.Offer("SettingsManager", static () => new SettingsManager
        {
            newPunchSystem = false,
            UseSeparateGrabGrip = true,
            newThrowSystem = true,
            vomitVariants = [Splashes.Vomit],
            scenesToIgnoreOnFinish = [GameScene.MainMenu, GameScene.DebugItems, GameScene.Carnival],
        });
        Resources.Offer("LQLevels", static () => new LevelLoaderData
        {
            levels =
            [
                new(GameScene.MainMenu, "SP_MainMenu"), new(GameScene.ModernBar, "SP_ModernBar"), new(GameScene.DebugItems, "ItemTestScene"),
            ],
        });
        Resources.Offer("VersionData", static () => new VersionData { versionNumber = 1, versionName = "First Night" });
    }
}
