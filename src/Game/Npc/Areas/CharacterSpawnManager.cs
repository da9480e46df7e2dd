namespace LastOrders;

/// <summary>One kind of patron: his template and his place.</summary>
public sealed class CharacterContainers
{
    public int id;
    public Template? characterPrefab;
    public CharacterSpot? spot;

    /// <summary>No wave sends him: he is there from the beginning, whatever the limit of fighters is.</summary>
    public bool isExtra;
}

/// <summary>Puts the opening cast on its spots. Child i of its object is the home of patron i.</summary>
public sealed class CharacterSpawnManager : Component
{
    public static CharacterSpawnManager? instance;

    public bool enableSpawn = true;

    /// <summary>By number: entry i is patron i.</summary>
    public CharacterContainers[] characters = [];

    /// <summary>In the order in which they came; some may be gone.</summary>
    private readonly List<EnemyBip> enemyList = [];

    static CharacterSpawnManager() => World.Renews(typeof(CharacterSpawnManager));

    public List<EnemyBip> GetEnemyList() => enemyList;
    public SceneObject GetHangOutTransform(int id) => Object.Children[id];

    protected override void OnCreated() => instance = this;

    protected override void OnStart()
    {
        if (enableSpawn) spawnEnemies();
        // The first blow asks all of them whether they count: they are built behind the loading screen, not in that moment.
        foreach (var character in characters) if (!character.isExtra) _ = character.characterPrefab?.Prototype;
    }

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    public void spawnEnemies()
    {
        if (GameManager.instance.OrNull() is not { } manager) return;
        manager.Waves.CurrentPhase = 0;
        GameGlobeData.canApplyEndlessModeLimit = false;
        for (int i = 0; i < Math.Min(GameGlobeData.getLimitSceneCharacterCount(), characters.Count(static c => !c.isExtra)); i++)
        {
            int id = manager.Waves.getNextEnemyID();
            if (id < 0) continue;
            createCharacter(characters[id].characterPrefab, Object.Children.ElementAtOrDefault(id), id);
            manager.Waves.CurrentPhase++;
        }
        foreach (var extra in characters)
            if (extra.isExtra && !IsPlayed(extra.characterPrefab!.Name))
                createCharacter(extra.characterPrefab, extra.spot!.Object, extra.id);
    }

    /// <summary>The player or one of his friends is this one tonight.</summary>
    private static bool IsPlayed(string name) => PlayerCharacterSelection.instance.OrNull() is { } all && (all.Chosen.Name == name
        || MultiplayerGlobal.Taken.Split('|').Any(id => int.TryParse(id, out int i) && all.characters.ElementAtOrDefault(i)?.characterPrefab.Name == name));

    /// <summary>A friend has come as this one: nobody shall take a stranger for him.</summary>
    public void SendHome(string name)
    {
        if (Conduit.IsGuest || enemyList.Find(one => one.Exists() && one.role == EnemyRole.Extra && one.realName == name) is not { } twin) return;
        GameManager.instance.OrNull()?.currentAliveEnemies.Remove(twin);
        enemyList.Remove(twin);
        twin.Object.Root.Destroy();
    }

    public void createCharacter(Template? enemyPrefab, SceneObject? place, int id)
    {
        if (enemyPrefab is null || place is null) Log.Error("Patron", "Enemy prefab or spot game object not assigned on inspector!");
        else if (!Conduit.IsGuest) ConfigureEnemyOnSpot(MakePatron(id, place), place, id);
    }

    /// <summary>Played together, only the host makes patrons, each below what the guests know him by.</summary>
    internal SceneObject MakePatron(int id, SceneObject place)
    {
        var template = characters[id].characterPrefab!;
        if (!Conduit.IsRunning) return template.Make(place.Position, place.Rotation);
        var shared = Conduit.Instantiate(ConduitPrefabs.Enemy_Network_Loader, place.Position, place.Rotation);
        template.Make(place.Position, place.Rotation, shared);
        shared.Get<EnemyNetwork>()!.Speak(shared.GetBelow<EnemyBip>(inactive: true)!, id);
        return shared;
    }

    /// <summary>Makes somebody anew on his place: he has another face now. Whoever fights, lies or walks about has it when he comes next.</summary>
    public void ResetCharacter(string name)
    {
        if (!Conduit.IsGuest && Array.Find(characters, c => c.characterPrefab?.Name == name) is { } kind) Run(ResetCharacterRoutine(kind));
    }

    private IEnumerator<Wait> ResetCharacterRoutine(CharacterContainers kind)
    {
        while (!Faces.IsReady(kind.characterPrefab!.Name)) yield return Wait.Frame;
        if (GameManager.instance.OrNull() is not { } night
            || night.GetEnemyBip(kind.id, aliveEnemies: false) is not { isDead: false, IsUndisturbed: true } old) yield break;
        night.currentAliveEnemies.Remove(old);
        enemyList.Remove(old);
        old.Object.Root.DestroyNow(); // or somebody else would be called in for him
        createCharacter(kind.characterPrefab, kind.spot!.Object, kind.id);
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (kind.spot.owner.OrNull() is { } made) made.initCharacter(night.getActionsData(1)!);
    }

    private void ConfigureEnemyOnSpot(SceneObject made, SceneObject place, int id)
    {
        if (made.GetBelow<EnemyBip>(inactive: true) is not { } enemy || place.Get<CharacterSpot>() is not { } spot) return;
        enemy.id = id;
        enemy.SetOriginalTransform(place.Position, place.Rotation, spot.PositionOnGround);
        enemy.setLife(100, false);
        enemy.spot = spot;
        enemyList.Add(enemy);
        spot.owner = enemy;
        GameManager.instance!.AddSceneEnemy(enemy);
    }
}
