namespace LastOrders;

/// <summary>
/// Who comes in next. A venue's list names its patrons in order; the first ones are there from the start, the others walk in
/// while the fight runs and there is room. A number that stands there twice is somebody who comes back.
/// </summary>
public sealed class Waves(GameManager night)
{
    /// <summary>The opening cast is limited, and the others walk in.</summary>
    public bool enableLQEnemiesWalkIn = true;

    /// <summary>Who comes, in this order: numbers of the spawner's patrons.</summary>
    public int[] list = [];

    /// <summary>Another wave list than the venue's own, for short nights.</summary>
    public int[]? waveListOverride;

    /// <summary>Patrons that have come in.</summary>
    public int CurrentPhase;

    public Routine? checkEnemyFight;

    private List<int>? _phasesList;
    private float busy; // when somebody was last there to be beaten; whoever crawls out meanwhile doesn't begin the lull anew

    /// <summary>Who has been here tonight.</summary>
    public HashSet<int> Known { get; } = [];

    public void initEnemyList() => _phasesList = [.. getEnemiesIDsList()];

    public int[] getEnemiesIDsList() => waveListOverride ?? list;

    /// <summary>Takes the first one from the list who isn't here at the moment; -1 when there is nobody.</summary>
    public int getNextEnemyID()
    {
        if (_phasesList is null) initEnemyList();
        int at = 0; // asked all night long: no search that would make something each time
        while (at < _phasesList!.Count && night.getEnemyWithID(_phasesList[at]) is not null) at++;
        if (at == _phasesList.Count) return -1;
        int next = _phasesList[at];
        _phasesList.RemoveAt(at);
        if (GameGlobeData.GetEndlessModeOn()) _phasesList.Add(next);
        return next;
    }

    public void CallStartCheckEnemyFight()
    {
        checkEnemyFight?.Stop();
        checkEnemyFight = night.Run(startCheckEnemyFight());
    }

    /// <summary>Where people come by a lift, they come while it is open, or not at all.</summary>
    public bool CanSpawnEnemy() => !night.rules.usesLift || RooftopElevator.instance.OrNull() is { isOpen: true };

    /// <summary>
    /// Fewer are here than may be, and the list isn't over. Only who can still be beaten takes a place: the next one sets off when
    /// somebody goes down, and not when he has crawled out at last.
    /// </summary>
    public bool IsRoomForAnother => CountFighters() < GameGlobeData.getLimitSceneCharacterCount()
        && night.currentAliveEnemies.Count < Math.Max(Crowd, GameGlobeData.getLimitSceneCharacterCount()) && CurrentPhase < getEnemiesIDsList().Length;

    /// <summary>However many lie about: more than so many bodies are too much for the room, and for the computer.</summary>
    private const int Crowd = 9;

    private int CountFighters()
    {
        int count = 0; // asked in every frame of a fight: it leaves nothing to collect
        foreach (var enemy in night.currentAliveEnemies) if (night.CanBeBeaten(enemy)) count++;
        return count;
    }

    /// <summary>The patron in the template behind an entry of the wave list.</summary>
    public EnemyBip? getEnemyFromList(int index)
    {
        int id = getEnemiesIDsList()[index];
        var characters = CharacterSpawnManager.instance.OrNull()?.characters;
        return id < characters?.Length ? characters[id].characterPrefab?.Prototype.GetBelow<EnemyBip>(inactive: true) : null;
    }

    /// <summary>One comes in every 1.25 s while there is room.</summary>
    private IEnumerator<Wait> startCheckEnemyFight()
    {
        const float Lull = 4; // seconds: whoever has cleared the room may enjoy it
        while (night.GameState == GameState.Fighting)
        {
            if (GameGlobeData.isGamePaused) // they would all stand on one spot before the door
            {
                busy = Time.Now;
                yield return Wait.Frame;
                continue;
            }
            if (night.currentAliveEnemies.Exists(static e => e.State != EnemyState.Coming && GameManager.instance!.CanBeBeaten(e))) busy = Time.Now;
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
        if (Conduit.IsGuest || GameGlobeData.GetEndlessModeOn() || _phasesList is not { } left) return false;
        if (night.currentAliveEnemies.Find(e => e.Exists() && (e.IsCrawlingAway || e.IsLyingBeaten) && night.EnemyCountsScore(e)
            && left.Contains(e.id)) is not { } beaten) return false;
        left.Remove(beaten.id);
        CurrentPhase++;
        beaten.ComeBack();
        return true;
    }

    /// <summary>The patron is on his way out, but nobody else is left to fight, and the venue's list has him coming once more.</summary>
    public bool Misses(EnemyBip enemy) =>
        night.GameState == GameState.Fighting && _phasesList?.Contains(enemy.id) == true && !night.currentAliveEnemies.Exists(night.CanBeBeaten);

    /// <summary>Lets a patron walk in to his place, or straight into the fight. False when nobody comes.</summary>
    /// <param name="from">Where he appears, if not where all do.</param>
    public bool spawnEnemyWalkIn(int id, bool isFight, SceneObject? from = null)
    {
        if (id < 0 || GameGlobeData.currentScene == GameScene.DebugItems || Conduit.IsGuest) return false;
        OnScreenLog.Add($"trying to spawn enemy with ID {id}");
        if (CharacterSpawnManager.instance.OrNull() is not { } spawner || id >= spawner.Object.Children.Count
            || id >= spawner.characters.Length || (from ?? night.EnemySpawnPos).OrNull() is not { } door) return false;

        var made = spawner.MakePatron(id, door);
        if (made.GetBelow<EnemyBip>(inactive: true) is not { } enemy) return false;
        if (Known.Contains(id)) enemy.Harden();
        var spot = spawner.Object.Children[id];
        enemy.SetOriginalTransform(spot.Position, spot.Rotation, PositionOnGround.snapTo);
        enemy.setLife(100, false);
        night.AddSceneEnemy(enemy);
        enemy.spot = spot.Get<CharacterSpot>();
        if (enemy.spot is not null) enemy.spot.owner = enemy;
        night.Run(WalkIn(enemy, isFight));
        return true;
    }

    private IEnumerator<Wait> WalkIn(EnemyBip enemy, bool isFight)
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (!enemy.Exists()) yield break;
        enemy.SetState(EnemyState.Coming, false);
        enemy.initCharacter(night.getActionsData(1)!);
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
        enemy.StartWalkToAim(enemy.OriginalPosition, night.currentAliveEnemies.Exists(e => e != enemy && night.CanBeBeaten(e)) ? "Walk" : "Run");
        while (enemy.Exists() && !(night.FightArea.HasComeIn(enemy) && (enemy.State != EnemyState.Coming || night.Quarrel.IsEnemyOnRange(enemy))))
            yield return Wait.Frame;
        if (night.Quarrel.GetAgressionStringDefeatedEnemies() > 0) night.Quarrel.UpdateAggressionString(); // the first quarrel is the player's
    }
}
