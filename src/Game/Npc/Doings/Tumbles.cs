namespace LastOrders;

/// <summary>Those who have seen it in films come into a fight head over heels, once, from far away and with room for it.</summary>
public sealed class Tumbles(EnemyBip whose) : Doing(whose)
{
    private const string Clip = "Somersault";
    private const float Landing = 6.3f; // units that it carries him

    /// <summary>He is one of them, and hasn't done it in this fight.</summary>
    public bool IsOwed { get; set; }

    public override bool Has(PlayerBip target) => whose is { State: EnemyState.Combat, isControlling: false }
        && (whose.IsPlaying(Clip) || IsOwed && whose.isMoveing && HasRoom(target) && whose.IsSeenBy(target));

    private bool HasRoom(PlayerBip target)
    {
        if (whose.DistanceTo(target) is var away && (away < Landing + whose.Near || away > 3 * whose.Far)) return false;
        var here = whose.animator!.Object.Position;
        return !NavMesh.Ray(here, here + MathLib.Direction((target.GetRootPosition() - here) with { Y = 0 }) * Landing, out _);
    }

    public override void Begin(PlayerBip target)
    {
        IsOwed = false;
        whose.StopCombatWalk();
        if (whose.isWalkToAim) whose.EndWalkToAim();
        whose.startForwardSomersault();
    }

    public override bool Update(PlayerBip target)
    {
        if (!whose.IsAnimationOver()) return true;
        whose.startDefenseStand(true);
        return false;
    }
}
