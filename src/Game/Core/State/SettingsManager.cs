namespace LastOrders;

public enum VelocityPoolingType { update, fixedUpdate }

/// <summary>The switches and values by which punching, grabbing, throwing and bodies are tuned.</summary>
public sealed class SettingsManager
{
    private static SettingsManager? _instance;

    public bool newPunchSystem = true;
    /// <summary>The grip takes things and the trigger uses them; otherwise either does both.</summary>
    public bool UseSeparateGrabGrip;

    /// <summary>Where items ask whether they may be shown: the address of a list {"name": "true"}. Empty asks nobody.</summary>
    public string remoteSwitchList = "";
    public bool UseRaycastToFloorOnEnemies = true;
    public bool newThrowSystem;
    /// <summary>How far a throw is bent toward where the player looks, and from how many degrees off it no longer is.</summary>
    public float LookAdjustPower = 0.7f, TrhwoAdjustAngleLimit = 20;
    public VelocityPoolingType velocityPooling;
    public bool useFlickVelocityOnGrab;
    public float angularVelocityMultiplier = 0.5f;
    public bool clampAbsToHandVelocity;
    public float grabRequiredValue = 0.8f;
    public bool useLinearRegressionForPosition = true, useLinearRegressionForVelocity = true;
    public int linearRegressionValues = 6;
    public int framesToExtrapolatePosition = 3;
    /// <summary>How fast a thing must be to hurt when it has no limit of its own.</summary>
    public float defaultDamageDealerRequiredVelocity = 3;
    /// <summary>What the segments of bodies are allowed (units a second).</summary>
    public float puppetBodyMaxVelocity = 20;
    public bool useHandGrabIK;
    /// <summary>Writes down which of an item's components another peer has switched on or off.</summary>
    public bool enableItemComponentEventDebug;
    /// <summary>By the number that food and events carry.</summary>
    public Template[] vomitVariants = [];

    static SettingsManager() => World.Renews(typeof(SettingsManager));

    public static SettingsManager instance => _instance ??= Resources.Load<SettingsManager>("SettingsManager") ?? Missing();

    /// <summary>The first one for a number that nobody has made a variant for.</summary>
    public Template? getVomitVariant(int id) =>
        vomitVariants.Length == 0 ? null : vomitVariants[id >= 0 && id < vomitVariants.Length ? id : 0];

    /// <summary>The game can go on with the defaults, so it does.</summary>
    private static SettingsManager Missing()
    {
        OnScreenLog.AddError("Feature Toggle Manager Scriptable Object not found! Maybe you need to create it?");
        return new SettingsManager();
    }
}

/// <summary>How the settings stand before the player has touched them.</summary>
public static class SaveSettings
{
    public const float HeightDefault = 50;
    public const bool IndestructibleWeaponsDefault = false;
    public const bool MagicPotionsDefault = true;
    public const bool GodModeDefault = false;
    public const bool EndlessLevelDefault = false;
    public const bool SnapTurnDefault = true;
    public const bool TriggerHoldDefault = true;
    public const bool MultiplayerChatDefault = true;
    public const bool DeveloperModeDefault = false;
}

/// <summary>Short cuts for whoever works on the game. Without the development switch they read as if nobody had set them.</summary>
public sealed class TestSettings
{
    private static TestSettings? _instance;

    public float _movementSpeedMultiplier = 1;
    public bool _skipHeightSetup = true;

    static TestSettings() => World.Renews(typeof(TestSettings));

    public static TestSettings instance => _instance ??= Resources.Load<TestSettings>("TestSettings") ?? new TestSettings();

    /// <summary>Nobody has to say at each start how tall he is.</summary>
    public bool skipHeightSetup => GameGlobeData.debugMode && _skipHeightSetup;

    /// <summary>Scales both how far the player walks and how far he turns.</summary>
    public float movementSpeedMultiplier
    {
        get => GameGlobeData.debugMode ? _movementSpeedMultiplier : 1;
        set => _movementSpeedMultiplier = value;
    }
}
