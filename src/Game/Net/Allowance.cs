namespace LastOrders;

/// <summary>How much of something there may be: so much at once, and with every second so much more again.</summary>
internal struct Allowance
{
    private double used, at;

    /// <returns>Whether there was enough left; nothing is taken otherwise.</returns>
    /// <param name="now">Seconds, of any clock.</param>
    public bool Take(double now, double atOnce, double aSecond, int count = 1)
    {
        (used, at) = (Math.Max(0, used - (now - at) * aSecond), now);
        if (used + count > atOnce) return false;
        used += count;
        return true;
    }
}
