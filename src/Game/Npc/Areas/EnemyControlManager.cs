namespace LastOrders;

/// <summary>Marks a patron as alive; goes with everything else that made him solid when his body is cleared away.</summary>
public sealed class EnemyControlManager : Component;
