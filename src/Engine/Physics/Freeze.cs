namespace LastOrders.Engine;

/// <summary>Directions of the world in which a body doesn't move or turn.</summary>
[Flags]
public enum Freeze { None = 0, MoveX = 1, MoveY = 2, MoveZ = 4, TurnX = 8, TurnY = 16, TurnZ = 32, Move = 7, Turn = 56, All = 63 }
