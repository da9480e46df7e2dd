namespace LastOrders;

/// <summary>Shoots: one thing each time it is switched on, or one after the other while the trigger is held and there are any left.</summary>
public sealed class ProjectileEmitterComponent : ItemComponent
{
    /// <summary>One is picked each time. They come out of the nozzle, flying by themselves.</summary>
    public Template[] projectiles = [];
    public SceneObject? nozzle;

    /// <summary>m/s that they get on the way, and m/s by which that kicks back.</summary>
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

    protected override void OnCreated()
    {
        base.OnCreated();
        nozzle ??= baseItem?.Object.Below("marker.muzzle") ?? Object;
        _gunTriggerComponent = baseItem?.Object.GetBelow<GunTriggerComponent>();
    }

    /// <summary>On every peer: whom it hits is decided where he lives.</summary>
    public override void ActivateComponent(bool fromNetwork)
    {
        base.ActivateComponent(fromNetwork);
        SpawnProjectile();
    }

    public void SetProjectile(Template template) => projectiles = [template];

    public void SpawnProjectile()
    {
        if (projectiles.Length == 0) return;
        nextShot = Time.Now + timeBetweenShots;
        var from = nozzle!;
        if (projectileShouldBeChild) Release();
        var shot = Chance.Pick(projectiles).Make(from.Position, from.Rotation, projectileShouldBeChild ? from : null);
        _lastProjectile = shot;
        if (shot.Get<RigidBody>() is not { } body || projectileShouldBeChild) return;
        shot.Destroy(after: lasts);
        body.IsContinuous = true;
        body.Velocity = from.Forward * speed + (rb.OrNull()?.Velocity ?? default);
        if (shot.Get<objectController>() is { } prop)
        {
            prop.entityGrabber = baseItem?.EntityGrabber;   // whoever shoots is to blame
            prop.EnableHit(0f);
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
