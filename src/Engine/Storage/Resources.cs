using System.Runtime.CompilerServices;

namespace LastOrders.Engine;

/// <summary>
/// Things found by name: tuning assets and tables that content offers, and the files below "assets".
/// Whatever is missing or broken is reported with its name and with who wanted it.
/// </summary>
public static class Resources
{
    private static readonly Dictionary<string, Func<object>> offers = [];

    /// <summary>Makes an asset known; it is made when somebody first asks.</summary>
    public static void Offer<T>(string name, Func<T> make) where T : class => offers[name] = make;

    /// <summary>The asset of this name, or nothing when there is none of this kind.</summary>
    public static T? Load<T>(string name) where T : class => offers.TryGetValue(name, out var make) ? make() as T : null;

    public static string ReadText(string file, [CallerFilePath] string wantedBy = "") => Read(file, wantedBy, File.ReadAllText);

    /// <summary>Reads a file below "assets" with a reader of its own; what that one throws names the file too.</summary>
    public static T Read<T>(string file, Func<string, T> read, [CallerFilePath] string wantedBy = "") => Read(file, wantedBy, read);

    private static T Read<T>(string file, string wantedBy, Func<string, T> read)
    {
        try { return read(Assets.PathOf(file)); }
        catch (Exception error)
        {
            string trouble = error is FileNotFoundException or DirectoryNotFoundException ? "is missing" : $"is broken: {error.Message}";
            throw new InvalidDataException($"assets/{file}, wanted by {Path.GetFileNameWithoutExtension(wantedBy)}, {trouble}", error);
        }
    }
}

/// <summary>Where the game's files lie: the folder "assets" beside the program, or above it in a checkout.</summary>
public static class Assets
{
    public static string Folder { get => field ??= Find(); internal set; }

    /// <summary>The full path of a file, given below the folder with forward slashes. No name leads out of it.</summary>
    public static string PathOf(string name)
    {
        string path = Path.GetFullPath(Path.Combine(Folder, name.Replace('/', Path.DirectorySeparatorChar)));
        return path.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path : throw new UnauthorizedAccessException($"'{name}' doesn't lie below {Folder}.");
    }

    private static string Find()
    {
        for (string? at = AppContext.BaseDirectory; at is not null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "assets"))) return Path.GetFullPath(Path.Combine(at, "assets"));
        throw new DirectoryNotFoundException($"The folder 'assets' is missing: it belongs beside the program in {AppContext.BaseDirectory}.");
    }
}
