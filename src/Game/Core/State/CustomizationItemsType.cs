namespace LastOrders;

public enum CustomizationItemsType { bracelet, ring, watch, bandage, tatto }
