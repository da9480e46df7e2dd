using LastOrders.Desktop;
using Raylib_cs;

namespace LastOrders.Bench;

/// <summary>For trials that draw: nobody sees it, but it needs a display all the same.</summary>
internal static class HiddenWindow
{
    /// <summary>False, with one line that says why, where there is no display or no OpenGL 3.3.</summary>
    public static bool Open()
    {
        var problem = Display.Problem();
        if (problem is null)
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.None);
            Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
            Raylib.InitWindow(320, 180, "Last Orders");
            Display.LetGo();
            if (Raylib.IsWindowReady() && Renderer.Connect()) return true;
            problem = Display.NoOpenGl;
        }
        Console.Error.WriteLine(problem);
        return false;
    }
}
