namespace LastOrders;

/// <summary>How much of something there may be: so much at once, and with every second so much more again.</summary>
internal struct Allowance
{
    private double used, at;

    /// <returns>Whether there was one left.</returns>
    /// <param name="now">Seconds, of any clock.</param>
    public bool Take(double now, double atOnce, double aSecond)
    {
        (used, at) = (Math.Max(0, used - (now - at) * aSecond), now);
        if (used + 1 > atOnce) return false;
        used++;
        return true;
    }
}
