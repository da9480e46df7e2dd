namespace LastOrders;

/// <summary>
/// How a hand at a desk moves what has to be swung in its own way: a whip, a mace, a nunchaku. Sits beside the thing's prop.
/// </summary>
public sealed class Swung : Component
{
    /// <param name="Time">Seconds from the press.</param>
    /// <param name="At">From the eye: x towards the hand's side, y up, z ahead.</param>
    /// <param name="Stick">Where the thing points, in degrees: 0 ahead, 90 up, 180 back.</param>
    /// <param name="Aside">The same towards the hand's side: 0 in the upright plane, 90 flat to the side.</param>
    public readonly record struct Key(float Time, Vector3 At, float Stick, float Aside = 0);

    /// <summary>The first is how it is held at rest, the last how it comes back.</summary>
    public required Key[] keys;

    /// <summary>After another, if the button is pressed again soon; else the first.</summary>
    public Key[]? second;

    /// <summary>How near it wants to be; from farther away the player steps in. 0 stays.</summary>
    public float stepsTo;

    /// <summary>What swings needs room: from nearer than this the player steps back.</summary>
    public float keepsOff;

    /// <summary>How far away somebody may be to be meant.</summary>
    public float reach = 7;

    /// <summary>Game time of the last press.</summary>
    public float Started { get; internal set; } = float.NegativeInfinity;

    /// <summary>In the world: who or what is meant, or a place far ahead.</summary>
    public Vector3 Goal { get; internal set; }

    /// <summary>The stroke played last.</summary>
    internal Key[]? Last { get; set; }

    internal HandPlace Resting
    {
        get
        {
            var (at, points, thumb) = At(keys, 0);
            return new HandPlace(at, points, thumb, 0.35f);
        }
    }

    /// <summary>Where the hand is at a moment of a stroke, and how it is turned.</summary>
    internal static (Vector3 At, Vector3 Points, Vector3 Thumb) At(Key[] keys, float time)
    {
        int i = 0;
        while (i + 2 < keys.Length && time > keys[i + 1].Time) i++;
        var (a, b) = (keys[i], keys[i + 1]);
        float way = Eases.Smooth((time - a.Time) / (b.Time - a.Time));
        var thumb = Vector3.Normalize(Vector3.Lerp(Way(a.Stick, a.Aside), Way(b.Stick, b.Aside), way));
        var points = Vector3.Lerp(Way(a.Stick - 90, 0), Way(b.Stick - 90, 0), way);
        return (Vector3.Lerp(a.At, b.At, way), Vector3.Normalize(points - thumb * Vector3.Dot(points, thumb)), thumb);
    }

    private static Vector3 Way(float up, float aside)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(up));
        var (outward, along) = MathF.SinCos(float.DegreesToRadians(aside));
        return new Vector3(outward, sin * along, cos * along);
    }
}
