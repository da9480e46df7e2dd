namespace LastOrders;

/// <summary>Which scene a venue is played in. What has no row leads back to the street.</summary>
public sealed class LevelLoaderData
{
    public LevelData[] levels = [];
}

public sealed record LevelData(GameScene scene, string sceneName);
