namespace LastOrders;

/// <summary>A jet for as long as it is pressed, and never empty. It hurts nobody, and everybody minds.</summary>
public sealed class WaterPistolController : GunController
{
    private const float FirstDrop = 0.05f, Unit = 0.05f; // seconds

    private static readonly uint Wettable = Layers.Mask(Layers.Scene, Layers.PropsLayer, Layers.EnemyRole);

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
        while (isFiring)
        {
            if (Physics.Ray(muzzle.Position, muzzle.Forward, range, out var hit, Wettable)) Wet(hit.Collider.Object, hit.Point);
            yield return Wait.Seconds(Unit);
        }
        jet.Stop();
        gunSound?.Stop();
        (reloading, currentBulletCount) = (false, bulletCount);
    }

    private void Wet(SceneObject met, Vector3 point)
    {
        met.GetAbove<FairTarget>()?.Shot(point, Unit);
        if (CanFire && met.GetAbove<CWRigidBody>()?.ownerBipedal.OrNull() is EnemyBip wet) wet.SetTargetPlayer(entityGrabber!.playerBip);
    }
}
