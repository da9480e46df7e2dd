namespace LastOrders;

/// <summary>A great lamp that hurts whoever it falls on, and whoever walks into it afterwards.</summary>
public sealed class ChandelierController : objectController
{
    public bool chandelierHasFell;

    /// <summary>Seconds after the first impact until it may break.</summary>
    public float timeToMakeItBreakable = 0.3f;

    public void MakeChandelierFall() => Run(ChandelierFallRoutine());

    public IEnumerator<Wait> ChandelierFallRoutine()
    {
        Get<RigidBody>()!.IsKinematic = false;
        enableHit = canExplode = chandelierHasFell = true;
        yield return Wait.Seconds(timeToMakeItBreakable);
        enableHit = breakable = true;
    }

    /// <summary>Nobody holds it, and it hurts all the same.</summary>
    protected override bool CanHurtCollidedCharacter(EnemyBip enemy) => !enemy.isFallDown;

    /// <summary>It never comes to rest as other things do.</summary>
    protected override void CheckIdleObject() { }

    protected override void OnCollideWithAnythingExceptEnemyAndPlayer(Contact contact)
    {
        base.OnCollideWithAnythingExceptEnemyAndPlayer(contact);
        if (chandelierHasFell) return;
        GameManager.instance.OrNull()?.SendChandelierFall(this);
        MakeChandelierFall();
    }
}
