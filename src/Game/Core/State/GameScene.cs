namespace LastOrders;

/// <summary>The venues and other places a load can lead to. The names are used as text, the numbers travel between peers.</summary>
public enum GameScene { ModernBar, SaloonBar, RooftopBar, AlleyBar, WallMart, PoliceStation, MainMenu, DebugItems, Airport, Carnival }
