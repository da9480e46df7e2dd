namespace LastOrders;

/// <summary>A sphere round a patron: a player or a thing that comes into it wakes him, and it tells him who his neighbours are.</summary>
[Heeds(Layers.NearArea, Layers.PlayerRole, Layers.Hands, Layers.PropsLayer)]
public sealed class EnemyNearArea : Component
{
    public EnemyBip? owner;

    protected override void OnCreated() => owner ??= Object.Root.GetBelow<EnemyBip>(inactive: true);

    protected override void OnStart() =>
        Object.Root.GetBelow<DisabledCharacterCollision>(inactive: true)?.setGeneralCollisionEnabled(true);

    protected override void OnTriggerEnter(Collider other)
    {
        // Two who stand side by side from the start touch only once, often before either is ready, so it is noted at once.
        if (other.Object.Tag == "enemyNearArea" && other.Object.Get<EnemyNearArea>()?.owner is { } neighbour && neighbour != owner)
            owner.OrNull()?.addNearEnemy(neighbour);
        if (!IsListening(out var patron)) return;
        if (other.Object.IsPlayerCore && patron.State == EnemyState.Hangingout) ActivateEnemy(other.Object.Root);
        if (other.Object.IsProp && other.Object.GetAbove<IItem>() is { EnableInteractionWithEnemies: true }) ActivateEnemy(other.Object.Root);
    }

    /// <summary>Also while a reaction keeps him busy: nobody else would tell him afterwards that he is alone again.</summary>
    protected override void OnTriggerExit(Collider other)
    {
        if (owner.OrNull() is not { characterIsReady: true } patron) return;
        if (other.Object.Tag == "enemyNearArea")
        {
            if (other.Object.Get<EnemyNearArea>()?.owner is { } neighbour) patron.removeNearEnemy(neighbour);
            return;
        }
        if (other.Object.Tag == "playerNearArea")
        {
            if (patron.State == EnemyState.Hangingout) patron.setTargetArea(ColliderArea.farArea);
        }
        else if (!other.Object.IsProp) return;
        patron.TryDeactivateEnemy(other.Object.Root); // who has left keeps nobody awake
    }

    public void ActivateEnemy(SceneObject activator) => owner!.ActivateEnemy(activator, activator.GetBelow<PlayerBip>());

    private bool IsListening([NotNullWhen(true)] out EnemyBip? patron)
    {
        patron = owner.OrNull();
        return patron is { characterIsReady: true } && !patron.reactionSystem.IsReacting;
    }
}

/// <summary>Round the player: patrons whose own sphere it meets become his targets, as many as may be awake at once.</summary>
[Heeds(Layers.NearArea)]
public sealed class PlayerNearArea : Component
{
    public PlayerBip? owner;

    protected override void OnTriggerEnter(Collider other)
    {
        if (PatronOf(other) is { } patron && GameManager.instance.OrNull()?.Quarrel.checkActiveEnemyCount() < GameGlobeData.getLimitActiveCharacterCount())
            owner!.addTargetEnemy(patron);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (PatronOf(other) is { } patron) owner!.removeTargetEnemy(patron);
    }

    private EnemyBip? PatronOf(Collider other) =>
        owner.Exists() && other.Object.Tag == "enemyNearArea" ? other.Object.Get<EnemyNearArea>()?.owner.OrNull() : null;
}

/// <summary>Round the corner: who gets here, beaten or on the run, is gone, and the next one may come.</summary>
[Heeds(Layers.EnemyRole)]
public sealed class EnemyOutTheBarPosition : Component
{
    public static EnemyOutTheBarPosition? instance;

    static EnemyOutTheBarPosition() => World.Renews(typeof(EnemyOutTheBarPosition));

    protected override void OnCreated() => instance = this;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!other.Object.IsEnemyTrunk && other.Object.Layer != Layers.EnemyRole) return;
        if (other.Object.Root.GetBelow<EnemyBip>() is not { } enemy || !enemy.isDead && !enemy.femaleRunningAway) return;
        if (!VenueRules.Here.usesLift) Remove(enemy);
        else if (other.Object.Has<ElevatorActivator>()) RooftopElevator.instance.OrNull()?.StartWaitToRemoveFromListCoroutine(other, enemy);
    }

    public void Remove(EnemyBip enemy)
    {
        if (!enemy.Exists() || enemy.isNetworked) return;
        GameManager.instance.OrNull()?.RemoveAliveEnemy(enemy);
        enemy.Object.Root.SetActive(false);
        enemy.Object.Root.Destroy();
    }
}
