namespace LastOrders.Engine;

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
