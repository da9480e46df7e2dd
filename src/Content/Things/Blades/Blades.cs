namespace LastOrders.Content;

/// <summary>What goes into people and stays there. It looks worse than it is.</summary>
public static class Blades
{
    private static readonly AudioClip[] pierces = Takes("Pierce", 3, 0.5f, static s => s
        .Burst(0, 2600, 0.6, 0.001, 0.05, 0.8).Burst(0.01, 420, 0.7, 0.002, 0.07, 1.4).Bubble(0.05, s.Noise.Range(300, 480), 0.5).Driven(1.3).Faded()
        .Loud(-13));

    private static readonly AudioClip[] bites = Takes("BiteWood", 3, 0.6f, static s => s
        .Strike(0, [s.Noise.Range(280, 360), 640, 1120], 0.06, 1).Burst(0, 1900, 0.6, 0.0005, 0.04, 1.2).Strike(0.01, [2100, 3300], 0.25, 0.18).Faded()
        .Loud(-13));

    private static readonly AudioClip[] slidesOut = Takes("SlideOut", 3, 0.6f, static s => s
        .Burst(0, 1500, 0.9, 0.04, 0.08, 1, glideTo: 5200).Strike(0.09, [s.Noise.Range(2500, 2900), 4300, 6100], 0.22, 0.3).Faded().Loud(-17));

    /// <summary>A press thrusts, a swing slashes. Whoever is stuck on it goes where the player goes, until the next blow pulls it out.</summary>
    public static readonly Template Sword = new Thing("Sword", 2, Stuff.Metal)
    {
        Punch = 4, Hurt = 28,
        Parts = static _ => [new Sword { pierceEnemySound = pierces, pierceSceneSound = bites, pullupSound = slidesOut }],
    };

    public static readonly Template StickBat = new Thing("StickBat", 1.8f, Stuff.Wood)
    {
        BreaksAt = 9, Knocks = 8, Punch = 8, Hurt = 30,
        Parts = static _ =>
            [new StickBat
            {
                depth = 0.1f, minVelocityToStick = 5, pierceEnemySound = pierces, pierceSceneSound = bites,
                pullupSound = slidesOut,
            }],
    };

    private static AudioClip[] Takes(string name, int count, float seconds, Func<Sketch, Sketch> sound) =>
        Sounds.Takes(name, count, seconds, take => sound(new Sketch(seconds, take)).Samples);
}
