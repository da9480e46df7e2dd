namespace LastOrders;

/// <summary>Throws something instead of casting a ray.</summary>
public class PhysicalGunController : GunController
{
    /// <summary>The latest.</summary>
    protected SceneObject? bullet;

    protected override void startFire()
    {
        base.startFire();
        if (bulletPrefab is null) return;
        bullet = bulletPrefab.Make(muzzle.Position, muzzle.Rotation);
        if (bullet.Get<ProjectileBehavior>() is { } hurting)
            (hurting.parentGun, hurting.projectileForce, hurting.projectileHeadshotReaction, hurting.projectileEntityGrabber) = (Object, force, reactionData, entityGrabber);
        if (bullet.Get<Paintball>() is { } paint) paint.parent = this;
        Projectiles.Launch(bullet, this, muzzle.Forward * firePower);
        if (bullet.Get<DartGrab>() is { } nail) nail.tossDarts(Object);
    }

    /// <summary>What somebody does who is hit in the head.</summary>
    public ReactionData? reactionData;
}
