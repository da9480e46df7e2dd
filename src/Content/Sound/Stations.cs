namespace LastOrders.Content;

/// <summary>What there is on the air; their numbers are those of the buttons. The last two are only found by whoever looks for them.</summary>
public static class Stations
{
    public const int Smoke = 0, Rust = 1, Dust = 2, Pulse = 3, Island = 4, Siesta = 5, Oompah = 6, Breaker = 7, Strut = 8, Midnight = 9, Harbour = 10,
        Arcade = 11;

    /// <summary>Rust also plays for big fights.</summary>
    public static readonly MusicData All = new()
    {
        Channels =
        [
            On("Smoke"),
            On("Rust"),
            On("Dust"),
            On("Pulse"),
            On("Island"),
            On("Siesta"),
            On("Oompah"),
            On("Breaker"),
            On("Strut"),
            On("Midnight"),
            On("Harbour"),
            On("Arcade"),
        ],
    };

    private static MusicStation On(string name) => new() { Name = name, Clips = [new($"sound/Radio_{name}.opus"), new($"sound/Radio_{name}2.opus")] };
}
