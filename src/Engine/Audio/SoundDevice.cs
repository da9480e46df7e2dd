using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace LastOrders.Engine;

/// <summary>
/// Brings the mixer to the loudspeakers, on a thread of its own: a callback of the device would stop with every garbage
/// collection. Without a device the game is silent, and that is no error.
/// </summary>
public sealed class SoundDevice : IDisposable
{
    private const int Buffer = 1200; // samples; exactly what the stream takes at a time, or half of it is silence

    private readonly AudioStream stream;
    private readonly Thread? feeder;
    private volatile bool closing;

    public unsafe SoundDevice(AudioMixer mixer)
    {
        SilenceDriverMessages();
        Raylib.SetTraceLogLevel(TraceLogLevel.None);
        Raylib.InitAudioDevice();
        IsOpen = Raylib.IsAudioDeviceReady();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!IsOpen)
        {
            Log.Info("Sound", "No sound device: playing silently.");
            return;
        }
        Raylib.SetAudioStreamBufferSizeDefault(Buffer);
        stream = Raylib.LoadAudioStream(AudioClip.Rate, 32, 2);
        Raylib.PlayAudioStream(stream);
        mixer.IsHeard = true;
        feeder = new Thread(() => Feed(mixer)) { IsBackground = true, Priority = ThreadPriority.Highest, Name = "sound" };
        feeder.Start();
    }

    public bool IsOpen { get; }

    public void Dispose()
    {
        if (!IsOpen) return;
        closing = true;
        feeder?.Join();
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    private unsafe void Feed(AudioMixer mixer)
    {
        var samples = new float[Buffer * 2];
        while (!closing)
        {
            while (!closing && Raylib.IsAudioStreamProcessed(stream))
            {
                mixer.Fill(samples);
                fixed (float* data = samples) Raylib.UpdateAudioStream(stream, data, Buffer);
            }
            Thread.Sleep(2);
        }
    }

    /// <summary>On Linux the sound library writes dozens of lines to the console when there is no card.</summary>
    private static unsafe void SilenceDriverMessages()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out nint library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static void Ignore(byte* file, int line, byte* function, int error, byte* format)
        { }
    }
}
