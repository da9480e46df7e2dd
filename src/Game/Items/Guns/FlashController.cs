namespace LastOrders;

/// <summary>A press camera: it takes no life, but whoever looks into it sees nothing for a while. Three seconds until the next flash.</summary>
public sealed class FlashController : GunController
{
    private const float FireDelay = 0.1f, Recharge = 3.2f;

    protected override IEnumerator<Wait> fireRoutine()
    {
        yield return Wait.Seconds(FireDelay);
        Fired();
        startFire();
        foreach (var person in Bipedal.Known.OfType<EnemyBip>().ToArray()) Get<CameraFlash>()?.flashEnemy(person, muzzle);
        yield return Wait.Seconds(Recharge);
        reloading = false;
    }
}
