using Concentus;
using Concentus.Enums;

namespace LastOrders.Engine;

/// <summary>
/// Stored stereo sounds, compressed. The file holds the number of samples, the number of packets, then each packet's length and
/// bytes; a loop comes back to the sample.
/// </summary>
public static class OpusFile
{
    private const float Short = 10; // seconds: what is longer is unpacked while it plays

    public static void Write(string path, float[] left, float[] right, int kilobits = 96) =>
        File.WriteAllBytes(path, Pack([left, right], AudioClip.Rate, kilobits, OpusApplication.OPUS_APPLICATION_AUDIO));

    /// <summary>One voice without music, at fewer samples a second: that takes a fifth.</summary>
    internal static byte[] PackSpeech(float[] samples, int rate) => Pack([samples], rate, 18, OpusApplication.OPUS_APPLICATION_VOIP);

    private static byte[] Pack(float[][] channels, int rate, int kilobits, OpusApplication kind)
    {
        var encoder = OpusCodecFactory.CreateEncoder(rate, channels.Length, kind);
        (encoder.Bitrate, encoder.Complexity) = (kilobits * 1000, 10);
        int times = AudioClip.Rate / rate, size = OpusPackets.Samples / times, length = channels[0].Length;
        int packets = (length + OpusPackets.Lead / times + size - 1) / size;
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(length * times);
        writer.Write(packets);
        var samples = new float[size * channels.Length];
        var bytes = new byte[4000];
        for (int p = 0; p < packets; p++)
        {
            for (int i = 0; i < samples.Length; i++)
            {
                int at = p * size + i / channels.Length;
                samples[i] = at < length ? channels[i % channels.Length][at] : 0;
            }
            int count = encoder.Encode(samples, size, bytes, bytes.Length);
            writer.Write((ushort)count);
            writer.Write(bytes, 0, count);
        }
        return file.ToArray();
    }

    /// <summary>A clip whose length is read now, and its sound when it is needed.</summary>
    public static AudioClip Open(string path, string name)
    {
        using var file = File.OpenRead(path);
        float seconds = (float)OpusPackets.LengthOf(file, path) / AudioClip.Rate;
        return seconds > Short
            ? new AudioClip(name, seconds, () => OpusPackets.Read(path))
            : new AudioClip(name, seconds, () => Unpack(OpusPackets.Read(path)));
    }

    private static (float[] Left, float[]? Right) Unpack(OpusPackets packets)
    {
        var (left, right) = (new float[packets.Length], new float[packets.Length]);
        double at = 0;
        new OpusStream(packets).Read(ref at, 1, false, left, right);
        return (left, right);
    }
}

/// <summary>What an <see cref="OpusFile"/> holds, with the places of its packets.</summary>
internal sealed class OpusPackets
{
    /// <summary>In a packet: 20 ms.</summary>
    public const int Samples = 960;

    /// <summary>Samples that the codec needs before the first true one.</summary>
    public const int Lead = 312;

    private const int Header = 8;

    private readonly byte[] file;
    private readonly int[] places;

    /// <param name="path">Where it comes from, for whoever has to mend it.</param>
    public OpusPackets(byte[] file, string path)
    {
        this.file = file;
        Length = LengthOf(new MemoryStream(file), path);
        places = new int[BitConverter.ToInt32(file, 4)];
        for (int p = 0, at = Header; p < places.Length; p++)
        {
            places[p] = at;
            at += 2;
            if (at <= file.Length) at += BitConverter.ToUInt16(file, at - 2);
            if (at > file.Length) throw Broken(path);
        }
    }

    /// <summary>Of the whole sound, in samples.</summary>
    public int Length { get; }

    public ReadOnlySpan<byte> this[int packet] => file.AsSpan(places[packet] + 2, BitConverter.ToUInt16(file, places[packet]));

    public static OpusPackets Read(string path) => new OpusPackets(File.ReadAllBytes(path), path).Tried();

    /// <summary>Compiling the codec takes 0.2 s, which the mixer hasn't got: whoever reads a sound tries it out.</summary>
    public OpusPackets Tried()
    {
        double at = 0;
        new OpusStream(this).Read(ref at, 1, false, stackalloc float[1], stackalloc float[1]);
        return this;
    }

    /// <summary>Read from the head of the file, and held against its size.</summary>
    public static int LengthOf(Stream file, string path)
    {
        Span<byte> head = stackalloc byte[Header];
        if (file.ReadAtLeast(head, Header, throwOnEndOfStream: false) < Header) throw Broken(path);
        long samples = BitConverter.ToInt32(head), packets = BitConverter.ToInt32(head[4..]);
        if (samples < 0 || packets < 0 || packets * 2 > file.Length - Header || samples > packets * Samples - Lead) throw Broken(path);
        return (int)samples;
    }

    private static InvalidDataException Broken(string path) => new($"{path}: this is no sound file of the game's, or it is damaged.");
}

/// <summary>
/// Unpacks a stored sound while it is played, a packet of 20 ms ahead: a song takes its 1.5 MB instead of 40. Each listener has a
/// stream of his own; the packets are shared.
/// </summary>
internal sealed class OpusStream
{
    private const int Kept = 4096;              // samples behind and ahead of the place that is heard
    private const int RunUp = 8;                // packets until the codec has forgotten that it began in the middle

    private readonly OpusPackets packets;
    private readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(AudioClip.Rate, 2);
    private readonly float[] packet = new float[OpusPackets.Samples * 2], left = new float[Kept], right = new float[Kept];
    private int next;                           // packet to be unpacked
    private int from, until;                    // samples that are there

    public OpusStream(OpusPackets packets)
    {
        this.packets = packets;
        Seek(0);
    }

    /// <summary>Writes the next samples and moves on; false at the end of a sound that doesn't loop.</summary>
    public bool Read(ref double at, float pitch, bool loop, Span<float> toLeft, Span<float> toRight)
    {
        int count = packets.Length;
        for (int i = 0; i < toLeft.Length; i++, at += pitch)
        {
            if (at >= count)
            {
                if (!loop || count == 0)
                {
                    toLeft[i..].Clear();
                    toRight[i..].Clear();
                    return false;
                }
                at %= count;
            }
            int k = (int)at;
            if (k < from || k > until + RunUp * OpusPackets.Samples) Seek(k);
            while (until < Math.Min(k + 2, count)) Unpack();
            float share = (float)(at - k);
            int now = k % Kept, then = k + 1 < count ? (k + 1) % Kept : now;
            toLeft[i] = left[now] + (left[then] - left[now]) * share;
            toRight[i] = right[now] + (right[then] - right[now]) * share;
        }
        return true;
    }

    private void Seek(int sample)
    {
        next = Math.Max(0, (sample + OpusPackets.Lead) / OpusPackets.Samples - RunUp);
        from = until = Math.Max(0, next * OpusPackets.Samples - OpusPackets.Lead);
        decoder.ResetState();
    }

    private void Unpack()
    {
        try { decoder.Decode(packets[next], packet, OpusPackets.Samples, false); }
        catch (OpusException) { Array.Clear(packet); } // a damaged packet is 20 ms of silence
        int start = next * OpusPackets.Samples - OpusPackets.Lead;
        for (int i = Math.Max(0, -start); i < OpusPackets.Samples; i++)
            (left[(start + i) % Kept], right[(start + i) % Kept]) = (packet[2 * i], packet[2 * i + 1]);
        next++;
        until = Math.Min(start + OpusPackets.Samples, packets.Length);
        from = Math.Max(from, until - Kept);
    }
}
