using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Squeak = new("Squeak", 0.35f, static () => new Sketch(0.3)
        .Sine(0, 620, 1250, 0.03, 0.004, 0.12, 1).Sine(0, 1240, 2500, 0.03, 0.004, 0.08, 0.35).Sine(0.12, 1150, 520, 0.05, 0.006, 0.16, 0.7)
        .Burst(0, 2500, 0.8, 0.005, 0.1, 0.12).Faded().Loud(-19).Samples);

    private static readonly AudioClip Squeal = new("Squeal", 0.5f, static () => new Sketch(0.45)
        .Sine(0, 900, 2100, 0.02, 0.003, 0.1, 1).Sine(0, 1800, 4200, 0.02, 0.003, 0.06, 0.4).Sine(0.1, 2000, 700, 0.04, 0.005, 0.3, 0.9)
        .Burst(0, 3200, 0.8, 0.002, 0.14, 0.25).Driven(1.5).Faded().Loud(-14).Samples);

    private static readonly AudioClip Homesick = new("Homesick", 0.9f, static () => new Sketch(0.8)
        .Sine(0, 980, 700, 0.16, 0.02, 0.4, 1).Sine(0, 1960, 1400, 0.16, 0.02, 0.3, 0.3).Sine(0.38, 780, 430, 0.2, 0.02, 0.45, 0.8)
        .Burst(0, 2500, 0.8, 0.01, 0.3, 0.06).Faded().Loud(-21).Samples);

    /// <summary>
    /// Swims, and says what it thinks of being touched, of being flung, and once of being taken out of the water. Nobody whom it hits can stay cross.
    /// </summary>
    public static readonly Template RubberDuck = new Thing("RubberDuck", 0.5f, Stuff.Soft)
    {
        Hurt = 5,
        Parts = static it =>
        {
            const float Flung = 9; // units a second
            var swims = new SineWaveObjectComponent();
            swims.onLeaveAreaTimeOut.Add(() => SoundManager.instance.OrNull()?.playSound(Homesick, it.Position, 1));
            return
            [
                swims,
                new Wobble { frequency = 4.2f },
                new CollisionDetectionComponent { activationEventList = [OnStart], minimumCollisionVelocity = 1.5f, maximumCollisionVelocity = Flung },
                new CollisionDetectionComponent
                {
                    activationEventList = [OnStart], minimumCollisionVelocity = Flung, customActivationEventTypeOnEnter = OnCustomActionOne,
                    invokeActionEvents = false,
                },
                new NPCExpressionComponent
                {
                    activationEventList = [OnCollisionEnter, OnCustomActionOne], overrideEmotional = true, emotionType = EmotionType.MildAmusement,
                },
                Sound(it, Squeak, OnCollisionEnter, OnGrab), Sound(it, Squeal, OnCustomActionOne),
            ];
        },
    };
}
