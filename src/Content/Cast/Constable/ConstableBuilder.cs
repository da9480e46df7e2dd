namespace LastOrders.Content;

/// <summary>Puts the police machine together: a body like everybody's in boxes, seven parts of one skin, lights, steam, and a claw on a rope.</summary>
internal sealed class ConstableBuilder
{
    private static readonly Physique build = new(Weight: 3)
    {
        Boxes = new Dictionary<string, (Vector3, Vector3)>
        {
            ["head"] = (new(1.5f, 1.2f, 1.2f), new(0, 0.68f, 0)), ["torso"] = (new(2.2f, 1.65f, 1.7f), new(0, 0.62f, 0.06f)),
            ["waist"] = (new(1.2f, 0.5f, 1), new(0, 0.2f, 0)), ["pelvis"] = (new(1.15f, 0.5f, 0.9f), default),
            ["UpperArm"] = (new(0.8f, 1.1f, 0.8f), new(0, 0.3f, 0)), ["LowerArm"] = (new(0.9f, 1, 0.9f), new(0, 0.5f, 0)),
            ["Hand"] = (new(0.8f, 0.95f, 1), new(0, 0.45f, 0)), ["UpperLeg"] = (new(0.75f, 1.2f, 0.8f), new(0, 0.64f, 0)),
            ["LowerLeg"] = (new(0.75f, 1.2f, 0.8f), new(0, 0.6f, 0)), ["Foot"] = (new(0.72f, 1.25f, 0.45f), new(0, 0.14f, 0.04f)),
        },
    };

    private static readonly Template dust = new("Dust", static () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Smoke, loop = false, rate = 0, burst = 70, duration = 0.1f, life = (0.5f, 1.1f), speed = (3, 9), size = (0.3f, 0.6f), growth = 3,
        spread = 88, gravity = -0.02f, drag = 3.5f, startColour = new(0.62f, 0.5f, 0.38f, 0.5f), endColour = new(0.5f, 0.42f, 0.34f, 0),
    }));

    /// <summary>Out of a dent, now and then; and what rises from it for the rest of the night.</summary>
    private static readonly Template crackles = new("Crackles", static () => new SceneObject("", Currents.Crackle(5)));

    private static readonly Template smoulders = new("Smoulders", static () => new SceneObject("", new BurnSmokeRotation(), new ParticleSystem
    {
        shape = ParticleShape.Smoke, rate = 5, life = (0.9f, 1.8f), speed = (0.5f, 1.1f), size = (0.12f, 0.24f), spread = 20, growth = 3, gravity = -0.06f,
        startColour = new(0.12f, 0.12f, 0.13f, 0.4f), endColour = new(0.3f, 0.3f, 0.3f, 0),
    }));

    /// <summary>His head is a box: what people wear on theirs sits elsewhere on it, and is larger.</summary>
    private static readonly (Func<Bipedal, SceneObject?>, Vector3)[] WornAt =
    [
        (static he => he.hatPoint, new(0, 1.3f, 0)), (static he => he.glassPoint, new(0, 0.85f, 0.65f)), (static he => he.maskPoint, new(0, 0.65f, 0.65f)),
        (static he => he.nosePoint, new(0, 0.65f, 0.65f)), (static he => he.mouthPoint, new(0, 0.35f, 0.65f)),
    ];

    private readonly BossBip body = Figure.Build<BossBip>("Boss", build);
    private readonly SceneObject top, picture;
    private readonly SkinView view;
    private readonly LoosePart claw;

    public ConstableBuilder()
    {
        top = body.Object.Root;
        view = top.GetBelow<SkinView>()!;
        picture = view.Object.Children[0];
        foreach (var limb in body.marionette!.Muscles) limb.Body.Object.Add(new WindowBones());
        foreach (var (point, at) in WornAt) (point(body)!.LocalPosition, point(body)!.LocalScale) = (at, new(2));
        claw = Loose("claw");
    }

    private Animator Animator => body.animator!;

    /// <param name="dented">What flies off with the first dent.</param>
    /// <param name="broken">What flies off at the end.</param>
    public void Add(DestructibleBodyPartType part, int health, string[] dented, string[] broken)
    {
        string[] whole = part == DestructibleBodyPartType.head ? ["head.0", "cap.0"] : [$"{part}.0"];
        top.Add(new SceneObject($"Part {part}", new DamageableBodyPart
        {
            partType = part, view = view, particleOnDamaged = Sparks(30), particleOnBroken = Sparks(110),
            oneDamagePerHit = part is DestructibleBodyPartType.camera or DestructibleBodyPartType.siren, // glass is glass
            breakDamageLevel = part == DestructibleBodyPartType.legs ? 1 : null,
            damageLevels =
            [
                new(health) { objects = whole },
                new((health + 1) / 2)
                {
                    objects = [$"{part}.1"], falls = [.. dented.Select(Loose)], thisStateParticles = [crackles], permanentParticles = [smoulders],
                },
                new(0) { objects = [$"{part}.2"], falls = [.. broken.Select(name => name == "claw" ? claw : Loose(name))] },
            ],
        }));
    }

    public SceneObject Finish(AIAgent agent, AISoundsData lines, Dictionary<DestructibleBodyPartType, GlobalStateData[]> without,
        Dictionary<DestructibleBodyPartType, AudioClip> complaints, string[] remains, AudioClip[] verdicts)
    {
        var faces = picture.Child("faces")!;
        var pictures = faces.Get<MeshView>()!.Mesh!.Materials.ToDictionary(static face => face.Name["face.".Length..], static face => face.Picture!);
        var voice = Hang("head", "Voice", new AudioSource { Group = AudioGroup.Voice, SpatialBlend = 1, MinDistance = 8, MaxDistance = 90 });
        voice.Object.Add(new LipSync());
        var howl = Hang("torso", "Howl",
            new AudioSource { Clip = Robots.Howl, Loop = true, SpatialBlend = 1, MinDistance = 5, MaxDistance = 60, Volume = 0.5f });
        var sounds = new AISoundsController { DialogueAudioSource = voice, BodyAudioSource = voice, AISoundsScriptableObj = lines };
        var face = new BossFacialExpressions { view = view, faces = pictures, rows = ScreenRows.Of(pictures) };
        var siren = new BossSirenController
        {
            view = view, howl = howl, red = Beacon("lShoulder", new(1, 0.06f, 0.03f)), blue = Beacon("rShoulder", new(0.06f, 0.18f, 1)),
        };
        var torso = new BossAimTorso
        {
            bipedal = body, swivel = Animator.Object.Add(new SwivelIK()),
            servo = Hang("waist", "Servo", new AudioSource { Clip = Robots.Servo, Loop = true, SpatialBlend = 1, MinDistance = 4, MaxDistance = 40 }),
        };
        Animator.Object.Add(new SceneObject("NearArea", new BossNearArea { agent = agent },
            new SphereCollider { Radius = 14, IsTrigger = true, LooksEvery = 3 }, new RigidBody { IsKinematic = true })
        { Layer = Layers.NearArea });
        var (flying, rope) = Claw();
        var hook = new BossHook { claw = flying, sitting = claw, rope = rope, view = view, bipedal = body, outSound = Robots.Winch };
        var sparks = top.Add(Sparks(22, waits: true).Build());
        LoosePart[] left = [.. remains.Select(Loose)];
        foreach (var part in picture.Children.Where(part => part == faces || part.Name.StartsWith("loose.", StringComparison.Ordinal)).ToArray())
            part.DestroyNow();

        var twitch = new SkeletonTwitch
        {
            skeletonBones = [.. ((string[])["torso", "head", "lUpperArm", "rUpperArm", "lLowerArm", "rLowerArm"]).Select(Animator.Bone)],
            isAnimated = true, bonesToTwitch = 1, maxRotation = 14, Enabled = false,
        };
        var ticks = new AttackWindUpSounds
        {
            windUpSounds = [.. Robots.Ticks.Select(static (tick, i) => new WindUpSound(MathF.Sqrt(i / (Robots.Ticks.Length - 1f)), tick))],
            audioSource = Hang("torso", "Ticks", new AudioSource { SpatialBlend = 1, MinDistance = 8, MaxDistance = 60 }),
        };
        foreach (Component part in (Component[])[twitch, ticks, sounds, face, siren, torso, hook, agent]) top.Add(part);
        top.Add(new BossActionController
        {
            faceController = face, sirenController = siren, hook = hook, soundsController = sounds, torsoControl = torso, complaints = complaints,
            verdicts = verdicts, skeletonTwitch = twitch, windUpSoundsController = ticks, steam = Steam(), sparks = sparks.Get<ParticleSystem>()!,
            dust = dust, impact = Sparks(260), without = without, remains = left,
            windUp = Robots.WindUp, stomp = Robots.Stomp, tears = Robots.TearsOff, hiss = Robots.Steam,
        });
        return top;
    }

    /// <summary>Sits on the bone that carries it, and is made when it flies off.</summary>
    private LoosePart Loose(string name)
    {
        var shown = picture.Child("loose." + name)!;
        var place = new SceneObject("loose." + name);
        place.SetPose(shown.Position, shown.Rotation);
        Animator.Bone(Carrier(name)).Add(place, keepWorldPose: true);
        return new(place, Scrap.Named(name), shown.Get<MeshView>()!.Mesh!.Bounds.Size / 2);
    }

    private static string Carrier(string part) => part switch
    {
        "cap" or "head" or "sign" => "head",
        "body" or "camera" or "keg" => "torso",
        "sirenL" or "leftShoulder" => "lShoulder",
        "sirenR" or "rightShoulder" => "rShoulder",
        "leftArm" or "claw" => "lLowerArm",
        "rightArm" or "glove" => "rLowerArm",
        _ => (part[^1] == 'L' ? "l" : "r") + (part[..^1] switch { "boot" or "sock" => "Foot", "shin" => "LowerLeg", _ => "UpperLeg" }),
    };

    private T Hang<T>(string bone, string name, T part) where T : Component
    {
        Animator.Bone(bone).Add(new SceneObject(name, part));
        return part;
    }

    /// <summary>Sweeps walls and faces from above his shoulder.</summary>
    private LightCone Beacon(string shoulder, Vector3 colour)
    {
        var light = new LightCone { colour = colour, angle = 360, reach = 26, haze = 0, strength = 0 };
        var lamp = new SceneObject("Light", light) { LocalPosition = new((shoulder[0] == 'l' ? -1 : 1) * 1.35f, 5.7f, 0) };
        Animator.Bone(shoulder).Add(lamp, keepWorldPose: true);
        return light;
    }

    private (SceneObject, LineView) Claw()
    {
        var rope = new LineView { startColour = new(0.10f, 0.06f, 0.03f, 1), endColour = new(0.16f, 0.10f, 0.05f, 1), startWidth = 0.11f, endWidth = 0.09f };
        var claw = new SceneObject("claw", new MeshView(Model.Load(Scrap.Machine).Find("loose.claw")!.Mesh!), rope, new RigidBody { IsKinematic = true });
        claw.SetActive(false);
        return (top.Add(claw), rope);
    }

    private ParticleSystem Steam()
    {
        var steam = Hang("torso", "Steam", new ParticleSystem
        {
            shape = ParticleShape.Smoke, playOnStart = false, rate = 46, life = (0.7f, 1.5f), speed = (2.5f, 5), size = (0.25f, 0.5f), growth = 3.2f,
            spread = 50,
            gravity = -0.1f, drag = 1.6f, startColour = new(0.9f, 0.9f, 0.95f, 0.55f), endColour = new(0.8f, 0.8f, 0.85f, 0),
        });
        (steam.Object.LocalPosition, steam.Object.LocalRotation) = (new(0, 1.3f, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2));
        return steam;
    }

    private static Template Sparks(int burst, bool waits = false) => new("Sparks", () => new SceneObject("", new ParticleSystem
    {
        shape = ParticleShape.Spark, playOnStart = !waits, loop = false, rate = 0, burst = burst, duration = 0.1f, life = (0.25f, 0.9f), speed = (3, 13),
        size = (0.03f, 0.075f), spread = 180, gravity = 0.7f, drag = 0.8f, stretch = 0.035f, startColour = new(1, 0.78f, 0.36f, 1),
        endColour = new(1, 0.25f, 0.05f, 0),
        glows = true, collides = burst > 60, bounce = 0.4f, collidesWith = Layers.Mask(Layers.Scene),
    }));
}
