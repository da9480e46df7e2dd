namespace LastOrders.Desktop;

/// <summary>What can be asked of the program on the command line.</summary>
internal sealed record Options
{
    private const string Help = """
        Last Orders: a brawl in a bar.

          --scene NAME      starts right there: SP_ModernBar, SP_MainMenu, ItemTestScene
          --host [PORT]     lets up to three others in
          --join ADDRESS    plays in somebody else's bar: 192.168.0.5, or with a port 192.168.0.5:7777
          --profile FILE    another file for settings and progress: for a second player on one computer
          --setup           greets the player first, as if he were new
          --quality low     for slow computers; "high" is the other one (found out by itself)
          --dev             shows what the physics sees: F1 shapes, F2 joints, F3 ways, F4 bones, F5 time, F6 hands to place freely
          --frames N        closes after N pictures
          --shot FILE.png   saves the last picture
          --film FOLDER     saves every tenth picture
          --hurry           draws only what is saved
          --rehearse        plays by itself
          --size 1280x720   of the window
          --look X,Y,Z,YAW,PITCH   flies free from there
        """;

    public string? Scene { get; private set; }
    public int? Host { get; private set; }
    public string? Join { get; private set; }
    public string Profile { get; private set; } = Preferences.DefaultFile;
    public Quality? Quality { get; private set; }
    public bool ShowsGreeting { get; private set; }
    public bool IsDeveloper { get; private set; }
    public int Frames { get; private set; }
    public string? Shot { get; private set; }
    public string? Film { get; private set; }
    public bool Hurries { get; private set; }
    public bool Rehearses { get; private set; }
    public float[]? Look { get; private set; }
    public (int Width, int Height) Size { get; private set; } = (1280, 720);

    /// <summary>Null when the program has already said all there is to say.</summary>
    public static Options? Read(string[] words)
    {
        var options = new Options();
        for (int i = 0; i < words.Length; i++)
        {
            string Next() => ++i < words.Length ? words[i] : throw new FormatException($"{words[i - 1]} needs something after it.");
            try
            {
                switch (words[i])
                {
                    case "--scene": options.Scene = Next(); break;
                    case "--host":
                        bool hasPort = i + 1 < words.Length && !words[i + 1].StartsWith("--", StringComparison.Ordinal);
                        options.Host = hasPort ? int.Parse(Next()) : UdpLine.UsualPort;
                        break;
                    case "--join": options.Join = Next(); break;
                    case "--profile": options.Profile = Next(); break;
                    case "--quality": options.Quality = Enum.Parse<Quality>(Next(), ignoreCase: true); break;
                    case "--setup": options.ShowsGreeting = true; break;
                    case "--dev": options.IsDeveloper = true; break;
                    case "--frames": options.Frames = int.Parse(Next()); break;
                    case "--shot": options.Shot = Next(); break;
                    case "--film": options.Film = Next(); break;
                    case "--hurry": options.Hurries = true; break;
                    case "--rehearse": options.Rehearses = true; break;
                    case "--look" when Next().Split(',') is { Length: 5 } figures: options.Look = [.. figures.Select(float.Parse)]; break;
                    case "--size" when Next().Split('x') is [var width, var height]:
                        options.Size = (int.Parse(width), int.Parse(height));
                        break;
                    default:
                        Console.WriteLine(Help);
                        return null;
                }
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
            {
                Console.Error.WriteLine($"{error.Message}\n\n{Help}");
                return null;
            }
        }
        return options;
    }
}
