using Concentus;

namespace LastOrders.Engine;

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
