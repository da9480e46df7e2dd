namespace LastOrders;

/// <summary>A drink and where it belongs.</summary>
/// <param name="UnlockCondition">Bars that must have been won before it is served again; the first one is on the house.</param>
public sealed record AssignedDrinks(Template BeerPrefeb, SceneObject SpawnPosition, int UnlockCondition)
{
    public SceneObject? Drink { get; set; }
}

/// <summary>
/// Somebody sees to it that patrons have something before them: one place a second is looked at, and nobody ever sees who it is. Played
/// together, the host serves.
/// </summary>
public sealed class EnemyAssignedDrinks : Component
{
    private const float Takes = 0.15f, Tall = 1; // room for a glass, and for a bottle

    public static EnemyAssignedDrinks? instance;

    public AssignedDrinks[] drinks = [];
    public bool pollingEnemies = true;

    private readonly List<Collider> near = [];

    static EnemyAssignedDrinks() => World.Renews(typeof(EnemyAssignedDrinks));

    protected override void OnCreated() => instance = this;
    protected override void OnStart() => InitialSpawn();

    public void InitialSpawn()
    {
        foreach (var slot in drinks) Serve(slot, isForce: true);
        Run(CheckToSpawnDrink());
    }

    /// <returns>Whether one may be put there now.</returns>
    public static bool SpawnDrink(AssignedDrinks? slot, bool isForce)
    {
        if (slot is null || Conduit.IsGuest) return false;
        if (isForce) return true;
        var foot = slot.SpawnPosition.Position;
        return !Sight.IsSeen(foot) && !Sight.IsSeen(new Bounds(foot - new Vector3(Takes, 0, Takes), foot + new Vector3(Takes, Tall, Takes)))
            && PlayerProgressionManager.instance.OrNull()?.checkUnlockCondition(slot.UnlockCondition) != false;
    }

    private void Serve(AssignedDrinks slot, bool isForce)
    {
        if (slot.Drink.Exists() || !SpawnDrink(slot, isForce)) return;
        var (at, turn) = (slot.SpawnPosition.Position, slot.SpawnPosition.Rotation);
        Physics.OverlapSphere(at + Vector3.UnitY * (Takes + 0.05f), Takes, near);
        if (near.Count == 0) slot.Drink = Conduit.Spawn(slot.BeerPrefeb, at, turn);
    }

    private IEnumerator<Wait> CheckToSpawnDrink()
    {
        while (pollingEnemies)
        {
            foreach (var slot in drinks)
            {
                Serve(slot, isForce: false);
                yield return Wait.Seconds(1);
            }
            yield return Wait.Seconds(1);
        }
    }
}
