namespace LastOrders;

/// <summary>The stunts that can be pulled off. The boards show them by these names.</summary>
public enum DiscoveryID
{
    Stitchz, Nutz, Splinterz, Coconutz, Ballz, Bullzeye, Shardz, Salutz, Cheapz, Tunez, Comboz, Toughz, Collateralz, Powerupz,
    Giantz, Buttz, Highz, Skillz, Batz, Hatz, Boomz, Chunkz, Bluez, Headz, Devoz, Gustz, Lightz, Bubbliez, Antiquez, Dropz, Tossz,
}
