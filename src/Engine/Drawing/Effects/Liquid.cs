namespace LastOrders.Engine;

/// <summary>How a liquid looks. All of them are drawn together, so they mix where they meet.</summary>
/// <param name="Absorbs">Of red, green and blue in a unit of depth, as an exponent: beer takes the blue.</param>
/// <param name="Colour">Of what floats in it.</param>
/// <param name="Cloudy">How fast it hides what lies behind it, per unit: 0 is water, 70 ketchup.</param>
/// <param name="Foams">Seconds that it froths where it lands.</param>
public sealed record Liquid(Vector3 Absorbs, Vector3 Colour, float Cloudy, float Foams = 0)
{
    public static readonly Liquid Water = new(new(0.5f, 0.16f, 0.1f), new(0.8f, 0.9f, 1), 0.25f);

    /// <summary>Merely clear it would be brown before a dark waistcoat.</summary>
    public static readonly Liquid Beer = new(new(0.5f, 3, 13), new(1, 0.58f, 0.1f), 9, 1.2f);
    public static readonly Liquid Foam = new(new(0.2f, 0.5f, 1.2f), new(1, 0.95f, 0.84f), 70);
    public static readonly Liquid Ketchup = new(new(1, 30, 40), new(0.62f, 0.02f, 0.01f), 70);
    public static readonly Liquid Mustard = new(new(1, 6, 40), new(0.85f, 0.5f, 0.02f), 70);
}
