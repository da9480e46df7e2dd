namespace LastOrders;

/// <summary>
/// Brings a thing into a place, and the next one when it is gone or taken: while the player looks elsewhere, and only where there is
/// room. In a networked game the host does it for all.
/// </summary>
public sealed class ObjectSpawner : Component
{
    public enum RespawnOn { Destroy, Grab }

    /// <param name="Point">Where it appears; without one, where the spawner stands.</param>
    public sealed record SpawnPrefab(Template Prefab, SceneObject? Point = null);

    /// <summary>Seconds of a level in which nothing is replaced: everything still falls into place.</summary>
    private const float Settling = 5;

    private const float Tall = 1.5f; // units: furniture, and not what stands on it

    /// <summary>One is picked each time, or they come in order.</summary>
    public List<SpawnPrefab> spawnPrefabs = [];
    public bool dontDoRandomSpawn;

    /// <summary>Bars that must have been won before it brings anything.</summary>
    public int UnlockCondition;

    public bool spawnOnStart = true, SpawnOnMultiplayer = true;

    /// <summary>What it brings is a group of things: it is brought once, and not replaced when it is gone.</summary>
    public bool isGroup;

    /// <summary>Given to every drink that it brings.</summary>
    public MagicBase? drinkMagic;

    /// <summary>Several that have the same one take turns. What a spawner brings, with spawners of its own in it, has that one.</summary>
    public ObjectSpawner? objectSpawnerParent;

    /// <summary>What comes stands below the spawner, or beside it.</summary>
    public bool spawnAsChild, spawnOnParent;

    /// <summary>It hangs in the air until somebody takes it.</summary>
    public bool staticSpawner;

    public bool respawn;
    public RespawnOn respawnOn;

    /// <summary>Seconds from one to the next, or from the grab until it counts as taken away.</summary>
    public float spawnDelay = 1;

    /// <summary>Seconds for which the place of what was taken or broken stays empty, however often one looks away.</summary>
    public float missedFor;

    public bool respawnOutOfSight = true;

    /// <summary>Seconds at a stretch for which nobody has seen the place: whoever has a large thing broken there remembers it.</summary>
    public float forgottenAfter;

    /// <summary>
    /// Nothing may stand where it is to appear: within a radius, or, where none is given, in the room that the first one took. What
    /// that one stood on must be there, too; whoever sits at it, and what has always stood close beside it, may stay.
    /// </summary>
    public bool respawnOnlyInFreeSpace;
    public SceneObject? respawnCheckPoint;
    public float respawnRadius;
    public uint respawnLayerMask = Layers.Mask(Layers.PropsLayer, Layers.PlayerRole, Layers.EnemyRole, Layers.Character);

    private readonly List<Collider> near = [];
    private SceneObject? _spawnedObject;
    private Routine? refilling;
    private Bounds room, sight; // what the first one took, and all that one saw of it
    private bool stood;
    private float lastSpawn, lastSeen;
    private int next;
    private bool wasTaken;

    public SceneObject? GetSpawnedObject() => _spawnedObject.OrNull();

    /// <summary>What it brought last still waits for a hand.</summary>
    public bool IsWaiting => _spawnedObject.Exists() && !wasTaken;

    protected override void OnCreated()
    {
        if (GameGlobeData.GetEndlessModeOn() && GameGlobeData.currentScene != GameScene.MainMenu) respawn = true;
    }

    protected override void OnStart()
    {
        if (GameGlobeData.isNetwork && !SpawnOnMultiplayer) Log.Info("Spawner", "Not spawning item on MP");
        else if (spawnOnStart && !_spawnedObject.Exists()) TrySpawnObject();
        if (GetSpawnedObject() is not { } first) return;
        (room, sight) = (RoomOf(first), default);
        After(1, () => sight = first.Exists() ? SightOf(first) : room);
        if (!respawnOnlyInFreeSpace || respawnRadius > 0) return;
        stood = HasGround();
    }

    /// <returns>False when it may bring nothing.</returns>
    public bool TrySpawnObject()
    {
        if (spawnPrefabs.Count == 0 || Conduit.IsGuest || (GameGlobeData.isNetwork && !SpawnOnMultiplayer)) return false;
        if (PlayerProgressionManager.instance.OrNull()?.checkUnlockCondition(UnlockCondition) == false) return false;
        var turns = objectSpawnerParent.OrNull() ?? this;
        var (prefab, point) = dontDoRandomSpawn && turns.next < spawnPrefabs.Count ? spawnPrefabs[turns.next++] : Chance.Pick(spawnPrefabs);
        var place = point.OrNull() ?? Object;
        if (Conduit.Spawn(prefab, place.Position, place.Rotation) is not { } made) return false;
        if (spawnAsChild) Object.Add(made, keepWorldPose: true);
        else if (spawnOnParent && Object.Parent is { } parent) parent.Add(made, keepWorldPose: true);
        SetSpawnedObject(made);
        foreach (var inside in made.GetAllBelow<ObjectSpawner>(inactive: true)) inside.objectSpawnerParent ??= this;
        if (staticSpawner) made.Get<IItem>()?.SetObjectStillPosition(true);
        else if (Object.IsActive) After(1, () => Settle(made));
        if (drinkMagic is not null && made.Has<objectController>()) (made.Get<MagicComponent>() ?? made.Add(new MagicComponent())).AddMagic(drinkMagic, true);
        return true;
    }

    /// <summary>What lies where it was put costs nothing from then on.</summary>
    private static void Settle(SceneObject thing)
    {
        const float Still = 0.5f; // units a second
        if (thing.Exists() && thing.Get<RigidBody>() is { IsKinematic: false } body && body.Velocity.Length() < Still && body.IsTouching
            && thing.Get<IItem>()?.IsGrabbed() == false) body.Sleep();
    }

    /// <summary>Another one now, in place of what it has brought.</summary>
    public void TryRespawnObject(bool forceRespawn)
    {
        if (GetSpawnedObject() is { } old)
        {
            if (!forceRespawn) return;
            SetSpawnedObject(null);
            old.Destroy();
        }
        After(0.2f, () => { if (!_spawnedObject.Exists()) TrySpawnObject(); }); // it may have come by itself meanwhile
    }

    /// <summary>For machines that give out prizes: one at a time.</summary>
    public void PrizeDispenserRespawn()
    {
        if (!_spawnedObject.Exists() || wasTaken) TrySpawnObject();
    }

    /// <summary>Also for what was there before the spawner: it takes care of it from now on.</summary>
    public void SetSpawnedObject(SceneObject? spawnedObject)
    {
        refilling?.Stop();
        (_spawnedObject, lastSpawn, wasTaken) = (spawnedObject, Time.SinceSceneLoad, false);
        if (spawnedObject is null) return;
        spawnedObject.Add(new Brought { by = this });
        if (spawnedObject.GetBelow<GrabbableEntity>() is { } entity) entity.OnApplyGrab += () => Taken(spawnedObject);
    }

    /// <summary>Whoever takes up once more what he has put down elsewhere leaves the next one alone.</summary>
    private void Taken(SceneObject thing)
    {
        if (thing != _spawnedObject) return;
        wasTaken = true;
        if (respawn && !isGroup && respawnOn == RespawnOn.Grab && refilling is not { IsDone: false } && Object.IsActive) refilling = Run(Refill(spawnDelay));
    }

    private void Gone(bool wasBroken)
    {
        _spawnedObject = null;
        if (!respawn || isGroup || (respawnOn == RespawnOn.Grab && wasTaken) || !this.Exists() || !Object.IsActive) return;
        refilling = Run(Refill(wasTaken || wasBroken ? missedFor : 0));
    }

    private IEnumerator<Wait> Refill(float after)
    {
        yield return Wait.Seconds(after);
        yield return Wait.Until(() => Time.SinceSceneLoad > Math.Max(Settling, lastSpawn + spawnDelay) && !GameGlobeData.isLoading);
        if (respawnOn == RespawnOn.Destroy)
        {
            lastSeen = Time.Now;
            while (IsWatched || Time.Now < lastSeen + forgottenAfter || (respawnOnlyInFreeSpace && !IsFree())) yield return Wait.Seconds(0.1f);
            if (respawnOnlyInFreeSpace && respawnRadius == 0) Sweep();
        }
        TrySpawnObject();
    }

    private bool IsFree()
    {
        FindWhatIsThere();
        return near.TrueForAll(other => Belongs(other) || Litter(other) is not null) && (!stood || HasGround());
    }

    private void FindWhatIsThere()
    {
        near.Clear();
        var center = respawnCheckPoint.OrNull() ?? Object;
        if (respawnRadius > 0) Physics.OverlapSphere(center.Position, respawnRadius, near, respawnLayerMask);
        else Physics.OverlapBox(room.Center, Vector3.Max(room.Size * 0.45f, new(0.01f)), Quaternion.Identity, near, respawnLayerMask);
    }

    /// <summary>Its room is a box, and a round table has none of the corners.</summary>
    private bool Belongs(Collider other)
    {
        const float Beside = 0.5f; // units
        if (other.Object.Get<CWRigidBody>()?.ownerBipedal is EnemyBip { seating: { IsSitting: true } }) return true;
        return respawnRadius == 0 && other.Object.GetAbove<Brought>() is { IsAtHome: true, by: { } neighbour }
            && neighbour.room.Overlaps(new(room.Min - new Vector3(Beside), room.Max + new Vector3(Beside)));
    }

    /// <summary>It has fallen off a table that broke, which must not come back on top of it. It has a place of its own.</summary>
    private Brought? Litter(Collider other) =>
        room.Size.Y > Tall && other.Object.GetAbove<Brought>() is { IsAtHome: false, by: { respawn: true, room.Size.Y: < Tall } } thing
        && thing.Get<GrabbableEntity>() is not { IsGrabbed: true } ? thing : null;

    private void Sweep()
    {
        FindWhatIsThere();
        foreach (var thing in near.Select(Litter).OfType<Brought>().Distinct()) thing.Object.Destroy();
    }

    /// <summary>A ray from its foot would begin inside what it stands on.</summary>
    private bool HasGround()
    {
        const float Thin = 0.02f, Deep = 0.15f; // units
        near.Clear();
        Physics.OverlapBox(room.Center with { Y = room.Min.Y - Thin - Deep }, new(Thin, Deep, Thin), Quaternion.Identity, near);
        return near.Count > 0;
    }

    private bool IsWatched
    {
        get
        {
            if (!respawnOutOfSight || !(Sight.IsSeen(Object.Position) || (sight != default && Sight.IsSeen(sight)))) return false;
            lastSeen = Time.Now;
            return true;
        }
    }

    private static Bounds RoomOf(SceneObject thing) => Sight.RoomOf(thing) ?? default;

    /// <summary>With its other end, if it has one.</summary>
    private static Bounds SightOf(SceneObject thing)
    {
        var all = RoomOf(thing);
        return thing.Get<objectController>()?.OtherGrip.OrNull() is { } end && Sight.RoomOf(end.Object) is { } more
            ? all.Including(more.Min).Including(more.Max) : all;
    }

    /// <summary>It lies, stands or hangs as it was put there: nobody has used it up.</summary>
    public static bool IsAtHome(SceneObject thing) => thing.Get<Brought>() is { IsAtHome: true };

    /// <summary>On the thing itself: tells when it is gone, however it went.</summary>
    private sealed class Brought : Component
    {
        private const float Near = 0.4f, Upright = 0.9f; // units, and the cosine of how far it leans

        public ObjectSpawner? by;

        private (Vector3 Place, Vector3 Up) home;

        public bool IsAtHome => by.OrNull() is { IsWaiting: true }
            && Vector3.Distance(Object.Position, home.Place) < Near && Vector3.Dot(Object.Up, home.Up) > Upright;

        protected override void OnStart()
        {
            const float Settles = 2, Falls = 1; // seconds, units: farther, and what it stood on has gone
            home = (Object.Position, Object.Up);
            After(Settles, () =>
            {
                if (Vector3.Distance(Object.Position, home.Place) < Falls) home = (Object.Position, Object.Up);
            });
        }

        protected override void OnDestroyed()
        {
            if (by.OrNull() is { } spawner && spawner._spawnedObject == Object) spawner.Gone(Get<objectController>() is { IsBroken: true });
        }
    }
}
