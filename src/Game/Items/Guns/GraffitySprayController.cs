namespace LastOrders;

/// <summary>Runs for as long as it is pressed, a unit of the can every tenth of a second, and leaves its colour on walls, tables and people.</summary>
public sealed class GraffitySprayController : GunController
{
    private const float Unit = 0.1f, FirstDrop = 0.1f;  // seconds
    private const float Reach = 7, DotSize = 0.45f;

    public Vector4 colour = new(1, 0.05f, 0.4f, 1);

    private ParticleSystem? sprayParticles;

    protected override void Init()
    {
        base.Init();
        sprayParticles = firePrefab?.Make(muzzle).Get<ParticleSystem>();
        sprayParticles?.Stop();
    }

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FirstDrop);
        startFire();
        while (isFiring && currentBulletCount > 0)
        {
            currentBulletCount--;
            if (Physics.Ray(muzzle.Position, muzzle.Forward, Reach, out var hit, Hittable)) Paint.On(hit, DecalShape.Splat, DotSize + 0.05f * hit.Distance, colour, 180);
            yield return Wait.Seconds(Unit);
        }
        sprayParticles?.Stop();
        gunSound?.Stop();
        reloading = false;
    }

    protected override void startFire()
    {
        CallShootDelegate();
        sprayParticles?.Play();
        Sound(fireSound, loop: true);
    }
}
