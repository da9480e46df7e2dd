using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>
/// A loose thing as its list entry describes it. The model brings shape, pieces and grips; this brings weight, strength and what
/// it can do: by <see cref="Logic"/> of its own, or put together from <see cref="Parts"/>.
/// </summary>
/// <param name="Name">Of the model in assets/things, and of every copy.</param>
/// <param name="Mass">kg, as it feels in a brawl.</param>
/// <param name="File">Written in by the compiler: what lies in one folder stands on one shelf.</param>
internal sealed record Thing(string Name, float Mass, Stuff Of, [CallerFilePath] string File = "")
{
    private const float FastestThrow = 24, SwingsAt = 11;   // units a second
    private const float Heavy = 2;                          // kg
    private const float Shelf = 0.7f;                       // units from where it is taken to the boards round it

    private static readonly ConcurrentDictionary<string, bool> crates = new(); // that were told of

    /// <summary>What a magnet pulls, and what burns for a while.</summary>
    public static readonly BaseItemProperty Magnetic = new(), Inflammable = new();

    /// <summary>Units a second from which a knock counts, and how many of them it takes. 0 never breaks.</summary>
    public float BreaksAt { get; init; }

    public int Knocks { get; init; } = 1;

    /// <summary>How much harder than its weight it hits.</summary>
    public int Punch { get; init; } = 1;

    /// <summary>Life that a blow costs on top of its force: edges, splinters, and being hit by a thing at all. A fist takes 20.</summary>
    public int Hurt { get; init; }

    /// <summary>What strikes it meets water.</summary>
    public bool IsWet { get; init; }

    /// <summary>Small enough for a slingshot. Things of that kind strike five times as hard as others.</summary>
    public bool IsShot { get; init; }

    /// <summary>Seconds that a full one pours.</summary>
    public float Drink { get; init; }

    /// <summary>What is in it.</summary>
    public Liquid Juice { get; init; } = Liquid.Beer;

    /// <summary>How firmly hands hold it: heavy things lag and swing.</summary>
    public float Grip { get; init; } = 99;

    /// <summary>What is held at one end turns over as it flies: radians for each unit.</summary>
    public float Spin { get; init; }

    /// <summary>Stands in narrow shelves: a hand gets it out of them without knocking it against the boards.</summary>
    public bool IsShelved { get; init; }

    /// <summary>More air than tubes: the boxes that stand for other things in the shade on the floor would be seen.</summary>
    public bool IsFrame { get; init; }

    /// <summary>What the button of the hand that holds it does.</summary>
    public ItemUse Use { get; init; }

    /// <inheritdoc cref="ItemGrabData.secret"/>
    public (string ID, string English)? Secret { get; init; }

    /// <inheritdoc cref="ItemGrabData.secretTonight"/>
    public Func<(string ID, string English)?>? SecretTonight { get; init; }

    /// <summary>Where the hand brings it when it is asked to. What pours is drunk.</summary>
    public ItemPlace Belongs { get; init; }

    /// <summary>It hangs in the air, and stays wherever a hand lets go of it.</summary>
    public bool Hovers { get; init; }

    /// <summary>A tray: hands don't tip it, and what stands on it is carried along.</summary>
    public bool Serves { get; init; }

    /// <inheritdoc cref="ItemGrabData.isGlove"/>
    public bool IsGlove { get; init; }

    /// <inheritdoc cref="ItemGrabData.hasHandles"/>
    public bool HasHandles { get; init; }

    /// <summary>Those of one number act together; 0 is on its own.</summary>
    public int Group { get; init; }

    /// <summary>For what comes off something larger, and is a part of its model.</summary>
    public Func<SceneObject>? Shape { get; init; }

    /// <summary>For things that can do more than be swung.</summary>
    public Func<objectController>? Logic { get; init; }

    /// <summary>
    /// Made for the built model, whose markers, moving parts and body they may ask for. Beside the logic they are tricks; if there is an
    /// <see cref="ItemComponent"/> among them, they are the whole thing: its events switch them on and off, and it has no logic.
    /// </summary>
    public Func<SceneObject, Component[]> Parts { get; init; } = static _ => [];

    /// <summary>What its sides sound like, the first that is meant first. Whatever none of them is for sounds like what it is made of.</summary>
    public Func<SceneObject, CollisionSoundList[]>? Rings { get; init; }

    /// <summary>What is too heavy to be carried about is heard when it is pushed or dragged.</summary>
    public AudioClip? Moves { get; init; } = Mass < Furniture ? null : Of == Stuff.Wood ? Sounds.Scrape : Of == Stuff.Metal ? Sounds.MetalScrape : null;

    private const float Furniture = 4; // kg

    public static implicit operator Template(Thing thing) =>
        new(thing.Name, thing.MakeAnyway) { Family = Path.GetFileName(Path.GetDirectoryName(thing.File.Replace('\\', '/'))) ?? "" };

    /// <summary>Whatever goes wrong while it is made, something stands there that can be taken and thrown: no night ends for want of a bottle.</summary>
    private SceneObject MakeAnyway()
    {
        try { return Build(); }
        catch (Exception wrong)
        {
            if (!Model.Load($"things/{Name}.glb").IsStandIn && crates.TryAdd(Name, true))
                Log.Error("Thing", $"{Name} can't be made, a crate stands in for it: {wrong.Message}");
            return new Thing(Name, Mass, Stuff.Wood) { Shape = Model.StandIn(Name).Build }.Build();
        }
    }

    private SceneObject Build()
    {
        var thing = Shape?.Invoke() ?? Model.Load($"things/{Name}.glb").Build();
        thing.Name = Name;
        foreach (var collider in thing.GetAllBelow<Collider>())
            if (collider is CapsuleCollider round) StandFlat(round);
        foreach (var child in thing.Children)
        {
            if (child.Name.StartsWith("phase.", StringComparison.Ordinal)) child.SetActive(false);  // whoever eats it shows them
            child.Child(ExploderObject.FragmentContainer)?.SetActive(false);                        // of a part that breaks alone
        }
        if (IsFrame) foreach (var view in thing.GetAllBelow<MeshView>(inactive: true)) view.HasOwnShadow = true;
        Solid(thing);
        if (Mass >= Heavy) thing.Add(new KnockEffects { isWooden = Of == Stuff.Wood });
        if (Moves is { } loop) thing.Add(new MovementSoundController { shakingSounds = [loop], shakeSoundVolume = 0.8f });
        if (Mass >= Heavy && (Of == Stuff.Wood || Of == Stuff.Metal)) thing.Add(new Scuffs());

        thing.Add(new RigidBody
        {
            Mass = Mass, IsKinematic = Hovers, MaxSpeed = FastestThrow, MaxAngularSpeed = 20 / MathF.Sqrt(MathF.Max(1, Mass)), RollingResistance = 25,
        });
        var parts = Parts(thing);
        // a magic lies in any drink
        bool isAssembled = Rings is not null || parts.Any(static p => p is ItemComponent and not MagicComponent)
            || thing.HasBelow<ItemComponent>(inactive: true);
        var pieces = new Pieces(thing, Mass, Of, ofItem: isAssembled);
        if (isAssembled && Logic is not null) throw new InvalidDataException($"{Name} has logic and is put together from item parts: choose one.");
        if (thing.Children.Any(static part => part.IsGrabPoint))
            thing.Add(new GrabbableEntity
            {
                hasObjectController = !isAssembled, itemGrabData = new ItemGrabData
                {
                    objectGrabStrength = Grip, use = Use, secret = Secret, belongs = Drink > 0 ? ItemPlace.Drunk : Belongs, isLevel = Serves,
                    isGlove = IsGlove, hasHandles = HasHandles, secretTonight = SecretTonight,
                    kinematicAfterRelease = Hovers,
                    overrideAngularVelocityMultiplier = Spin > 0, angularVelocityMultiplier = Spin, ignoreCollisionWithScene = IsShelved,
                    ignoreSceneRadius = Shelf,
                },
            });
        if (Serves) thing.Add(new TrayLoad());
        if (isAssembled) Assemble(thing, pieces, breaksByItself: !parts.Any(static p => p is DamageOnHitBase));
        else Program(thing, pieces);
        foreach (var part in parts) thing.Add(part);
        if (!thing.Has<DamageReceiver>()) thing.Add(new DamageReceiver { sourceType = Damage.SourceType.Item, element = MadeOf, onlyShows = true });
        return thing;
    }

    private BaseItemProperty[] Properties => Of == Stuff.Metal ? [Magnetic] : Of == Stuff.Wood ? [Inflammable] : [];
    private Element MadeOf => IsWet ? Element.Water : Of == Stuff.Metal ? Element.Electric : Of == Stuff.Wood ? Element.Plant : Element.None;

    private void Program(SceneObject thing, Pieces pieces)
    {
        var prop = Logic?.Invoke() ?? new objectController();
        (prop.breakable, prop.exploderSpeed, prop.shieldMax, prop.extraForceOnHit) = (BreaksAt > 0, BreaksAt, Knocks, Punch);
        (prop.extraDamageOnHit, prop.shootable, prop.properties) = (Hurt, IsShot, Properties);
        (prop.hitSoundClip, prop.groundHitSounds, prop.explodeSoundClip) = (Whim.Pick(Of.Knocks), Of.Knocks, Whim.Pick(Of.Breaks));
        (prop.enemyHitSounds, prop.grabSoundClips) = (Of.Knocks, Of.Grips);
        (prop.explodeSoundClipMaxDistanceOverride, prop.shakingSounds, prop.minimumSwingForce) = (true, Sounds.Swings, SwingsAt);
        if (Drink > 0) Fill(thing, prop);
        if (Use == ItemUse.Throw) Whistle(thing, prop);
        thing.Add(prop);
        if (BreaksAt > 0) thing.Add(new ExploderObject { eforce = pieces.Push });
    }

    /// <summary>What is made for throwing is heard when it leaves the hand, and not whenever that moves.</summary>
    private static void Whistle(SceneObject thing, objectController prop)
    {
        prop.shakingSounds = [];
        thing.Add(new SceneObject("Throw", new AudioSource { SpatialBlend = 1, MinDistance = 4, Volume = 0.7f }, new SimpleThrowSoundEffectLogic
        {
            objectControllerLogic = prop, throwAudioSFX = Sounds.Swings,
        }));
    }

    /// <summary>It is held, strikes, clatters, breaks and is cleared away like any other thing.</summary>
    private void Assemble(SceneObject thing, Pieces pieces, bool breaksByItself)
    {
        thing.Add(new BaseItem
        {
            isBreakable = BreaksAt > 0, health = Knocks, properties = Properties, receiveEventsFromController = Group > 0, controllerId = Group,
        });
        thing.Add(new GrabbableComponent { grabSoundClips = Of.Grips });
        thing.Add(new ItemCameraBehaviour { timeToEnableDestruction = objectController.Remembered });
        thing.Add(new ObjectSoundController
        {
            enemyHitSounds = Of.Knocks, enemyHeadHitSounds = Of.Knocks, shakingSounds = Sounds.Swings, minimumShakeForce = SwingsAt,
        });
        thing.Add(new DamageDealer
        {
            forceMultiplier = Punch, damageVal = 5 + Hurt,
            collisionSoundLists =
                [.. Rings?.Invoke(thing) ?? [],
                    new CollisionSoundList { targetSources = Damage.SourceType.Item | Damage.SourceType.Environment, successAudioClips = Of.Knocks }],
        });
        if (BreaksAt <= 0) return;
        var voice = thing.Add(new AudioSource { SpatialBlend = 1 });
        if (breaksByItself) thing.Add(new DamageOnHitBase { minVelocityForDamage = BreaksAt, oneBlow = 0.5f });
        thing.Add(new SoundEffectComponent { activationEventList = [OnBreak], audioSource = voice, clips = Of.Breaks });
        thing.Add(new BreakingComponent { activationEventList = [OnBreak], fragmentContainer = pieces.Container, explosionForce = pieces.Push });
    }

    private void Fill(SceneObject thing, objectController prop)
    {
        prop.shouldCreateDrinkParticles = true;
        prop.particlesDuration = Drink;
        prop.upDirection = 1;
        prop.drinkPoint = thing.Child("marker.pour")?.LocalPosition ?? default;
        prop.drinkParticles = Splashes.Pour(Juice);
        prop.explodeParticles = [Splashes.Burst(Juice)];
        prop.drinkSoundClip = Sounds.Pouring[0];
        prop.liquid = thing.Child("liquid");
    }

    private void Solid(SceneObject at)
    {
        if (at.Layer == Layers.Default) at.Layer = Layers.PropsLayer;
        if (at.Get<Collider>() is { } collider) collider.Surface = Of.Surface;
        foreach (var child in at.Children) Solid(child);
    }

    /// <summary>On a round end nothing would stand.</summary>
    private static void StandFlat(CapsuleCollider round)
    {
        round.Object.Add(new CylinderCollider { Radius = round.Radius, Height = round.Height, Center = round.Center });
        round.DestroyNow();
    }
}
