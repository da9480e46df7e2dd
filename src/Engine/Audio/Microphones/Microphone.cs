using NAudio.Wave;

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
            return OperatingSystem.IsLinux() ? new PulseMicrophone(hear) : OperatingSystem.IsWindows() ? new WaveMicrophone(hear) : OperatingSystem.IsMacOS()
                ? new QueueMicrophone(hear) : null;
        }
        catch (Exception error)
        {
            Log.Info("Sound", $"No microphone: {error.Message}");
            return null;
        }
    }
}

/// <summary>Keeps what the player says, for as long as it was told to. There is one for everybody, for there is one microphone.</summary>
public static class Recorder
{
    private const float Silence = 0.02f; // of full strength
    private static readonly Lock writing = new();
    private static float[] heard = [];
    private static int length;
    private static IDisposable? microphone;

    static Recorder() => World.Renews(typeof(Recorder));

    public static bool IsRecording => microphone is not null;

    public static void Start(float seconds)
    {
        microphone?.Dispose();
        lock (writing) (heard, length) = (new float[(int)(seconds * Microphone.Rate)], 0);
        microphone = Microphone.Open(Write);
    }

    /// <returns>Without a microphone it lasts 0 seconds.</returns>
    public static AudioClip Stop(string name = "untitled")
    {
        microphone?.Dispose();
        microphone = null;
        lock (writing) return ClipOf(name, heard.AsSpan(0, length));
    }

    /// <summary>Without the silence at its start and its end.</summary>
    public static AudioClip Trim(AudioClip clip)
    {
        short[] samples = clip.Left ?? [];
        int first = Array.FindIndex(samples, IsLoud), last = Array.FindLastIndex(samples, IsLoud);
        return new(clip.Name, first < 0 ? [] : [.. samples[first..(last + 1)].Select(static s => s * Helpers.shortMaxInverse)]);
    }

    private static bool IsLoud(short sample) => Math.Abs((int)sample) > Silence * short.MaxValue;

    /// <summary>On the microphone's thread.</summary>
    private static void Write(ReadOnlySpan<float> sound)
    {
        lock (writing)
        {
            var fits = sound[..Math.Min(sound.Length, heard.Length - length)];
            fits.CopyTo(heard.AsSpan(length));
            length += fits.Length;
        }
    }

    private static AudioClip ClipOf(string name, ReadOnlySpan<float> sound)
    {
        const int Times = AudioClip.Rate / Microphone.Rate;
        var samples = new float[sound.Length * Times];
        for (int i = 0; i < samples.Length; i++)
        {
            int at = i / Times;
            samples[i] = float.Lerp(sound[at], sound[Math.Min(at + 1, sound.Length - 1)], i % Times / (float)Times);
        }
        return new AudioClip(name, samples);
    }
}

/// <summary>Windows: the default recording device.</summary>
internal sealed class WaveMicrophone : IDisposable
{
    private readonly WaveInEvent device = new()
    {
        WaveFormat = new WaveFormat(Microphone.Rate, 16, 1),
        BufferMilliseconds = 1000 * Microphone.Piece / Microphone.Rate
    };

    public WaveMicrophone(Action<ReadOnlySpan<float>> hear)
    {
        var heard = new float[Microphone.Rate];
        device.DataAvailable += (_, data) =>
        {
            int count = Math.Min(data.BytesRecorded / 2, heard.Length);
            for (int i = 0; i < count; i++) heard[i] = BitConverter.ToInt16(data.Buffer, i * 2) / 32768f;
            hear(heard.AsSpan(0, count));
        };
        device.StartRecording();
    }

    public void Dispose() => device.Dispose();
}
