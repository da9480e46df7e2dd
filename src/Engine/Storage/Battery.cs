using System.Globalization;
using System.Runtime.InteropServices;

namespace LastOrders.Engine;

/// <summary>The charge of a computer that is carried about.</summary>
public static partial class Battery
{
    private const string Supplies = "/sys/class/power_supply";

    /// <summary>0 to 1; null where there is none, or where nobody tells.</summary>
    public static float? Charge
    {
        get
        {
            if (OperatingSystem.IsWindows()) return GetSystemPowerStatus(out var status) && status.Percent <= 100 ? status.Percent / 100f : null;
            try
            {
                foreach (string supply in Directory.Exists(Supplies) ? Directory.GetDirectories(Supplies, "BAT*") : [])
                    if (float.TryParse(File.ReadAllText(Path.Combine(supply, "capacity")), CultureInfo.InvariantCulture,
                        out float percent)) return Math.Clamp(percent / 100, 0, 1);
            }
            catch (Exception closed) when (closed is IOException or UnauthorizedAccessException) { } // nobody tells
            return null;
        }
    }

    private struct PowerStatus
    {
        public byte IsPluggedIn, Flags, Percent, Saves;
        public int SecondsLeft, SecondsWhenFull;
    }

    [LibraryImport("kernel32.dll")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool GetSystemPowerStatus(out PowerStatus status);
}
