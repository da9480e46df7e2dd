namespace LastOrders;

/// <summary>Lets gas out while the trigger is held; what sets that on fire is another matter: see <see cref="FlammableGasLogic"/>.</summary>
public sealed class FlamethrowerController : GunController
{
    private const float Unit = 0.1f;    // seconds

    protected override IEnumerator<Wait> fireRoutine()
    {
        Sound(fireSound, loop: true);
        firePrefab?.Make(muzzle);
        while (isFiring && currentBulletCount > 0)
        {
            currentBulletCount--;
            CallShootDelegate();
            entityGrabber.OrNull()?.Recoil(0.08f);
            yield return Wait.Seconds(Unit);
        }
        gunSound?.Stop();
        reloading = false;
    }
}

/// <summary>
/// Runs for as long as it is pressed, a unit of the can every tenth of a second, and leaves its colour on walls, tables and people,
/// unless it burns. A tap leaves a dot.
/// </summary>
public sealed class GraffitySprayController : GunController
{
    private const float Unit = 0.1f, FirstDrop = 0.1f;  // seconds
    private const float Reach = 7, DotSize = 0.45f;

    public Vector4 colour = new(1, 0.05f, 0.4f, 1);

    private ParticleSystem? sprayParticles;
    private FlammableGasLogic? gas;

    protected override void Init()
    {
        base.Init();
        sprayParticles = firePrefab?.Make(muzzle).Get<ParticleSystem>();
        sprayParticles?.Stop();
        gas = Object.GetBelow<FlammableGasLogic>();
        if (gas is not null) gas.gasParticles = sprayParticles;
    }

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FirstDrop);
        startFire();
        do
        {
            currentBulletCount = Math.Max(0, currentBulletCount - 1);
            CallShootDelegate();
            if (gas is not { onFire: true } && Barrel is var (from, way) && Physics.Ray(from, way, Reach, out var hit, Hittable))
            {
                var victim = Bipedal.Behind(hit.Collider) ?? hit.Collider.Object.GetAbove<CWRigidBody>()?.ownerBipedal;
                var painter = entityGrabber.OrNull()?.playerBip;
                float size = DotSize + 0.05f * hit.Distance;
                if (victim is null) Paint.On(hit, DecalShape.Splat, size, colour, 180);
                else Paint.By(painter, hit, DecalShape.Splat, size, colour, 180);
                if (painter is not null) Patience.Spray(painter, victim, hit.Point);
            }
            yield return Wait.Seconds(Unit);
        }
        while (isFiring && currentBulletCount > 0);
        sprayParticles?.Stop();
        gunSound?.Stop();
        reloading = false;
    }

    protected override void startFire()
    {
        sprayParticles?.Play();
        Sound(fireSound, loop: true);
    }
}

/// <summary>A puff of water a pull. It hurts nobody, and everybody minds; flames go out.</summary>
public sealed class MistSprayController : GunController
{
    private const float Wide = 0.35f; // around its way

    private readonly List<Collider> wet = [];

    protected override bool LeavesHoles => false;

    protected override void startFire()
    {
        base.startFire();
        var (from, way) = Barrel;
        if (Physics.SphereCast(from, 0.2f, way, range, out var hit, Layers.Mask(Layers.EnemyRole, Layers.Character)))
            checkHitRaycast(hit);
        Wet(Physics.Ray(muzzle.Position, muzzle.Forward, range, out var wall, Layers.Mask(Layers.Scene)) ? wall.Distance : range);
    }

    private void Wet(float far)
    {
        var (middle, along) = (muzzle.Position + muzzle.Forward * (far / 2), new Vector3(Wide, Wide, far / 2));
        Physics.OverlapBox(middle, along, muzzle.Rotation, wet, Layers.Mask(Layers.Default, Layers.PropsLayer), triggers: true);
        foreach (var thing in wet.Select(static part => part.Object.GetAbove<IItem>()).Distinct().ToArray())
            if (thing is not null && thing != this) Water.Wets(thing);
    }

    protected override void OnActiveEnemyHit(RayHit hit, CWRigidBody part) => Bother(part.ownerBipedal, hit.Point);
    protected override void OnInactiveEnemyHit(RayHit hit, CWRigidBody head) => Bother(head.ownerBipedal, hit.Point);
}

/// <summary>A jet for as long as it is pressed, and never empty. It hurts nobody, and everybody minds.</summary>
public sealed class WaterPistolController : GunController
{
    private const float FirstDrop = 0.05f, Unit = 0.05f; // seconds

    private static readonly uint Wettable = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole, Layers.Character);

    public required ParticleSystem jet;

    protected override void Init()
    {
        base.Init();
        muzzle.Add(new SceneObject("jet", jet));
    }

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FirstDrop);
        CallShootDelegate();
        Sound(fireSound, loop: true);
        jet.Play();
        do
        {
            var (from, way) = Barrel;
            if (Physics.Ray(from, way, range, out var hit, Wettable)) Wet(hit.Collider, hit.Point);
            yield return Wait.Seconds(Unit);
        }
        while (isFiring);
        jet.Stop();
        gunSound?.Stop();
        (reloading, currentBulletCount) = (false, bulletCount);
    }

    private void Wet(Collider met, Vector3 point)
    {
        met.Object.GetAbove<FairTarget>()?.Shot(point, Unit);
        Bother(Blow.SegmentOf(met)?.ownerBipedal, point);
    }
}
