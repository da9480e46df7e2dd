using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>macOS: the default input, in a few buffers that go round.</summary>
internal sealed unsafe partial class QueueMicrophone : IDisposable
{
    private const string Library = "/System/Library/Frameworks/AudioToolbox.framework/AudioToolbox";
    private const uint Linear = 0x6C70636D, FloatsPacked = 1 | 8; // "lpcm"
    private const int Buffers = 4;

    [StructLayout(LayoutKind.Sequential)]
    private record struct Format(double Rate, uint Kind, uint Flags, uint PacketBytes, uint PacketFrames, uint FrameBytes, uint Channels, uint Bits,
        uint Unused);

    [StructLayout(LayoutKind.Sequential)]
    private struct Filled
    {
        public uint Room;
        public float* Samples;
        public uint Bytes;
    }

    private readonly Action<ReadOnlySpan<float>> hear;
    private GCHandle self;
    private nint queue;

    public QueueMicrophone(Action<ReadOnlySpan<float>> hear)
    {
        this.hear = hear;
        self = GCHandle.Alloc(this);
        var format = new Format(Microphone.Rate, Linear, FloatsPacked, sizeof(float), 1, sizeof(float), 1, 32, 0);
        if (NewInput(format, &Heard, GCHandle.ToIntPtr(self), 0, 0, 0, out queue) is not 0 and var error)
        {
            self.Free();
            throw new IOException($"the system says {error}.");
        }
        for (int i = 0; i < Buffers; i++)
            if (Allocate(queue, Microphone.Piece * sizeof(float), out var buffer) == 0) Enqueue(queue, buffer, 0, 0);
        Start(queue, 0);
    }

    /// <summary>At once: afterwards nothing more is called.</summary>
    public void Dispose()
    {
        if (queue == 0) return;
        DisposeOf(queue, 1);
        queue = 0;
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Heard(nint user, nint queue, Filled* buffer, nint time, uint packets, nint descriptions)
    {
        if (GCHandle.FromIntPtr(user).Target is not QueueMicrophone microphone) return;
        microphone.hear(new ReadOnlySpan<float>(buffer->Samples, (int)buffer->Bytes / sizeof(float)));
        Enqueue(queue, (nint)buffer, 0, 0);
    }

    [LibraryImport(Library, EntryPoint = "AudioQueueNewInput")]
    private static partial int NewInput(in Format format, delegate* unmanaged[Cdecl]<nint, nint, Filled*, nint, uint, nint, void> heard, nint user, nint loop,
        nint mode, uint flags, out nint queue);

    [LibraryImport(Library, EntryPoint = "AudioQueueAllocateBuffer")]
    private static partial int Allocate(nint queue, uint bytes, out nint buffer);

    [LibraryImport(Library, EntryPoint = "AudioQueueEnqueueBuffer")]
    private static partial int Enqueue(nint queue, nint buffer, uint descriptions, nint first);

    [LibraryImport(Library, EntryPoint = "AudioQueueStart")]
    private static partial int Start(nint queue, nint time);

    [LibraryImport(Library, EntryPoint = "AudioQueueDispose")]
    private static partial int DisposeOf(nint queue, byte atOnce);
}
