using System.Runtime.InteropServices;

namespace LastOrders.Desktop;

/// <summary>
/// Counts how often each mouse button went down. The window only tells which ones are down now, so a click that is over before
/// the next picture never happened for it; the system knows of every one.
/// </summary>
internal sealed unsafe partial class Clicks
{
    private readonly int[] counts = new int[Keys.Mouse.Length];
    private readonly nint display;

    public Clicks()
    {
        if (!OperatingSystem.IsLinux() || (display = XOpenDisplay(0)) == 0) return;
        int major = 2, minor = 2; // from 2.1 on, clicks are told while the game has caught the cursor, too
        if (XIQueryVersion(display, ref major, ref minor) != 0) return;
        byte* kinds = stackalloc byte[4];
        kinds[RawButtonPress / 8] |= 1 << RawButtonPress % 8;
        var wanted = new EventMask { Device = AllMasters, Length = 4, Kinds = kinds };
        XISelectEvents(display, XDefaultRootWindow(display), &wanted, 1);
    }

    /// <summary>Since the game was started, by the order of <see cref="Keys.Mouse"/>; also those meant for other windows.</summary>
    public ReadOnlySpan<int> Count()
    {
        if (display != 0) AskDisplay();
        else if (OperatingSystem.IsWindows()) AskWindows();
        return counts;
    }

    private void AskDisplay()
    {
        byte* room = stackalloc byte[192]; // the largest event
        var told = (Event*)room;
        while (XPending(display) > 0)
        {
            XNextEvent(display, told);
            if (told->Type != GenericEvent || XGetEventData(display, told) == 0) continue;
            int button = ((RawButton*)told->Data)->Button switch { 1 => 0, 3 => 1, 2 => 2, 8 => 3, 9 => 4, _ => -1 };
            if (button >= 0) counts[button]++;
            XFreeEventData(display, told);
        }
    }

    private void AskWindows()
    {
        bool isLeftHanded = GetSystemMetrics(ButtonsSwapped) != 0;
        for (int i = 0; i < counts.Length; i++)
        {
            int physical = i < 2 && isLeftHanded ? 1 - i : i;
            if ((GetAsyncKeyState(WindowsButtons[physical]) & 1) != 0) counts[i]++;
        }
    }

    private const int GenericEvent = 35, RawButtonPress = 15, AllMasters = 1;
    private const int ButtonsSwapped = 23;
    private static ReadOnlySpan<byte> WindowsButtons => [1, 2, 4, 5, 6];

    private struct EventMask
    {
        public int Device, Length;
        public byte* Kinds;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(48)] public nint Data;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct RawButton
    {
        [FieldOffset(56)] public int Button;
    }

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial nint XDefaultRootWindow(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XPending(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XNextEvent(nint display, Event* told);
    [LibraryImport("libX11.so.6")] private static partial int XGetEventData(nint display, Event* told);
    [LibraryImport("libX11.so.6")] private static partial void XFreeEventData(nint display, Event* told);
    [LibraryImport("libXi.so.6")] private static partial int XIQueryVersion(nint display, ref int major, ref int minor);
    [LibraryImport("libXi.so.6")] private static partial int XISelectEvents(nint display, nint window, EventMask* masks, int count);
    [LibraryImport("user32.dll")] private static partial short GetAsyncKeyState(int key);
    [LibraryImport("user32.dll")] private static partial int GetSystemMetrics(int what);
}
