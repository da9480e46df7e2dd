using System.Text.Json;

namespace LastOrders.Bench;

/// <summary>What was counted in some nights of brawling, in seconds where nothing else is said. Several of them add up.</summary>
internal sealed class BrawlSums
{
    private static readonly JsonSerializerOptions fields = new() { IncludeFields = true };

    public int Nights, Wins, Beaten, ToBeat, Blows, Unseen;
    public float Fought, Alone, LongestAlone, Several, InTheDoor, Outside, OnlyBarkeeper, Calm, Talking, Faces, Strangers, Melted, InHisEyes;
    public List<float> Won = [], Lost = [], FirstBlows = [], FirstMen = [], Taken = [];
    public Dictionary<string, int> Victors = [], Crowders = [], Melts = [], Absent = [], Doings = [];

    public static BrawlSums Read(string line) => JsonSerializer.Deserialize<BrawlSums>(line, fields)!;

    public string Write() => JsonSerializer.Serialize(this, fields);

    public static void Count(Dictionary<string, int> to, string what, int times = 1) => to[what] = to.GetValueOrDefault(what) + times;

    public void Add(BrawlSums other)
    {
        foreach (var field in typeof(BrawlSums).GetFields())
        {
            object mine = field.GetValue(this)!, his = field.GetValue(other)!;
            if (field.Name is nameof(ToBeat)) field.SetValue(this, Math.Max(ToBeat, other.ToBeat));
            else if (field.Name is nameof(LongestAlone)) field.SetValue(this, MathF.Max(LongestAlone, other.LongestAlone));
            else if (mine is int number) field.SetValue(this, number + (int)his);
            else if (mine is float seconds) field.SetValue(this, seconds + (float)his);
            else if (mine is List<float> all) all.AddRange((List<float>)his);
            else if (mine is Dictionary<string, int> counts)
                foreach (var (what, times) in (Dictionary<string, int>)his) Count(counts, what, times);
        }
    }

    public override string ToString() => $"""
        won {Wins} of {Nights} ({Share(Wins, Nights)}), beats {Beaten / MathF.Max(1, Nights):0.0} of {ToBeat}; won after {Middle(Won):0} s ({Won.DefaultIfEmpty().Min():0} to {Won.DefaultIfEmpty().Max():0}), lost after {Middle(Lost):0} s; first man down after {Middle(FirstMen):0} s
          blows {Blows * 60 / MathF.Max(1, Fought):0} a minute, first after {Middle(FirstBlows):0} s, {Share(Unseen, Blows)} from outside the view, {Taken.DefaultIfEmpty().Average():0.0} a night arrive; floored by {Most(Victors, 1, "0")}
          nobody to fight {Share(Alone)} ({LongestAlone:0.0} s at most), several at once {Share(Several)}, in the door {Share(InTheDoor)}, outside {Share(Outside)}, only the barkeeper {Share(OnlyBarkeeper)}
          two faces within 3.4 {Share(Faces)}, a stranger within 4 {Share(Strangers)}, two chests within 1.2 {Share(Melted)}, a face in his eyes {Share(InHisEyes)}; in talk {Share(Talking, Calm)}
          nobody while: {Most(Absent, World.FramesPerSecond, "0.0 s")}
          two faces: {Most(Crowders, MathF.Max(1, Fought) * World.FramesPerSecond, "0.0%")}
          two chests: {Most(Melts, MathF.Max(1, Fought) * World.FramesPerSecond, "0.0%")}
          what fighters do: {Most(Doings, MathF.Max(1, Doings.Values.Sum()), "0%")}
        """;

    public string Share(float seconds) => Share(seconds, Fought);

    private static string Share(float part, float of) => $"{part / MathF.Max(0.01f, of):0%}";

    private static string Most(Dictionary<string, int> counted, float of, string format) =>
        string.Join(", ", counted.OrderByDescending(static c => c.Value).Take(9).Select(c => $"{c.Key} {(c.Value / of).ToString(format)}"));

    public static float Middle(List<float> all) => all.Count == 0 ? 0 : all.Order().ElementAt(all.Count / 2);
}
