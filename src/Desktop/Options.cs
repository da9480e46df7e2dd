using LastOrders.Rehearsals;

namespace LastOrders.Desktop;

/// <summary>What can be asked of the program on the command line.</summary>
internal sealed record Options
{
    private const string Help = """
        Last Orders: a brawl in a bar.

          --scene NAME      starts right there: SP_ModernBar, SP_MainMenu, ItemTestScene
          --host [PORT]     lets up to three others in
          --join WHERE      plays in somebody else's bar: his name, his address (192.168.0.5 or 192.168.0.5:7777), or the word on which
                            a group of friends has agreed; whoever of them comes first opens it
          --service ADDRESS finds friends in all the world, from now on: wss://example.org; "none" for nobody's
          --name NAME       how the others call you, from now on
          --profile FILE    another file for settings and progress: for a second player on one computer
          --setup           greets the player first, as if he were new
          --quality low     for slow computers; "high" is the other one (found out by itself)
          --dev             shows what the physics sees: F1 shapes, F2 joints, F3 ways, F4 bones, F5 time, F6 hands to place freely,
                            F7 what everybody is doing; 1 and 2 slow time down and up again; F8 names of markers, F9 and the wheel cut
                            the place open, F10 figures to tune with, 9 languages, G goes where you look,
                            H figures to drag, strike and tune in any place; a second pad leads the patron one looks at;
                            0 the room to try things in, 5 wins the night, 6 sends everybody home, and somebody big comes,
                            O no place has been beaten yet, B your own body counts as hidden or shown: only a headset would tell
          --frames N        closes after N pictures
          --shot FILE.png   saves the last picture
          --film FOLDER     saves every tenth picture
          --hurry           draws only what is saved
          --rehearse [MANNER] [pad]   plays by itself: hammering, careful, thrower, dodger, dawdler
          --show NAME…      one thing or person alone, with buttons; with --film a picture of each. A shelf of things, too: Furniture
          --script FILE     plays what is written there and takes pictures; a file with a mistake tells what can be written
          --size 1280x720   of the window
          --at X,Y          where the window opens
          --seed N          the same chances each time
          --look X,Y,Z,YAW,PITCH   flies free from there
        """;

    public string? Scene { get; private set; }
    public int? Host { get; private set; }
    public string? Join { get; private set; }
    public string? Name { get; private set; }
    public string? Service { get; private set; }
    public string Profile { get; private set; } = Preferences.DefaultFile;
    public Quality? Quality { get; private set; }
    public bool ShowsGreeting { get; private set; }
    public bool IsDeveloper { get; private set; }
    public int Frames { get; private set; }

    /// <summary>Nobody sits there: time passes evenly, chances are the same each time.</summary>
    public bool IsScripted => Frames > 0 || Script is { Stays: false };

    /// <summary>Somebody just wants to play: he is greeted, if he is new.</summary>
    public bool IsPlainStart => !IsScripted && Script is null && Rehearsal is null && Scene is null && Join is null && Host is null && Show.Length == 0;

    public string? Shot { get; private set; }
    public string? Film { get; private set; }
    public bool Hurries { get; private set; }
    public Rehearsal? Rehearsal { get; private set; }
    public string[] Show { get; private set; } = [];
    public Script? Script { get; private set; }
    public float[]? Look { get; private set; }
    public (int Width, int Height) Size { get; private set; } = (1280, 720);
    public (int X, int Y)? At { get; private set; }
    public int? Seed { get; private set; }

    /// <summary>Null when the program has already said all there is to say; then it ends with this code.</summary>
    public static Options? Read(string[] words, out int code)
    {
        code = 2;
        var options = new Options();
        for (int i = 0; i < words.Length; i++)
        {
            string Next() => ++i < words.Length ? words[i] : throw new FormatException($"{words[i - 1]} needs something after it.");
            string[] Several()
            {
                string[] found = [.. words.Skip(i + 1).TakeWhile(static word => !word.StartsWith("--", StringComparison.Ordinal))];
                i += found.Length;
                return found;
            }
            int Number(int least, int most) => Within(words[i], Next(), least, most);
            (int, int) Pair(char between, int least, int most) => Next().Split(between) is [var one, var two]
                ? (Within(words[i - 1], one, least, most), Within(words[i - 1], two, least, most))
                : throw new FormatException($"{words[i - 1]} {words[i]}: two numbers are needed, with '{between}' between them.");
            try
            {
                switch (words[i])
                {
                    case "--scene": options.Scene = Next(); break;
                    case "--host":
                        bool hasPort = i + 1 < words.Length && !words[i + 1].StartsWith("--", StringComparison.Ordinal);
                        options.Host = hasPort ? Number(1, 65535) : UdpLine.UsualPort;
                        break;
                    case "--join": options.Join = Next(); break;
                    case "--service": options.Service = Next(); break;
                    case "--name": options.Name = Next(); break;
                    case "--profile":
                        options.Profile = Next();
                        if (Path.GetFileName(options.Profile) == "" || Directory.Exists(options.Profile))
                            throw new FormatException($"--profile {options.Profile}: a file is needed.");
                        break;
                    case "--quality": options.Quality = One<Quality>(words[i], Next()); break;
                    case "--setup": options.ShowsGreeting = true; break;
                    case "--dev": options.IsDeveloper = true; break;
                    case "--frames": options.Frames = Number(0, int.MaxValue); break;
                    case "--shot": options.Shot = Next(); break;
                    case "--film": options.Film = Next(); break;
                    case "--hurry": options.Hurries = true; break;
                    case "--rehearse":
                        string[] how = Several();
                        string? manner = how.FirstOrDefault(static word => word != "pad");
                        bool isPad = how.Contains("pad");
                        options.Rehearsal = manner is null ? new Rehearsal(isPad) : Rehearsal.As(manner, isPad);
                        break;
                    case "--show": options.Show = Shown([Next(), .. Several()]); break;
                    case "--script": options.Script = Script.Read(Next()); break;
                    case "--look" when Next().Split(',') is { Length: 5 } figures: options.Look = [.. figures.Select(float.Parse)]; break;
                    case "--size": options.Size = Pair('x', 160, 8192); break;
                    case "--at": options.At = Pair(',', -32768, 32767); break;
                    case "--seed": options.Seed = Number(int.MinValue, int.MaxValue); break;
                    case "--help" or "-h" or "/?":
                        Console.WriteLine(Help);
                        code = 0;
                        return null;
                    default: throw new FormatException($"'{words[i]}' means nothing here.");
                }
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException or IOException or UnauthorizedAccessException)
            {
                Console.Error.WriteLine($"{error.Message}\n\n{Help}");
                return null;
            }
        }
        if (options.Show.Length == 0 || options.Film is null) return options;
        var film = Showroom.Film(options.Show, options.Film, options.Frames);
        return options with { Script = film, Film = null, Frames = 0, Hurries = true };
    }

    private static string[] Shown(string[] names) =>
        Showroom.Lacks(names) is { } name ? throw new FormatException($"--show {name}: nothing is on that shelf, and nobody has that name.") : names;

    private static T One<T>(string option, string text) where T : struct, Enum =>
        Enum.TryParse(text, ignoreCase: true, out T value) && Enum.IsDefined(value)
            ? value : throw new FormatException($"{option} {text}: {string.Join(" or ", Enum.GetNames<T>()).ToLowerInvariant()} is needed.");

    private static int Within(string option, string text, int least, int most) =>
        int.TryParse(text, out int number) && number >= least && number <= most
            ? number : throw new FormatException($"{option} {text}: a whole number from {least} to {most} is needed.");
}
