namespace LastOrders;

/// <summary>Remembers the patron that the event is about, and can drag him along.</summary>
public sealed class EnemyGrabberComponent : ItemComponent
{
    public EnemyBip? enemyBip;
    private bool isDragging;

    public override void ActivateComponent(object? target)
    {
        enemyBip = GetEnemyBipFromActivationTarget(target) ?? enemyBip;
        base.ActivateComponent(target);
    }

    public override void DeactivateComponent(object? target)
    {
        StopGrabEnemy();
        enemyBip = null;
        base.DeactivateComponent(target);
    }

    public void StartGrabEnemy()
    {
        if (!enemyBip.Exists()) return;
        enemyBip.WakeUp();
        enemyBip.StartDrag(Object);
        isDragging = true;
    }

    /// <summary>Whatever breaks or is cleared away lets go of the patron: he would lie there for the rest of the night.</summary>
    protected override void OnDestroyed()
    {
        if (isDragging) StopGrabEnemy();
        base.OnDestroyed();
    }

    public void StopGrabEnemy()
    {
        isDragging = false;
        enemyBip.OrNull()?.EndDrag(Object);
    }
}
