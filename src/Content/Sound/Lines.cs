using System.Collections.Concurrent;

namespace LastOrders.Content;

/// <summary>
/// What patrons say, in words and in sounds. Everybody knows the same lines, and each has his own voice for them.
/// </summary>
public static class Lines
{
    private static readonly ConcurrentDictionary<(string First, Speaker Speaker), SpokenLine[]> learned = new();
    private static readonly Lazy<Dictionary<string, string>> words = new(static () =>
        File.ReadLines(Assets.PathOf("texts/pronounced.tsv")).Select(static row => row.Split('\t')).ToDictionary(static row => row[0], static row => row[1]));

    private static readonly (string Text, string Phones)[] chat =
    [
        ("Nice evening, isn't it?", "N AY1 S IY1 V N IH NG _ IH1 Z AH N T IH T ?"),
        ("One more beer, please.", "W AH1 N M AO1 R B IH1 R _ P L IY1 Z"),
        ("So I told him: no.", "S OW1 AY T OW1 L D HH IH M _ N OW1"),
        ("Who ordered the salad?", "HH UW1 AO1 R D ER D DH AH S AE1 L AH D ?"),
        ("My wife thinks I'm jogging.", "M AY W AY1 F TH IH1 NG K S AY M JH AA1 G IH NG"),
        ("This song again?", "DH IH S S AO1 NG AH G EH1 N ?"),
        ("I used to be a dancer.", "AY Y UW1 Z D T UW B IY AH D AE1 N S ER"),
        ("Is this seat taken?", "IH Z DH IH S S IY1 T T EY1 K AH N ?"),
        ("Best bar in town.", "B EH1 S T B AA1 R IH N T AW1 N"),
        ("I'm only here for the nuts.", "AY M OW1 N L IY HH IH1 R F AO R DH AH N AH1 T S"),
        ("Don't look now.", "D OW1 N T L UH1 K N AW1"),
        ("Cheers!", "CH IH1 R Z !"),
    ];

    private static readonly (string Text, string Phones)[] threats =
    [
        ("Hey, you!", "HH EY1 _ Y UW1 !"),
        ("Get out of my bar!", "G EH1 T AW1 T AH V M AY B AA1 R !"),
        ("You spilled my beer!", "Y UW S P IH1 L D M AY B IH1 R !"),
        ("Now you've done it!", "N AW1 Y UW V D AH1 N IH T !"),
        ("That was my good side!", "DH AE1 T W AH Z M AY G UH1 D S AY1 D !"),
        ("Hold my glass!", "HH OW1 L D M AY G L AE1 S !"),
        ("You are so dead!", "Y UW AA R S OW1 D EH1 D !"),
        ("Come here!", "K AH1 M HH IH1 R !"),
    ];

    private static readonly (string Text, string Phones)[] strikes =
    [
        ("Hah!", "HH AA1 !"),
        ("Hyah!", "HH Y AA1 !"),
        ("Take that!", "T EY1 K DH AE1 T !"),
        ("Here!", "HH IH1 R !"),
        ("Hup!", "HH AH1 P !"),
    ];

    private static readonly (string Text, string Phones)[] cries =
    [
        ("Ow! My nose!", "AW1 _ M AY N OW1 Z"),
        ("Ugh!", "AH1 G"),
        ("Oof!", "UW1 F"),
        ("Not the face!", "N AA1 T DH AH F EY1 S"),
        ("Aah!", "AA1"),
        ("My tooth!", "M AY T UW1 TH"),
        ("Hey!", "HH EY1"),
        ("Ouch!", "AW1 CH"),
        ("What was that for?", "W AH1 T W AH Z DH AE1 T F AO1 R ?"),
    ];

    private static readonly (string Text, string Phones)[] taunts =
    [
        ("Is that all you got?", "IH Z DH AE1 T AO1 L Y UW G AA1 T ?"),
        ("Come on!", "K AH1 M AA1 N !"),
        ("My grandma hits harder!", "M AY G R AE1 M AA HH IH1 T S HH AA1 R D ER !"),
        ("Over here, champ!", "OW1 V ER HH IH1 R _ CH AE1 M P !"),
        ("Missed me!", "M IH1 S T M IY !"),
        ("Want some more?", "W AA1 N T S AH M M AO1 R ?"),
        ("Too slow!", "T UW1 S L OW1 !"),
    ];

    private static readonly (string Text, string Phones)[] farewells =
    [
        ("I'm too old for this.", "AY M T UW1 OW1 L D F AO R DH IH1 S"),
        ("Put it on my tab.", "P UH1 T IH T AA N M AY T AE1 B"),
        ("I want my mum.", "AY W AA1 N T M AY M AH1 M"),
        ("Worst happy hour ever.", "W ER1 S T HH AE1 P IY AW1 ER EH1 V ER"),
        ("I'll be back. Not today.", "AY L B IY B AE1 K _ N AA1 T T AH D EY1"),
        ("Where are my teeth?", "W EH1 R AA R M AY T IY1 TH ?"),
    ];

    /// <param name="own">What only he says; with it he needs fewer of the lines that everybody knows.</param>
    public static SpokenLine[] Casual(Speaker speaker, string own = "") => Say(With(own, chat, 4, speaker), speaker, Tone.Casual);
    public static SpokenLine[] Aggressive(Speaker speaker, string own = "") => Say(With(own, threats, 2, speaker), speaker, Tone.Angry);
    public static SpokenLine[] Striking(Speaker speaker) => Say(strikes, speaker, Tone.Angry);
    public static SpokenLine[] BeingHit(Speaker speaker) => Say(cries, speaker, Tone.Pain);
    public static SpokenLine[] Taunts(Speaker speaker) => Say(taunts, speaker, Tone.Taunt);
    public static SpokenLine[] CrawlingBack(Speaker speaker) => Say(farewells, speaker, Tone.Drunk);
    public static SpokenLine[] Electrocuted(Speaker speaker) => Say([("Gzzzt!", "G Z Z Z AH1 Z Z Z AH1 Z Z")], speaker, Tone.Scared);
    public static SpokenLine[] Vomiting(Speaker speaker) => Say([("Bleurgh!", "B L UH1 R G _ AH1 G")], speaker, Tone.Drunk);
    public static SpokenLine[] FlungByHit(Speaker speaker) => Say([("Whoooa!", "W OW1 OW1 AH"), ("Noooo!", "N OW1 OW1")], speaker, Tone.Scared);

    private static (string Text, string Phones)[] With(string own, (string Text, string Phones)[] common, int count, Speaker speaker) => own == ""
        ? common
        : [(own, Pronounced(own)), .. Enumerable.Range(0, count).Select(i => common[(speaker.Seed * 3 + i * 5) % common.Length])];

    /// <summary>From assets/texts/pronounced.tsv, a word a line. A full stop or comma is a short breath.</summary>
    public static string Pronounced(string line) => string.Join(' ', line.ToLowerInvariant().Split(' ').Select(static word =>
    {
        string bare = word.TrimEnd('.', ',', '!', '?');
        string sounds = words.Value.GetValueOrDefault(bare) ?? throw new InvalidDataException($"How is '{bare}' pronounced? Add it to assets/texts/pronounced.tsv.");
        return word[^1] switch { '.' or ',' => sounds + " _", '!' or '?' => sounds + " " + word[^1], _ => sounds };
    }));

    /// <summary>Everybody learns his lines once; they last as long as the program.</summary>
    private static SpokenLine[] Say((string Text, string Phones)[] lines, Speaker speaker, Tone tone) =>
        learned.GetOrAdd((lines[0].Text, speaker), _ => [.. lines.Select((line, take) => Speech.Say(line.Text, line.Phones, speaker, tone, take))]);
}
