namespace LastOrders;

/// <summary>How many patrons fight at once, and who is next.</summary>
public sealed partial class GameManager
{
    /// <summary>The venue moves its patrons between several spots, and only those close to the player get angry.</summary>
    public bool hasSpecialEnemySpawn;
    public int specialSpawnDefeatedEnemies;
    public float aggressionMaxDistance = 10;

    /// <summary>Fighters that drop out are replaced by themselves.</summary>
    public bool hasAgressionString = true;

    public List<EnemyBip> agressiveEnemies = [];
    public int currentAggressiveEnemyLimit;

    public int getFightingEnemyCount() =>
        currentAliveEnemies.Count(static e => e.Exists() && e.State == EnemyState.Combat && !e.isDead && !e.isFemale);

    /// <summary>Nobody who counts is left standing; whoever wears a bucket can't see the fight.</summary>
    public bool IsAllEnemyDead() => !currentAliveEnemies.Any(static e => e.Exists() && !e.isDead && !e.isFemale
        && e.State is EnemyState.Hangingout or EnemyState.Combat && e.role != EnemyRole.Bartender && !e.isBucketOnHead);

    public int checkActiveEnemyCount() => currentAliveEnemies.Count(static e => e.Exists() && e.Object.IsActive);

    public void SetAggressiveEnemies(int maxAggressiveEnemies)
    {
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.client || GameState is GameState.PlayerKO or GameState.GameEnd) return;
        int fighting = getFightingEnemyCount();
        if (fighting >= maxAggressiveEnemies) return;
        for (var candidates = GetNonAggressiveEnemies(); fighting < maxAggressiveEnemies && candidates.Count > 0; fighting++)
        {
            var next = GetNextAggressiveEnemy(candidates)!;
            MakeEnemyAggressive(next);
            candidates.Remove(next);
            AddEnemyToAgressiveEnemyList(next);
        }
    }

    /// <summary>Everybody who could be drawn into the fight without having been hit.</summary>
    public List<EnemyBip> GetNonAggressiveEnemies() => [.. currentAliveEnemies.Where(e => e.Exists()
        && e.State is EnemyState.Hangingout or EnemyState.GoingToBarExit or EnemyState.Coming
        && e.firstEnabled && !e.femaleRunningAway && !e.isDead && !e.isHurting && !e.isFallDown
        && IsEnemyOnRange(e) && e.checkIsInFightingArea() && e._canBeAggressiveWithoutInteraction)];

    public EnemyBip? GetNextAggressiveEnemy(List<EnemyBip> candidates) =>
        hasSpecialEnemySpawn ? getClosestEnemyToPlayer(candidates) : candidates.FirstOrDefault();

    public EnemyBip? getClosestEnemyToPlayer(List<EnemyBip> enemies) => enemies.MinBy(DistanceToPlayer);

    public bool IsEnemyOnRange(EnemyBip enemy) => !hasSpecialEnemySpawn || DistanceToPlayer(enemy) < aggressionMaxDistance;

    public void MakeEnemyAggressive(EnemyBip? enemy)
    {
        if (!enemy.Exists()) return;
        if (!enemy.isPuppetActive) enemy.SetMarionetteActivated(true, false);
        if (enemy.isHurting || enemy.isFallDown || enemy.isDead || !enemy.checkIsInFightingArea()) return;
        enemy.SetHealthToFull();
        enemy.startCombat(true);
    }

    /// <summary>Once, though a patron who stops hanging out reports himself too.</summary>
    public void AddEnemyToAgressiveEnemyList(EnemyBip enemy)
    {
        if (!agressiveEnemies.Contains(enemy)) agressiveEnemies.Add(enemy);
    }

    public void RemoveEnemyToAgressiveEnemyList(EnemyBip enemy)
    {
        if (agressiveEnemies.Remove(enemy)) agressiveEnemies.RemoveAll(static e => !e.Exists());
    }

    public List<EnemyBip> GetAgresssiveEnemyList() => agressiveEnemies;

    public int GetAgressionStringDefeatedEnemies() => hasSpecialEnemySpawn ? specialSpawnDefeatedEnemies : defeatedEnemies;

    /// <summary>From the fourth defeat on there are always two.</summary>
    public void UpdateMaxAggressiveEnemies()
    {
        if (GetAgressionStringDefeatedEnemies() > 3) currentAggressiveEnemyLimit = 2;
    }

    /// <summary>Fills the ring up again; called whenever somebody drops out of it.</summary>
    public void UpdateAggressionString()
    {
        if (!hasAgressionString) return;
        UpdateMaxAggressiveEnemies();
        SetAggressiveEnemies(currentAggressiveEnemyLimit);
    }

    /// <summary>That is simply not done.</summary>
    public void OnPlayerHitFemaleEnemy()
    {
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.HITGIRL);
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.CrowdBoo, Object.Position, 1, 0, 0.5f);
        if (GameState is GameState.Starting or GameState.Fighting or GameState.WaitingFight) SetAggressiveEnemies(4);
    }

    private float DistanceToPlayer(EnemyBip enemy) =>
        playerBip.OrNull() is { } player ? Vector3.Distance(enemy.Object.Root.Position, player.Object.Root.Position) : float.MaxValue;
}
