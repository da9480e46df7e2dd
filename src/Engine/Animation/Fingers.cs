namespace LastOrders.Engine;

/// <summary>
/// Brings both hands into the shapes that are asked for, and finds the shape in which a hand lies around a thing. It writes the
/// fingers alone; the wrist belongs to clips and reaching.
/// </summary>
public sealed class Fingers : PoseBender
{
    /// <summary>Of the way to the wanted shape, after a second: hands are quick.</summary>
    private const float Left = 1e-9f;

    /// <summary>Of a finger: radius, and from the last joint to the tip. Units.</summary>
    private const float Thickness = 0.0385f, TipLength = 0.062f;

    private static readonly string[] Names = ["Index", "Middle", "Ring", "Pinky", "Thumb"];
    private const int Thumb = 4;

    private readonly Hand left = new('l'), right = new('r');
    private double last;

    /// <summary>The fine hands that only the player himself sees. They have a shape for every stretched finger.</summary>
    public SkinView? view;

    public void Show(bool isLeft, HandShape shape) => Of(isLeft).Wanted = shape;

    /// <summary>The index finger pulls a trigger.</summary>
    public void Pull(bool isLeft, bool pulls) => Of(isLeft).Pulls = pulls;

    private Hand Of(bool isLeft) => isLeft ? left : right;

    internal override void Bend(BodyPose pose)
    {
        double now = Time.RealNow;
        float way = 1 - MathF.Pow(Left, (float)Math.Clamp(now - last, 0, 0.1));
        last = now;
        left.Bend(pose, way, view.OrNull());
        right.Bend(pose, way, view.OrNull());
    }

    /// <summary>
    /// The shape in which the hand lies around something: every finger closes evenly until a part of it touches; what is up to there
    /// stays, what is beyond goes on. So fingers wrap, however thick the thing is.
    /// </summary>
    /// <param name="wrist">Where the hand is, or will be.</param>
    /// <param name="touches">Whether a ball meets the thing.</param>
    public HandShape Around(bool isLeft, Skeleton skeleton, Vector3 wrist, Quaternion turn, float scale, Func<Vector3, float, bool> touches)
    {
        var reach = new Reach(Of(isLeft), skeleton, wrist, turn, scale, touches);
        HandShape.Finger middle = reach.Finger(1), ring = reach.Finger(2);
        return new(LikeItsNeighbour(reach.Finger(0), middle), middle, ring, LikeItsNeighbour(reach.Finger(3), ring), reach.Across());

        // one that meets a sword's guard doesn't stick out beside it
        static HandShape.Finger LikeItsNeighbour(HandShape.Finger outer, HandShape.Finger inner) => outer.Sum < inner.Sum / 2 ? inner : outer;
    }

    /// <summary>
    /// Where the wrist has to be for a thing to lie in the hollow of the hand: it has been gripped as if it ran through the middle of the knuckles, and no
    /// finger could close round it. What is too large for a hand stays where it is.
    /// </summary>
    /// <param name="grip">How far along the hand it is held.</param>
    /// <inheritdoc cref="Around"/>
    public (Vector3 Wrist, Quaternion Turn) InHollow(
        bool isLeft, Skeleton skeleton, Vector3 wrist, Quaternion turn, float scale, float grip, Func<Vector3, float, bool> touches)
    {
        const float Hollow = 0.7f, Soft = 0.8f; // of the way to the knuckles; of its thickness, as flesh gives way
        const float Most = 0.26f, Step = 0.01f; // units out of the palm
        const float Thin = 0.13f, Ahead = 2, Farthest = 0.09f; // what is thicker than a bottle lies nearer to the fingers: else the thumb can't get round it
        var joints = Of(isLeft).Joints(skeleton);
        Vector3 index = skeleton.Places[joints[0]], little = skeleton.Places[joints[9]], thumb = skeleton.Places[joints[Thumb * 3]];
        float roll = MathF.Atan2(thumb.X, thumb.Z) - MathF.Atan2(index.X - little.X, index.Z - little.Z);
        var level = turn * Rotations.Around(Vector3.UnitY, float.RadiansToDegrees(MathF.IEEERemainder(roll, MathF.Tau)));
        var (ahead, back) = (Vector3.Transform(Vector3.UnitY, level), Vector3.Transform(Vector3.UnitX * -MathF.Sign(thumb.X), level));
        var start = wrist + ahead * (grip - index.Y * Hollow * scale);
        for (float way = 0; way < Most; way += Step)
        {
            var wanted = start + (back * way - ahead * Math.Clamp((way - Thin) * Ahead, 0, Farthest)) * scale;
            if (IsFree(wanted)) return (wanted, level);
        }
        return (wrist, turn);

        bool IsFree(Vector3 from)
        {
            for (int finger = 0; finger < 4; finger++)
            {
                var knuckle = skeleton.Places[joints[finger * 3]] * scale;
                if (touches(from + Vector3.Transform(knuckle, level), Soft * Thickness * scale)
                    || touches(from + Vector3.Transform(knuckle * 0.6f, level), Soft * Thickness * scale)) return false;
            }
            return true;
        }
    }

    /// <summary>Closes a hand in small steps.</summary>
    private sealed class Reach(Hand hand, Skeleton skeleton, Vector3 wrist, Quaternion turn, float scale, Func<Vector3, float, bool> touches)
    {
        private const float Step = 0.025f;
        private static readonly HandShape.Finger Shut = new(92, 104, 62);

        public HandShape.Finger Finger(int finger)
        {
            var open = HandShape.Open[finger] with { Aside = 0 };
            if (FirstThatTouches(finger, open, 0) >= 0) open = HandShape.Flat[finger]; // under a tray, half bent ones would come out on top of it
            Span<float> way = [0, 0, 0];
            for (int free = 0; free < 3;)
            {
                if (way[free..].IndexOfAnyExceptInRange(1, float.MaxValue) < 0) break; // closed on nothing
                foreach (ref float joint in way[free..]) joint = Math.Min(1, joint + Step);
                if (FirstThatTouches(finger, Bent(way), free) is not (>= 0 and var link)) continue;
                foreach (ref float joint in way[free..]) joint -= Step;
                free = link + 1;
            }
            return Bent(way);

            HandShape.Finger Bent(Span<float> way) => new(
                float.Lerp(open.Knuckle, Shut.Knuckle, way[0]), float.Lerp(open.Middle, Shut.Middle, way[1]), float.Lerp(open.Tip, Shut.Tip, way[2]));
        }

        /// <summary>
        /// From opposite the fingers over around to across. Only the thumb's end counts: the rest of it always touches. Where there is no room for it on
        /// that side, it lies along the thing.
        /// </summary>
        public Quaternion[] Across()
        {
            Quaternion[]? thumb = null;
            for (float way = 0; way <= 2; way += 0.04f)
            {
                var next = way < 1 ? Mixed(HandShape.Opposite, HandShape.Around, way) : Mixed(HandShape.Around, HandShape.Across, way - 1);
                if (IsFree(next)) thumb = next;
                else if (thumb is not null) break;
            }
            for (float way = 0; thumb is null && way <= 1; way += 0.05f)
                if (Mixed(HandShape.Away, HandShape.Upright, way) is var next && IsFree(next)) thumb = next;
            return thumb ?? HandShape.Away;

            bool IsFree(Quaternion[] thumb) => FirstThatTouches(Thumb, joint => hand.Sided(thumb[joint]), 2) < 0;
        }

        private int FirstThatTouches(int finger, HandShape.Finger bent, int from) => FirstThatTouches(finger, joint => hand.Turn(bent, joint), from);

        /// <summary>The number of the first bone from `from` on that meets the thing, or −1.</summary>
        private int FirstThatTouches(int finger, Func<int, Quaternion> bent, int from)
        {
            var joints = hand.Joints(skeleton).AsSpan(finger * 3, 3);
            var (at, way) = (wrist, turn);
            float thick = Thickness * scale;
            for (int j = 0; j < 3; j++)
            {
                at += Vector3.Transform(skeleton.Places[joints[j]] * scale, way);
                way = way * skeleton.Turns[joints[j]] * bent(j);
                float length = j < 2 ? skeleton.Places[joints[j + 1]].Length() : finger == Thumb ? TipLength * 1.3f : TipLength;
                var end = at + Vector3.Transform(Vector3.UnitY * (length * scale), way);
                if (j >= from && (touches(Vector3.Lerp(at, end, 0.55f), thick) || touches(Vector3.Lerp(at, end, 0.95f), thick))) return j;
            }
            return -1;
        }

        private static Quaternion[] Mixed(Quaternion[] a, Quaternion[] b, float way) => [.. a.Zip(b, (x, y) => Quaternion.Slerp(x, y, way))];
    }

    private sealed class Hand(char side)
    {
        private const float Pulled = 24; // degrees more in the middle joint

        private readonly HandShape.Finger[] fingers = [HandShape.Fist.Index, HandShape.Fist.Middle, HandShape.Fist.Ring, HandShape.Fist.Little];
        private readonly Quaternion[] thumb = [.. HandShape.Fist.Thumb];
        private int[]? joints;

        public HandShape Wanted { get; set; } = HandShape.Fist;
        public bool Pulls { get; set; }

        /// <summary>Three for each finger, index to little, then the thumb's.</summary>
        public int[] Joints(Skeleton skeleton) => joints ??= Find(skeleton);

        private int[] Find(Skeleton skeleton) =>
            [.. Names.SelectMany(name => Enumerable.Range(1, 3).Select(i => skeleton[$"{side}{name}{i}"]))];

        public void Bend(BodyPose pose, float way, SkinView? view)
        {
            for (int i = 0; i < 4; i++)
            {
                var goal = i == 0 && Pulls ? Wanted[0] with { Middle = Wanted[0].Middle + Pulled } : Wanted[i];
                fingers[i] = HandShape.Finger.Between(fingers[i], goal, way);
            }
            for (int i = 0; i < 3; i++) thumb[i] = Quaternion.Slerp(thumb[i], Wanted.Thumb[i], way);

            var (rest, all) = (pose.Skeleton.Turns, Joints(pose.Skeleton));
            for (int i = 0; i < all.Length; i++)
                pose.Turns[all[i]] = rest[all[i]] * (i / 3 == Thumb ? Sided(thumb[i % 3]) : Turn(fingers[i / 3], i % 3));
            if (view is not null) Stretch(view);
        }

        public Quaternion Turn(HandShape.Finger bent, int joint)
        {
            float angle = joint switch { 0 => bent.Knuckle, 1 => bent.Middle, _ => bent.Tip };
            var curl = Rotations.Around(Vector3.UnitX, side == 'l' ? -angle : angle);
            if (joint > 0 || bent.Aside == 0) return curl;
            return Rotations.Around(Vector3.UnitZ, bent.Aside) * curl;
        }

        /// <summary>The right hand's joints have the same hinges as the left one's, and the other side up.</summary>
        public Quaternion Sided(Quaternion turn) => new(side == 'l' ? turn.X : -turn.X, side == 'l' ? -turn.Y : turn.Y, -turn.Z, turn.W);

        // The fine mesh was sculpted as a loose fist. Stretched fingers lose their form at the joints; its shapes give it back.

        private const float Sculpted = 0.82f, Flat = 0.09f, WholeFist = 238; // shares of a fist; degrees

        private void Stretch(SkinView view)
        {
            int first = side == 'l' ? 0 : 5;
            for (int i = 0; i < 4; i++) view.SetShape(first + i, Opened(fingers[i].Sum / WholeFist));
            float away = 0, whole = 0;
            for (int j = 0; j < 3; j++)
            {
                away += Angle(thumb[j], HandShape.Across[j]);
                whole += Angle(Quaternion.Identity, HandShape.Across[j]);
            }
            view.SetShape(first + Thumb, Opened(1 - away / whole));
        }

        /// <summary>In steps, because every change of a shape costs a new mesh.</summary>
        private static float Opened(float closed) => MathF.Round(Math.Clamp((Sculpted - closed) / (Sculpted - Flat), 0, 1) * 24) / 24;

        private static float Angle(Quaternion a, Quaternion b) => 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(a, b)), 0, 1));
    }
}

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

    // The thumb: across the closed fingers, stretched away from the hand, opposite the fingers, around a thing, upright, against the index finger.
    internal static readonly Quaternion[]
        Across = [new(-0.1567f, 0.2056f, 0.2062f, 0.9437f), new(-0.2832f, 0.2167f, 0.0469f, 0.9331f), new(-0.2938f, 0.1301f, 0.2839f, 0.9034f)],
        Away = [new(-0.1099f, 0.1465f, -0.0509f, 0.9818f), new(-0.0418f, 0.1004f, -0.0347f, 0.9935f), new(-0.0419f, 0.0560f, 0.0692f, 0.9952f)],
        Opposite = [new(-0.3996f, 0.1686f, -0.1110f, 0.8942f), new(-0.1736f, 0.0653f, -0.0428f, 0.9819f), new(-0.0119f, -0.0209f, 0.1434f, 0.9895f)],
        Around = [new(-0.3119f, 0.2178f, 0.0105f, 0.9248f), new(-0.1842f, 0.1371f, -0.0159f, 0.9732f), new(-0.1963f, -0.0047f, 0.0727f, 0.9778f)],
        Upright = [new(-0.0193f, 0.1586f, -0.1842f, 0.9698f), new(0.1546f, 0.1338f, -0.2244f, 0.9528f), new(0.1033f, 0.0301f, -0.0945f, 0.9897f)],
        Against = [new(-0.2694f, 0.2166f, 0.0499f, 0.9370f), new(-0.0692f, 0.1256f, 0.0777f, 0.9866f), new(-0.0079f, 0.0156f, 0.1511f, 0.9884f)];

    private static readonly Finger Stretched = new(2, 4, 3);
    private static readonly Finger ClosedIndex = new(84, 106, 48), ClosedMiddle = new(88, 106, 46), ClosedRing = new(90, 105, 46),
        ClosedLittle = new(92, 103, 46);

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
