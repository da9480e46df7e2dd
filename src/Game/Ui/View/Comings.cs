namespace LastOrders;

/// <summary>
/// Says at the lower edge who has come to play along, who waits, and who has left. Whoever goes on to the next place with everybody does neither.
/// </summary>
public sealed class Comings() : Bulletin(new(-1, -1), letters: 0.075f, widest: 1, hurry: 2.7f, ink: new(0.7f, 0.9f, 1, 1)) // as the names above their heads
{
    private const float Seconds = 4.5f;             // to read it
    private const float Gone = 0.5f, OnTheWay = 60; // seconds without somebody: where he was seen, and where he hasn't arrived yet

    /// <summary>By their numbers. They are the same people in the next place.</summary>
    private static readonly Dictionary<string, string> friends = [];

    private readonly Dictionary<string, float> missing = []; // since when
    private readonly HashSet<string> seen = [], here = [];

    static Comings() => World.Renews(typeof(Comings));

    /// <summary>Whom the player wanted to be in a friend's bar, where somebody already is.</summary>
    public static int? Displaced { private get; set; }

    protected override void OnLateFrame()
    {
        if (!Conduit.IsRunning) friends.Clear();
        else if (!GameGlobeData.isLoading && GameManager.instance.OrNull() is { GameState: >= GameState.OutSide } night) Count(night);
        Advance();
    }

    private void Count(GameManager night)
    {
        here.Clear();
        foreach (var player in night.players)
            if (player.OrNull() is { isNetworked: true, network.state: { chatID: { } id, nameString: { } name } })
            {
                here.Add(id);
                seen.Add(id);
                missing.Remove(id);
                if (friends.TryAdd(id, name)) Tell("ID_FRIEND_CAME", "{0} is here.", name);
            }
        if (here.Count > 0) TellWhoHeIs(); // first the player reads with whom he is
        foreach (var (id, name) in friends)
        {
            if (here.Contains(id)) continue;
            missing.TryAdd(id, Time.RealNow);
            if (Time.RealNow - missing[id] < (seen.Contains(id) ? Gone : OnTheWay)) continue;
            friends.Remove(id);
            missing.Remove(id);
            Tell("ID_FRIEND_LEFT", "{0} has left.", name);
        }
    }

    private void TellWhoHeIs()
    {
        if (Displaced is not { } wanted || PlayerCharacterSelection.instance.OrNull() is not { } all) return;
        Displaced = null;
        Tell("ID_FRIEND_DISPLACES", "{0} is taken. You are {1} here.", all.characters[wanted].characterPrefab.Name, all.Chosen.Name);
    }

    /// <summary>A friend was called over, and said No.</summary>
    public void TellWhoStaysAway(string name) => Tell("ID_FRIEND_REFUSED", "{0} isn't coming.", name);

    /// <summary>Nobody of the group has been there before him.</summary>
    public void TellThatNobodyIsHere(string group) => Tell("ID_FRIENDS_NOTYET", "{0}: nobody else yet. Your friends will turn up here.", group);

    /// <summary>Nobody has asked him.</summary>
    public void TellWhetherItHurts(bool isGodModeOn)
    {
        string mode = YOX_LanguageSystem.GetText("ID_MODE_GOD", "Nothing hurts me");
        if (isGodModeOn) Tell("ID_MODE_GOD_ON", "\"{0}\" is on now, thanks to your host.", mode);
        else Tell("ID_MODE_GOD_OFF", "\"{0}\" is off now.", mode);
    }

    private float waitsSince, waits = float.MinValue, askedFor = float.MinValue;

    /// <summary>A friend stands in a door that only this player opens. Who only walks past it doesn't wait.</summary>
    public void SeeInADoor(PlayerBip friend, GameScene destination)
    {
        const float Stays = 1, Patience = 20; // real seconds, the second until it is said again
        if (Time.RealNow > waits + Stays / 2) waitsSince = Time.RealNow;
        waits = Time.RealNow;
        if (waits < waitsSince + Stays || waits < askedFor + Patience || friend.network.OrNull()?.state?.nameString is not { } name) return;
        askedFor = waits;
        Tell("ID_FRIEND_WAITS", "{0} is waiting for you. {1}", name, CellphoneController.NameOf(destination));
    }

    private void Tell(string id, string english, params object[] names)
    {
        Tell(YOX_LanguageSystem.Format(id, english, names), Seconds);
        PlayerBip.Local?.phoneMenu.OrNull()?.StartVibrate(NotificationType.Discrete);
    }
}
