using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using LastOrders.Content;
using Raylib_cs;
using Silk.NET.OpenGL;

namespace LastOrders.Bench;

/// <summary>
/// What a picture costs the game itself: the driver is put to sleep meanwhile, so that neither the graphics card nor its stand-in counts.
/// Everybody is in, and moves.
/// </summary>
internal static unsafe class PictureCosts
{
    private const int Pictures = 180;
    private const float Arrive = 25; // seconds for those who come by themselves

    private static readonly string[] Awake = ["Gen", "Create", "Get", "Compile", "Link", "Attach", "ShaderSource", "BindAttrib"];
    private static long calls, bytes;

    public static bool Run(string only)
    {
        if (!HiddenWindow.Open()) return false;
        Log.Lowest = LogLevel.Error;
        foreach (var venue in Venues.All.Where(v => v.Patrons.Length > 0 && v.Name.Contains(only)))
        {
            Preferences.Open(null);
            using var world = new World(7) { HasWindow = true };
            SceneTable.Register();
            StartUp.Open(venue.Name);
            world.Advance(Arrive);
            foreach (var quality in (Quality[])[Quality.High, Quality.Low]) Measure(world, venue, quality);
        }
        Raylib.CloseWindow();
        return true;
    }

    private static void Measure(World world, Venues.Entry venue, Quality quality)
    {
        using var renderer = new Renderer(quality);
        for (int i = 0; i < 3; i++) renderer.Draw(world, 320, 180); // now everything is on the card
        var driver = Gpu.Gl;
        var library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        Gpu.Gl = GL.GetApi(name => Asleep(name) is var stub and not 0 ? stub : NativeLibrary.TryGetExport(library, "glad_" + name, out nint pointer)
            ? *(nint*)pointer : 0);
        var times = new double[Pictures];
        long allocated = 0, drawn = 0;
        renderer.Draw(world, 320, 180);
        (calls, bytes) = (0, 0);
        for (int i = 0; i < Pictures; i++)
        {
            world.RunFrames();
            long before = GC.GetAllocatedBytesForCurrentThread();
            double start = CpuWatch.Milliseconds;
            renderer.Draw(world, 320, 180);
            times[i] = CpuWatch.Milliseconds - start;
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            drawn += renderer.DrawCalls;
        }
        Gpu.Gl = driver;
        Array.Sort(times);
        Console.WriteLine($"{venue.Scene,-14} {quality,-5} {times[Pictures / 2]:0.00} ms a picture, {drawn / Pictures,4} draws, {calls / Pictures,5} calls "
            + $"in all, "
            + $"{bytes / Pictures / 1024,5} KB sent, {allocated / Pictures,6} bytes allocated");
    }

    private static nint Asleep(string name) => name switch
    {
        "glBufferData" => (nint)(delegate* unmanaged[Cdecl]<uint, nint, void*, uint, void>)&Fill,
        "glBufferSubData" => (nint)(delegate* unmanaged[Cdecl]<uint, nint, nint, void*, void>)&Replace,
        _ when Awake.Any(awake => name.StartsWith("gl" + awake, StringComparison.Ordinal)) => 0,
        _ => (nint)(delegate* unmanaged[Cdecl]<nint>)&Sleep,
    };

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Sleep()
    {
        calls++;
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(uint target, nint size, void* data, uint usage) => (calls, bytes) = (calls + 1, bytes + size);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Replace(uint target, nint offset, nint size, void* data) => (calls, bytes) = (calls + 1, bytes + size);
}
