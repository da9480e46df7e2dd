using Concentus;
using Concentus.Enums;

namespace LastOrders.Engine;

/// <summary>
/// Long stereo sounds, compressed. The file holds the number of samples, the number of packets, then each packet's length
/// and bytes; a loop comes back to the sample.
/// </summary>
public static class OpusFile
{
    private const int Packet = 960;   // 20 ms
    private const int Lead = 312;     // samples the codec needs before the first true one

    public static void Write(string path, float[] left, float[] right, int kilobits = 96)
    {
        var encoder = OpusCodecFactory.CreateEncoder(AudioClip.Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = kilobits * 1000;
        int packets = (left.Length + Lead + Packet - 1) / Packet;
        using var writer = new BinaryWriter(File.Create(path));
        writer.Write(left.Length);
        writer.Write(packets);
        var samples = new float[Packet * 2];
        var bytes = new byte[4000];
        for (int p = 0; p < packets; p++)
        {
            for (int i = 0; i < Packet; i++)
            {
                int at = p * Packet + i;
                samples[2 * i] = at < left.Length ? left[at] : 0;
                samples[2 * i + 1] = at < right.Length ? right[at] : 0;
            }
            int length = encoder.Encode(samples, Packet, bytes, bytes.Length);
            writer.Write((ushort)length);
            writer.Write(bytes, 0, length);
        }
    }

    /// <summary>A clip whose length is read now and whose sound is unpacked when it is needed.</summary>
    public static AudioClip Open(string path, string name)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        int count = reader.ReadInt32(), packets = reader.ReadInt32();
        if (count < 0 || packets < 0 || (long)packets * 2 > reader.BaseStream.Length)
            throw new InvalidDataException($"{path}: this is no sound file of the game's.");
        return new AudioClip(name, (float)count / AudioClip.Rate, () => Read(path));
    }

    private static (float[] Left, float[]? Right) Read(string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        int count = reader.ReadInt32(), packets = reader.ReadInt32();
        var decoder = OpusCodecFactory.CreateDecoder(AudioClip.Rate, 2);
        var (left, right) = (new float[count], new float[count]);
        var samples = new float[Packet * 2];
        for (int p = 0, at = -Lead; p < packets; p++, at += Packet)
        {
            decoder.Decode(reader.ReadBytes(reader.ReadUInt16()), samples, Packet, false);
            for (int i = Math.Max(0, -at); i < Packet && at + i < count; i++)
                (left[at + i], right[at + i]) = (samples[2 * i], samples[2 * i + 1]);
        }
        return (left, right);
    }
}
