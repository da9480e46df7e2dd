namespace LastOrders;

/// <summary>
/// A key can be held for ever, arms can't be held up: after some seconds of a fight they tremble and sink, and every blow that they catch costs
/// them a little. Down for a moment, they are fresh again.
/// </summary>
internal sealed class RaisedArms
{
    private const float Holds = 6, Sinks = 2, Trembles = 3, Costs = 0.5f, Rests = 0.5f; // seconds

    private static readonly Vector3 Hanging = new(0, -0.42f, 0.1f); // from the guard, in units: in sight, but below the player's face

    private float up, down;

    /// <summary>0 while they cover the player, 1 when they don't any more.</summary>
    public float Sunk => Math.Clamp((up - Holds) / Sinks, 0, 1);

    /// <summary>They shake, and will sink soon.</summary>
    public bool AreTired => up > Holds - 1;

    /// <summary>
    /// Where one of them is, from where it should be. Long before they sink one sees what is coming: they shake more and more, each for itself,
    /// and give a little.
    /// </summary>
    public Vector3 SagOf(float side)
    {
        const float Shakes = 0.11f, Gives = 0.15f, Fast = 36; // units, and radians a second
        float tired = Math.Clamp((up - Holds) / Trembles + 1, 0, 1);
        float shake = MathF.Sin(Time.RealNow * (Fast + 3 * side)) + 0.5f * MathF.Sin(Time.RealNow * Fast * 0.37f + side);
        return Hanging * Eases.Smooth(Sunk) + new Vector3(0.3f * Shakes * shake, Shakes * shake - Gives, 0) * (tired * tired);
    }

    public void Advance(bool isUp, float seconds)
    {
        if (isUp) (up, down) = (up + seconds, 0);
        else if ((down += seconds) >= Rests) up = 0;
    }

    public void Catch() => up += Costs;
}
