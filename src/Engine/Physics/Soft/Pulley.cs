namespace LastOrders.Engine;

/// <summary>
/// Two loads on one rope that lies over edges: whichever pulls harder draws the other one up, as soon as it overcomes the friction there.
/// No joint knows of that, so the rope's pull is reckoned here, for the coming step.
/// </summary>
internal static class Pulley
{
    private const float Rough = 0.1f, MakesGood = 0.6f; // friction; share of a rope too long that is made good in a step

    private const float Stops = 0.2f; // units: a load that has come so near catches at the edge

    /// <param name="first">Where the rope of the one load leaves the edges.</param>
    /// <param name="last">Where that of the other does.</param>
    /// <param name="free">How much rope both have together.</param>
    /// <param name="turns">By how much it is bent there, in radians: each holds it back.</param>
    /// <returns>N with which the rope is pulled.</returns>
    public static float Pull(Pin one, Vector3 first, Pin other, Vector3 last, float free, float turns)
    {
        var (a, b) = (new End(one, first), new End(other, last));
        float over = (a.Length + b.Length - free) / World.StepSeconds, makesGood = over > 0 ? over * MakesGood : over;
        if (a.Speed + b.Speed + makesGood <= 0) return 0;
        float rough = MathF.Exp(Rough * turns), holdsA = MathF.Max(0, a.Speed) / a.Lightness, holdsB = MathF.Max(0, b.Speed) / b.Lightness;
        if (a.Length < Stops && holdsB > holdsA) (holdsA, holdsB) = (0, MathF.Max(0, b.Speed + makesGood) / b.Lightness);
        else if (b.Length < Stops && holdsA > holdsB) (holdsA, holdsB) = (MathF.Max(0, a.Speed + makesGood) / a.Lightness, 0);
        else if (holdsB <= holdsA * rough && holdsA <= holdsB * rough) // neither of them can move it
        {
            float shared = MathF.Max(0, makesGood) / (a.Lightness + b.Lightness);
            (holdsA, holdsB) = (holdsA + shared, holdsB + shared);
        }
        else
        {
            var (forA, forB) = holdsB > holdsA ? (1f, rough) : (rough, 1f);
            float pull = (a.Speed + b.Speed + makesGood) / (a.Lightness * forA + b.Lightness * forB);
            (holdsA, holdsB) = (pull * forA, pull * forB);
        }
        a.Body.AddImpulseAt(a.Way * -holdsA, one.Now);
        b.Body.AddImpulseAt(b.Way * -holdsB, other.Now);
        return MathF.Max(holdsA, holdsB) / World.StepSeconds;
    }

    private readonly struct End
    {
        public End(Pin pin, Vector3 edge)
        {
            var way = pin.Now - edge;
            (Body, Length) = (pin.Body!, way.Length());
            Way = Length > 1e-4f ? way / Length : -Vector3.UnitY;
            Speed = Vector3.Dot(Body.VelocityAt(pin.Now).SubtractY(Physics.Gravity * World.StepSeconds), Way);
            Lightness = Body.LightnessAt(pin.Now, Way);
        }

        public RigidBody Body { get; }
        public float Length { get; }

        /// <summary>Away from the edge.</summary>
        public Vector3 Way { get; }

        /// <summary>In which it would go on if nothing held it.</summary>
        public float Speed { get; }

        public float Lightness { get; }
    }
}
