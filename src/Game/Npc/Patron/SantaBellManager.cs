namespace LastOrders;

/// <summary>A bell hangs from his belt for as long as he is in a festive mood. When he begins to fight it is anybody's.</summary>
public sealed class SantaBellManager : Component
{
    private static readonly Vector3 place = new(-0.1068f, 0.0195f, 0.0298f);
    private static readonly Quaternion turn =
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(-56.41199f), float.DegreesToRadians(133.758f), float.DegreesToRadians(151.612f));

    /// <summary>How a hook has to be turned for the bell to hang from it.</summary>
    public static readonly Quaternion Hanging = Quaternion.Conjugate(turn);

    public Template? bellPrefabToSpawn;

    /// <summary>While it is switched on he is half asleep.</summary>
    public SceneObject? characterCollider;

    private EnemyBip? activatedEnemyBip;

    public SceneObject? spawnedBellObject { get; private set; }

    protected override void OnStart()
    {
        if (bellPrefabToSpawn is null) return;
        Log.Info("Patron", "~~~~ SPAWING BELL ~~~~~~");
        var bell = bellPrefabToSpawn.Build();
        foreach (var solid in bell.GetAllBelow<Collider>()) solid.IsTrigger = true;
        if (bell.Get<RigidBody>() is { } body) body.IsKinematic = true;
        if (bell.Get<GrabbableEntity>() is { } grip) grip.Enabled = grip.isEnabled = false;
        if (bell.Get<objectController>() is { } thing) thing.Enabled = false;
        Object.Add(spawnedBellObject = bell);
        (bell.LocalScale, bell.LocalPosition, bell.LocalRotation) = (new(0.3f), place, turn);
    }

    protected override void OnFrame()
    {
        if (!spawnedBellObject.Exists() || characterCollider is { IsActive: true }) return;
        activatedEnemyBip ??= Object.Root.GetBelow<EnemyBip>(inactive: true);
        if (activatedEnemyBip is { State: EnemyState.Combat }) DropBell();
    }

    /// <summary>The one on the floor is the same for everybody; the one at his belt each peer had hung there for itself.</summary>
    private void DropBell()
    {
        Log.Info("Patron", "~~~~ DROPPING BELL ~~~~~~");
        var (at, rotation) = (spawnedBellObject!.Position, spawnedBellObject.Rotation);
        spawnedBellObject.Destroy();
        spawnedBellObject = null;
        Conduit.Spawn(bellPrefabToSpawn!, at, rotation);
    }
}
