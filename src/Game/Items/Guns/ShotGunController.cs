namespace LastOrders;

/// <summary>Six pellets, one straight ahead and five in a ring about it. It kicks like a horse.</summary>
public sealed class ShotGunController : GunController
{
    private const int Pellets = 6;
    private const float RingRadius = 0.1f, Spread = 0.07f, Kick = 80; // N·s

    protected override void startFire()
    {
        base.startFire();
        if (bulletPrefab is null) return;
        for (int i = 0; i < Pellets; i++)
        {
            var aside = i == 0 ? default : Vector3.Transform(muzzle.Up, Quaternion.CreateFromAxisAngle(muzzle.Forward, i * MathF.Tau / (Pellets - 1)));
            var pellet = bulletPrefab.Make(muzzle.Position + aside * RingRadius, muzzle.Rotation);
            pellet.Destroy(after: timeToDestroy);
            if (pellet.Get<RigidBody>() is not { } body) continue;
            body.Mass /= 2;
            Projectiles.Launch(pellet, this, (muzzle.Forward + aside * Spread) * firePower);
        }
        rb.OrNull()?.AddImpulseAt((muzzle.Up * 0.3f - muzzle.Forward) * Kick, muzzle.Position);
    }
}
