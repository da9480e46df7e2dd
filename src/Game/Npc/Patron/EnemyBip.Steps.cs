namespace LastOrders;

// The steps of a fight, each a clip that carries him, never the agent.
public partial class EnemyBip
{
    /// <summary>Somebody else steers him: he takes only steps that are marked so.</summary>
    public bool isControlling;

    /// <summary>Of his own accord: not while he walks somewhere or is hurt, and only if it isn't what he does already.</summary>
    internal void Go(DefenseWalkDirection direction) => startDefenseWalk(direction, false, false);

    public override void startDefenseWalk(DefenseWalkDirection direction, bool isForce, bool isControlled)
    {
        if (isControlling && !isControlled || reactionSystem.IsReacting || femaleRunningAway) return;
        if (!targetPlayer.Exists()) TargetClosestPlayer();
        if (!isForce && (isWalkToAim || isNetworked || isHurting || direction == currWalkDirection)) return;
        isMoveing = true;
        isFallDown = false;
        currWalkDirection = direction;
        if (targetPlayer.Exists()) setDirectionWithTargetPosition(targetPlayer.getPlayerHeadPosition());
        if (StepClip(direction) is { } clip) switchAnimationFixedFade(clip, (int)BipedalActions.forward_walk, true, 0, 0);
        if (controller?.currentStateID != (int)BipedalActions.forward_walk) controller?.gotoState(BipedalActions.forward_walk, true);
    }

    public override void startDefenseStand(bool isCross)
    {
        if (!reactionSystem.IsReacting) base.startDefenseStand(isCross);
    }

    private string? StepClip(DefenseWalkDirection direction) => direction switch
    {
        DefenseWalkDirection.defense_stop => string.IsNullOrEmpty(defenseIdle) ? "IdleDefense" : defenseIdle,
        DefenseWalkDirection.defense_forward => "ShuffleF",
        DefenseWalkDirection.defense_backward => "ShuffleB",
        DefenseWalkDirection.defense_left => "ShuffleL",
        DefenseWalkDirection.defense_right => "ShuffleR",
        DefenseWalkDirection.walk_forward => "WalkF",
        DefenseWalkDirection.walk_back => "WalkB",
        DefenseWalkDirection.defense_forward_half => "loc_halfStep",
        DefenseWalkDirection.defense_jump_backward => "loc_fullStep_back",
        DefenseWalkDirection.defense_frontLeft => "shuffle_frontLeft",
        DefenseWalkDirection.defense_frontRight => "shuffle_frontRight",
        DefenseWalkDirection.defense_backLeft => "shuffle_backLeft",
        DefenseWalkDirection.defense_backRight => "shuffle_backRight",
        DefenseWalkDirection.run_forward => "RunF",
        _ => null,
    };
}
