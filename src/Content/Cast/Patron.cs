namespace LastOrders.Content;

/// <summary>Somebody who can be met in a bar: a body from the cast with a temper and a number. His voice goes by his name, too.</summary>
public sealed record Patron(string Name, EnemyAnimationData Style)
{
    /// <summary>Chance of a blow in each frame in which one is possible, out of 1000: 5 strikes every three seconds, 50 at once.</summary>
    public int Difficulty { get; init; } = 5;

    /// <summary>1 to 3: life 100, 150 or 200.</summary>
    public int Level { get; init; } = 1;
    public bool IsFemale { get; init; }
    public EnemyRole Role { get; init; }

    /// <summary>The night isn't won before he lies: women, whoever pours the beer and those on an evening off may stand.</summary>
    public bool MustBeBeaten => !IsFemale && Role is not (EnemyRole.Bartender or EnemyRole.Extra);

    /// <summary>What is in his hand while he idles with one, and on the floor when he is disturbed.</summary>
    public Template Holds { get; init; } = Barware.Pint;

    /// <summary>Of the cape that hangs from his shoulders.</summary>
    public Material? Cape { get; init; }

    /// <summary>His evening on a stool or chair, if there is one at his place; without one he stands as his style has it.</summary>
    public string Sits { get; init; } = "";

    /// <summary>Hangs from his belt until he fights.</summary>
    public Template? Belt { get; init; }

    /// <summary>Somebody has stuck a note on his back.</summary>
    public bool IsLabelled { get; init; }

    /// <summary>He has nodded off before one comes in, and his chair is his bed.</summary>
    public bool IsAsleep { get; init; }

    /// <summary>He has no voice of his own: he doesn't chat, and cries out like this one.</summary>
    public string CriesLike { get; init; } = "";

    /// <summary>He comes because somebody called him, and says so.</summary>
    public bool IsSent { get; init; }

    private const float DragForce = 2500; // N: lifts him, and no more

    /// <summary>Seconds that a blow keeps him busy, and that he lies when it has floored him.</summary>
    private const float Daze = 1.1f, DrunkDaze = 1.7f;

    /// <summary>Seconds that he lies beaten: long enough to be done with whoever comes next, walk up to him and take him by the collar.</summary>
    private const float OutCold = 6.5f;

    /// <summary>What is done only at a counter, at a piano, or on a seat over a pool.</summary>
    private static readonly string[] Bound = ["BarLean", "BarLeanBack", "BarPiano", "BarAsleep", "SitHeckle", "TenderWipe"];

    /// <summary>Food, smoke, or a stink: it all comes up again.</summary>
    internal static readonly VomitReaction TooMuch = new()
    {
        name = "TooMuch", AnimationName = "LoopVomit", AnimationDuration = 2.5f, vomitVariants = Splashes.Sick, dialogType = DialogType.Vomiting,
    };

    /// <summary>The same one, met in another place: he has practised since.</summary>
    public Patron Again(int difficulty) => this with { Difficulty = difficulty, Level = Math.Min(Level + 1, 3) };

    /// <summary>The same one, at the end of the street: he has nothing to lose, or does this for a living.</summary>
    public Patron Hardened(int difficulty) => this with { Difficulty = difficulty, Level = Math.Min(Level + 1, 3), Style = Styles.Hardened(Style) };

    /// <summary>The same one, sent to a bar: he stands, and has a word about it.</summary>
    public Patron Sent() => this with { Sits = "", IsSent = true };

    /// <summary>The same one on an evening off: he is there for himself, and goes home when it gets rough.</summary>
    public Patron Extra(string stands, string sits = "") =>
        this with { Style = Styles.Peaceful(stands), Sits = sits, Role = EnemyRole.Extra, Belt = null, IsAsleep = false };

    /// <param name="id">His place in the venue's table.</param>
    public Template Template(int id) => new(Name, () => Build(id));

    /// <summary>How readily he strikes. Nobody has to beat a woman, nor whoever pours the beer: they seldom do.</summary>
    private int Eagerness => IsFemale ? 1 : Role == EnemyRole.Bartender ? Difficulty / 4 : Difficulty;

    private SceneObject Build(int id)
    {
        var bip = Figure.Build<EnemyBip>(Name);
        (bip.id, bip.realName, bip.role, bip.isFemale) = (id, Name, Role, IsFemale);
        (bip.difficulty, bip.level, bip.maxLife) = (Eagerness, Level, 50 + 50 * Level);
        bip._canBeAggressiveWithoutInteraction = !IsFemale && Role != EnemyRole.Extra;
        (bip.maximumHitStunTime, bip.maximumStandupTime, bip.ownActions) = (Style.Style.Sways ? DrunkDaze : Daze, OutCold, Style.Style.Muscles);
        bip.LoadAnimationData(Style);
        OwnHats.PutOn(bip, Name);

        var top = bip.Object.Root;
        var walker = bip.animator!.Object;
        bip.headTransform = bip.animator.Bone("head");
        bip.vomitReaction = TooMuch;
        bip.HasPhone = Holds == Pockets.Mobile;
        bip.strolls = Sits == "" && !IsAsleep && Role is not (EnemyRole.Bartender or EnemyRole.Extra) && !Bound.Contains(Style.HangingOut);
        walker.Add(new Temper { enemy = bip, style = Style.Style, strikesBack = !IsFemale, wits = Math.Clamp(0.4f + Difficulty / 60f, 0, 1) });
        AddVoice(bip, walker);
        walker.Add(new Fingers { Enabled = false }); // they are his movement's, but when he shows something
        walker.Add(new HandGestureController());
        BodySounds.AddSteps(bip.animator, 1);
        bip.drink = walker.Add(new HeldDrink { whose = bip, animator = bip.animator, drink = Holds, isEmpty = Role == EnemyRole.Bartender });
        if (Sits != "") bip.seating = walker.Add(new Seating { enemy = bip, sits = Sits, stands = Style.HangingOut });
        if (IsAsleep) Sleep.Send(bip, walker);
        AddGrips(bip);
        bip.marionette!.Muscles.First(static m => m.Name == "pelvis").Body.Object.Add(new MovementSoundController
        {
            shakingSounds = [Sounds.DragsSoftly], sounds = () => bip.isDragging, shakeSoundVolume = 0.7f,
        });
        if (Role == EnemyRole.Extra)
        {
            walker.Add(new Extra { enemy = bip });
            bip.habits.Add(new Gossip(bip, IsFemale ? Chuckles.Women : Chuckles.Men));
        }
        bip.nearCollider = walker.Add(new SceneObject("NearArea",
            new EnemyNearArea { owner = bip }, new SphereCollider { Radius = 3.6f, IsTrigger = true, LooksEvery = 5, Center = new(0, 2.5f, 0) },
            new RigidBody { IsKinematic = true })
        { Tag = "enemyNearArea", Layer = Layers.NearArea });
        bip.disabledCharacterColliderObject = walker.Add(new SceneObject("Placeholder",
            new DisabledCharacterCollision { bip = bip }, new NavAgent { Fixed = true, Radius = 0.6f },
            new CapsuleCollider { Radius = 0.6f, Height = 5.1f, Center = new(0, 2.55f, 0) },
            new RigidBody { IsKinematic = true })
        { Layer = Layers.Character });
        bip.disabledCharacterColliderObject.SetActive(false);
        if (Cape is not null) bip.animator.Bone("torso").Add(Linen.Cape(Cape));
        if (IsLabelled) walker.Add(new NoteOnBack { whose = bip, note = Thrown.StickyNote });
        if (Belt is not null) bip.animator.Bone("pelvis").Add(Hook(Belt, bip));
        return top;
    }

    private static SceneObject Hook(Template bell, EnemyBip bip) =>
        new("hook", new SantaBellManager { bellPrefabToSpawn = bell, characterCollider = bip.disabledCharacterColliderObject })
        {
            LocalScale = new(10 / 3f), LocalPosition = new(-0.35f, -0.3f, 1.12f), LocalRotation = SantaBellManager.Hanging,
        };

    private void AddVoice(EnemyBip bip, SceneObject walker)
    {
        var lip = bip.headTransform!.Add(new LipSync());
        bip.emotionSystem = walker.Add(new EmotionSystem
        {
            expression = CriesLike != ""
                ? new Expression { lip = lip, dialogs = [.. Lines.Of(CriesLike, false).Where(static lines => lines.dialogType != DialogType.Casual)] }
                : new Expression { lip = lip, dialogs = Lines.Of(Name, IsSent), strikes = Lines.Strikes(Name) },
        });
        walker.Add(new Outcries { whose = bip });
    }

    /// <summary>Beaten, he can be dragged about by a wrist, an ankle or the collar.</summary>
    private static void AddGrips(EnemyBip bip)
    {
        List<GrabbableEntity> parts = [];
        foreach (var segment in (string[])["torso", "lLowerArm", "rLowerArm", "lLowerLeg", "rLowerLeg"])
        {
            var body = bip.marionette!.Muscles.First(m => m.Name == segment).Body;
            float end = segment == "torso" ? 0.5f : 0.8f;
            GrabPoints.AddTo(body.Object, new(0, end, 0));
            parts.Add(new GrabbableEntity
            {
                grabbableType = GrabbableEntity.GrabbableType.Body, enemyBip = bip, isGrabbable = false, highlightViews = [bip.animator!.View],
                itemGrabData = new ItemGrabData { snapRotation = false, objectGrabStrength = DragForce / (GrabJoint.MaxForce * body.Mass) },
            });
            body.Object.Add(parts[^1]);
        }
        bip.grabbableBodyController = bip.Object.Add(new GrabbableBodyController
        {
            grabbableEntities = [.. parts], enemyNearArea = parts[0].Object, cullingRadius = 12, cullingTick = 0.2f,
        });
    }
}
