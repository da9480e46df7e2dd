namespace LastOrders;

/// <summary>Who and what is in the venue. The lists only refer to what they hold, so entries may be gone by the time they are read.</summary>
public sealed partial class GameManager
{
    public List<PlayerBip> players = [];

    /// <summary>Patrons that take part in the night and haven't left.</summary>
    public List<EnemyBip> currentAliveEnemies = [];

    /// <summary>Every patron until his object is gone.</summary>
    public List<EnemyBip> currentSceneEnemies = [];

    private readonly List<IgnoreCollisionComponentReference> _ignoreCollisionComponentReferences = [];

    public void AddPlayerToList(PlayerBip pl, int pid)
    {
        if (!players.Contains(pl)) players.Add(pl);
    }

    /// <summary>Takes a body away with everything that tracked it. The rig's own feet go only with the local one.</summary>
    public void RemovePlayerCharacter(PlayerBip? pl, int pid)
    {
        if (!pl.Exists()) return;
        foreach (var proxy in new[] { pl.playerHeadController, pl.playerLeftHandController, pl.playerRightHandController,
                     pl.playerLeftFootController, pl.playerRightFootController })
            proxy.OrNull()?.Object.Destroy();
        if (pl == playerBip)
        {
            characterController.OrNull()?.footLeftPoint.OrNull()?.Object.Destroy();
            characterController.OrNull()?.footRightPoint.OrNull()?.Object.Destroy();
        }
        if (players.Remove(pl)) pl.Object.Root.Destroy();
    }

    public void AddSceneEnemy(EnemyBip enemy)
    {
        AddAliveEnemy(enemy);
        if (!currentSceneEnemies.Contains(enemy)) currentSceneEnemies.Add(enemy);
    }

    public void AddAliveEnemy(EnemyBip enemy)
    {
        if (!currentAliveEnemies.Contains(enemy)) currentAliveEnemies.Add(enemy);
    }

    public void RemoveSceneEnemy(EnemyBip enemy) => currentSceneEnemies.Remove(enemy);

    /// <summary>Somebody is out: his defeat counts, the next one may come in, and the night may be over.</summary>
    public void RemoveAliveEnemy(EnemyBip enemy)
    {
        enemy.AddScoreForDefeat();
        CallStartCheckEnemyFight();
        currentAliveEnemies.Remove(enemy);
        checkBarisFinished(false);
        UpdateAggressionString();
    }

    public EnemyBip? getEnemyWithID(int id) => GetEnemyBip(id, true);

    public EnemyBip? GetEnemyBip(int id, bool aliveEnemies) =>
        (aliveEnemies ? currentAliveEnemies : currentSceneEnemies).Find(e => e.Exists() && e.id == id);

    public void AddIgnoreCollisionComponentReference(IgnoreCollisionComponentReference reference)
    {
        if (!_ignoreCollisionComponentReferences.Contains(reference)) _ignoreCollisionComponentReferences.Add(reference);
    }

    public List<IgnoreCollisionComponentReference> GetIgnoreCollisionComponentReferences() => _ignoreCollisionComponentReferences;
}
