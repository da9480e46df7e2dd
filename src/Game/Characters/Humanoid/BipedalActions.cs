namespace LastOrders;

/// <summary>The states of the movement files, in their order.</summary>
public enum BipedalActions
{
    standard, stand_normal, forward_walk, forward_run, forward_somersault, jump, back_walk, stand_defense, punch1, punch2, punch3, punch4,
    kick1, kick2, kick3, forward_jump, standup1, standup2, standup3, standup4, fall_down, shin_up, climb_stand, climb_up, climb_down,
    climb_up_end1, climb_up_end2, climb_down_start1, climb_down_start2, climb_down_start3, hang_stand, hang_up, hang_down,
    hang_swing_front, hang_swing_back, hang_to_jump, falling, touch_down1, defense_walk, free_walk, hurt, hurtEnd, inWaterSwiming,
    weaponHit1, weaponHit2, weaponHit3, stunned,
}

/// <summary>Parts of a body and places on it that things can be put on.</summary>
public enum BodyParts
{
    lUpperLeg, rUpperLeg, lLowerLeg, rLowerLeg, lFoot, rFoot, lHand, rHand, root, belly, torso, head,
    hatPoint, glassPoint, maskPoint, nosePoint, mouthPoint, leftFootPoint, rightFootPoint,
}

/// <summary>The steps of a fight.</summary>
public enum DefenseWalkDirection
{
    none, defense_stop, defense_forward, defense_backward, defense_left, defense_right, walk_forward, walk_back, defense_forward_half,
    defense_jump_backward, defense_frontLeft, defense_frontRight, defense_backLeft, defense_backRight, run_forward,
}

/// <summary>Where the head turns to: nowhere, about, or to somebody.</summary>
public enum HeadLookState { none, idle, lookTarget }

/// <summary>What a hand does with what it is on.</summary>
public enum HandTouchState { none, touch, scratch, resist, hit, grab }

/// <summary>What of somebody goes there; "auto" is whichever is nearer.</summary>
public enum HandTouchMode
{
    leftHand, rightHand, doubleHand, autoHand, autoDoubleHand, leftFoot, rightFoot, spine, leftShoulder, rightShoulder, leftHip, rightHip,
    head, torso, leftElbow, rightElbow, leftKnee, rightKnee,
}

/// <summary>What strikes.</summary>
public enum PunchBody { leftHand, rightHand, doubleHand, leftFoot, rightFoot, head, none }
