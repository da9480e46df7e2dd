namespace LastOrders;

/// <summary>Where the head turns to: nowhere, about, or to somebody.</summary>
public enum HeadLookState { none, idle, lookTarget }
