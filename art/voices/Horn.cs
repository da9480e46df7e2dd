namespace LastOrders.Art;

/// <summary>A tin horn on a robot's head: it rattles, and has nothing below or above the middle of a voice.</summary>
internal static class Horn
{
    private const double Echo = 420.0 / AudioClip.Rate; // seconds from the horn's end back to its mouth

    /// <returns>At the mixer's own rate.</returns>
    public static float[] Through(float[] voice, int rate)
    {
        double seconds = (double)voice.Length / rate + 0.15;
        return new Sketch(seconds).Draw(0, seconds, t => (At(t) + 0.35 * At(t - Echo)) * (0.8 + 0.2 * Math.Sin(2 * Math.PI * 61 * t)))
            .Driven(1.8).Through(Band.High, 300).Through(Band.Peak, 1700, 1.2, 7).Through(Band.Low, 4600).Faded().Loud(-13).Samples;

        double At(double t)
        {
            double place = t * rate;
            int k = (int)place;
            return place >= 0 && k + 1 < voice.Length ? voice[k] + (voice[k + 1] - voice[k]) * (place - k) : 0;
        }
    }
}
