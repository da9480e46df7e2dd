namespace LastOrders.Engine;

/// <summary>
/// How the fingers of a hand are bent. Degrees for the three joints of index, middle, ring and little finger, and how far they are
/// apart; the thumb has a turn for each joint, of a left hand.
/// </summary>
public sealed record HandShape(HandShape.Finger Index, HandShape.Finger Middle, HandShape.Finger Ring, HandShape.Finger Little, Quaternion[] Thumb)
{
    public readonly record struct Finger(float Knuckle, float Middle, float Tip, float Aside = 0)
    {
        public float Sum => Knuckle + Middle + Tip;

        public static Finger Between(Finger a, Finger b, float way) => new(
            float.Lerp(a.Knuckle, b.Knuckle, way), float.Lerp(a.Middle, b.Middle, way), float.Lerp(a.Tip, b.Tip, way), float.Lerp(a.Aside, b.Aside, way));
    }

    // The thumb: across the closed fingers, stretched away from the hand, around a thing, upright, against the index finger.
    internal static readonly Quaternion[]
        Across = [new(-0.1567f, 0.2056f, 0.2062f, 0.9437f), new(-0.2832f, 0.2167f, 0.0469f, 0.9331f), new(-0.2938f, 0.1301f, 0.2839f, 0.9034f)],
        Away = [new(-0.1099f, 0.1465f, -0.0509f, 0.9818f), new(-0.0418f, 0.1004f, -0.0347f, 0.9935f), new(-0.0419f, 0.0560f, 0.0692f, 0.9952f)],
        Around = [new(-0.3119f, 0.2178f, 0.0105f, 0.9248f), new(-0.1842f, 0.1371f, -0.0159f, 0.9732f), new(-0.1963f, -0.0047f, 0.0727f, 0.9778f)],
        Upright = [new(-0.0193f, 0.1586f, -0.1842f, 0.9698f), new(0.1546f, 0.1338f, -0.2244f, 0.9528f), new(0.1033f, 0.0301f, -0.0945f, 0.9897f)],
        Against = [new(-0.2694f, 0.2166f, 0.0499f, 0.9370f), new(-0.0692f, 0.1256f, 0.0777f, 0.9866f), new(-0.0079f, 0.0156f, 0.1511f, 0.9884f)];

    private static readonly Finger Stretched = new(2, 4, 3);
    private static readonly Finger ClosedIndex = new(84, 106, 48), ClosedMiddle = new(88, 106, 46), ClosedRing = new(90, 105, 46), ClosedLittle = new(92, 103, 46);

    public static readonly HandShape
        Fist = new(ClosedIndex, ClosedMiddle, ClosedRing, ClosedLittle, Across),
        Open = new(new(12, 20, 10, -7), new(10, 20, 10, -2), new(12, 22, 11, 4), new(16, 24, 12, 11), Away),
        Hold = new(new(58, 60, 24), new(60, 62, 24), new(62, 62, 24), new(64, 62, 24), Around),
        Trigger = new(new(30, 62, 26, -3), new(70, 76, 30), new(74, 78, 30), new(78, 78, 30), Around),
        Pinch = new(new(50, 50, 22), new(42, 44, 18, 2), new(34, 36, 16, 5), new(26, 30, 14, 10), Against),
        Flat = new(Stretched, Stretched, Stretched, Stretched, Against), // the thumb on the edge of what lies on it
        Spread = new(new(0, 2, 2, -12), new(0, 2, 2, -4), new(0, 2, 2, 5), new(2, 2, 2, 15), Away),
        Point = new(new(4, 5, 3), ClosedMiddle, ClosedRing, ClosedLittle, Across),
        MiddleFinger = new(ClosedIndex, new(4, 5, 3), ClosedRing, ClosedLittle, Across),
        ThumbUp = new(ClosedIndex, ClosedMiddle, ClosedRing, ClosedLittle, Upright),
        Victory = new(new(2, 4, 3, -11), new(2, 4, 3, 8), ClosedRing, ClosedLittle, Across),
        Horns = new(new(2, 4, 3, -4), ClosedMiddle, new(90, 100, 24), new(4, 5, 3, 8), Across),
        Salute = new(new(0, 2, 2, 8), new(0, 2, 2, 8), new(0, 2, 2, -9), new(0, 2, 2, -9), Away),
        Okay = new(new(52, 54, 24), new(16, 22, 10, -2), new(10, 14, 8, 5), new(6, 10, 6, 12), Against);

    public Finger this[int finger] => finger switch { 0 => Index, 1 => Middle, 2 => Ring, _ => Little };
}
