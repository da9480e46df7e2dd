using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip Clockwork = new("Clockwork", 1, static () =>
    {
        var s = new Sketch(1.2);
        for (int i = 0; i < 18; i++) s.Strike(i / 15.0, [1700, 2900, 4300], 0.03, i % 5 == 0 ? 0.35 : 0.2, 0.05).Burst(i / 15.0, 2600, 1, 0.0003, 0.008, 0.4);
        return s.Burst(0, 700, 0.8, 0.01, 30, 0.05).Looped(0.2).Loud(-24).Samples;
    });

    /// <summary>What it thinks about the way.</summary>
    private static readonly AudioClip[] Beeps =
    [
        .. new[] { (880, 1320), (1180, 740), (990, 990) }.Select(static (tone, i) => new AudioClip($"Beep{i}", 0.4f, () => new Sketch(0.4)
            .Sine(0, tone.Item1, tone.Item1, 0.1, 0.004, 0.1, 1).Sine(0, tone.Item1 * 3, tone.Item1 * 3, 0.1, 0.004, 0.08, 0.3)
            .Sine(0.16, tone.Item2, tone.Item2, 0.12, 0.004, 0.12, 1)
            .Sine(0.16, tone.Item2 * 3, tone.Item2 * 3, 0.1, 0.004, 0.08, 0.3).Faded().Loud(-24).Samples)),
    ];

    /// <summary>The number of what is wound up: now and then one of them can't wait.</summary>
    private const int Windups = 2;

    /// <summary>One toy of a shelf sets off by itself.</summary>
    public static SceneObject Impatience() => new("impatience", new BaseItemEventController
    {
        id = Windups, controllerType = BaseItemEventController.ControllerType.Random, loop = true, loopDelayToActive = 35, chanceToFail = true, failChance = 65,
        onBeginActivationEventList = [OnDrop],
    });

    /// <summary>Let go, it marches on for nine seconds, through whatever stands there, and its key runs down as fast as it marches.</summary>
    public static readonly Template TinRobot = new Thing("TinRobot", 2, Stuff.Metal)
    {
        BreaksAt = 9, Knocks = 3, Hurt = 18, Group = Windups,
        Parts = static it =>
        [
            new TimeCounterComponent { activationEventList = [OnDrop], deactivationEventList = [OnGrab], timeThresholds = [1, 10] },
            new RigidBodyConstrainsComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab],
                freeze = Freeze.TurnX | Freeze.TurnZ,
            },
            new LoopComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], loopDelayToActive = 0.16f,
                loopDelayToDeactivate = 0.16f,
                onBeginActivationEventList = [OnCustomActionOne], onFinishActivationEventList = [OnCustomActionOne],
            },
            new ApplyForceToSelfComponent
            {
                activationEventList = [OnCustomActionOne], forceDirectionType = ApplyForceToSelfComponent.ForceDirectionType.RelativeContinuous,
                forceMode = ForceMode.Impulse, force = new(0, 4, 5),
            },
            new SpeedChangeComponent { activationEventList = [OnSecondTimeThreshold], newVelocity = Vector3.Zero },
            new RotateAnimationByCurveComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab],
                targetObject = it.Child("part.key"), repeatInverted = false, zAxis = static way => 360 * way,
                timeDirection = -1, useRigidBodyVelocity = true, rotateMultiplier = 0.3f, minValueVelocityToRotate = 0.2f,
            },
            Hum(it, Clockwork, OnFirstTimeThreshold, OnSecondTimeThreshold, OnGrab),
            new SoundEffectComponent
            {
                activationEventList = [OnFirstTimeThreshold], deactivationEventList = [OnSecondTimeThreshold, OnGrab], clips = Beeps, playOneShot = false,
                loop = true, repeatDelay = 0.5f, repeatSuccessChance = 55,
                audioSource = it.Add(new SceneObject("voice")).Add(new AudioSource { SpatialBlend = 1, MinDistance = 3 }),
            },
        ],
    };
}
