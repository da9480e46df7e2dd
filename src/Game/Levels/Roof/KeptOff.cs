namespace LastOrders;

/// <summary>
/// A grate that patrons walk round, because its draught lifts people. While a player crosses it the air rests, and they follow him as over any
/// floor: else he would only have to stand there until all have flown off the roof.
/// </summary>
public sealed class KeptOff : Component
{
    public required GravityForceBehaviour draught;

    /// <summary>From its middle, units: whoever is so near crosses it.</summary>
    public float reach;

    private NavObstacle obstacle = null!;
    private Collider air = null!;

    protected override void OnCreated() => (obstacle, air) = (Get<NavObstacle>()!, draught.Get<Collider>()!);

    protected override void OnFrame()
    {
        if (GameManager.instance.OrNull() is not { } level) return;
        bool rests = !air.Enabled, isFlying = draught.Rigidbodies.Exists(static body => body.Exists() && Adrift.OwnerOf(body) is not null);
        bool isCrossed = !isFlying && IsAnyOnIt(level.players) || rests && IsAnyOnIt(level.currentAliveEnemies);
        if (isCrossed != rests) obstacle.Enabled = air.Enabled = !isCrossed;
    }

    private bool IsAnyOnIt<T>(List<T> people) where T : Bipedal
    {
        foreach (var who in people)
            if (IsOnIt(who)) return true;
        return false;
    }

    private bool IsOnIt(Bipedal who)
    {
        if (!who.Exists()) return false;
        var aside = Vector3.Abs(who.GetRootPosition() - Object.Position);
        return MathF.Max(aside.X, aside.Z) < reach;
    }
}
