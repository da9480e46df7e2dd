namespace LastOrders;

/// <summary>Round the player: patrons whose own sphere it meets become his targets, as many as may be awake at once.</summary>
public sealed class PlayerNearArea : Component
{
    public PlayerBip? owner;

    protected override void OnTriggerEnter(Collider other)
    {
        if (PatronOf(other) is { } patron && GameManager.instance.OrNull()?.checkActiveEnemyCount() < GameGlobeData.getLimitActiveCharacterCount())
            owner!.addTargetEnemy(patron);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (PatronOf(other) is { } patron) owner!.removeTargetEnemy(patron);
    }

    private EnemyBip? PatronOf(Collider other) =>
        owner.Exists() && other.Object.Tag == "enemyNearArea" ? other.Object.Get<EnemyNearArea>()?.owner.OrNull() : null;
}
