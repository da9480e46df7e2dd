namespace LastOrders;

/// <summary>Parts of a body and places on it that things can be put on.</summary>
public enum BodyParts
{
    lUpperLeg, rUpperLeg, lLowerLeg, rLowerLeg, lFoot, rFoot, lHand, rHand, root, belly, torso, head,
    hatPoint, glassPoint, maskPoint, nosePoint, mouthPoint, leftFootPoint, rightFootPoint,
}
