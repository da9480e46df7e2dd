namespace LastOrders;

/// <summary>Throws something instead of casting a ray.</summary>
public class PhysicalGunController : GunController
{
    /// <summary>The latest.</summary>
    protected SceneObject? bullet;

    /// <summary>A friend tells only of shots: his slide is back, though it may still be on its way here.</summary>
    public override void OnTryFire(bool sendNetworkMessage)
    {
        reloading &= sendNetworkMessage;
        base.OnTryFire(sendNetworkMessage);
    }

    protected override void startFire()
    {
        base.startFire();
        if (bulletPrefab is null) return;
        var (from, way) = Barrel;
        bullet = bulletPrefab.Make(from, muzzle.Rotation);
        Conduit.Share(bullet, Object, leftAfterShot);
        bullet.Get<ObjectNetwork>()?.LeaveAlone(); // it is shot at every peer
        if (bullet.Get<ProjectileBehavior>() is { } hurting)
            (hurting.projectileForce, hurting.projectileHeadshotReaction, hurting.projectileEntityGrabber) = (force, reactionData, entityGrabber);
        if (bullet.Get<Paintball>() is { } paint) paint.parent = this;
        if (bullet.Get<RigidBody>() is { UseGravity: true } body && Thrower.OrNull()?.playerBip is not null)
            way = Projectiles.Raised(from, way, firePower / body.Mass); // on friends' copies, too
        Projectiles.Launch(bullet, this, way * firePower);
        if (bullet.Get<DartGrab>() is { } nail) nail.tossDarts(Object);
    }

    /// <summary>What somebody does who is hit in the head.</summary>
    public ReactionData? reactionData;
}

/// <summary>One heavy shot a pull; then its drum turns.</summary>
public sealed class RevolverController : GunController
{
    private const int Chambers = 6;
    private const float TurnSeconds = 0.14f;

    private int turned;

    protected override void startFire()
    {
        base.startFire();
        ShootRay();
        TurnDrum(0.15f);
    }

    protected override void onStartFireNoAmmo()
    {
        TurnDrum(0);
        base.onStartFireNoAmmo();
    }

    private void TurnDrum(float delay)
    {
        if (Object.Below("part.drum") is not { } drum) return;
        float from = turned++ * MathF.Tau / Chambers;
        Tween.Value(drum, from, from + MathF.Tau / Chambers, TurnSeconds, angle => drum.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle),
            delay: delay);
    }
}

/// <summary>Six pellets, one straight ahead and five in a ring about it. It kicks like a horse.</summary>
public sealed class ShotGunController : GunController
{
    private const int Pellets = 6;
    private const float RingRadius = 0.1f, Spread = 0.07f, Kick = 80; // N·s

    protected override void startFire()
    {
        base.startFire();
        if (bulletPrefab is null) return;
        var (from, way) = Barrel;
        for (int i = 0; i < Pellets; i++)
        {
            var aside = i == 0 ? default : Vector3.Transform(muzzle.Up, Quaternion.CreateFromAxisAngle(muzzle.Forward, i * MathF.Tau / (Pellets - 1)));
            var pellet = bulletPrefab.Make(from + aside * RingRadius, muzzle.Rotation);
            pellet.Destroy(after: timeToDestroy);
            if (pellet.Get<RigidBody>() is not { } body) continue;
            body.Mass /= 2;
            Projectiles.Launch(pellet, this, (way + aside * Spread) * firePower);
        }
        rb.OrNull()?.AddImpulseAt((muzzle.Up * 0.3f - muzzle.Forward) * Kick, muzzle.Position);
    }
}

/// <summary>One pellet of several: it costs little, and nobody keeps his feet.</summary>
public sealed class Buckshot : objectController
{
    private const float Felling = 15;   // units a second

    protected override Blow BlowOf(Bipedal victim, HitFeedback feedback, Vector3 at)
    {
        var blow = base.BlowOf(victim, feedback, at);
        if (victim.isFallDown || rb.OrNull()?.VelocityBeforeStep.Length() > Felling) blow.Answer = BlowAnswer.Fall; // one that bounces ends no fall
        return blow;
    }
}

/// <summary>Ten shots a second, as long as the trigger is held and there are any; one for the shortest pull, which itself costs one.</summary>
public sealed class UziController : GunController
{
    private const float BetweenShots = 0.1f, FirstShot = 0.1f;  // seconds

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FirstShot);
        do
        {
            Fired();
            startFire();
            CycleBolt(BetweenShots * 0.4f);
            ShootRay();
            currentBulletCount = Math.Max(0, currentBulletCount - 1);
            yield return Wait.Seconds(BetweenShots);
        }
        while (isFiring && currentBulletCount > 0);
        reloading = false;
    }
}
