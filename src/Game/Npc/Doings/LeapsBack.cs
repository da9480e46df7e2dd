namespace LastOrders;

/// <summary>Too near to strike well, he makes room with one long step.</summary>
public sealed class LeapsBack(EnemyBip whose) : Doing(whose)
{
    private const float Longest = 2, Cornered = 6; // seconds
    private const float Least = 0.5f;              // units

    private (float At, Vector3 From) began;
    private float corneredUntil;

    /// <summary>In a corner he strikes all the same: while it is his turn, nobody else would.</summary>
    public bool IsNeeded => whose.distanceToTargetPlayer < whose.Near && Time.Now >= corneredUntil;

    public override bool Has(PlayerBip target) => whose.currWalkDirection == DefenseWalkDirection.defense_jump_backward;

    public override void Begin(PlayerBip target) => began = (Time.Now, Here);

    public override bool Update(PlayerBip target)
    {
        if (Time.Now <= began.At + Longest && !(whose.IsPlaying("loc_fullStep_back") && whose.IsAnimationOver())) return true;
        if (Vector3.Distance(Here, began.From) < Least) corneredUntil = Time.Now + Cornered; // there is something behind him
        whose.Go(DefenseWalkDirection.defense_stop);
        return false;
    }

    private Vector3 Here => whose.GetRootPosition() with { Y = 0 };
}
