using System.Diagnostics;
using LastOrders.Art;

// Makes what people say, and what is heard from the crowd: art/voices/build [--wav FOLDER] [NAME… | crowd | Crowd_…]
int wav = Array.IndexOf(args, "--wav");
string? listen = wav < 0 ? null : args[wav + 1];
string[] only = wav < 0 ? args : [.. args[..wav], .. args[(wav + 2)..]];
string folder = Assets.PathOf("voices");
Directory.CreateDirectory(folder);
if (listen is not null) Directory.CreateDirectory(listen);

var script = Script.Read(Path.Combine(AppContext.BaseDirectory, "lines.txt"));
var crowd = Onlookers.All(script).ToArray();
if (only.Except([.. crowd.Select(static sound => sound.Name), .. Cast.People.Select(static person => person.Name), "crowd"]).ToArray()
    is { Length: > 0 } unknown)
{
    Console.Error.WriteLine($"Nobody speaks for {string.Join(", ", unknown)}: see Cast.cs.");
    return 1;
}
foreach (var (name, make) in crowd)
    if (only.Length == 0 || only.Contains("crowd") || only.Contains(name))
    {
        var (left, right) = make();
        OpusFile.Write(Assets.PathOf($"sound/{name}.opus"), left, right, kilobits: 48);
        if (listen is not null) WavFile.Write(Path.Combine(listen, name + ".wav"), left, channels: 1, AudioClip.Rate);
        Console.WriteLine($"{name}: {(double)left.Length / AudioClip.Rate:F1} s");
    }

foreach (var person in Cast.People)
{
    if (only.Length > 0 && !only.Contains(person.Name)) continue;
    var watch = Stopwatch.StartNew();
    var lines = (person.IsMachine ? [] : script["Everybody"]).Concat(script[person.Name]).ToArray();
    var readings = lines.Select(line => Reader.Read(line.Text, person.Reader)).ToArray(); // one after the other: the library knows no threads
    var recorded = lines.AsParallel().AsOrdered().Select((line, take) =>
    {
        var (samples, sounds) = new Throat(person, Mood.All[line.Mood], take + 1).Say(readings[take], line.Text.EndsWith('?'));
        return person.HasHorn
            ? new RecordedLine(line.Occasion, line.Text, Script.Write(sounds), Horn.Through(samples, Throat.Rate), AudioClip.Rate)
            : new RecordedLine(line.Occasion, line.Text, Script.Write(sounds), samples, Throat.Rate);
    }).ToArray();

    string file = Path.Combine(folder, person.Name + ".voice");
    VoiceFile.Write(file, recorded);
    if (listen is not null) Keep(listen, person.Name, lines, recorded);
    double seconds = recorded.Sum(static line => (double)line.Samples.Length / line.Rate);
    Console.WriteLine($"{person.Name,-9} {recorded.Length} lines, {seconds,5:F1} s, {new FileInfo(file).Length / 1024,4} KB, in "
        + $"{watch.Elapsed.TotalSeconds:F1} s");
}
return 0;

// For the ear, and for art/voices/measure.
static void Keep(string folder, string name, Written[] lines, RecordedLine[] recorded)
{
    for (int i = 0; i < recorded.Length; i++)
        WavFile.Write(Path.Combine(folder, $"{name}-{i:D2}.wav"), recorded[i].Samples, channels: 1, recorded[i].Rate);
    File.AppendAllLines(Path.Combine(folder, "words.txt"), lines.Select((line, i) => $"{name}-{i:D2}|{line.Mood}|{line.Text}|{line.Occasion}"));
}
