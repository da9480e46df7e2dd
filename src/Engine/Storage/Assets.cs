namespace LastOrders.Engine;

/// <summary>Where the game's files lie: the folder "assets" beside the program, or above it in a checkout.</summary>
public static class Assets
{
    private static readonly Lazy<string> folder = new(Find);

    public static string Folder => folder.Value;

    /// <summary>The full path of a file, given below the folder with forward slashes.</summary>
    public static string PathOf(string name) => Path.Combine(Folder, name.Replace('/', Path.DirectorySeparatorChar));

    private static string Find()
    {
        for (string? at = AppContext.BaseDirectory; at is not null; at = Path.GetDirectoryName(at))
            if (Directory.Exists(Path.Combine(at, "assets"))) return Path.Combine(at, "assets");
        throw new DirectoryNotFoundException($"The folder 'assets' is missing: it belongs beside the program in {AppContext.BaseDirectory}.");
    }
}
