namespace LastOrders;

/// <summary>What hands and feet do with what they reach for.</summary>
public enum HandTouchState { none, touch, scratch, resist, hit, grab }

/// <summary>What reaches.</summary>
public enum HandTouchMode
{
    leftHand, rightHand, doubleHand, autoHand, autoDoubleHand, leftFoot, rightFoot, spine, leftShoulder, rightShoulder, leftHip, rightHip,
    head, torso, leftElbow, rightElbow, leftKnee, rightKnee,
}
