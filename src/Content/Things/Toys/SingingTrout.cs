using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const float Beat = 0.5f, Verse = 16 * Beat + 0.4f, Rests = 40, Battery = 26;  // seconds

    /// <summary>What to do with the drunken sailor: half-tones above the first note, and quarters of a beat.</summary>
    private static readonly (int Note, int Quarters)[] shanty =
    [
        (7, 2), (7, 1), (7, 1), (7, 2), (7, 1), (7, 1), (7, 2), (0, 2), (3, 2), (7, 2),
        (5, 2), (5, 1), (5, 1), (5, 2), (5, 1), (5, 1), (5, 2), (-2, 2), (2, 2), (5, 2),
        (7, 2), (7, 1), (7, 1), (7, 2), (7, 1), (7, 1), (7, 2), (9, 2), (10, 2), (12, 2),
        (10, 2), (7, 2), (5, 2), (2, 2), (0, 4), (0, 4),
    ];

    private static readonly AudioClip Shanty = new("Shanty", Verse, static () =>
    {
        var s = new Sketch(Verse);
        double at = 0.05;
        for (int beat = 0; beat < 16; beat++)
        {
            double bass = 73.4 * Math.Pow(2, (beat / 4 == 1 ? -2 : 0) / 12.0);
            s.Strike(0.05 + beat * Beat, [bass, bass * 2, bass * 3], 0.35, beat % 2 == 0 ? 0.5 : 0.25, 0.002)
                .Burst(0.05 + beat * Beat + Beat / 2, 3800, 0.8, 0.001, 0.04, 0.14);
        }
        foreach (var (note, quarters) in shanty)
        {
            double length = quarters * Beat / 4, hertz = 146.8 * Math.Pow(2, note / 12.0), phase = 0;
            var (throat, nose) = (new Filter(Band.Pass, 640, 3), new Filter(Band.Pass, 1150, 4));
            s.Draw(at, length, t =>
            {
                double open = Math.Min(1, t * 22) * Math.Clamp((length - t) * 18, 0, 1), sum = 0;
                phase += hertz * (1 - 0.05 * Math.Exp(-t * 40) + 0.006 * Math.Sin(t * 36)) / Sketch.Rate;
                for (int h = 1; h < 18; h++) sum += Math.Sin(2 * Math.PI * phase * h) / h;
                return 1.3 * (throat.Next(sum) + 0.7 * nose.Next(sum)) * open;
            });
            at += length;
        }
        return s.Driven(1.4).Through(Band.High, 230).InRoom(0.2, 0.08, 0.1).Loud(-20).Samples; // out of a very small loudspeaker
    });

    private static readonly AudioClip[] Gargles =
    [
        .. new[] { 1, 1.19, 0.84 }.Select(static (pitch, i) => new AudioClip($"Gargle{i}", 0.5f, () => new Sketch(0.45)
            .Sine(0, 294 * pitch, 196 * pitch, 0.12, 0.01, 0.3, 1).Sine(0, 588 * pitch, 392 * pitch, 0.12, 0.01, 0.25, 0.6)
            .Sine(0, 882 * pitch, 588 * pitch, 0.12, 0.01, 0.2, 0.5)
            .Bubble(0.1, 700, 0.5, 0.4).Bubble(0.18, 900, 0.4, 0.4).Driven(1.6).Faded().Loud(-18).Samples)),
    ];

    /// <summary>Sings to whoever comes by while somebody looks, three verses in all; then its battery is flat. As a club it never tires.</summary>
    public static readonly Template SingingTrout = new Thing("SingingTrout", 1.6f, Stuff.Wood)
    {
        BreaksAt = 10, Knocks = 5, Punch = 4, Hurt = 18,
        Parts = static it =>
        {
            var eye = new NewTriggerDetectionComponent
            {
                activationEventList = [OnStart, OnDelayFinished], deactivationEventList = [OnCollisionTriggerEnter], maxActivations = 0, collidersSize = 200,
                useOnlyRigidBodyCollsion = true,
                detectionType = NewTriggerDetectionComponent.DetectionType.Enter, requireVisibilityForLocalActivation = true,
                layers = Patrons | Layers.Mask(Layers.Character, Layers.PlayerRole),
            };
            Feel(it, "marker.eye", 5, eye);
            return
            [
                new DelayComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], delay = Verse, invokeItemAction = false, activationEventType = OnCustomActionOne,
                    breakDelayOnDisabled = false,
                },
                new DelayComponent { activationEventList = [OnCollisionTriggerEnter], delay = Rests, breakDelayOnDisabled = false },
                new TimeCounterComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnCustomActionOne], continuousCounter = true,
                    timeThresholds = [Battery - Verse / 2],
                },
                new DisableComponentsComponent { activationEventList = [OnFirstTimeThreshold], components = [eye] },
                Turns("part.head", Verse, yAxis: static way => 62 * Math.Clamp(MathF.Sin(way * MathF.PI) * 9, 0, 1)),
                Turns("part.jaw", Beat / 2, zAxis: static way => -26 * MathF.Sin(way * MathF.PI)),
                Turns("part.tail", Beat, yAxis: static way => -34 * MathF.Max(0, MathF.Sin(way * MathF.Tau))),
                Sound(it, Shanty, OnCollisionTriggerEnter),
                new CollisionDetectionComponent { activationEventList = [OnGrab], deactivationEventList = [OnDrop], minimumCollisionVelocity = 6 },
                new SoundEffectComponent { activationEventList = [OnCollisionEnter], clips = Gargles, audioSource = it.Add(new SceneObject("voice"))
                    .Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 }) },
            ];

            RotateAnimationByCurveComponent Turns(string part, float seconds, Func<float, float>? yAxis = null, Func<float, float>? zAxis = null) => new()
            {
                activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnCustomActionOne], targetObject = it.Below(part),
                repeatInverted = false, timeScaleMovement = seconds, yAxis = yAxis, zAxis = zAxis,
            };
        },
    };
}
