namespace LastOrders.Engine;

/// <summary>
/// Finds out how many pixels this computer can draw fluently, and whether "high" is too much for it. A screen that shows sixty
/// pictures a second hides how much faster it could be, so more is tried now and then; each try that fails is followed by a longer rest.
/// </summary>
public sealed class Pace(Quality best)
{
    private const float Step = 0.125f, Smallest = 0.5f, SmallestHigh = 0.75f;
    private const int Fewest = 3; // pictures that tell something
    private const float Look = 2, FirstRest = 10, LongestRest = 600; // seconds

    private Quality shown = best;
    private float since, rest = FirstRest; // since the last change
    private float looked, longest;
    private int pictures;
    private bool hasGrown;

    /// <summary>What the computer can draw; once it had to give up "high" it doesn't try again.</summary>
    public Quality Quality { get; private set; } = best;

    /// <summary>Width of the scene's picture as a share of the window's.</summary>
    public float Scale { get; private set; } = 1;

    /// <param name="seconds">Since the last picture.</param>
    /// <param name="quality">Of that picture; the player may have chosen another one.</param>
    public void Tell(float seconds, Quality quality)
    {
        if (quality != shown) Set(1, grows: false);
        shown = quality;
        (since, looked, longest, pictures) = (since + seconds, looked + seconds, Math.Max(longest, seconds), pictures + 1);
        if (looked < Look || pictures < Fewest) return;

        float average = (looked - longest) / (pictures - 1); // one that took long is no slow computer: somebody has walked in, or moved the window
        (looked, longest, pictures) = (0, 0, 0);
        var (slow, fluent) = quality == Quality.High ? (1 / 45f, 1 / 55f) : (1 / 24f, 1 / 50f);
        if (average > slow) Shrink(quality);
        else if (average < fluent && Scale < 1 && since > rest) Set(Scale + Step, grows: true);
    }

    private void Shrink(Quality quality)
    {
        if (hasGrown) rest = Math.Min(rest * 4, LongestRest); // the last try was one too many
        if (Scale > (quality == Quality.High ? SmallestHigh : Smallest)) Set(Scale - Step, grows: false);
        else Quality = Quality.Low;
    }

    private void Set(float scale, bool grows) => (Scale, since, looked, longest, pictures, hasGrown) = (scale, 0, 0, 0, 0, grows);
}

/// <summary>How the player wants to see the game. Kept among his settings; the window follows at once.</summary>
public static class ScreenSettings
{
    private const string QualityKey = "ZUP_Screen_Quality", ScaleKey = "ZUP_Screen_Scale", FullKey = "ZUP_Screen_Full";

    /// <summary>What is drawn at present, whoever has decided it.</summary>
    public static Quality Now { get; set; } = Engine.Quality.High;

    /// <summary>Null leaves it to the computer's speed.</summary>
    public static Quality? Quality
    {
        get => Enum.TryParse<Quality>(Preferences.GetString(QualityKey), out var chosen) ? chosen : null;
        set => Preferences.Set(QualityKey, value?.ToString() ?? "");
    }

    /// <summary>More pixels than the window has, for cards that have nothing else to do: leaves and letters far away get crisp.</summary>
    public const float FinestScale = 1.4f;

    /// <summary>Width of the scene's picture as a share of the window's, from 0.5. Null leaves it to the computer's speed.</summary>
    public static float? Scale
    {
        get => Preferences.GetFloat(ScaleKey, 0, 0, FinestScale) is var scale and > 0 ? Math.Max(scale, 0.5f) : null;
        set => Preferences.Set(ScaleKey, value ?? 0);
    }

    public static bool IsFull
    {
        get => Preferences.GetInt(FullKey) == 1;
        set => Preferences.Set(FullKey, value ? 1 : 0);
    }
}
