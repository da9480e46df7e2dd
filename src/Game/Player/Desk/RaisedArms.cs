namespace LastOrders;

/// <summary>
/// A key can be held for ever, arms can't be held up: after some seconds they tremble and sink, and every blow that they catch costs them a
/// little. Down for a moment, they are fresh again.
/// </summary>
internal sealed class RaisedArms
{
    private const float Holds = 6, Sinks = 2, Trembles = 1.5f, Costs = 0.5f, Rests = 0.5f; // seconds

    private static readonly Vector3 Hanging = new(0, -1.3f, 0.3f); // from the guard, in units

    private float up, down;

    /// <summary>0 while they cover him, 1 when they don't any more.</summary>
    public float Sunk => Math.Clamp((up - Holds) / Sinks, 0, 1);

    /// <summary>Where they are, from where they should be.</summary>
    public Vector3 Sag => Hanging * Eases.Smooth(Sunk) + Vector3.UnitY * (0.03f * Math.Clamp((up - Holds) / Trembles + 1, 0, 1) * MathF.Sin(Time.RealNow * 43));

    public void Advance(bool isUp, float seconds)
    {
        if (isUp) (up, down) = (up + seconds, 0);
        else if ((down += seconds) >= Rests) up = 0;
    }

    public void Catch() => up += Costs;
}
