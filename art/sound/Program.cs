using System.Diagnostics;
using LastOrders.Art;

// Makes the music: art/sound/build [name…]
string folder = Assets.PathOf("sound");
Directory.CreateDirectory(folder);
var sounds = new Dictionary<string, Func<(float[] Left, float[]? Right)>>
{
    ["Radio_Smoke"] = static () => Blues.Compose(seed: 3).Master(),
    ["Radio_Dust"] = static () => Ragtime.Compose(seed: 8).Master(),
    ["Radio_Siesta"] = static () => Bossa.Compose(seed: 4).Master(),
    ["Radio_Pulse"] = static () => Disco.Compose(seed: 12).Master(),
    ["Radio_Oompah"] = static () => Waltz.Compose(seed: 6).Master(),
    ["Radio_Island"] = static () => Dub.Compose(seed: 21).Master(),
    ["Radio_Rust"] = static () => Combo.Rust.Compose(seed: 11).Master(alike: 0.3),
    ["Radio_Breaker"] = static () => Combo.Breaker.Compose(seed: 11).Master(alike: 0.3),
    ["Radio_Strut"] = static () => Combo.Strut.Compose(seed: 11).Master(alike: 0.3),
    ["Radio_Midnight"] = static () => Combo.Midnight.Compose(seed: 11).Master(alike: 0.3),
    ["Radio_Harbour"] = static () => Combo.Harbour.Compose(seed: 11).Master(alike: 0.3),
    ["Radio_Arcade"] = static () => Combo.Arcade.Compose(seed: 11).Master(alike: 0.3),
    // Every station's second song: other tunes, in another key and at another pace.
    ["Radio_Smoke2"] = static () => Moved(3, static () => Blues.Compose(seed: 14, tempo: 122, rounds: 5)),
    ["Radio_Dust2"] = static () => Moved(5, static () => Ragtime.Compose(seed: 15, tempo: 184)),
    ["Radio_Siesta2"] = static () => Moved(-3, static () => Bossa.Compose(seed: 9, tempo: 138)),
    ["Radio_Pulse2"] = static () => Moved(3, static () => Disco.Compose(seed: 5, tempo: 126)),
    ["Radio_Oompah2"] = static () => Moved(-5, static () => Waltz.Compose(seed: 13, tempo: 192)),
    ["Radio_Island2"] = static () => Moved(2, static () => Dub.Compose(seed: 8, tempo: 80)),
    ["Radio_Rust2"] = static () => (Combo.Rust with { Key = 43, Tempo = 158, Chords = [0, 0, 10, 10, 5, 5, 3, 7] }).Compose(seed: 23).Master(alike: 0.3),
    ["Radio_Breaker2"] = static () => (Combo.Breaker with { Key = 45, Tempo = 154, Chords = [0, 0, 8, 7, 5, 5, 7, 7] }).Compose(seed: 23).Master(alike: 0.3),
    ["Radio_Strut2"] = static () => (Combo.Strut with { Key = 43, Tempo = 110, Chords = [0, 0, 10, 5] }).Compose(seed: 23).Master(alike: 0.3),
    ["Radio_Midnight2"] = static () => (Combo.Midnight with { Key = 41, Tempo = 96, Chords = [0, 10, 8, 7] }).Compose(seed: 23).Master(alike: 0.3),
    ["Radio_Harbour2"] = static () => (Combo.Harbour with { Key = 45, Tempo = 156, Chords = [0, 10, 0, 5, 0, 10, 5, 0] }).Compose(seed: 23).Master(alike: 0.3),
    ["Radio_Arcade2"] = static () => (Combo.Arcade with { Key = 45, Tempo = 164, Chords = [0, 5, 9, 7] }).Compose(seed: 23).Master(alike: 0.3),
    ["Music_Menu"] = () => Lounge.Compose(seed: 5).Master(),
};
if (args.Except(sounds.Keys).ToArray() is { Length: > 0 } unknown)
{
    Console.Error.WriteLine($"Nobody plays {string.Join(", ", unknown)}. There are: {string.Join(", ", sounds.Keys)}.");
    return 1;
}
foreach (var (name, make) in sounds)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    var watch = Stopwatch.StartNew();
    var (left, right) = make();
    string file = Path.Combine(folder, name + ".opus");
    OpusFile.Write(file, left, right ?? left);
    Console.WriteLine($"{name,-17} {left.Length / (double)AudioClip.Rate,5:F1} s of sound, {new FileInfo(file).Length / 1024,5} KB, in "
        + $"{watch.Elapsed.TotalSeconds:F1} s");
}
return 0;

static (float[] Left, float[]? Right) Moved(int higher, Func<Song> compose)
{
    Instruments.Higher = higher;
    try { return compose().Master(); }
    finally { Instruments.Higher = 0; }
}
