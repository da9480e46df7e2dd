namespace LastOrders;

/// <summary>
/// How another peer's clock lies to this one's, and how long its poses wait until they are shown: the fastest packets of the last
/// seconds tell the first, the slow ones the second.
/// </summary>
internal sealed class PeerClock
{
    private const int Remembered = 150; // packets
    private const float LongestDelay = 0.25f;
    private const float Shrinks = 0.05f, Grows = 0.2f; // seconds a second: faster, one would see everybody hurry

    private readonly double[] ways = new double[Remembered], sorted = new double[Remembered];
    private int count;
    private double fastest, slowest;

    /// <summary>Seconds behind the newest pose at which it is shown.</summary>
    public float Delay { get; private set; }

    /// <summary>Seconds until this peer has the answer to something, with all waiting for ticks.</summary>
    public float RoundTrip { get; private set; } = 0.1f;

    public bool IsKnown => count > 0;

    /// <summary>A packet has come that was sent at this moment of the other one's time.</summary>
    public void Note(double sent, double now)
    {
        ways[count++ % Remembered] = now - sent;
        int known = Math.Min(count, Remembered);
        Array.Copy(ways, sorted, known);
        Array.Sort(sorted, 0, known);
        (fastest, slowest) = (sorted[0], sorted[(int)(known * 0.95)]);
    }

    public void NoteAnswer(double sent, double now) => RoundTrip += ((float)(now - sent) - RoundTrip) * 0.1f;

    public double ToOwn(double theirs) => theirs + fastest;
    public double ToTheirs(double own) => own - fastest;

    /// <summary>The moment there that is shown now.</summary>
    public double Shown(double now) => now - fastest - Delay;

    /// <param name="betweenTicks">Seconds.</param>
    public void Glide(float betweenTicks, float passed)
    {
        float wanted = Math.Min(LongestDelay, (float)(slowest - fastest) + betweenTicks * 1.2f);
        Delay = Delay == 0 ? wanted : Delay + Math.Clamp(wanted - Delay, -Shrinks * passed, Grows * passed);
    }
}
