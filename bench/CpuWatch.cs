using System.Diagnostics;
using System.Runtime.InteropServices;

namespace LastOrders.Bench;

/// <summary>Time that this thread really worked: others on the machine don't count. Where the system can't tell, the clock's time.</summary>
internal static partial class CpuWatch
{
    private const int ThreadCpuTime = 3;

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = Read(ThreadCpuTime, out var time);
            return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Moment time);

    private struct Moment
    {
        public nint Seconds, Nanoseconds;
    }
}
