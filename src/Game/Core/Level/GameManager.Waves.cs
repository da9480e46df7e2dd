namespace LastOrders;

/// <summary>
/// Who comes in next. A venue's list names its patrons in order; the first ones are there from the start, the others walk in
/// while the fight runs and there is room. A number that stands there twice is somebody who comes back.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The opening cast is limited, and the others walk in.</summary>
    public bool enableLQEnemiesWalkIn = true;

    /// <summary>Who comes, in this order: numbers of the spawner's patrons.</summary>
    public int[] waves = [];

    /// <summary>Another wave list than the venue's own, for short nights.</summary>
    public int[]? waveListOverride;

    /// <summary>Patrons that have come in, and patrons that have been beaten.</summary>
    public int CurrentPhase, defeatedEnemies;

    public Routine? checkEnemyFight;

    private List<int>? _phasesList;

    /// <summary>Who has been here tonight.</summary>
    private readonly HashSet<int> known = [];

    private int totalEnemiesToBeat;

    public void initEnemyList() => _phasesList = [.. getEnemiesIDsList()];

    public int[] getEnemiesIDsList() => waveListOverride ?? waves;

    /// <summary>Takes the first one from the list who isn't here at the moment; -1 when there is nobody.</summary>
    public int getNextEnemyID()
    {
        if (_phasesList is null) initEnemyList();
        int at = _phasesList!.FindIndex(id => getEnemyWithID(id) is null);
        if (at < 0) return -1;
        int next = _phasesList[at];
        _phasesList.RemoveAt(at);
        if (GameGlobeData.GetEndlessModeOn()) _phasesList.Add(next);
        return next;
    }

    public void CallStartCheckEnemyFight()
    {
        checkEnemyFight?.Stop();
        checkEnemyFight = Run(startCheckEnemyFight());
    }

    /// <summary>Where people come by a lift, they come while it is open, or not at all.</summary>
    public bool CanSpawnEnemy() => !rules.usesLift || RooftopElevator.instance.OrNull() is { isOpen: true };

    /// <summary>
    /// Fewer are here than may be, and the list isn't over. Only who can still be beaten takes a place: the next one sets off when
    /// somebody goes down, and not when he has crawled out at last.
    /// </summary>
    public bool IsRoomForAnother => CountFighters() < GameGlobeData.getLimitSceneCharacterCount()
        && currentAliveEnemies.Count < Math.Max(Crowd, GameGlobeData.getLimitSceneCharacterCount()) && CurrentPhase < getEnemiesIDsList().Length;

    /// <summary>However many lie about: more than so many bodies are too much for the room, and for the computer.</summary>
    private const int Crowd = 9;

    private int CountFighters()
    {
        int count = 0; // asked in every frame of a fight: it leaves nothing to collect
        foreach (var enemy in currentAliveEnemies) if (CanBeBeaten(enemy)) count++;
        return count;
    }

    private bool CanBeBeaten(EnemyBip enemy) => enemy.Exists() && !enemy.isDead && EnemyCountsScore(enemy);

    /// <summary>How many of the list must be beaten: women and the barkeeper don't count.</summary>
    public int getTotalEnemiesToBeat()
    {
        if (totalEnemiesToBeat == 0)
            for (int i = 0; i < getEnemiesIDsList().Length; i++)
                if (getEnemyFromList(i) is not { } enemy || EnemyCountsScore(enemy)) totalEnemiesToBeat++;
        return totalEnemiesToBeat;
    }

    /// <summary>How many still have to be beaten. Friends win with one less.</summary>
    public int EnemiesLeft => getTotalEnemiesToBeat() - (GameGlobeData.isNetwork ? 1 : 0) - defeatedEnemies;

    /// <summary>The patron in the template behind an entry of the wave list.</summary>
    public EnemyBip? getEnemyFromList(int index)
    {
        int id = getEnemiesIDsList()[index];
        var characters = CharacterSpawnManager.instance.OrNull()?.characters;
        return id < characters?.Length ? characters[id].characterPrefab?.Prototype.GetBelow<EnemyBip>(inactive: true) : null;
    }

    public bool EnemyCountsScore(EnemyBip enemy) => !enemy.isFemale && enemy.role is not (EnemyRole.Bartender or EnemyRole.Extra);

    /// <summary>One comes in every 1.25 s while there is room.</summary>
    private IEnumerator<Wait> startCheckEnemyFight()
    {
        const float Lull = 2; // seconds
        float busy = Time.Now;
        while (GameState == GameState.Fighting)
        {
            if (GameGlobeData.isGamePaused) // they would all stand on one spot before the door
            {
                busy = Time.Now;
                yield return Wait.Frame;
                continue;
            }
            if (currentAliveEnemies.Exists(static e => e.Exists() && e.State != EnemyState.Coming && instance!.CanBeBeaten(e))) busy = Time.Now;
            else if (Time.Now > busy + Lull && CallBack()) busy = Time.Now;
            bool endless = GameGlobeData.GetEndlessModeOn();
            if (endless) GameGlobeData.canApplyEndlessModeLimit = true;
            if (CanSpawnEnemy() && IsRoomForAnother)
            {
                yield return Wait.Seconds(0.25f);
                yield return Wait.Step;
                bool cameIn = spawnEnemyWalkIn(getNextEnemyID(), false);
                if (endless) cameIn |= spawnEnemyWalkIn(getNextEnemyID(), false);
                yield return Wait.Seconds(0.75f);
                // Whoever is still here can't come in again: counting him would end the waves too early.
                if (cameIn) CurrentPhase++;
                yield return Wait.Seconds(0.25f);
            }
            yield return Wait.Frame;
        }
    }

    /// <summary>Who would come again, and hasn't even got to the door yet, turns round when there is nobody else.</summary>
    private bool CallBack()
    {
        if (Conduit.IsGuest || GameGlobeData.GetEndlessModeOn() || _phasesList is not { } list) return false;
        if (currentAliveEnemies.Find(e => e.Exists() && (e.IsCrawlingAway || e.IsLyingBeaten) && EnemyCountsScore(e) && list.Contains(e.id)) is not { } beaten)
            return false;
        list.Remove(beaten.id);
        CurrentPhase++;
        beaten.ComeBack();
        return true;
    }

    /// <summary>He is on his way out, but nobody else is left to fight, and the venue's list has him coming once more.</summary>
    public bool Misses(EnemyBip enemy) =>
        GameState == GameState.Fighting && _phasesList?.Contains(enemy.id) == true && !currentAliveEnemies.Exists(CanBeBeaten);

    /// <summary>Lets a patron walk in to his place, or straight into the fight. False when nobody comes.</summary>
    /// <param name="from">Where he appears, if not where all do.</param>
    public bool spawnEnemyWalkIn(int id, bool isFight, SceneObject? from = null)
    {
        if (id < 0 || GameGlobeData.currentScene == GameScene.DebugItems || Conduit.IsGuest) return false;
        OnScreenLog.Add($"trying to spawn enemy with ID {id}");
        if (CharacterSpawnManager.instance.OrNull() is not { } spawner || id >= spawner.Object.Children.Count
            || id >= spawner.characters.Length || (from ?? EnemySpawnPos).OrNull() is not { } door) return false;

        var made = spawner.MakePatron(id, door);
        if (made.GetBelow<EnemyBip>(inactive: true) is not { } enemy) return false;
        if (known.Contains(id)) enemy.Harden();
        var spot = spawner.Object.Children[id];
        enemy.SetOriginalTransform(spot.Position, spot.Rotation, PositionOnGround.snapTo);
        enemy.setLife(100, false);
        AddSceneEnemy(enemy);
        enemy.spot = spot.Get<CharacterSpot>();
        if (enemy.spot is not null) enemy.spot.owner = enemy;
        Run(WalkIn(enemy, isFight));
        return true;
    }

    private IEnumerator<Wait> WalkIn(EnemyBip enemy, bool isFight)
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (!enemy.Exists()) yield break;
        enemy.SetState(EnemyState.Coming, false);
        enemy.initCharacter(getActionsData(1)!);
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (!enemy.Exists()) yield break;
        if (isFight && !enemy.isRunningAway)
        {
            enemy.startCombat(true);
            yield break;
        }
        enemy.Object.Parent?.SetActive(true);
        enemy.SetState(EnemyState.Coming, false);
        enemy.StartWalkToAim(enemy.OriginalPosition, currentAliveEnemies.Exists(e => e != enemy && CanBeBeaten(e)) ? "Walk" : "Run");
        while (enemy.Exists() && !(HasComeIn(enemy) && (enemy.State != EnemyState.Coming || IsEnemyOnRange(enemy)))) yield return Wait.Frame;
        if (GetAgressionStringDefeatedEnemies() > 0) UpdateAggressionString(); // the first quarrel is the player's
    }

    /// <summary>Nobody fights in the door: whoever comes first walks to where there is room for it.</summary>
    private bool HasComeIn(EnemyBip enemy) =>
        enemy.State != EnemyState.Coming || enemy.animator is not { } walker || FightArea.IsInFightArea(walker.Object.Position);

    // How many patrons fight at once, and who is next.

    /// <summary>The venue moves its patrons between several spots, and only those close to the player get angry.</summary>
    public bool hasSpecialEnemySpawn;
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
        currentAliveEnemies.Count(static e => e.Exists() && e.State == EnemyState.Combat && !e.isDead && !e.isFemale) + CountAgents();

    private static int CountAgents()
    {
        int fighting = 0;
        foreach (var body in Bipedal.Known) if (body is AIBip agent && agent.Exists() && agent.isInCombat()) fighting++;
        return fighting;
    }

    /// <summary>Nobody who counts is left standing; whoever wears a bucket can't see the fight.</summary>
    public bool IsAllEnemyDead() => !currentAliveEnemies.Any(static e => e.Exists() && !e.isDead && !e.isFemale
        && e.State is EnemyState.Hangingout or EnemyState.Combat && e.role != EnemyRole.Bartender && !e.isBucketOnHead);

    public int checkActiveEnemyCount() => currentAliveEnemies.Count(static e => e.Exists() && e.Object.IsActive);

    public void SetAggressiveEnemies(int maxAggressiveEnemies)
    {
        if (GameGlobeData.multiPlayerRole == MultiPlayerRole.client || GameState is GameState.PlayerKO or GameState.GameEnd) return;
        int fighting = currentAliveEnemies.Count(e => CanBeBeaten(e) && e.State == EnemyState.Combat);
        for (var candidates = GetNonAggressiveEnemies(); fighting < maxAggressiveEnemies && candidates.Count > 0; fighting++)
        {
            var next = GetNextAggressiveEnemy(candidates)!;
            if (next.role == EnemyRole.Bartender && maxAggressiveEnemies <= Enough && currentAliveEnemies.Exists(CanBeBeaten)) break; // he has glasses to wash
            MakeEnemyAggressive(next);
            candidates.Remove(next);
            AddEnemyToAgressiveEnemyList(next);
        }
    }

    /// <summary>Where people lie in wait a stranger may look round first. Then whoever is nearest tells him what he thinks of him, and comes.</summary>
    private IEnumerator<Wait> ComeUninvited()
    {
        const float LooksRound = 25, HearsIt = 3; // seconds
        yield return Wait.Seconds(LooksRound);
        while (!HasQuarrelled && GameState == GameState.Fighting)
        {
            if (GetNextAggressiveEnemy(GetNonAggressiveEnemies().FindAll(EnemyCountsScore)) is not { } first)
            {
                yield return Wait.Seconds(1);
                continue;
            }
            first.Challenge();
            yield return Wait.Seconds(HearsIt);
            if (HasQuarrelled) yield break;
            foreach (var stranger in players) if (stranger.Exists()) stranger.turns.Begin(isUninvited: true);
            MakeEnemyAggressive(first);
        }
    }

    /// <summary>Everybody who could be drawn into the fight without having been hit.</summary>
    public List<EnemyBip> GetNonAggressiveEnemies() => [.. currentAliveEnemies.Where(e => e.Exists()
        && e.State is EnemyState.Hangingout or EnemyState.GoingToBarExit or EnemyState.Coming
        && e.firstEnabled && !e.femaleRunningAway && !e.isDead && !e.isHurting && !e.isFallDown
        && HasComeIn(e) && IsEnemyOnRange(e) && e.checkIsInFightingArea() && e._canBeAggressiveWithoutInteraction)];

    /// <summary>Whoever pours the beer comes last: nobody has to beat him.</summary>
    public EnemyBip? GetNextAggressiveEnemy(List<EnemyBip> candidates) =>
        hasSpecialEnemySpawn ? getClosestEnemyToPlayer(candidates) : candidates.Find(EnemyCountsScore) ?? candidates.FirstOrDefault();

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
        HasQuarrelled = true;
        if (!agressiveEnemies.Contains(enemy)) agressiveEnemies.Add(enemy);
    }

    public void RemoveEnemyToAgressiveEnemyList(EnemyBip enemy)
    {
        if (agressiveEnemies.Remove(enemy)) agressiveEnemies.RemoveAll(static e => !e.Exists());
    }

    public int GetAgressionStringDefeatedEnemies() => hasSpecialEnemySpawn ? specialSpawnDefeatedEnemies : defeatedEnemies;

    /// <summary>From the fourth defeat on there are always two.</summary>
    public void UpdateMaxAggressiveEnemies()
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

    /// <summary>The player has struck a woman: the room boos, and everybody is against him.</summary>
    public void OnPlayerHitFemaleEnemy()
    {
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.CrowdBoo, Object.Position, 1, 0, 0.5f);
        if (GameState is not (GameState.Starting or GameState.Fighting or GameState.WaitingFight)) return; // in the street nobody fights for her
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.HITGIRL);
        SetAggressiveEnemies(4);
    }

    /// <summary>To whoever is nearest of those who can still fight.</summary>
    private float DistanceToPlayer(EnemyBip enemy)
    {
        var here = enemy.GetRootPosition();
        var player = players.Where(static one => one.Exists() && !one.isFallDown).MinBy(one => Vector3.Distance(here, one.GetRootPosition()))
            ?? playerBip.OrNull();
        return player is null ? float.MaxValue : Vector3.Distance(here, player.GetRootPosition());
    }
}
