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
            vomitVariants = Splashes.Sick,
            useHandGrabIK = true,
            enableItemComponentEventDebug = GameGlobeData.debugMode,
        });
        // The people are modelled at the size of the game's world, for eyes at 1.7 m.
        Resources.Offer("HeightData", static () => new HeightSetupData
        {
            basePuppetScale = 1.8f / (1.7f * 1.05f * 3), legModifier = 1, handScaleMultiplier = 1, foreArmScaleMultiplier = 1,
        });
        Resources.Offer("LQLevels", static () => new LevelLoaderData
        {
            levels = [.. Venues.All.Select(static venue => new LevelData(venue.Scene, venue.Name, venue.Number, venue.CountsForTheEnd))],
        });
        Resources.Offer("VersionData", static () => VersionData.In("VersionNumber.txt"));
        Resources.Offer(nameof(DamageElementReactionTable), Elements.Table);
        Resources.Offer(nameof(Flame.Burning), Elements.Burning);
    }
}
