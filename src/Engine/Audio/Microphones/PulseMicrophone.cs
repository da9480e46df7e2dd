using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>Linux: the default source of the sound server.</summary>
internal sealed partial class PulseMicrophone : IDisposable
{
    private const string Library = "libpulse-simple.so.0";
    private const int Record = 2, Floats = 5; // directions and formats, as the library counts them

    [StructLayout(LayoutKind.Sequential)]
    private record struct Format(int Kind, uint Rate, byte Channels);

    [StructLayout(LayoutKind.Sequential)]
    private record struct Buffering(uint Most, uint Target, uint Before, uint Least, uint Piece);

    private volatile bool closing;

    public PulseMicrophone(Action<ReadOnlySpan<float>> hear) =>
        new Thread(() => Listen(hear)) { IsBackground = true, Name = "microphone" }.Start();

    /// <summary>The thread ends by itself: a source that sleeps would hold up whoever waits for it.</summary>
    public void Dispose() => closing = true;

    private void Listen(Action<ReadOnlySpan<float>> hear)
    {
        nint stream = 0;
        try
        {
            const uint asItLikes = uint.MaxValue;
            stream = New(null, "Last Orders", Record, null, "voice", new Format(Floats, Microphone.Rate, 1), 0,
                new Buffering(asItLikes, asItLikes, asItLikes, asItLikes, Microphone.Piece * sizeof(float)), out int error);
            if (stream == 0) Log.Info("Sound", $"No microphone: the sound server says {error}.");
            var heard = new float[Microphone.Piece];
            while (!closing && stream != 0 && Read(stream, heard, heard.Length * sizeof(float), out _) == 0)
                if (!closing) hear(heard);
        }
        catch (DllNotFoundException) { Log.Info("Sound", $"No microphone: there is no {Library}."); }
        finally
        {
            if (stream != 0) Free(stream);
        }
    }

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint New(string? server, string program, int direction, string? device, string stream, in Format format, nint channels,
        in Buffering buffering, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_read")]
    private static partial int Read(nint stream, [Out] float[] into, nint bytes, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    private static partial void Free(nint stream);
}
