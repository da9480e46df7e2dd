using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

public static partial class Toys
{
    private const string Waltz = "Dance1";
    private const float Finale = 25;        // seconds into her dance
    private const float Risen = 0.21f;      // units that her stage comes up
    private const float FigureSize = 0.085f; // of a woman's

    /// <summary>As long as the dance: a comb of steel that has forgotten two of its teeth.</summary>
    private static readonly AudioClip Comb = new("Comb", 6, static () =>
    {
        int[] tune = [0, 4, 7, 12, 7, 4, 2, 5, 9, 14, 9, 5, -1, 2, 7, 11, 7, 2, 0, 4, 7, 12, 16, 12];
        var s = new Sketch(6);
        foreach (var (beat, note) in tune.Index())
        {
            double hertz = 1046 * Math.Pow(2, note / 12.0);
            s.Strike(beat * 0.24, [hertz, hertz * 2.01, hertz * 5.4], 0.55, beat % 6 == 0 ? 0.5 : 0.3, 0.004).Burst(beat * 0.24, 5200, 1, 0.0002, 0.005, 0.16);
        }
        return s.InRoom(0.3, 0.15, 0.2).Faded().Loud(-20).Samples;
    });

    private static readonly Material[] glazes =
    [
        new("porcelain") { Colour = new(0.86f, 0.87f, 0.9f, 1), Roughness = 0.12f }, new("rose") { Colour = new(0.85f, 0.3f, 0.38f, 1), Roughness = 0.15f },
        new("jade") { Colour = new(0.16f, 0.5f, 0.3f, 1), Roughness = 0.15f },
        new("gilt") { Colour = new(0.85f, 0.55f, 0.16f, 1), Roughness = 0.25f, Metal = 1 },
        new("midnight") { Colour = new(0.04f, 0.07f, 0.3f, 1), Roughness = 0.12f },
    ];

    /// <summary>Its button opens the lid: up comes somebody a hand high, dances once, and goes back to bed. Each time she has something else on.</summary>
    public static readonly Template MusicBox = new Thing("MusicBox", 1.4f, Stuff.Wood)
    {
        Use = ItemUse.Run, Hurt = 14,
        Parts = static it =>
        {
            var (lid, stage, top) = (it.Child("part.lid")!, it.Child("part.stage")!, it.Child("marker.notes")!);
            var shut = lid.LocalPosition;
            var (dancer, figure, view) = Figurine();
            dancer.LocalPosition = it.Child("marker.figure")!.LocalPosition - stage.LocalPosition;
            stage.Add(dancer);
            var up = it.Add(new SceneObject("up") { LocalPosition = stage.LocalPosition.AddY(Risen) });
            var leaf = new SetTransformPosRotComponent
            {
                activationEventList = [OnGunTriggerStart, OnCustomActionTwo], targetTransform = lid,
                steps = [new(shut, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -1.9f)), new(shut, Quaternion.Identity)],
            };
            var lift = new SetTransformPosRotComponent
            {
                activationEventList = [OnGunTriggerStart, OnDelayFinished], targetTransform = stage,
                steps = [new(default, Quaternion.Identity, 0.5f, Like: up), new(stage.LocalPosition, Quaternion.Identity, 0.7f)],
            };
            var (first, last) =
                (new GenericItemComponentActivator { activationEventList = [OnGunTriggerStart] },
                    new GenericItemComponentActivator { activationEventList = [OnCustomActionOne] });
            var dress = new MaterialSortComponent { target = view, materials = glazes, allMaterials = true };
            first.activateEvents.Add(() => Choose(0));
            first.activateEvents.Add(() => Rise(dancer, FigureSize));
            first.activateEvents.Add(dress.ActivateComponent);
            last.activateEvents.Add(() => Choose(1));
            last.activateEvents.Add(() => Rise(dancer, 0));
            var lamp = it.Add(new SceneObject("light", new LightCone { angle = 360, haze = 0, colour = new(1, 0.8f, 0.5f), strength = 0.9f, reach = 3 })
            {
                LocalPosition = top.LocalPosition,
            });
            lamp.SetActive(false);
            var heads = new ItemComponentTargetFilter { targetableLayers = Patrons | Layers.Mask(Layers.Character), targetableBodyParts = BodyPartType.Head };
            Feel(it, "ears", 5,
                new()
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnCustomActionOne], maxActivations = 0, collidersSize = 60,
                    filter = heads,
                });
            return
            [
                heads, new GetNPCBodyPartComponent
                {
                    activationEventList = [OnCollisionTriggerEnter], deactivationEventList = [OnCustomActionThree],
                    targetBodyPart = BodyParts.hatPoint, eventToCall = OnCustomActionThree,
                },
                new ParticleEmitterComponent
                {
                    activationEventList = [OnCustomActionThree], deactivationEventList = [OnCustomActionOne], playAtPosition = true, unParent = true,
                    pooling = [.. Enumerable.Range(0, 6).Select(_ => Halo(it))], timeToReturn = 7,
                },
                new NPCExpressionComponent { activationEventList = [OnCollisionTriggerEnter], overrideEmotional = true, emotionType = EmotionType.Enthralled },
                first, last, dress, leaf, lift, new GunTriggerComponent { uses = float.MaxValue },
                new AnimationTriggerComponent
                {
                    activationEventList = [OnGunTriggerStart], parameterType = AnimationTriggerComponent.ParameterType.Trigger,
                    parameterName = Waltz, startsAt = Finale, animator = figure, onFinishedActivationEvent = OnCustomActionOne,
                },
                new AnimationTriggerComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnCustomActionOne],
                    parameterType = AnimationTriggerComponent.ParameterType.Float, parameterName = "Speed", floatValue = 1, animator = figure,
                },
                new DelayComponent { activationEventList = [OnCustomActionOne], delay = 0.2f, breakDelayOnDisabled = false },
                new DelayComponent
                {
                    activationEventList = [OnCustomActionOne], delay = 0.6f, breakDelayOnDisabled = false, invokeItemAction = false,
                    activationEventType = OnCustomActionTwo,
                },
                new SimpleObjectActivatorComponent { activationEventList = [OnGunTriggerStart], deactivationEventList = [OnCustomActionTwo], target = lamp },
                new ParticleEmitterComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnCustomActionOne],
                    particles = Notes(it), followPathTransform = lamp, path = Spiral(it, top.LocalPosition), pathDuration = 5.5f,
                },
                new RotateAnimationByCurveComponent
                {
                    activationEventList = [OnGunTriggerStart], deactivationEventList = [OnCustomActionOne],
                    targetObject = it.Child("part.key"), repeatInverted = false, timeScaleMovement = 2, xAxis = static way => 360 * way,
                },
                Sound(it, Comb, OnGunTriggerStart),
            ];

            void Choose(int step)
            {
                leaf.SetStep(step);
                lift.SetStep(step);
            }
        },
    };

    /// <summary>There is no room for her in the box at her full height.</summary>
    private static void Rise(SceneObject dancer, float size)
    {
        dancer.SetActive(true);
        var grows = Tween.Grow(dancer, new Vector3(Math.Max(size, FigureSize / 8)), 0.45f);
        if (size == 0) grows.Ended = () => dancer.SetActive(false);
    }

    private static (SceneObject, Animator, View) Figurine()
    {
        var model = Figure.ModelOf("Paloma");
        var picture = model.Build();
        var steps = new Animator(picture.Get<SkinView>()!, Skeleton.Of(model)) { RootMotion = false, Speed = 0 };
        var figure = new SceneObject("figure") { LocalScale = new(FigureSize / 8), LocalRotation = Yaw.Turn(MathF.PI) };
        figure.Add(new SceneObject("steps", steps));
        figure.Add(picture);
        figure.SetActive(false);
        return (figure, steps, picture.Get<SkinView>()!);
    }

    private static ParticleSystem Notes(SceneObject it)
    {
        var notes = new ParticleSystem
        {
            shape = ParticleShape.Star, playOnStart = false, rate = 9, duration = 6, life = (0.7f, 1.3f), speed = (0.1f, 0.4f), size = (0.05f, 0.1f),
            spread = 180, gravity = -0.02f, glows = true,
            startColour = new(1, 0.75f, 0.4f, 0.9f), endColour = new(1, 0.4f, 0.7f, 0),
        };
        it.Add(new SceneObject("notes", notes));
        return notes;
    }

    /// <summary>The same round the head of somebody who listens.</summary>
    private static ParticleSystem Halo(SceneObject it)
    {
        var notes = Notes(it);
        (notes.radius, notes.size) = (0.9f, (0.1f, 0.2f));
        return notes;
    }

    /// <summary>Twice round, and up.</summary>
    private static SceneObject[] Spiral(SceneObject it, Vector3 from) =>
    [
        .. Enumerable.Range(0, 17).Select(i => it.Add(new SceneObject("way")
        {
            LocalPosition = from + new Vector3(0.35f * MathF.Cos(i * MathF.PI / 4), i * 0.075f, 0.35f * MathF.Sin(i * MathF.PI / 4)),
        })),
    ];
}
