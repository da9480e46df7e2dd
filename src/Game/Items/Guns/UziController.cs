namespace LastOrders;

/// <summary>Ten shots a second, as long as the trigger is held and there are any. The pull itself costs one.</summary>
public sealed class UziController : GunController
{
    private const float BetweenShots = 0.1f, FirstShot = 0.1f;  // seconds

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FirstShot);
        while (isFiring && currentBulletCount > 0)
        {
            Fired();
            startFire();
            CycleBolt(BetweenShots * 0.4f);
            ShootRay();
            currentBulletCount--;
            yield return Wait.Seconds(BetweenShots);
        }
        reloading = false;
    }
}
