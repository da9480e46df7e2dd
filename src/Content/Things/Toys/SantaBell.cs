namespace LastOrders.Content;

public static partial class Toys
{
    private static readonly AudioClip[] Jingles =
    [
        .. new[] { 1.0, 1.12, 0.94 }.Select(static (pitch, i) => new AudioClip($"Jingle{i}", 0.9f, () => new Sketch(1)
            .Strike(0, [1480 * pitch, 2960 * pitch, 4210 * pitch, 6100 * pitch], 0.5, 0.6).Strike(0.09, [1480 * pitch, 3900 * pitch], 0.3, 0.3).Faded()
            .Loud(-19).Samples)),
    ];

    /// <summary>Peace on earth, and a wooden handle. It rings with every stroke.</summary>
    public static readonly Template SantaBell = new Thing("SantaBell", 1.1f, Stuff.Metal)
    {
        Punch = 8, Hurt = 16, Parts = static it => [new Ringing()],
    };

    private sealed class Ringing : Component
    {
        protected override void OnStart()
        {
            if (Get<objectController>() is { } bell)
                (bell.shakingSounds, bell.minimumSwingForce, bell.hitSoundClip, bell.groundHitSounds) = (Jingles, 2.5f, Jingles[0], Jingles);
        }
    }
}
