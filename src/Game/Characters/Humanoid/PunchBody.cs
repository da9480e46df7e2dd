namespace LastOrders;

/// <summary>What strikes.</summary>
public enum PunchBody { leftHand, rightHand, doubleHand, leftFoot, rightFoot, head, none }
