using NAudio.Wave;

namespace LastOrders.Engine;

/// <summary>Windows: the default recording device.</summary>
internal sealed class WaveMicrophone : IDisposable
{
    private readonly WaveInEvent device = new() { WaveFormat = new WaveFormat(Microphone.Rate, 16, 1), BufferMilliseconds = 1000 * Microphone.Piece / Microphone.Rate };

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
