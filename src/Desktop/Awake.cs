using System.Runtime.InteropServices;

namespace LastOrders.Desktop;

/// <summary>Whoever plays with a gamepad touches neither keys nor mouse, and the system thinks that nobody is there. In a pause that is right.</summary>
internal sealed partial class Awake
{
    private const double Pause = 20; // seconds between two reminders; no screen goes dark sooner

    private readonly nint display = OperatingSystem.IsLinux() ? XOpenDisplay(0) : 0;
    private double nextAt;

    public void Keep(double now)
    {
        if (now < nextAt || !Input.IsPadInUse || GameGlobeData.isGamePaused) return;
        nextAt = now + Pause;
        if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(DisplayRequired);
        else if (display != 0)
        {
            XResetScreenSaver(display);
            XFlush(display);
        }
    }

    private const uint DisplayRequired = 2;

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial int XResetScreenSaver(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XFlush(nint display);
    [LibraryImport("kernel32.dll")] private static partial uint SetThreadExecutionState(uint state);
}
