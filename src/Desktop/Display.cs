namespace LastOrders.Desktop;

/// <summary>Opening a window without a display would end the whole process without a word.</summary>
internal static class Display
{
    public static bool IsThere => !OperatingSystem.IsLinux() || IsSet("DISPLAY") || IsSet("WAYLAND_DISPLAY");

    private static bool IsSet(string name) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name));
}
