namespace LastOrders.Content;

/// <summary>What keeps people where they are.</summary>
public static class Arrest
{
    private static readonly AudioClip Ratchet = new("Ratchet", 0.5f, static () =>
    {
        var s = new Sketch(0.5);
        for (int i = 0; i < 9; i++) s.Strike(0.021 * i, [2900 + 60 * i, 5200], 0.008, 0.5 + 0.05 * i, 0.2);
        return s.Strike(0.23, [1900, 3300, 6100], 0.05, 1, 0.3).Burst(0.23, 4200, 0.7, 0.0005, 0.02, 0.8).Faded().Loud(-12).Samples;
    });

    /// <summary>For serious arrests and for hen nights.</summary>
    public static readonly Template Handcuffs = new Thing("Handcuffs", 0.6f, Stuff.Metal)
    {
        Use = ItemUse.Touch, Punch = 3, Hurt = 8,
        Parts = static it =>
        [
            new HandCuff
            {
                handLock1Tans = it.Child("marker.lock.1")!, handLock2Tans = it.Child("marker.lock.2")!, jaw1 = it.Child("part.jaw.1")!,
                jaw2 = it.Child("part.jaw.2")!,
                arrestSound = Ratchet,
            },
            new EnemyShacksProxy(),
        ],
    };
}
