using System.Diagnostics;
using LastOrders.Art;

// Makes the long sounds: crowds and music. `dotnet run -c Release --project art/sound [name…]`
string folder = Assets.PathOf("sound");
Directory.CreateDirectory(folder);
var sounds = new Dictionary<string, Func<(float[] Left, float[]? Right)>>
{
    ["Crowd_Cheer"] = () => Crowds.Cheer(1),
    ["Crowd_Applause"] = () => Crowds.Applause(2),
    ["Crowd_LosingClap"] = () => Crowds.LosingClap(3),
    ["Crowd_Boo"] = () => Crowds.Boo(4),
    ["Crowd_Gasp1"] = () => Crowds.Gasp(5),
    ["Crowd_Gasp2"] = () => Crowds.Gasp(6),
    ["Crowd_Murmur"] = () => Crowds.Murmur(7),
    ["Music_Bar"] = () => Blues.Compose(seed: 3).Master(),
    ["Music_Saloon"] = static () => Ragtime.Compose(seed: 8).Master(),
    ["Music_Store"] = static () => Bossa.Compose(seed: 4).Master(),
    ["Music_Roof"] = static () => Disco.Compose(seed: 12).Master(),
    ["Music_Fair"] = static () => Waltz.Compose(seed: 6).Master(),
    ["Music_Alley"] = static () => Dub.Compose(seed: 21).Master(),
    ["Music_Menu"] = () => Lounge.Compose(seed: 5).Master(),
};
foreach (var (name, make) in sounds)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    var watch = Stopwatch.StartNew();
    var (left, right) = make();
    string file = Path.Combine(folder, name + ".opus");
    OpusFile.Write(file, left, right ?? left, name.StartsWith("Music") ? 96 : 64);
    Console.WriteLine($"{name,-17} {left.Length / (double)AudioClip.Rate,5:F1} s of sound, {new FileInfo(file).Length / 1024,5} KB, in {watch.Elapsed.TotalSeconds:F1} s");
}
