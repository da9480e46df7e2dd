namespace LastOrders.Engine;

/// <summary>
/// The player's voice. It is open only as long as somebody listens, and several may. Where there is no device, or the player's system
/// says no, nothing is ever heard, and that is no error.
/// </summary>
public static class Microphone
{
    /// <summary>Samples a second, of one channel.</summary>
    public const int Rate = 16_000;

    internal const int Piece = Rate / 50;

    /// <summary>
    /// Hands on what it hears, from −1 to 1, on a thread of its own, until it is disposed of; null where there is none. The program sets
    /// this to <see cref="OfSystem"/>: a game without a window has no business in anybody's room.
    /// </summary>
    public static Func<Action<ReadOnlySpan<float>>, IDisposable?> Open = static _ => null;

    static Microphone() => World.Renews(typeof(Microphone));

    public static IDisposable? OfSystem(Action<ReadOnlySpan<float>> hear)
    {
        try
        {
            return OperatingSystem.IsLinux() ? new PulseMicrophone(hear) : OperatingSystem.IsWindows() ? new WaveMicrophone(hear) : OperatingSystem.IsMacOS() ? new QueueMicrophone(hear) : null;
        }
        catch (Exception error)
        {
            Log.Info("Sound", $"No microphone: {error.Message}");
            return null;
        }
    }
}
