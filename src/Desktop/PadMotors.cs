using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace LastOrders.Desktop;

/// <summary>
/// Lets the player feel his blows in the gamepad, the left fist on the left side. The window's library knows no motors, so the system
/// is asked itself; a pad without any, or one that isn't ours to use, stays quiet.
/// </summary>
internal sealed unsafe partial class PadMotors : IDisposable
{
    private const double Shortest = 0.1; // seconds: a motor needs them to turn at all

    private SafeFileHandle? pad; // Linux
    private short effect = -1;
    private bool isLookedFor;
    private (float Left, float Right) now;
    private double until;

    /// <summary>Once a picture.</summary>
    public void Follow(TrackedDevice hands, double time)
    {
        var wanted = (hands.Left.TakeShaking(), hands.Right.TakeShaking());
        if (!Input.IsPadInUse) wanted = default; // put aside in the middle of a blow it would shake on
        if (wanted == now || wanted == default && time < until) return;
        now = wanted;
        if (wanted != default) until = time + Shortest;
        Turn((ushort)(now.Left * ushort.MaxValue), (ushort)(now.Right * ushort.MaxValue));
    }

    public void Dispose()
    {
        if (now != default) Turn(0, 0);
        pad?.Dispose();
    }

    private void Turn(ushort left, ushort right)
    {
        if (OperatingSystem.IsWindows()) XInputSetState(0, new Speeds { Left = left, Right = right });
        else if (OperatingSystem.IsLinux()) Shake(left, right);
    }

    private void Shake(ushort left, ushort right)
    {
        if (!isLookedFor) pad = FindPad();
        isLookedFor = true;
        if (pad is null) return;
        var rumble = new Effect { Kind = Rumble, Id = effect, Milliseconds = 1000, Strong = left, Weak = right };
        if (ioctl(pad, Upload, &rumble) < 0) return;
        effect = rumble.Id;
        var play = new Event { Kind = ForceFeedback, Code = (ushort)effect, Value = 1 };
        RandomAccess.Write(pad, new ReadOnlySpan<byte>(&play, sizeof(Event)), 0);
    }

    private static SafeFileHandle? FindPad()
    {
        if (!Directory.Exists("/dev/input")) return null;
        byte* can = stackalloc byte[16];
        foreach (string file in Directory.GetFiles("/dev/input", "event*"))
        {
            SafeFileHandle device;
            try { device = File.OpenHandle(file, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite); }
            catch (Exception kept) when (kept is IOException or UnauthorizedAccessException) { continue; }
            if (ioctl(device, AskForceFeedback, can) > 0 && (can[Rumble / 8] >> Rumble % 8 & 1) != 0) return device;
            device.Dispose();
        }
        return null;
    }

    private const ushort ForceFeedback = 0x15, Rumble = 0x50;
    private const uint Upload = 0x40304580, AskForceFeedback = 0x80104535;

    [StructLayout(LayoutKind.Explicit, Size = 48)]
    private struct Effect
    {
        [FieldOffset(0)] public ushort Kind;
        [FieldOffset(2)] public short Id;
        [FieldOffset(10)] public ushort Milliseconds;
        [FieldOffset(16)] public ushort Strong;
        [FieldOffset(18)] public ushort Weak;
    }

    [StructLayout(LayoutKind.Explicit, Size = 24)]
    private struct Event
    {
        [FieldOffset(16)] public ushort Kind;
        [FieldOffset(18)] public ushort Code;
        [FieldOffset(20)] public int Value;
    }

    private struct Speeds
    {
        public ushort Left, Right;
    }

    [LibraryImport("libc")] private static partial int ioctl(SafeFileHandle device, nuint request, void* value);
    [LibraryImport("xinput1_4.dll")] private static partial uint XInputSetState(uint pad, in Speeds speeds);
}
