using System.Runtime;

namespace LastOrders.Engine;

/// <summary>Puts off collections of memory: in a fight each would cost a frame, behind a loading screen nobody notices one.</summary>
public static class Memory
{
    private const long Enough = 192 << 20; // bytes: a brawl of ten minutes and more

    /// <summary>Collects now, and not again before that much is used up.</summary>
    public static void Settle()
    {
        AllowCollections();
        GC.TryStartNoGCRegion(Enough);
    }

    /// <summary>Bytes that are really needed; collects to find out.</summary>
    public static long Used()
    {
        AllowCollections();
        return GC.GetTotalMemory(forceFullCollection: true);
    }

    private static void AllowCollections()
    {
        try
        {
            if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        }
        catch (InvalidOperationException)
        {
            // another thread has just used up the rest
        }
    }
}
