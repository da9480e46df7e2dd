using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>What the player's system speaks. The program itself runs without cultures, so that a number is written alike everywhere.</summary>
public static partial class SystemLanguage
{
    /// <summary>Two letters, such as "de". English where the system doesn't say.</summary>
    public static string Code => OperatingSystem.IsWindows() ? OfWindows() : From(Environment.GetEnvironmentVariable);

    /// <summary>As other programs find it out: the locale decides whether there is a language at all, a list of wishes which one.</summary>
    internal static string From(Func<string, string?> variable)
    {
        string locale = Said("LC_ALL") ?? Said("LC_MESSAGES") ?? Said("LANG") ?? "C";
        if (locale is "C" or "POSIX" || locale.StartsWith("C.", StringComparison.Ordinal)) return "en";
        return (Said("LANGUAGE") ?? locale).Split('_', '.', '@', ':', '-')[0].ToLowerInvariant();

        string? Said(string name) => variable(name) is { Length: > 0 } value ? value : null;
    }

    private static string OfWindows() => (GetUserDefaultUILanguage() & 0x3FF) switch
    {
        0x07 => "de",
        0x0A => "es",
        0x0C => "fr",
        0x11 => "ja",
        0x12 => "ko",
        _ => "en",
    };

    [LibraryImport("kernel32.dll")] private static partial ushort GetUserDefaultUILanguage();
}
