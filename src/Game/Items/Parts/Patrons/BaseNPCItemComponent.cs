namespace LastOrders;

/// <summary>Does something with one patron: with a certain one, or with the one that the event is about.</summary>
public abstract class BaseNPCItemComponent : ItemComponent
{
    /// <summary>The patron's number; unset, whoever the event brings.</summary>
    public int? npcID;

    private Routine? waiting;

    public EnemyBip? EnemyBip { get; private set; }

    public override void ActivateComponent(object? target)
    {
        if (npcID is { } id)
        {
            EnemyBip = null;
            waiting?.Stop();
            waiting = GameManager.instance.OrNull()?.Run(FindByNumber(id));
        }
        else if (EnemyBip.Exists()) OnAlreadyHaveEnemyBip();
        else if ((EnemyBip = GetEnemyBipFromActivationTarget(target)) is not null) OnActivateEnemyReady();
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(bool fromNetwork)
    {
        waiting?.Stop(); // whoever joins late hears that it is over before the patron stands there
        if (npcID is null) EnemyBip = null;
        base.DeactivateComponent(fromNetwork);
    }

    protected abstract void OnActivateEnemyReady();

    /// <summary>The event came again while the patron was still held.</summary>
    protected virtual void OnAlreadyHaveEnemyBip() { }

    private IEnumerator<Wait> FindByNumber(int id)
    {
        while ((EnemyBip = GameManager.instance.OrNull()?.GetEnemyBip(id, true)) is not { firstEnabled: true }) yield return Wait.Frame;
        if (this.Exists()) OnActivateEnemyReady();
    }
}
