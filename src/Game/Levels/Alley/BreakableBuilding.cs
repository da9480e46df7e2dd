namespace LastOrders;

/// <summary>
/// A shed or a stall made of parts. Who is thrown into it hard enough brings it down: its parts fall one after another, hurt whoever is
/// below, and come to rest as rubble.
/// </summary>
public sealed class BreakableBuilding : Component, ISetOff
{
    /// <summary>Whose hit can start it.</summary>
    public uint allowedLayersToBreak = Layers.Mask(Layers.PropsLayer, Layers.EnemyRole, Layers.PlayerRole);

    /// <summary>The square of the hit's speed, which no leg has that only walks past; and of that at which a part hurts.</summary>
    public float minVelocityToBreak = 144, minRelativeVelocityToCauseDamage = 15;

    /// <summary>Seconds between two parts, and until a fallen part lets its own pieces go.</summary>
    public float delayToBreakParts = 0.06f, delayToBreakPartsFragments = 1;

    public float massOfParts = 3;

    /// <summary>The farthest from the hit falls first.</summary>
    public bool startOnFarParts = true;

    public Vector3 forceOfFall, torqueOfFall;
    public SceneObject? groundEffect;
    public Template? individualSmokeEffect;
    public AudioClip? breakingSound;
    public AudioClip[] fallingPipeSounds = [], fallingWoodSounds = [], fallingMultipleWoodSounds = [];
    public int maxIndividualEffects = 10;
    public float fallSoundDelay = 0.3f;

    /// <summary>In the order in which they fall.</summary>
    public List<BuildingPart> parts = [];

    /// <summary>It comes down.</summary>
    public EventList Falls = new();

    public bool breaked { get; private set; }
    public int countEffects { get; private set; }

    public event Action? WasSetOff;
    public bool IsSetOff => breaked;

    private const float BetweenSounds = 0.1f, SweptAfter = 15; // seconds

    private AudioSource? audioSource;

    protected override void OnStart()
    {
        if (parts.Count == 0) parts = [.. Object.GetAllBelow<BuildingPart>()];
        foreach (var part in parts) part.SetBuilding(this);
        audioSource = Get<AudioSource>();
    }

    public void SetOff()
    {
        if (!breaked) Run(BreakBuilding(Object.Position));
    }

    public void OnPartCollisionEnter(Contact contact)
    {
        if (breaked) Smoke(contact.Point);
        else if (GameGlobeData.isSettled && !IsOnHisWay(contact.Other) && contact.RelativeVelocity.LengthSquared() >= minVelocityToBreak
            && (allowedLayersToBreak >> contact.OtherObject.Layer & 1) != 0 && Evidence.IsOursToTell(contact.OtherBody, contact.Point))
        {
            Run(BreakBuilding(contact.Point));
            Run(PlayFallSound(fallSoundDelay));
        }
    }

    /// <summary>The arms of whoever runs past are as fast as somebody thrown.</summary>
    private static bool IsOnHisWay(Collider limb) =>
        Blow.SegmentOf(limb) is { ownerBipedal: EnemyBip { isMoveing: true, isFallDown: false, isHurting: false } };

    /// <summary>A hose does it, too, wherever it begins.</summary>
    public void OnPartParticleCollision(SceneObject other)
    {
        if (!breaked && parts.Count > 0 && other.IsWater) Run(BreakBuilding(Chance.Pick(parts).Object.Position));
    }

    public IEnumerator<Wait> BreakBuilding(Vector3 start)
    {
        breaked = true;
        WasSetOff?.Invoke();
        Falls.Invoke();
        groundEffect?.SetActive(true);
        parts = [.. parts.Where(static part => part.Exists()).OrderBy(part => Vector3.Distance(part.Object.Position, start) * (startOnFarParts ? -1 : 1))];
        SoundManager.instance.OrNull()?.playSound(breakingSound, Object.Position, 1);
        foreach (var part in parts)
        {
            if (!part.Exists()) continue;
            part.Break(delayToBreakPartsFragments, massOfParts, 1);
            yield return Wait.Seconds(delayToBreakParts);
        }
        foreach (var part in parts) if (part.Exists()) part.Object.Add(new DestroyOnInvisible { offCameraTimeLimit = SweptAfter });
    }

    public IEnumerator<Wait> PlayFallSound(float delay)
    {
        yield return Wait.Seconds(delay);
        if (audioSource is null) yield break;
        foreach (var phase in (AudioClip[][])[fallingPipeSounds, fallingWoodSounds, fallingMultipleWoodSounds])
        {
            if (phase.Length == 0) continue;
            for (int left = Whim.Range(3, 5); left > 0; left--)
            {
                audioSource.PlayOneShot(Whim.Pick(phase));
                yield return Wait.Seconds(BetweenSounds);
            }
        }
    }

    private void Smoke(Vector3 at)
    {
        if (individualSmokeEffect is null || countEffects >= maxIndividualEffects) return;
        countEffects++;
        individualSmokeEffect.Make(at, Quaternion.Identity);
    }
}

/// <summary>A post, a board, a sign: part of a building that can fall, and hurts until it lies on the ground.</summary>
public sealed class BuildingPart : DamageEnemyOnCollide
{
    /// <summary>Where the push of the fall meets it, in its own space.</summary>
    public Vector3 position;

    public bool isTouchingGround { get; set; }

    private const float AtRest = 0.3f, Push = 10; // units a second, N·s

    private BreakableBuilding? building;

    public void SetBuilding(BreakableBuilding whole)
    {
        building = whole;
        applyEnemyDamageJustOnce = true;
        minRelativeVelocityToCauseDamage = whole.minRelativeVelocityToCauseDamage;
    }

    public void Break(float time, float mass, float timeToDisablePhysics)
    {
        var body = Get<RigidBody>()!;
        (body.IsKinematic, body.Mass) = (false, mass);
        Get<NavObstacle>()?.Destroy(); // one walks over rubble
        body.AddImpulseAt(building!.forceOfFall, Object.ToWorld(position));
        body.AddAngularImpulse(building.torqueOfFall);
        if (Object.Children.Any(static child => !child.ActiveSelf)) Run(BreakFragments(time, mass));
        Run(DeactivatePhysics(timeToDisablePhysics));
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.IsGround) isTouchingGround = true;
        else if (!isTouchingGround && building is { breaked: true }) base.OnContactBegin(contact);
        building?.OnPartCollisionEnter(contact);
    }

    protected override void OnContactEnd(Contact contact) => isTouchingGround &= !contact.OtherObject.IsGround;
    protected override void OnParticleHit(SceneObject other) => building?.OnPartParticleCollision(other);

    private IEnumerator<Wait> BreakFragments(float time, float mass)
    {
        yield return Wait.Seconds(time);
        foreach (var piece in Object.Children.Where(static child => !child.ActiveSelf).ToArray())
        {
            piece.SetParent(building!.Object);
            piece.Add(new RigidBody { Mass = mass });
            piece.SetActive(true);
        }
        Object.Destroy();
    }

    /// <summary>Rubble costs nothing once it lies still, and one can walk over it. A guest's waits for the host's, and goes where that one lies.</summary>
    private IEnumerator<Wait> DeactivatePhysics(float time)
    {
        const float Beside = 0.5f, Shift = 0.05f; // units
        var body = Get<RigidBody>()!;
        for (Vector3 before = default, there; ; before = there)
        {
            yield return Wait.Seconds(time);
            there = Get<ObjectNetwork>()?.PlaceAtTheHosts ?? Object.Position;
            bool isThere = !Conduit.IsGuest || Vector3.Distance(there, Object.Position) < Beside && Vector3.Distance(there, before) < Shift;
            if (body.Velocity.Length() >= AtRest) body.AddImpulse(-Vector3.UnitY * Push);
            else if (isThere) break;
        }
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Destroy();
        body.Destroy();
    }
}
