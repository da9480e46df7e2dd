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
