using System.Diagnostics;
using LastOrders.Art;

// Makes the music. `dotnet run -c Release --project art/sound [name…]`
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
    ["Music_Menu"] = () => Lounge.Compose(seed: 5).Master(),
};
foreach (var (name, make) in sounds)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    var watch = Stopwatch.StartNew();
    var (left, right) = make();
    string file = Path.Combine(folder, name + ".opus");
    OpusFile.Write(file, left, right ?? left);
    Console.WriteLine($"{name,-17} {left.Length / (double)AudioClip.Rate,5:F1} s of sound, {new FileInfo(file).Length / 1024,5} KB, in {watch.Elapsed.TotalSeconds:F1} s");
}
