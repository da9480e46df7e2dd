namespace LastOrders;

/// <summary>One stunt, and whether somebody has pulled it off since the last lost night.</summary>
public sealed record Discoverable(DiscoveryID ID)
{
    public string DiscoverableName => ID.ToString();
    public bool HasBeenDiscovered { get; set; }

    /// <summary>Found in the present night.</summary>
    public bool IsNew { get; set; }
}

/// <summary>Which stunts have been found. The first time one is reported, the crowd goes wild and the score grows.</summary>
public static class DiscoveryManager
{
    private const string KnownKey = "ZUP_Move_";

    private static readonly Discoverable[] discoverables = [.. Enum.GetValues<DiscoveryID>().Select(id => new Discoverable(id))];

    static DiscoveryManager()
    {
        World.Renews(typeof(DiscoveryManager));
        World.OnFresh(Reset);
    }

    /// <summary>And whose it was, if that is known.</summary>
    public static event Action<DiscoveryID, PlayerBip?>? Discovered;

    /// <summary>What this night's score is made of, a bit for each: known even when the night was lost and all is forgotten.</summary>
    public static int Tonight { get; private set; }

    public static IReadOnlyList<Discoverable> DiscoveredAchievements => [.. discoverables.Where(d => d.HasBeenDiscovered)];

    /// <summary>Once the night is over, what others break over one another is nobody's stunt.</summary>
    /// <param name="whose">In company this peer also sees what friends and their things do.</param>
    public static void DiscoveryFound(DiscoveryID id, bool sendNetwork = true, PlayerBip? whose = null)
    {
        if (GameManager.instance.OrNull()?.GameState == GameState.GameEnd) return;
        if (!Enum.IsDefined(id) || discoverables[(int)id].HasBeenDiscovered) return;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.CrowdReaction, Vector3.Zero);
        discoverables[(int)id].HasBeenDiscovered = discoverables[(int)id].IsNew = true;
        Tonight |= 1 << (int)id;
        Discovered?.Invoke(id, whose);
        Preferences.Set(KnownKey + id, 1);
        ScoreManager.instance.OrNull()?.AddDiscover();
        if (GameGlobeData.isNetwork && sendNetwork) GameManager.instance.OrNull()?.sendDiscoveryFound((int)id, whose);
        NotificationsManager.instance.OrNull()?.CallNotification(NotificationTitle.DISCOVERABLE);
    }

    /// <summary>The player has pulled it off before, on whatever evening.</summary>
    public static bool IsKnown(DiscoveryID id) => Preferences.GetInt(KnownKey + id) != 0;

    public static void Reset()
    {
        foreach (var discoverable in discoverables) discoverable.HasBeenDiscovered = discoverable.IsNew = false;
    }

    /// <summary>It doesn't count: what was found in it brought nothing, and can be found again.</summary>
    public static void ForgetTheNight()
    {
        foreach (var discoverable in discoverables) discoverable.HasBeenDiscovered &= !discoverable.IsNew;
    }

    /// <summary>What was found before is no news any more.</summary>
    public static void BeginNight()
    {
        Tonight = 0;
        foreach (var discoverable in discoverables) discoverable.IsNew = false;
    }

    /// <summary>Takes over what the others have found tonight, without any stir.</summary>
    /// <returns>How many that makes, with the player's own.</returns>
    public static int CatchUp(int tonight)
    {
        Tonight |= tonight;
        foreach (var discoverable in discoverables)
            if ((tonight & 1 << (int)discoverable.ID) != 0) discoverable.HasBeenDiscovered = discoverable.IsNew = true;
        return int.PopCount(Tonight);
    }

    /// <summary>Marks these found and no others, without any stir, for a list that came from the host. What is news here stays news.</summary>
    public static void setDiscoverables(IReadOnlyCollection<int> found)
    {
        foreach (var discoverable in discoverables)
        {
            discoverable.HasBeenDiscovered = found.Contains((int)discoverable.ID);
            discoverable.IsNew &= discoverable.HasBeenDiscovered;
        }
    }
}

/// <summary>The stunts that can be pulled off. The boards show them by these names.</summary>
public enum DiscoveryID
{
    Stitchz, Nutz, Splinterz, Coconutz, Ballz, Bullzeye, Shardz, Salutz, Cheapz, Tunez, Comboz, Toughz, Collateralz, Powerupz,
    Giantz, Buttz, Highz, Skillz, Batz, Hatz, Boomz, Chunkz, Bluez, Headz, Devoz, Gustz, Lightz, Bubbliez, Antiquez, Dropz, Tossz,
}
