namespace LastOrders;

public enum DestructibleBodyPartType { head, body, leftArm, rightArm, legs, camera, siren }

/// <summary>Something that sits on him until it flies off, and is a thing like any other from then on.</summary>
/// <param name="Place">Its pose, on his bones; inactive once something else has torn it off.</param>
/// <param name="Half">Half its size.</param>
public sealed record LoosePart(SceneObject Place, Template Thing, Vector3 Half);

/// <summary>One stage of a part: whole, dented, gone.</summary>
/// <param name="healthLimit">Health at or below which it begins.</param>
public sealed record DamageLevel(int healthLimit)
{
    /// <summary>Parts of his skin that are shown in this stage only.</summary>
    public string[] objects { get; init; } = [];

    /// <summary>What flies off as it begins.</summary>
    public LoosePart[] falls { get; init; } = [];

    /// <summary>Seen there in this stage.</summary>
    public Template[] thisStateParticles { get; init; } = [];

    /// <summary>Begins with it, and stays.</summary>
    public Template[] permanentParticles { get; init; } = [];
}

/// <summary>One of the seven parts that can be beaten off him.</summary>
public sealed class DamageableBodyPart : Component
{
    private const float FliesAt = 5, Spins = 7;

    public DestructibleBodyPartType partType;
    public DamageLevel[] damageLevels = [];

    /// <summary>Seconds for which it is locked after a hit: one swing counts once.</summary>
    public float minTimeBetweenHits = 0.3f;

    /// <summary>Whatever strikes it, it counts as one.</summary>
    public bool oneDamagePerHit;

    /// <summary>The stage with which he counts as hurt there; without one, the last.</summary>
    public int? breakDamageLevel;

    public Template? particleOnDamaged, particleOnBroken;
    public required SkinView view;

    private readonly List<SceneObject> shown = [];
    private float struckAt = float.NegativeInfinity;

    public int health { get; private set; }
    public int currentDamageLevel { get; private set; }
    public bool isBroken => currentDamageLevel >= damageLevels.Length - 1;

    /// <summary>Whether the stage that it has just entered is the one in which he counts as hurt there, and says so.</summary>
    public bool ShouldSendDamageMessage => currentDamageLevel == (breakDamageLevel ?? damageLevels.Length - 1);

    private LoosePart[] Sitting => damageLevels[^1].falls;

    /// <summary>The first thing that flew off it, once it is gone.</summary>
    public SceneObject? Fallen { get; private set; }

    /// <summary>The middle of what can still fall off, in the world.</summary>
    public Vector3 Where => Sitting[0].Place.Position;

    protected override void OnCreated()
    {
        health = damageLevels[0].healthLimit;
        foreach (var level in damageLevels) SetShown(level, level == damageLevels[0]);
    }

    /// <summary>One stage for each hit, however hard.</summary>
    /// <returns>It has entered another stage.</returns>
    public bool DealDamage(int points, Vector3 from)
    {
        if (isBroken || Time.Now < struckAt + minTimeBetweenHits) return false;
        struckAt = Time.Now;
        health -= oneDamagePerHit ? 1 : points;
        if (health > damageLevels[currentDamageLevel + 1].healthLimit) return false;

        SetShown(damageLevels[currentDamageLevel], false);
        var level = damageLevels[++currentDamageLevel];
        SetShown(level, true);
        (isBroken ? particleOnBroken : particleOnDamaged)?.Make(Where, Quaternion.Identity);
        Fallen = null;
        foreach (var part in level.falls.Where(static part => part.Place.IsActive))
        {
            var thing = FlyOff(part, from, isShared: partType != DestructibleBodyPartType.head); // his face goes with it, at every peer
            Fallen ??= thing;
        }
        return true;
    }

    /// <summary>How far from it a blow has landed. Where two overlap, the one whose middle is nearer is meant.</summary>
    public float DistanceFrom(Vector3 point) => Sitting.Min(part =>
    {
        var away = Vector3.Transform(point - part.Place.Position, Quaternion.Conjugate(part.Place.Rotation));
        return (away - Vector3.Clamp(away, -part.Half, part.Half)).Length() + away.Length() * 0.05f;
    });

    private void SetShown(DamageLevel level, bool isShown)
    {
        foreach (var old in shown) old.Destroy();
        shown.Clear();
        if (isShown && level != damageLevels[0])
        {
            var place = Sitting[0].Place;
            foreach (var smoke in level.permanentParticles) smoke.Make(place);
            shown.AddRange(level.thisStateParticles.Select(sparks => sparks.Make(place)));
        }
        foreach (string name in level.objects)
            if (isShown) view.Show(name);
            else view.Hide(name);
    }

    /// <param name="isShared">The host's flies for everybody, so that friends see it in one another's hands; a guest's is on its way, and he gets null.</param>
    public static SceneObject? FlyOff(LoosePart part, Vector3 from, bool isShared = true)
    {
        var (place, turn) = (part.Place.Position, part.Place.Rotation);
        var thing = isShared ? Conduit.Spawn(part.Thing, place, turn) : part.Thing.Make(place, turn);
        if (thing?.Get<RigidBody>() is not { } body) return thing;
        var away = MathLib.Direction((thing.Position - from) with { Y = 0 });
        var aside = new Vector3(away.Z, 0, -away.X);
        body.Velocity = away * (FliesAt * Chance.Range(0.6f, 1f)) + aside * Chance.Range(-2.5f, 2.5f) + Vector3.UnitY * Chance.Range(4f, 7f);
        body.AngularVelocity = new(Chance.Range(-Spins, Spins), Chance.Range(-Spins, Spins), Chance.Range(-Spins, Spins));
        return thing;
    }
}
