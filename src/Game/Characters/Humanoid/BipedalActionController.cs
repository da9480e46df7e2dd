namespace LastOrders;

/// <summary>Beside a patron: lets others make him punch or dodge.</summary>
public sealed class BipedalActionController : Component
{
    public EnemyBip? enemyBip;

    public void startPunch(AIAnimation attack, bool isForce) => enemyBip.OrNull()?.startPunch(attack, isForce);
    public void startDodge(DodgeDirection direction, string animation) => enemyBip.OrNull()?.startDodge(direction, animation);

    protected override void OnCreated() => enemyBip ??= Get<EnemyBip>();
}
