namespace LastOrders;

/// <summary>
/// A cloud before a nozzle. Fire that touches it turns it into a flame, which sets fire to other things and throws itself at people,
/// and makes the thing it comes from burst more easily. Of a gun or a can it is there only while that sprays, and a little longer.
/// </summary>
public sealed class FlammableGasLogic : Component, IFlammable
{
    private const float Lingers = 1, Burns = 0.4f;  // seconds after the last gas
    private const float Window = 1;                 // seconds
    private const float WeakenedTo = 14;            // units a second that burst its thing

    public ParticleSystem? gasParticles, fireParticles;

    /// <summary>What is there only while it burns: its light, and its heat.</summary>
    public SceneObject? light;

    /// <summary>What is left of its thing when that bursts in flames.</summary>
    public Template? burst;

    public AudioClip? fireClip;
    public SimpleRigidbodyShooterLogic? shooterLogic;
    public bool weakenObjectController = true;

    /// <summary>It only burns for a moment after something has opened it: see <see cref="ActivateFlammableGas"/>.</summary>
    public bool waitForActivation;

    /// <summary>A small flame waits before the nozzle: it needs no other.</summary>
    public bool hasPilot;

    private objectController? thing;
    private AudioSource audioSource = null!;
    private Collider cloud = null!;
    private float lastGas = float.NegativeInfinity, activeUntil = float.NegativeInfinity, previousExploderSpeed;

    public bool onFire { get; private set; }

    protected override void OnStart()
    {
        thing = Object.GetAbove<objectController>();
        audioSource = Object.Add(new AudioSource { SpatialBlend = 1, MinDistance = 5, Loop = true, Clip = fireClip });
        cloud = Get<Collider>()!;
        light?.SetActive(false);
        if (thing?.Get<ExploderObject>() is { } shell) shell.onExplodeHandler += Burst;
        if (thing is GunController gun) gun.shootDelegate += OnGunDelegate;
        else if (thing is ParticleEmitterObject can)
        {
            gasParticles ??= can.particles;
            can.sprayDelegate += OnGunDelegate;
        }
        else return;
        cloud.Enabled = false;
    }

    public void Ignite(EntityGrabber? by) => FlameOn();
    public void PutOut() => FlameOff();

    /// <summary>From now on, for a second, fire lights it.</summary>
    public void ActivateFlammableGas()
    {
        activeUntil = Time.Now + Window;
        if (hasPilot) FlameOn();
    }

    public void FlameOn()
    {
        if (onFire || Time.Now - lastGas > Lingers || waitForActivation && Time.Now > activeUntil) return;
        onFire = true;
        gasParticles?.Stop();
        fireParticles?.Play();
        light?.SetActive(true);
        audioSource.Play();
        shooterLogic?.StartShooting();
        if (!weakenObjectController || thing is null) return;
        previousExploderSpeed = thing.exploderSpeed;
        thing.exploderSpeed = Math.Min(WeakenedTo, previousExploderSpeed);
    }

    public void FlameOff()
    {
        if (!onFire) return;
        onFire = false;
        fireParticles?.Stop();
        light?.SetActive(false);
        audioSource.Stop();
        shooterLogic?.StopShooting();
        if (weakenObjectController && thing is not null) thing.exploderSpeed = previousExploderSpeed;
    }

    protected override void OnFrame()
    {
        float since = Time.Now - lastGas;
        if (onFire && since > Burns) FlameOff();
        if (since <= Lingers) return;
        cloud.Enabled = false;
        gasParticles?.Stop();
    }

    private void Burst()
    {
        if (onFire && burst?.Make(thing!.Object.Position, Quaternion.Identity).Get<FireBall>() is { } ball)
            ball.By = thing.grabbableEntity.OrNull()?.GetLastEntityGrabber()?.playerBip;
    }

    private void OnGunDelegate()
    {
        lastGas = Time.Now;
        cloud.Enabled = true;
        if (hasPilot) FlameOn();
        if (!onFire && gasParticles is { IsPlaying: false }) gasParticles.Play();
    }
}

/// <summary>Burns everybody who stands in it, once, and is gone.</summary>
public sealed class FireBall : Component
{
    /// <summary>Units around it, life, and N·s away from it.</summary>
    public float radius = 2, damage = 15, force = 160;

    /// <summary>Who is blamed.</summary>
    public Bipedal? By { get; set; }

    protected override void OnStart()
    {
        EnemyBip.Frighten(Object.Position);
        foreach (var person in Bipedal.Known.Where(static body => body is not PlayerBip).ToArray())
        {
            if (!person.Object.IsActive || person.cwRigidBodies.MinBy(part => Vector3.Distance(part.Object.Position, Object.Position)) is not { } nearest)
                continue;
            var way = nearest.Object.Position - Object.Position;
            if (way.Length() > radius) continue;
            way = Vector3.Normalize(way + Vector3.UnitY * 0.1f);
            new Blow(nearest, nearest.Object.Position, way * force, damage) { By = By, Kind = BlowKind.Thing }.Land();
        }
    }
}

/// <summary>A spark from a nozzle: as soon as it is there, the gas of the same thing can catch fire.</summary>
public sealed class FlammableGasActivatorProjectileLogic : Component
{
    public bool doDestroyWhenDone;

    protected override void OnStart()
    {
        Object.Root.GetBelow<FlammableGasLogic>()?.ActivateFlammableGas();
        if (doDestroyWhenDone) Object.Destroy();
    }
}

/// <summary>Burns for a while where it has landed, and sets fire to what can burn.</summary>
public sealed class FlareProjectileLogic : Component
{
    public SceneObject? flareParticleObject;
    public float flareDuration = 15;
    public bool destroyOnExtinguish = true;

    protected override void OnStart()
    {
        flareParticleObject?.SetActive(true);
        After(flareDuration, Extinguish);
    }

    private void Extinguish()
    {
        flareParticleObject?.SetActive(false);
        Get<AudioSource>()?.Stop();
        if (destroyOnExtinguish) Object.Destroy();
    }
}
