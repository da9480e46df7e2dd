namespace LastOrders;

/// <summary>Short cuts for whoever works on the game. Without the development switch they read as if nobody had set them.</summary>
public sealed class TestSettings
{
    private static TestSettings? _instance;

    public float _movementSpeedMultiplier = 1;

    static TestSettings() => World.Renews(typeof(TestSettings));

    public static TestSettings instance => _instance ??= Resources.Load<TestSettings>("TestSettings") ?? new TestSettings();

    /// <summary>Scales both how far the player walks and how far he turns.</summary>
    public float movementSpeedMultiplier
    {
        get => GameGlobeData.debugMode ? _movementSpeedMultiplier : 1;
        set => _movementSpeedMultiplier = value;
    }
}
