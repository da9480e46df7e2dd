namespace LastOrders;

/// <summary>Beside a patron, and adds something of its own to what he does. It is told how he fares.</summary>
public abstract class EnemyBehaviourModifier : Component
{
    public EnemyBip? enemy;

    protected override void OnCreated()
    {
        enemy ??= Object.Root.GetBelow<EnemyBip>(inactive: true);
        if (enemy is null) return;
        enemy.OnCharacterInit.Add(OnCharacterInit);
        enemy.OnStartHurt.Add(OnStartHurt);
        enemy.OnEndHurt.Add(OnEndHurt);
    }

    protected abstract void OnCharacterInit();
    protected abstract void OnStartHurt();
    protected abstract void OnEndHurt();
}
