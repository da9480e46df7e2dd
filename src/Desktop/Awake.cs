using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Tmds.DBus.Protocol;

namespace LastOrders.Desktop;

/// <summary>
/// Whoever plays with a gamepad touches neither keys nor mouse, and the system thinks that nobody is there. In a pause that is right.
/// Whatever is asked of the system ends with the game, also if that is killed.
/// </summary>
internal sealed partial class Awake
{
    private const double Pause = 20; // seconds between two looks; no screen goes dark sooner

    private readonly nint display = OperatingSystem.IsLinux() ? XOpenDisplay(0) : 0;
    private DBusConnection? desktop;
    private Process? caffeine;
    private double nextAt;

    public void Keep(double now)
    {
        if (now < nextAt) return;
        nextAt = now + Pause;
        if (!Input.IsPadInUse || GameGlobeData.isGamePaused)
        {
            desktop?.Dispose();
            caffeine?.Kill();
            (desktop, caffeine) = (null, null);
        }
        else if (OperatingSystem.IsWindows()) _ = SetThreadExecutionState(DisplayRequired);
        else if (OperatingSystem.IsMacOS()) caffeine ??= Drink();
        else
        {
            if (display != 0)
            {
                XResetScreenSaver(display);
                XFlush(display);
            }
            if (desktop is null && DBusAddress.Session is { } bus)
            {
                var asked = desktop = new(bus);
                _ = Task.Run(() => Ask(asked)); // the first time all that it takes is yet to be compiled, and the picture would stand still
            }
        }
    }

    private static Process? Drink()
    {
        try { return Process.Start("/usr/bin/caffeinate", $"-d -w {Environment.ProcessId}"); }
        catch (Win32Exception) { return null; }
    }

    /// <summary>Not every desktop listens to X11. It keeps its word as long as the line to it is open.</summary>
    private static async Task Ask(DBusConnection desktop)
    {
        try
        {
            await desktop.ConnectAsync().ConfigureAwait(false);
            await desktop.CallMethodAsync(Request(desktop)).ConfigureAwait(false);
        }
        catch (Exception error) // there is none, or it can't do that: the game goes on
        {
            Log.Info("Awake", error.Message);
            desktop.Dispose();
        }
    }

    private static MessageBuffer Request(DBusConnection desktop)
    {
        using var request = desktop.GetMessageWriter();
        request.WriteMethodCallHeader("org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", "Inhibit", "ss");
        request.WriteString("Last Orders");
        request.WriteString("Somebody plays with a gamepad.");
        return request.CreateMessage();
    }

    private const uint DisplayRequired = 2;

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial int XResetScreenSaver(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XFlush(nint display);
    [LibraryImport("kernel32.dll")] private static partial uint SetThreadExecutionState(uint state);
}
