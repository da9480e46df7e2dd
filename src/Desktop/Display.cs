using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LastOrders.Desktop;

/// <summary>
/// Finds out whether a window can be opened. On Linux a failed attempt would end the whole process without a word,
/// so the display is asked for a drawing context beforehand.
/// </summary>
internal static unsafe partial class Display
{
    private const string NoDisplay = "Last Orders needs a display, and there is none here.";
    public const string NoOpenGl = "Last Orders needs OpenGL 3.3. Please update the driver of your graphics card.";

    private static nint asked;

    /// <summary>One line for the player, or null if all is well; then the window is to be opened, and <see cref="LetGo"/> called.</summary>
    public static string? Problem()
    {
        if (!OperatingSystem.IsLinux()) return null;
        foreach (string library in (string[])["libX11.so.6", "libXrandr.so.2", "libXi.so.6", "libXcursor.so.1", "libXinerama.so.1", "libGL.so.1"])
            if (!NativeLibrary.TryLoad(library, out _)) return $"Last Orders needs {library}. On Debian or Ubuntu ./play can install it.";
        asked = XOpenDisplay(0);
        if (asked == 0) return NoDisplay;
        return CanDraw(asked) ? null : NoOpenGl;
    }

    /// <summary>
    /// Ends the question. A display whose last program leaves may start afresh, which takes the ground from under a window
    /// that opens at that moment: so the window comes first.
    /// </summary>
    public static void LetGo()
    {
        if (asked != 0) XCloseDisplay(asked);
        asked = 0;
    }

    private static bool CanDraw(nint display)
    {
        if (glXQueryExtension(display, out _, out _) == 0) return false;
        nint* configs = glXChooseFBConfig(display, XDefaultScreen(display), null, out int count);
        var create = (delegate* unmanaged<nint, nint, nint, int, int*, nint>)glXGetProcAddressARB("glXCreateContextAttribsARB");
        if (configs is null || count == 0 || create is null) return false;

        nint before = XSetErrorHandler(&Ignore);
        int* wanted = stackalloc int[] { 0x2091, 3, 0x2092, 3, 0x9126, 1, 0 }; // version 3.3, core profile
        nint context = create(display, configs[0], 0, 1, wanted);
        XSync(display, 0);
        XSetErrorHandler((delegate* unmanaged[Cdecl]<nint, nint, int>)before);
        if (context != 0) glXDestroyContext(display, context);
        return context != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6")] private static partial nint XOpenDisplay(nint name);
    [LibraryImport("libX11.so.6")] private static partial int XCloseDisplay(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XDefaultScreen(nint display);
    [LibraryImport("libX11.so.6")] private static partial int XSync(nint display, int discard);
    [LibraryImport("libX11.so.6")] private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
    [LibraryImport("libGL.so.1")] private static partial int glXQueryExtension(nint display, out int error, out int first);
    [LibraryImport("libGL.so.1")] private static partial nint* glXChooseFBConfig(nint display, int screen, int* wanted, out int count);
    [LibraryImport("libGL.so.1", StringMarshalling = StringMarshalling.Utf8)] private static partial nint glXGetProcAddressARB(string name);
    [LibraryImport("libGL.so.1")] private static partial void glXDestroyContext(nint display, nint context);
}
