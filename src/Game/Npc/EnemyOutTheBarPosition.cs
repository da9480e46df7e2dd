namespace LastOrders;

/// <summary>Round the corner: who gets here, beaten or on the run, is gone.</summary>
public sealed class EnemyOutTheBarPosition : Component;
