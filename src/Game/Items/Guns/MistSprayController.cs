namespace LastOrders;

/// <summary>A puff of water a pull. It hurts nobody, and everybody minds.</summary>
public sealed class MistSprayController : GunController
{
    protected override void startFire()
    {
        base.startFire();
        if (Physics.SphereCast(muzzle.Position, 0.2f, muzzle.Forward, range, out var hit, Layers.Mask(Layers.EnemyRole))) checkHitRaycast(hit);
    }

    protected override void OnActiveEnemyHit(RayHit hit, CWRigidBody part)
    {
        if (CanFire && part.ownerBipedal.OrNull() is EnemyBip wet) wet.SetTargetPlayer(entityGrabber!.playerBip);
    }
}
