using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Moo = new("Moo", 1.6f, static () =>
    {
        double phase = 0;
        var (nose, throat) = (new Filter(Band.Pass, 620, 2.2), new Filter(Band.Pass, 330, 2.5));
        return new Sketch(1.5).Draw(0, 1.5, t =>
        {
            double hertz = 128 + 42 * Math.Min(1, t / 0.35) - 50 * Math.Max(0, t - 0.9) + 2.5 * Math.Sin(t * 33), sum = 0;
            phase += hertz / Sketch.Rate;
            for (int h = 1; h < 16; h++) sum += Math.Sin(2 * Math.PI * phase * h) / h;
            return (nose.Next(sum) + 1.4 * throat.Next(sum)) * Math.Min(1, t * 9) * Math.Clamp((1.5 - t) * 4, 0, 1);
        }).Driven(1.5).Loud(-17).Samples;
    });

    /// <summary>Says moo when it is turned over: in the hand, in the air, on the way to somebody's head.</summary>
    public static readonly Template MooBox = new Thing("MooBox", 0.6f, Stuff.Metal)
    {
        Hurt = 12,
        Parts = static it =>
        [
            new AngleDetectorComponent { activationEventList = [OnStart], currentAxis = AngleDetectorComponent.RotationAxis.Y, detectionRange = 210 },
            Sound(it, Moo, OnActivationAngleExit),
        ],
    };
}
