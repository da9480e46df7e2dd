/*
 * Names the steps as bare numbers, with none as the default 0.
 */
namespace LastOrders;

/// <summary>The steps of a fight.</summary>
public enum DefenseWalkDirection
{
    none, defense_stop, defense_forward, defense_backward, defense_left, defense_right, walk_forward, walk_back, defense_forward_half,
    /// <summary>
    /// Counts on from 9; a name inserted earlier shifts these.
    /// </summary>
    defense_jump_backward, defense_frontLeft, defense_frontRight, defense_backLeft, defense_backRight, run_forward,
}
