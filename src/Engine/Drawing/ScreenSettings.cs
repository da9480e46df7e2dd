namespace LastOrders.Engine;

/// <summary>How the player wants to see the game. Kept among his settings; the window follows at once.</summary>
public static class ScreenSettings
{
    private const string QualityKey = "ZUP_Screen_Quality", ScaleKey = "ZUP_Screen_Scale", FullKey = "ZUP_Screen_Full";

    /// <summary>Null leaves it to the computer's speed.</summary>
    public static Quality? Quality
    {
        get => Enum.TryParse<Quality>(Preferences.GetString(QualityKey), out var chosen) ? chosen : null;
        set => Preferences.Set(QualityKey, value?.ToString() ?? "");
    }

    /// <summary>Width of the scene's picture as a share of the window's, 0.5 to 1. Null leaves it to the computer's speed.</summary>
    public static float? Scale
    {
        get => Preferences.GetFloat(ScaleKey) is var scale and > 0 ? Math.Clamp(scale, 0.5f, 1) : null;
        set => Preferences.Set(ScaleKey, value ?? 0);
    }

    public static bool IsFull
    {
        get => Preferences.GetInt(FullKey) == 1;
        set => Preferences.Set(FullKey, value ? 1 : 0);
    }
}
