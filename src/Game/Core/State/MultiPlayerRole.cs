namespace LastOrders;

/// <summary>The host, and everybody who plays alone, is <see cref="server"/>.</summary>
public enum MultiPlayerRole { server, client }
