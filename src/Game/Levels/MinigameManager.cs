namespace LastOrders;

/// <summary>Where a venue's minigames are found. There are none yet.</summary>
public sealed class MinigameManager : Component;
