namespace LastOrders;

/// <summary>How many patrons fight at once, and who is next.</summary>
public sealed class Quarrel(GameManager night)
{
    /// <summary>Where patrons have several spots: how many have been beaten, and from how far away one still gets angry.</summary>
    public int specialSpawnDefeatedEnemies;
    public float aggressionMaxDistance = 10;

    /// <summary>Fighters that drop out are replaced by themselves.</summary>
    public bool hasAgressionString = true;

    /// <summary>Fighters at once, unless somebody strikes a woman.</summary>
    private const int Enough = 2;

    /// <summary>Somebody fights, or has fought tonight. Before, nobody is called to a fight: it is the player's to begin.</summary>
    public bool HasQuarrelled { get; private set; }

    public List<EnemyBip> agressiveEnemies = [];
    public int currentAggressiveEnemyLimit;

    public int getFightingEnemyCount() =>
        night.currentAliveEnemies.Count(static e => e.Exists() && e.State == EnemyState.Combat && !e.isDead && !e.isFemale) + CountAgents();

    private static int CountAgents()
    {
        int fighting = 0;
        foreach (var body in Bipedal.Known) if (body is AIBip agent && agent.Exists() && agent.isInCombat()) fighting++;
        return fighting;
    }

    /// <summary>Nobody who counts is left standing; whoever wears a bucket can't see the fight.</summary>
    public bool IsAllEnemyDead() => !night.currentAliveEnemies.Any(static e => e.Exists() && !e.isDead && !e.isFemale
        && e.State is EnemyState.Hangingout or EnemyState.Combat && e.role != EnemyRole.Bartender && !e.isBucketOnHead);

    public int checkActiveEnemyCount() => night.currentAliveEnemies.Count(static e => e.Exists() && e.Object.IsActive);

    public bool MoreMayWake => checkActiveEnemyCount() < GameGlobeData.getLimitActiveCharacterCount();

    public void SetAggressiveEnemies(int maxAggressiveEnemies)
    {
        if (Conduit.IsGuest || night.GameState is GameState.PlayerKO or GameState.GameEnd) return;
        int fighting = night.currentAliveEnemies.Count(e => night.CanBeBeaten(e) && e.State == EnemyState.Combat);
        for (var candidates = GetNonAggressiveEnemies(); fighting < maxAggressiveEnemies && candidates.Count > 0; fighting++)
        {
            var next = GetNextAggressiveEnemy(candidates)!;
            if (next.role == EnemyRole.Bartender && maxAggressiveEnemies <= Enough
                && night.currentAliveEnemies.Exists(night.CanBeBeaten)) break; // the barman has glasses to wash
            MakeEnemyAggressive(next);
            candidates.Remove(next);
            AddEnemyToAgressiveEnemyList(next);
        }
    }

    public void LieInWait()
    {
        if (night.hasSpecialEnemySpawn && !Conduit.IsGuest) night.Run(ComeUninvited());
    }

    /// <summary>Where people lie in wait a stranger may look round first. Then whoever is nearest tells him what he thinks of him, and comes.</summary>
    private IEnumerator<Wait> ComeUninvited()
    {
        const float LooksRound = 25, HearsIt = 3; // seconds
        yield return Wait.Seconds(LooksRound);
        while (!HasQuarrelled && night.GameState == GameState.Fighting)
        {
            if (GetNextAggressiveEnemy(GetNonAggressiveEnemies().FindAll(night.EnemyCountsScore)) is not { } first)
            {
                yield return Wait.Seconds(1);
                continue;
            }
            first.Challenge();
            yield return Wait.Seconds(HearsIt);
            if (HasQuarrelled) yield break;
            foreach (var stranger in night.players) if (stranger.Exists()) stranger.turns.Begin(isUninvited: true);
            MakeEnemyAggressive(first);
        }
    }

    /// <summary>Everybody who could be drawn into the fight without having been hit.</summary>
    public List<EnemyBip> GetNonAggressiveEnemies() => [.. night.currentAliveEnemies.Where(e => e.Exists()
        && e.State is EnemyState.Hangingout or EnemyState.GoingToBarExit or EnemyState.Coming
        && e.firstEnabled && !e.femaleRunningAway && !e.isDead && !e.isHurting && !e.isFallDown
        && night.FightArea.HasComeIn(e) && IsEnemyOnRange(e) && e.checkIsInFightingArea() && e._canBeAggressiveWithoutInteraction)];

    /// <summary>Whoever pours the beer comes last: nobody has to beat him.</summary>
    private EnemyBip? GetNextAggressiveEnemy(List<EnemyBip> candidates) =>
        night.hasSpecialEnemySpawn ? getClosestEnemyToPlayer(candidates) : candidates.Find(night.EnemyCountsScore) ?? candidates.FirstOrDefault();

    /// <summary>Who fights nearest to him. Everybody asks several times a second, in the middle of a fight: it leaves nothing to collect.</summary>
    public (EnemyBip? Who, float Away) FindFighter(EnemyBip beside)
    {
        (EnemyBip? Who, float Away) nearest = (null, float.MaxValue);
        if (night.GameState != GameState.Fighting) return nearest;
        foreach (var other in night.currentAliveEnemies)
        {
            if (other == beside || !other.Exists() || other is not { isDead: false, State: EnemyState.Combat, targetPlayer: not null }) continue;
            float away = Vector3.Distance(other.animator!.Object.Position, beside.animator!.Object.Position);
            if (away < nearest.Away) nearest = (other, away);
        }
        return nearest;
    }

    public EnemyBip? getClosestEnemyToPlayer(List<EnemyBip> enemies) => enemies.MinBy(DistanceToPlayer);

    public bool IsEnemyOnRange(EnemyBip enemy) => !night.hasSpecialEnemySpawn || DistanceToPlayer(enemy) < aggressionMaxDistance;

    public void MakeEnemyAggressive(EnemyBip? enemy)
    {
        if (!enemy.Exists()) return;
        if (!enemy.isPuppetActive) enemy.WakeUp();
        if (enemy.isHurting || enemy.isFallDown || enemy.isDead || !enemy.checkIsInFightingArea()) return;
        enemy.SetHealthToFull();
        enemy.startCombat(true);
    }

    /// <summary>Once, though a patron who stops hanging out reports himself too.</summary>
    public void AddEnemyToAgressiveEnemyList(EnemyBip enemy)
    {
        HasQuarrelled = true;
        if (!agressiveEnemies.Contains(enemy)) agressiveEnemies.Add(enemy);
    }

    public void RemoveEnemyToAgressiveEnemyList(EnemyBip enemy)
    {
        if (agressiveEnemies.Remove(enemy)) agressiveEnemies.RemoveAll(static e => !e.Exists());
    }

    public int GetAgressionStringDefeatedEnemies() => night.hasSpecialEnemySpawn ? specialSpawnDefeatedEnemies : night.defeatedEnemies;

    /// <summary>From the fourth defeat on there are always two.</summary>
    private void UpdateMaxAggressiveEnemies()
    {
        if (GetAgressionStringDefeatedEnemies() > 3) currentAggressiveEnemyLimit = Enough;
    }

    /// <summary>Fills the ring up again; called whenever somebody drops out of it.</summary>
    public void UpdateAggressionString()
    {
        if (!hasAgressionString || !HasQuarrelled) return;
        UpdateMaxAggressiveEnemies();
        SetAggressiveEnemies(currentAggressiveEnemyLimit);
    }

    /// <summary>
    /// Somebody was beaten before he could strike back. It is the others' quarrel then: whoever shoots one after the other would never have
    /// anybody against him.
    /// </summary>
    public void StandUpForHim()
    {
        if (hasAgressionString && !HasQuarrelled) SetAggressiveEnemies(currentAggressiveEnemyLimit);
    }

    private (PlayerBip? Who, float At) booed;

    /// <summary>The room has just turned against the player.</summary>
    public bool IsNewlyAgainst(PlayerBip player)
    {
        const float News = 6; // seconds
        return booed.Who == player && Time.RealNow < booed.At + News;
    }

    /// <summary>The player has struck a woman: the room boos, and everybody is against him.</summary>
    public void OnPlayerHitFemaleEnemy(PlayerBip brute)
    {
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.CrowdBoo, night.Object.Position, 1, 0, 0.5f);
        if (night.GameState is not (GameState.Starting or GameState.Fighting or GameState.WaitingFight)) return; // in the street nobody fights for her
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.HITGIRL);
        booed = (brute, Time.RealNow);
        SetAggressiveEnemies(4);
    }

    /// <summary>To whoever is nearest of those who can still fight.</summary>
    private float DistanceToPlayer(EnemyBip enemy)
    {
        var here = enemy.GetRootPosition();
        var player = night.players.Where(static one => one.Exists() && !one.isFallDown).MinBy(one => Vector3.Distance(here, one.GetRootPosition()))
            ?? night.playerBip.OrNull();
        return player is null ? float.MaxValue : Vector3.Distance(here, player.GetRootPosition());
    }
}
