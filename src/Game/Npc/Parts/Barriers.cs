using static LastOrders.MathLib;

namespace LastOrders;

/// <summary>What of the room is between a fighter and his player: a counter, a table, the edge of a stage.</summary>
public sealed class Barriers(EnemyBip whose)
{
    private const float Patience = 3; // seconds

    private (float Since, Vector3 From) circling;
    private float hemmedInUntil, freeAt, lookedAt = -Patience;

    /// <summary>Furniture has barred the way to his place in the ring: for a while he fights from where he is.</summary>
    public bool HemHimIn => Time.Now <= hemmedInUntil;

    public void GiveUpHisPlace() => hemmedInUntil = Time.Now + Chance.Range(3f, 6f);

    /// <summary>Told while he circles to his place.</summary>
    public void SeeWhetherHeGetsOn()
    {
        var (since, from) = circling;
        if (Time.Now < since + 1) return;
        var here = whose.animator!.Object.Position;
        if (Time.Now < since + 1.2f && Vector3.Distance(here, from) < 1) GiveUpHisPlace();
        circling = (Time.Now, here);
    }

    /// <summary>
    /// For a while now a counter or a table has been between them, over which he reaches: from there he could be teased, and never come.
    /// </summary>
    public bool CutHimOff(PlayerBip target)
    {
        bool isBlocked = FloorBeside(target, out var feet) && NavMesh.Ray(Flat(whose.animator!.Object.Position), feet, out _);
        if (!isBlocked || Time.Now > lookedAt + Patience) freeAt = Time.Now;
        lookedAt = Time.Now;
        return Time.Now > freeAt + Patience;
    }

    /// <summary>He can't walk straight up to him.</summary>
    public bool AreBetween(NavAgent legs, PlayerBip target) => FloorBeside(target, out var feet) && NavMesh.Ray(legs.Object.Position, feet, out _);

    /// <summary>Something stands so far before the player that a blow would end there.</summary>
    public bool StopABlow(PlayerBip target, float arm) => FloorBeside(target, out var feet)
        && NavMesh.Ray(Flat(whose.animator!.Object.Position), feet, out var edge) && Vector3.Distance(edge.Point, feet) >= arm;

    /// <summary>From a stage one only strikes over the player's head.</summary>
    public bool IsOnAnotherFloor(PlayerBip target)
    {
        const float Step = 0.6f;
        return NavMesh.Nearest(Flat(whose.animator!.Object.Position), 1, out var mine) && NavMesh.Nearest(Flat(target.GetRootPosition()), 1, out var his)
            && MathF.Abs(mine.Y - his.Y) > Step;
    }

    /// <summary>Where one comes nearest to a player; he may stand in a gap into which nobody else fits.</summary>
    private static bool FloorBeside(PlayerBip target, out Vector3 floor) => NavMesh.Nearest(Flat(target.GetRootPosition()), 2.2f, out floor);
}
