namespace LastOrders.Content;

/// <summary>
/// A loose thing as its list entry describes it. The model brings shape, pieces and grips; this brings weight, strength and what
/// is in it.
/// </summary>
/// <param name="Name">Of the model in assets/things, and of every copy.</param>
/// <param name="Mass">kg, as it feels in a brawl.</param>
internal sealed record Thing(string Name, float Mass, Stuff Of)
{
    private const float FastestThrow = 24, SwingsAt = 11;   // m/s

    /// <summary>m/s from which a knock counts, and how many of them it takes. 0 never breaks.</summary>
    public float BreaksAt { get; init; }

    public int Knocks { get; init; } = 1;

    /// <summary>How much harder than its weight it hits.</summary>
    public int Punch { get; init; } = 1;

    /// <summary>Seconds that a full one pours.</summary>
    public float Drink { get; init; }

    /// <summary>How firmly hands hold it: heavy things lag and swing.</summary>
    public float Grip { get; init; } = 99;

    /// <summary>What the button of the hand that holds it does.</summary>
    public ItemUse Use { get; init; }

    /// <summary>For things that can do more than be swung.</summary>
    public Func<objectController> Logic { get; init; } = static () => new objectController();

    /// <summary>Tricks beside it: for a plain thing with one more ability.</summary>
    public Func<Component[]> Parts { get; init; } = static () => [];

    public static implicit operator Template(Thing thing) => new(thing.Name, thing.Build);

    private SceneObject Build()
    {
        var thing = Model.Load($"things/{Name}.glb").Build();
        thing.Name = Name;
        foreach (var collider in thing.GetAllBelow<Collider>())
            if (collider is CapsuleCollider round) StandFlat(round);
        var pieces = new Pieces(thing, Mass, Of);
        Solid(thing);

        var prop = Logic();
        (prop.breakable, prop.exploderSpeed, prop.shieldMax, prop.extraForceOnHit) = (BreaksAt > 0, BreaksAt, Knocks, Punch);
        (prop.hitSoundClip, prop.groundHitSounds, prop.explodeSoundClip) = (Chance.Pick(Of.Knocks), Of.Knocks, Chance.Pick(Of.Breaks));
        (prop.explodeSoundClipMaxDistanceOverride, prop.shakingSounds, prop.minimumSwingForce) = (true, Sounds.Swings, SwingsAt);
        if (Drink > 0) Fill(thing, prop);
        thing.Add(new RigidBody { Mass = Mass, MaxSpeed = FastestThrow, MaxAngularSpeed = 20 / MathF.Sqrt(MathF.Max(1, Mass)) });
        if (thing.Children.Any(static c => c.Name.Contains(GrabbableEntity.GrabPointName)))
            thing.Add(new GrabbableEntity { hasObjectController = true, itemGrabData = new ItemGrabData { objectGrabStrength = Grip, use = Use } });
        thing.Add(prop);
        foreach (var part in Parts()) thing.Add(part);
        if (BreaksAt > 0) thing.Add(new ExploderObject { eforce = pieces.Push });
        return thing;
    }

    private void Fill(SceneObject thing, objectController prop)
    {
        prop.shouldCreateDrinkParticles = true;
        prop.particlesDuration = Drink;
        prop.upDirection = 1;
        prop.drinkPoint = thing.Child("marker.pour")?.LocalPosition ?? default;
        prop.drinkParticles = Splashes.Pour;
        prop.explodeParticles = [Splashes.Burst];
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
