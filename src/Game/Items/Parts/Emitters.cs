namespace LastOrders;

/// <summary>Sparks, smoke or confetti while it is on.</summary>
public class ParticleEmitterComponent : ItemComponent
{
    public ParticleSystem? particles;

    /// <summary>Instead of one: several that take turns, each busy for so many seconds. With none free nothing is seen.</summary>
    public ParticleSystem[] pooling = [];
    public float timeToReturn = 10;

    /// <summary>Where the thing is that the event is about.</summary>
    public bool playAtPosition;

    /// <summary>Left behind by what it began on.</summary>
    public bool unParent;

    /// <summary>Goes along these points, below its parent, in so many seconds; and takes another one along, such as its light.</summary>
    public SceneObject[] path = [];
    public float pathDuration = 3;
    public SceneObject? followPathTransform;

    /// <summary>It goes on where it was stopped, until it has played once.</summary>
    public bool isContinuous;

    /// <summary>It trails behind the item's movement.</summary>
    public bool emitOnVelocityDirection;

    /// <summary>With the last particle its object goes.</summary>
    public bool destroyWhenParticleEnds;

    public bool canActivateFromNetwork = true;

    private readonly Queue<ParticleSystem> _poolingParticles = [];
    private readonly List<Routine> returning = [];
    private readonly List<Tween> running = [];
    private float _lastTime;

    protected override void OnCreated()
    {
        base.OnCreated();
        ResetPool();
    }

    public override void ActivateComponent(object? target)
    {
        base.ActivateComponent(target);
        if (playAtPosition && Objects(target) is [var at, ..]) PlayParticles(at.Position);
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !canActivateFromNetwork) return;
        base.ActivateComponent(fromNetwork);
        if (!playAtPosition) PlayParticles(null);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        if (fromNetwork && !canActivateFromNetwork) return;
        base.DeactivateComponent(fromNetwork);
        if (particles.OrNull() is { } system)
        {
            _lastTime = system.Played;
            system.Stop();
        }
        foreach (var way in running) way.Stop();
        ResetPool();
    }

    public void PlayParticles(Vector3? position)
    {
        if (pooling.Length > 0 && !TryRefreshPool()) return;
        if (particles.OrNull() is not { } system) return;
        var thing = system.Object;
        thing.SetActive(true);
        if (position is { } at) thing.Position = at;
        if (unParent) thing.SetParent(null);
        if (isContinuous && _lastTime >= system.duration) return;
        system.Play();
        if (isContinuous) system.Played = _lastTime;
        if (destroyWhenParticleEnds && pooling.Length == 0 && !thing.Has<AutoDeleteParticleEmitter>()) thing.Add(new AutoDeleteParticleEmitter());
        if (path.Length < 2) return;
        running.Clear();
        foreach (var traveller in new[] { thing, followPathTransform }.OfType<SceneObject>())
        {
            traveller.Position = path[0].Position;
            running.Add(Tween.Path(traveller, [.. path.Select(static p => p.Position)], pathDuration));
        }
    }

    protected override void OnFrame()
    {
        if (!emitOnVelocityDirection || particles.OrNull() is not { } system || baseItem?.mainRigidBody.OrNull() is not { } body) return;
        if (body.Velocity.LengthSquared() > 1) system.Object.Rotation = Rotations.Facing(-body.Velocity);
    }

    /// <summary>All are free again at once, also those that are busy.</summary>
    private void ResetPool()
    {
        foreach (var wait in returning) wait.Stop();
        returning.Clear();
        _poolingParticles.Clear();
        foreach (var one in pooling)
        {
            one.OrNull()?.Stop();
            _poolingParticles.Enqueue(one);
        }
    }

    private bool TryRefreshPool()
    {
        if (!_poolingParticles.TryDequeue(out var free)) return false;
        particles = free;
        if (GameManager.instance.OrNull() is not { } night) return true;
        returning.RemoveAll(static wait => wait.IsDone);
        returning.Add(night.After(timeToReturn, () =>
        {
            free.OrNull()?.Stop();
            _poolingParticles.Enqueue(free);
        }));
        return true;
    }
}

/// <summary>Shoots: one thing each time it is switched on, or one after the other while the trigger is held and there are any left.</summary>
public sealed class ProjectileEmitterComponent : ItemComponent
{
    /// <summary>One is picked each time. They come out of the nozzle, flying by themselves.</summary>
    public Template[] projectiles = [];
    public SceneObject? nozzle;

    /// <summary>Units a second that they get on the way, and units a second by which that kicks back.</summary>
    public float speed, recoil;

    /// <summary>Stays on the nozzle until the next one comes: a bubble, a bolt.</summary>
    public bool projectileShouldBeChild;

    /// <summary>Seconds until a shot is cleared away.</summary>
    public float lasts = 30;

    public bool useContinuosSpawn;
    public float timeBetweenShots = 0.5f;

    private GunTriggerComponent? _gunTriggerComponent;
    private SceneObject? _lastProjectile;
    private float nextShot;
    private Allowance told;

    protected override void OnCreated()
    {
        base.OnCreated();
        nozzle ??= baseItem?.Object.Below("marker.muzzle") ?? Object;
        _gunTriggerComponent = baseItem?.Object.GetBelow<GunTriggerComponent>();
    }

    /// <summary>On every peer: whom it hits is decided where he lives. Whoever tells of more than anybody can shoot would fill the room.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        const float AtOnce = 30, ASecond = 8;
        base.ActivateComponent(fromNetwork);
        if (!fromNetwork || told.Take(Time.Now, AtOnce, ASecond)) SpawnProjectile();
    }

    /// <summary>What it has shot by then lies there.</summary>
    internal override void FindOn() => SetComponentActivated(true);

    public void SetProjectile(Template template) => projectiles = [template];

    public void SpawnProjectile()
    {
        if (projectiles.Length == 0) return;
        nextShot = Time.Now + timeBetweenShots;
        var from = nozzle!;
        if (projectileShouldBeChild) Release();
        var template = Chance.Pick(projectiles);
        bool isShot = _gunTriggerComponent is not null && !projectileShouldBeChild;
        var (at, way) = isShot ? Projectiles.Barrel(from, baseItem?.EntityGrabber) : (from.Position, from.Forward);
        var shot = _lastProjectile = template.Make(at, from.Rotation, projectileShouldBeChild ? from : null);
        if (shot.Get<RigidBody>() is not { } body || projectileShouldBeChild) return;
        Conduit.Share(shot, Object, Activations);
        if (isShot) shot.Get<ObjectNetwork>()?.LeaveAlone(); // it is shot at every peer
        shot.Destroy(after: lasts);
        body.IsContinuous = true;
        body.Velocity = way * speed + (rb.OrNull()?.Velocity ?? default);
        if (shot.Get<StickInPlayer>() is { } spine) spine.thrower = baseItem?.grabbableEntity?.GetLastEntityGrabber().OrNull()?.playerBip;
        if (shot.Get<objectController>() is { } prop)
        {
            prop.entityGrabber = baseItem?.EntityGrabber;   // whoever shoots is to blame
            if (isShot) prop.HurtNow(); // what only falls out hurts nobody
            prop.SetEnableFullUpdate();
        }
        foreach (var own in Object.Root.GetAllBelow<Collider>())
            foreach (var its in shot.GetAllBelow<Collider>()) Physics.Ignore(own, its);
        if (recoil > 0 && rb.OrNull() is { } gun) gun.AddImpulseAt((from.Up - from.Forward) * recoil * gun.Mass, from.Position);
    }

    protected override void OnFrame()
    {
        if (!useContinuosSpawn || Time.Now < nextShot) return;
        if (_gunTriggerComponent is { } gun && --gun.uses < 0) DeactivateComponent(fromNetwork: true);
        else SpawnProjectile();
    }

    private void Release()
    {
        if (_lastProjectile.OrNull() is not { Parent: { } holder } last || holder != nozzle) return;
        last.SetParent(null);
        if (last.Get<RigidBody>() is { } body) body.IsKinematic = false;
    }
}

/// <summary>Loads something else.</summary>
public sealed class SetProjectileComponent : ItemComponent
{
    public Template? projectile;
    public ProjectileEmitterComponent? targetEmitter;

    public override void ActivateComponent(bool fromNetwork)
    {
        if (projectile is not null) targetEmitter.OrNull()?.SetProjectile(projectile);
        base.ActivateComponent(fromNetwork);
    }
}

/// <summary>Splashes once, where its item meets something, and leaves its colour there.</summary>
public sealed class PaintballComponent : ItemComponent, IDrawsLots
{
    private const float Before = 0.6f; // units: from its middle to whatever it met

    /// <summary>One is picked for each item; red without any.</summary>
    public Vector4[] colors = [];

    /// <summary>A splash of that colour.</summary>
    public Func<Vector4, Template>? splatter;

    public AudioClip? sound;

    /// <summary>Width of the mark.</summary>
    public float size = 1.6f;

    public float lasts = 120;

    private Vector4 colour = new(1, 0, 0, 1);
    private bool createSplat = true;

    protected override void OnCreated()
    {
        base.OnCreated();
        ShowDrawn(0);
    }

    protected override void OnStart()
    {
        base.OnStart();
        DrawLot(colors.Length, this);
    }

    public void ShowDrawn(int lot)
    {
        colour = colors.ElementAtOrDefault(lot) is { W: > 0 } known ? known : colour;
        foreach (var view in Object.GetAllBelow<MeshView>()) view.OwnMaterial().Colour = colour;
    }

    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        if (!createSplat) return;
        createSplat = false;
        var way = rb is { } body && body.VelocityBeforeStep.LengthSquared() > 0.01f ? Vector3.Normalize(body.VelocityBeforeStep) : -Vector3.UnitY;
        SoundManager.instance.OrNull()?.playSound(sound, Object.Position, 1);
        splatter?.Invoke(colour).Make(Object.Position, Rotations.Facing(-way));
        if (Physics.Ray(Object.Position - way * Before, way, Before * 3, out var hit, GunController.Hittable & ~Layers.Mask(Layers.PropsLayer)))
            Paint.By(baseItem?.grabbableEntity?.GetLastEntityGrabber().OrNull()?.playerBip, hit, DecalShape.Splat, size, colour, lasts);
    }
}

/// <summary>Makes something appear here, or where the thing is that the event is about.</summary>
public sealed class PlayEffectAtPositionComponent : ItemComponent
{
    public Template? effectToInstantiate;
    public SceneObject? targetTransform;
    public bool useReceivedTargetPosition;

    public override void ActivateComponent(object? target)
    {
        var at = useReceivedTargetPosition && Objects(target) is [var received, ..] ? received : targetTransform.OrNull() ?? Object;
        effectToInstantiate?.Make(at.Position, at.Rotation);
        base.ActivateComponent(target);
    }
}

/// <summary>Leaves a trail behind while it is on.</summary>
public class TrailRendererComponent : BaseToggleComponent
{
    public TrailView? _trailRenderer;

    protected override void OnCreated()
    {
        _trailRenderer ??= Get<TrailView>();
        base.OnCreated();
    }

    protected override void OnTargetSetActivate(bool val)
    {
        if (_trailRenderer is not null) _trailRenderer.IsEmitting = val;
    }
}
