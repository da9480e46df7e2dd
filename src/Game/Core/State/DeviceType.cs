namespace LastOrders;

/// <summary>What the game's rules and places are tuned for; how somebody holds his hands is a matter of the input device.</summary>
public enum DeviceType { htcvive, oculus, psvr, winmr, pc, quest }

/// <summary>The device types that a scene object belongs to; one bit for each.</summary>
[Flags]
public enum DeviceTypeFlags { htcvive = 1, oculus = 2, psvr = 4, winmr = 8, pc = 16, quest = 32 }
