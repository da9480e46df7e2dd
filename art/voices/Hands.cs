namespace LastOrders.Art;

/// <summary>Those who clap while others call.</summary>
/// <param name="Share">How loud they are beside the voices.</param>
/// <param name="Slowest">Claps a second, as <paramref name="Fastest"/>.</param>
/// <param name="Whistles">So many of them know how to.</param>
public sealed record Hands(int People, double Share, double Slowest = 3.2, double Fastest = 5.2, int Whistles = 0)
{
    /// <summary>Among the voices that are there already.</summary>
    public void Clap(float[] left, float[] right, Noise noise)
    {
        double seconds = (double)left.Length / AudioClip.Rate;
        Sketch one = new(seconds, noise.Below(9999)), other = new(seconds, noise.Below(9999));
        for (int i = 0; i < People; i++)
        {
            double rate = noise.Range(Slowest, Fastest), hertz = noise.Range(900, 1900), level = noise.Range(0.4, 1), end = seconds - 0.4 - noise.Range(0, 1.3);
            var (sin, cos) = Math.SinCos((noise.Range(-0.8, 0.8) + 1) * Math.PI / 4);
            for (double at = noise.Range(0.1, 0.8); at < end; at += noise.Range(0.93, 1.07) / rate)
                foreach (var (side, share) in new[] { (one, cos), (other, sin) })
                    side.Burst(at, hertz, 1.6, 0.0005, 0.05, level * share).Burst(at, hertz * 2.3, 1, 0.0003, 0.02, level * share * 0.5);
        }
        for (int i = 0; i < Whistles; i++) Whistle(noise.Chance(0.5) ? one : other, noise.Range(0.4, 3));

        double gain = Share * (Loudness(left) + Loudness(right)) / (Loudness(one.Samples) + Loudness(other.Samples));
        for (int i = 0; i < left.Length; i++)
        {
            left[i] += (float)(one.Samples[i] * gain);
            right[i] += (float)(other.Samples[i] * gain);
        }
    }

    private static double Loudness(float[] samples) => Math.Sqrt(samples.Sum(static s => (double)s * s));

    /// <summary>Two fingers in the mouth: up, and trembling down.</summary>
    private static void Whistle(Sketch side, double at)
    {
        double hertz = side.Noise.Range(1900, 2600), length = side.Noise.Range(0.35, 0.6), phase = 0;
        side.Draw(at, length, t =>
        {
            double way = t / length;
            phase += 2 * Math.PI * hertz * (way < 0.45 ? 0.72 + 0.5 * way : 1 + 0.35 * Math.Sin((way - 0.45) * 4)) / Sketch.Rate;
            return 0.35 * Math.Sqrt(Math.Sin(Math.PI * way)) * (Math.Sin(phase) + 0.12 * side.Noise.White());
        });
    }
}
