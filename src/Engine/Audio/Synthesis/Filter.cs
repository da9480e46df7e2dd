namespace LastOrders.Engine;

public enum Band { Low, High, Pass, Peak }

/// <summary>A second-order filter whose settings may change while it runs.</summary>
public struct Filter
{
    private double b0, b1, b2, a1, a2, z1, z2;

    public Filter(Band band, double hertz, double q = 0.707, double decibels = 0) => Tune(band, hertz, q, decibels);

    public void Tune(Band band, double hertz, double q = 0.707, double decibels = 0)
    {
        double w = 2 * Math.PI * Math.Clamp(hertz, 10, AudioClip.Rate * 0.45) / AudioClip.Rate;
        double cos = Math.Cos(w), alpha = Math.Sin(w) / (2 * q), gain = Math.Pow(10, decibels / 40), a0 = 1 + alpha;
        (b0, b1, b2) = band switch
        {
            Band.Low => ((1 - cos) / 2, 1 - cos, (1 - cos) / 2),
            Band.High => ((1 + cos) / 2, -(1 + cos), (1 + cos) / 2),
            Band.Pass => (alpha, 0, -alpha),
            _ => (1 + alpha * gain, -2 * cos, 1 - alpha * gain),
        };
        (a1, a2) = (-2 * cos, 1 - alpha);
        if (band == Band.Peak) (a0, a2) = (1 + alpha / gain, 1 - alpha / gain);
        b0 /= a0;
        b1 /= a0;
        b2 /= a0;
        a1 /= a0;
        a2 /= a0;
    }

    public double Next(double x)
    {
        double y = b0 * x + z1;
        z1 = b1 * x - a1 * y + z2;
        z2 = b2 * x - a2 * y;
        return y;
    }
}
