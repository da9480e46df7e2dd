namespace LastOrders;

/// <summary>A stick that also swings; at a ball on a table it is pushed, tip first.</summary>
public sealed class Cue : Component;
