namespace LastOrders;

/// <summary>
/// A photo's face, laid flat in front of the cast's own head: mouth shut, eyes taken out, the photo's light taken away, and at its
/// border of exactly the colour of the skin around it, so that no edge shows. All colours linear.
/// </summary>
internal sealed partial class FacePlate
{
    public const int Wide = 360, Tall = 472;
    private const float Cell = 0.00053f, Left = -Wide / 2 * Cell, Top = 0.120f;
    private readonly Vector3[] colours = new Vector3[Wide * Tall];
    private readonly float[] cover = new float[Wide * Tall];

    public Vector3 Skin { get; private set; }
    public Vector3 Iris { get; private set; }
    public Vector3 Hair { get; private set; }
    public Vector3 Brows { get; private set; }

    /// <summary>How much of the places around the head is hair: above it, beside the cheeks, beside the neck.</summary>
    public (float Top, float Cheeks, float Neck) HairAt { get; private set; }

    /// <summary>Where hair begins above the middle of the forehead, in metres above the head's middle; 0.13 if there is none.</summary>
    public float Hairline { get; private set; }

    /// <summary>Beard: how much darker chin and upper lip are than the cheeks, 0 to 1.</summary>
    public float Beard { get; private set; }

    /// <summary>-1 looks far to the left of the photo, 1 to the right.</summary>
    public float Turned { get; private set; }

    /// <param name="glasses">Takes the photo's glasses off: the head gets a pair of its own.</param>
    /// <param name="lighter">The player's word on the photo's lamp: above 1 for fairer skin.</param>
    public FacePlate(Picture photo, Vector2[] points, bool glasses = false, float lighter = 1)
    {
        Turned = TurnOf(points);
        var (upper, lower) = Sheets(points);
        var raw = Unroll(photo, upper, lower, out var beyond);
        if (Math.Abs(Turned) > 0.22f) Mirror(raw, Turned);
        var inside = Inside();
        Skin = Median(raw, inside, static p => p.Y is < 0.004f and > -0.040f && Math.Abs(p.X) is > 0.018f and < 0.056f);
        MeasureHair(photo, upper);
        MeasureIris(photo, points);
        Brows = Median(raw, inside, static p => Math.Abs(p.X) is > 0.018f and < 0.045f && p.Y is > 0.035f and < 0.0425f, 0.15f);
        if (Hair == Vector3.Zero) Hair = Brows * 0.8f;
        TakeLightAway(raw, inside);
        Beard = BeardOf(raw, inside);
        var odd = Odd(raw, inside);
        for (int i = 0; i < odd.Length; i++) odd[i] |= beyond[i];
        Heal(raw, inside, odd, glasses);
        Blend(raw, inside);
        Draw(raw);
        raw.CopyTo(colours, 0);
        Expose(lighter);
    }

    public static Vector2 PlaceOf(int cell) => new(Left + (cell % Wide + 0.5f) * Cell, Top - (cell / Wide + 0.5f) * Cell);

    /// <summary>Colour and cover at a place in front of the head.</summary>
    public (Vector3 Colour, float Cover) this[Vector2 at]
    {
        get
        {
            float x = Math.Clamp((at.X - Left) / Cell - 0.5f, 0, Wide - 1.001f), y = Math.Clamp((Top - at.Y) / Cell - 0.5f, 0, Tall - 1.001f);
            int cell = (int)y * Wide + (int)x;
            float u = x - (int)x, v = y - (int)y;
            return (Vector3.Lerp(Vector3.Lerp(colours[cell], colours[cell + 1], u), Vector3.Lerp(colours[cell + Wide], colours[cell + Wide + 1], u), v),
                float.Lerp(float.Lerp(cover[cell], cover[cell + 1], u), float.Lerp(cover[cell + Wide], cover[cell + Wide + 1], u), v));
        }
    }

    /// <summary>From the tip of the nose one sees more of the cheek that is turned to the camera.</summary>
    private static float TurnOf(Vector2[] p)
    {
        var across = Vector2.Normalize(FoundFace.Middle(p, 42, 6) - FoundFace.Middle(p, 36, 6));
        float left = Vector2.Dot(p[30] - p[2], across), right = Vector2.Dot(p[14] - p[30], across);
        return (left - right) / (Math.Abs(left) + Math.Abs(right));
    }

    /// <summary>Two sheets, one for all above the lips' slit and one for all below: so an open mouth shuts and its teeth are gone.</summary>
    private static (ThinPlate Upper, ThinPlate Lower) Sheets(Vector2[] points)
    {
        int[] lips = [61, 62, 63], under = [65, 66, 67];
        ThinPlate Without(int[] those)
        {
            int[] all = [.. Enumerable.Range(0, 68).Except(those)];
            return new([.. all.Select(i => FaceChart.Points[i])], [.. all.Select(i => points[i])], 1e-6f);
        }
        return (Without(under), Without(lips));
    }

    private static Vector3[] Unroll(Picture photo, ThinPlate upper, ThinPlate lower, out bool[] beyond)
    {
        var missing = beyond = new bool[Wide * Tall];
        var raw = new Vector3[Wide * Tall];
        float scale = Vector2.Distance(upper[new(0.02f, 0)], upper[new(-0.02f, 0)]) / 0.04f * Cell;   // photo pixels a cell
        Parallel.For(0, Tall, row =>
        {
            for (int column = 0; column < Wide; column++)
            {
                var at = PlaceOf(row * Wide + column);
                var from = (at.Y >= FaceChart.Lips ? upper : lower)[at];
                missing[row * Wide + column] = !Photo.Holds(photo, from);
                raw[row * Wide + column] = Photo.Colour(photo, from, scale);
            }
        });
        return raw;
    }

    /// <summary>The cheek that the camera hardly saw is taken from the other one.</summary>
    private static void Mirror(Vector3[] raw, float turned)
    {
        float strength = Math.Clamp((Math.Abs(turned) - 0.22f) / 0.15f, 0, 1);
        for (int row = 0; row < Tall; row++)
            for (int column = 0; column < Wide / 2; column++)
            {
                int left = row * Wide + column, right = row * Wide + Wide - 1 - column;
                float share = strength * Math.Clamp((Wide / 2 - column) * Cell / 0.018f, 0, 1);
                var (bad, good) = turned > 0 ? (right, left) : (left, right);
                raw[bad] = Vector3.Lerp(raw[bad], raw[good], share);
            }
    }

    /// <summary>1 well inside the face, 0 outside; forehead up to where hair may begin.</summary>
    private static float[] Inside()
    {
        var inside = new float[Wide * Tall];
        for (int i = 0; i < inside.Length; i++)
        {
            var p = PlaceOf(i);
            float half = HalfWidth(p.Y);
            inside[i] = Step(half, half - 0.014f, Math.Abs(p.X)) * Step(0.080f, 0.062f, p.Y + 2.5f * p.X * p.X) * Step(-0.112f, -0.100f, p.Y);
        }
        return inside;
    }

    private static float HalfWidth(float y)
    {
        var jaw = FaceChart.Points;
        if (y >= jaw[16].Y) return 0.066f;
        for (int i = 16; i > 8; i--)
            if (y >= jaw[i - 1].Y) return float.Lerp(jaw[i - 1].X, jaw[i].X, (y - jaw[i - 1].Y) / (jaw[i].Y - jaw[i - 1].Y)) * 0.92f - 0.002f;
        return 0;
    }

    public static float Step(float from, float to, float x) => Eases.Smooth((x - from) / (to - from));

    private static Vector3 Median(Vector3[] raw, float[] inside, Func<Vector2, bool> where, float share = 0.5f)
    {
        var found = new List<Vector3>();
        for (int i = 0; i < raw.Length; i += 3)
            if (inside[i] > 0.5f && where(PlaceOf(i))) found.Add(raw[i]);
        return Median(found, share);
    }

    /// <param name="share">0.5 for the middle, less for a darker one.</param>
    private static Vector3 Median(List<Vector3> found, float share = 0.5f)
    {
        if (found.Count == 0) return new(0.4f, 0.25f, 0.18f);
        found.Sort(static (a, b) => Light(a).CompareTo(Light(b)));
        var sum = Vector3.Zero;
        int from = (int)(found.Count * (share - 0.1f)), to = Math.Max(from + 1, (int)(found.Count * (share + 0.1f)));
        for (int i = from; i < to; i++) sum += found[i];
        return sum / (to - from);
    }

    public static float Light(Vector3 c) => 0.25f * c.X + 0.65f * c.Y + 0.10f * c.Z;

    private static Vector3 Log(Vector3 c) => new(MathF.Log(c.X + 0.002f), MathF.Log(c.Y + 0.002f), MathF.Log(c.Z + 0.002f));
    private static Vector3 Exp(Vector3 c) => new(MathF.Exp(c.X), MathF.Exp(c.Y), MathF.Exp(c.Z));
}
