using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;

namespace LastOrders.Engine;

/// <summary>The pass over all constraints: nearly all the time is spent here.</summary>
public sealed partial class ParticleSolver
{
    private const int Together = 4, Apart = 32, LooksAhead = 240;

    /// <summary>Neighbours in the table that are solved alike; four at a time, if no four of them share a particle.</summary>
    private readonly record struct Run(ConstraintType Type, int First, int Count, bool IsWide);

    private ConstraintStruct[] constraints = [];
    private Run[] runs = [];
    private ConstraintDeltaStruct[] deltas = [];

    /// <summary>Share of a wrong length that is made good in a pass: of one that is too long, and of one that is too short.</summary>
    public float StretchStiffness = 1, CompressionStiffness = 1;

    public float BendingStiffness = 0.1f;

    /// <summary>N for each unit by which the diagonals of a fold have come apart. Unlike a share, it means the same in any number of steps.</summary>
    public float Flatness = 0.3f;

    /// <summary>
    /// Solves all constraints at once and averages what they want, as a graphics card has to. Their order doesn't matter then, but cloth needs 5
    /// to 20 times as many passes to be as stiff: starting them all on a card costs the processor no less than solving it here.
    /// </summary>
    public bool Averages
    {
        get;
        set
        {
            field = value;
            if (value && deltas.Length == 0) deltas = new ConstraintDeltaStruct[Count];
        }
    }

    /// <summary>
    /// From the held end to the free one: gone over in another order, cloth flies apart. Measure lengths from the particles as they are set
    /// up: those that contradict each other shake it to pieces.
    /// </summary>
    public ReadOnlySpan<ConstraintStruct> Constraints => constraints;

    public Span<ConstraintStruct> Change() => constraints;

    /// <param name="weave">
    /// Lets neighbours in the table change places, so that four can be solved at a time. Not for a rope, which is stiffer one by one.
    /// </param>
    public void Tie(ConstraintStruct[] all, bool weave = false)
    {
        foreach (ref readonly var tie in all.AsSpan())
            if ((uint)tie.index0 >= Count || (uint)tie.index1 >= Count || (uint)tie.index2 >= Count || (uint)tie.index3 >= Count)
                throw new ArgumentException($"A constraint ties particles {tie.index0}, {tie.index1}, {tie.index2} and {tie.index3}, but there are only "
                    + $"{Count}.");
        constraints = weave ? Woven(all) : all;
        List<Run> found = [];
        for (int i = 0; i < constraints.Length;)
        {
            bool isWide = IsFour(constraints.AsSpan(i));
            int end = i + (isWide ? Together : 1);
            while (end < constraints.Length && constraints[end].type == constraints[i].type && IsFour(constraints.AsSpan(end)) == isWide)
                end += isWide ? Together : 1;
            found.Add(new(constraints[i].type, i, end - i, isWide));
            i = end;
        }
        runs = [.. found];
    }

    private static bool IsLength(ConstraintType type) => type is ConstraintType.distance or ConstraintType.cord or ConstraintType.strut;

    /// <summary>Lengths hold two particles, folds four.</summary>
    private static bool IsWoven(ConstraintType type) => IsLength(type) || type == ConstraintType.fold;

    private static bool Touch(in ConstraintStruct a, in ConstraintStruct b) =>
        a.type == ConstraintType.fold ? Holds(b, a.index0) || Holds(b, a.index1) || Holds(b, a.index2) || Holds(b, a.index3) : Holds(b, a.index0)
            || Holds(b, a.index1);

    /// <summary>Cords from the same particle may be solved together as long as that is held: see <see cref="IsHeld"/>.</summary>
    private static bool IsTether(in ConstraintStruct a, in ConstraintStruct b) =>
        a.type == ConstraintType.cord && b.type == ConstraintType.cord && a.index0 == b.index0 && a.index1 != b.index1;

    /// <summary>Otherwise all four would pull at it at once, each as if it were alone.</summary>
    private bool IsHeld(ReadOnlySpan<ConstraintStruct> cords) => next[cords[0].index0].W == 0 && next[cords[^1].index0].W == 0;

    private static bool Holds(in ConstraintStruct tie, int particle) =>
        tie.index0 == particle || tie.index1 == particle || tie.type == ConstraintType.fold && (tie.index2 == particle || tie.index3 == particle);

    private static bool IsFour(ReadOnlySpan<ConstraintStruct> all)
    {
        if (!Sse.IsSupported || all.Length < Together || !IsWoven(all[0].type)) return false;
        for (int i = 1; i < Together; i++)
        {
            if (all[i].type != all[0].type) return false;
            for (int k = 0; k < i; k++) if (Touch(all[i], all[k]) && !IsTether(all[i], all[k])) return false;
        }
        return true;
    }

    /// <summary>
    /// Each is joined by the next ones that touch neither it nor each other, so that no four have to wait for the four before. The order from
    /// the held end to the free one stays, but for some places; what finds no company comes last.
    /// </summary>
    private static ConstraintStruct[] Woven(ConstraintStruct[] all)
    {
        List<ConstraintStruct> woven = new(all.Length), alone = [];
        List<int> batch = [];
        var isTaken = new bool[all.Length];
        for (int at = 0; at < all.Length; at++)
        {
            if (isTaken[at]) continue;
            batch.Clear();
            for (int i = at; i < all.Length && i < at + LooksAhead && batch.Count < Apart; i++)
                if (!isTaken[i] && IsWoven(all[i].type) && all[i].type == all[at].type
                    && !batch.Exists(other => Touch(all[i], all[other]) && !IsTether(all[i], all[other]))) batch.Add(i);
            int whole = batch.Count / Together * Together;
            foreach (int i in batch.Take(whole)) isTaken[i] = true;
            woven.AddRange(batch.Take(whole).Select(i => all[i]));
            if (!isTaken[at]) alone.Add(all[at]);
        }
        return [.. woven, .. alone];
    }

    private void SolveConstraints()
    {
        float stiff = 1 / (stepSeconds * stepSeconds);
        foreach (var run in runs)
        {
            var all = constraints.AsSpan(run.First, run.Count);
            float low = run.Type == ConstraintType.cord ? 0 : CompressionStiffness, high = run.Type == ConstraintType.strut ? 0 : StretchStiffness;
            if (run.IsWide && !Averages && run.Type == ConstraintType.fold) FourFolds(all, stiff / Flatness);
            else if (run.IsWide && !Averages && (run.Type != ConstraintType.cord || IsHeld(all))) FourLengths(all, low, high, stiff);
            else foreach (ref readonly var tie in all)
            {
                if (Averages) Note(in tie, low, high, stiff);
                else Solve(in tie, low, high, stiff);
            }
        }
        if (Averages) AverageConstraintDeltas();
    }

    private void Solve(in ConstraintStruct tie, float low, float high, float stiff)
    {
        switch (tie.type)
        {
            case ConstraintType.fold: Fold(in tie, stiff / Flatness); break;
            case ConstraintType.bending: Bend(in tie); break;
            case ConstraintType.rope:
                Length(tie.index0, tie.index1, tie.value1, 0, low, high);
                Length(tie.index2, tie.index3, tie.value2, 0, low, high);
                break;
            default: Length(tie.index0, tie.index1, tie.value1, tie.value2 * stiff, low, high); break;
        }
    }

    /// <summary>What it would change is kept for later: everybody looks at the same places.</summary>
    private void Note(in ConstraintStruct tie, float low, float high, float stiff)
    {
        ReadOnlySpan<int> who = [tie.index0, tie.index1, tie.index2, tie.index3];
        if (IsLength(tie.type)) who = who[..2];
        Span<Vector4> before = stackalloc Vector4[who.Length];
        for (int k = 0; k < who.Length; k++) before[k] = next[who[k]];
        Solve(in tie, low, high, stiff);
        for (int k = 0; k < who.Length; k++)
        {
            ref var delta = ref deltas[who[k]];
            delta.deltaPosition += (next[who[k]] - before[k]).AsVector3();
            delta.deltaCounter++;
            next[who[k]] = before[k];
        }
    }

    private void AverageConstraintDeltas()
    {
        for (int i = 0; i < deltas.Length; i++)
        {
            if (deltas[i].deltaCounter > 0) next[i] += new Vector4(deltas[i].deltaPosition / deltas[i].deltaCounter, 0);
            deltas[i] = default;
        }
    }

    private void Length(int one, int other, float rest, float give, float low, float high)
    {
        Vector4 a = next[one], b = next[other];
        var way = (b - a).AsVector3();
        float square = way.LengthSquared();
        if ((square < rest * rest ? low : high) == 0) return; // most cords are slack
        float length = MathF.Sqrt(square), off = length - rest, share = off < 0 ? low : high;
        if (share == 0 || a.W + b.W == 0 || length < 1e-6f) return;
        way *= share * off / ((a.W + b.W + give) * length);
        next[one] = a + new Vector4(way * a.W, 0);
        next[other] = b - new Vector4(way * b.W, 0);
    }

    /// <summary>Four lengths lie side by side in the registers: roots and quotients, which take longest, are reckoned once for all of them.</summary>
    private void FourLengths(ReadOnlySpan<ConstraintStruct> all, float low, float high, float stiff)
    {
        var (shorter, longer, yields, least) = (Vector128.Create(low), Vector128.Create(high), Vector128.Create(stiff), Vector128.Create(1e-12f));
        var place = Vector128.Create(-1, -1, -1, 0).AsSingle();
        // whose numbers were looked at when it was tied
        ref var first = ref Unsafe.As<Vector4, Vector128<float>>(ref MemoryMarshal.GetArrayDataReference(next));
        for (int i = 0; i + 3 < all.Length; i += Together)
        {
            ref readonly var t0 = ref all[i];
            ref readonly var t1 = ref all[i + 1];
            ref readonly var t2 = ref all[i + 2];
            ref readonly var t3 = ref all[i + 3];
            ref var a0 = ref Unsafe.Add(ref first, t0.index0);
            ref var a1 = ref Unsafe.Add(ref first, t1.index0);
            ref var a2 = ref Unsafe.Add(ref first, t2.index0);
            ref var a3 = ref Unsafe.Add(ref first, t3.index0);
            ref var b0 = ref Unsafe.Add(ref first, t0.index1);
            ref var b1 = ref Unsafe.Add(ref first, t1.index1);
            ref var b2 = ref Unsafe.Add(ref first, t2.index1);
            ref var b3 = ref Unsafe.Add(ref first, t3.index1);
            Vector128<float> w0 = b0 - a0 & place, w1 = b1 - a1 & place, w2 = b2 - a2 & place, w3 = b3 - a3 & place;
            Vector128<float> low01 = Sse.UnpackLow(w0, w1), low23 = Sse.UnpackLow(w2, w3);
            Vector128<float> x = Sse.MoveLowToHigh(low01, low23), y = Sse.MoveHighToLow(low23, low01),
                z = Sse.MoveLowToHigh(Sse.UnpackHigh(w0, w1), Sse.UnpackHigh(w2, w3));
            Vector128<float> square = x * x + y * y + z * z, rest = Vector128.Create(t0.value1, t1.value1, t2.value1, t3.value1);
            if (low == 0 && Vector128.LessThanOrEqualAll(square, rest * rest) || high == 0 && Vector128.GreaterThanOrEqualAll(square, rest * rest)) continue;
            var light = Sse.MoveHighToLow(Sse.UnpackHigh(a2 + b2, a3 + b3), Sse.UnpackHigh(a0 + b0, a1 + b1));
            var length = Vector128.Sqrt(square);
            var off = length - rest;
            off *= Vector128.ConditionalSelect(Vector128.LessThan(off, Vector128<float>.Zero), shorter, longer);
            var share = off / ((light + Vector128.Create(t0.value2, t1.value2, t2.value2, t3.value2) * yields) * length + least);
            Move(ref a0, ref b0, w0 * Vector128.Shuffle(share, Vector128.Create(0, 0, 0, 0)));
            Move(ref a1, ref b1, w1 * Vector128.Shuffle(share, Vector128.Create(1, 1, 1, 1)));
            Move(ref a2, ref b2, w2 * Vector128.Shuffle(share, Vector128.Create(2, 2, 2, 2)));
            Move(ref a3, ref b3, w3 * Vector128.Shuffle(share, Vector128.Create(3, 3, 3, 3)));
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Move(ref Vector128<float> a, ref Vector128<float> b, Vector128<float> way)
    {
        var weight = Vector128.Create(3, 3, 3, 3);
        a += way * Vector128.Shuffle(a, weight);
        b -= way * Vector128.Shuffle(b, weight);
    }

    /// <summary>Two flat triangles are flat as long as their diagonals meet. It needs neither a root nor an angle.</summary>
    private void Fold(in ConstraintStruct tie, float yields)
    {
        float s = tie.value1, t = tie.value2;
        Vector4 far = next[tie.index0], farther = next[tie.index1], from = next[tie.index2], to = next[tie.index3];
        float w0 = far.W * (1 - t), w1 = farther.W * t, w2 = from.W * (1 - s), w3 = to.W * s;
        float sum = w0 * (1 - t) + w1 * t + w2 * (1 - s) + w3 * s;
        if (sum <= 0) return;
        var apart = (from + (to - from) * s - far - (farther - far) * t) / (sum + yields);
        apart.W = 0;
        next[tie.index0] = far + apart * w0;
        next[tie.index1] = farther + apart * w1;
        next[tie.index2] = from - apart * w2;
        next[tie.index3] = to - apart * w3;
    }

    /// <summary>As <see cref="Fold"/>, four side by side: their shares and weights are reckoned together.</summary>
    private void FourFolds(ReadOnlySpan<ConstraintStruct> all, float yields)
    {
        var one = Vector128<float>.One;
        ref var first = ref Unsafe.As<Vector4, Vector128<float>>(ref MemoryMarshal.GetArrayDataReference(next));
        for (int i = 0; i + 3 < all.Length; i += Together)
        {
            ref readonly var f0 = ref all[i];
            ref readonly var f1 = ref all[i + 1];
            ref readonly var f2 = ref all[i + 2];
            ref readonly var f3 = ref all[i + 3];
            Vector128<float> s = Vector128.Create(f0.value1, f1.value1, f2.value1, f3.value1), t = Vector128.Create(f0.value2, f1.value2, f2.value2, f3.value2);
            Vector128<float> beforeS = one - s, beforeT = one - t;
            var w0 = Lightness(ref first, f0.index0, f1.index0, f2.index0, f3.index0) * beforeT;
            var w1 = Lightness(ref first, f0.index1, f1.index1, f2.index1, f3.index1) * t;
            var w2 = Lightness(ref first, f0.index2, f1.index2, f2.index2, f3.index2) * beforeS;
            var w3 = Lightness(ref first, f0.index3, f1.index3, f2.index3, f3.index3) * s;
            var each = one / (w0 * beforeT + w1 * t + w2 * beforeS + w3 * s + Vector128.Create(yields));
            Straighten(ref first, in f0, each[0], w0[0], w1[0], w2[0], w3[0]);
            Straighten(ref first, in f1, each[1], w0[1], w1[1], w2[1], w3[1]);
            Straighten(ref first, in f2, each[2], w0[2], w1[2], w2[2], w3[2]);
            Straighten(ref first, in f3, each[3], w0[3], w1[3], w2[3], w3[3]);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Straighten(ref Vector128<float> first, in ConstraintStruct fold, float share, float w0, float w1, float w2, float w3)
    {
        ref var far = ref Unsafe.Add(ref first, fold.index0);
        ref var farther = ref Unsafe.Add(ref first, fold.index1);
        ref var from = ref Unsafe.Add(ref first, fold.index2);
        ref var to = ref Unsafe.Add(ref first, fold.index3);
        var apart = (from + (to - from) * fold.value1 - far - (farther - far) * fold.value2) * share & Vector128.Create(-1, -1, -1, 0).AsSingle();
        far += apart * w0;
        farther += apart * w1;
        from -= apart * w2;
        to -= apart * w3;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> Lightness(ref Vector128<float> first, int a, int b, int c, int d) => Vector128.Create(
        Unsafe.Add(ref first, a)[3], Unsafe.Add(ref first, b)[3], Unsafe.Add(ref first, c)[3], Unsafe.Add(ref first, d)[3]);

    /// <summary>By the angle itself, for what isn't flat at rest.</summary>
    private void Bend(in ConstraintStruct tie)
    {
        Vector4 p0 = next[tie.index0], p1 = next[tie.index1], p2 = next[tie.index2], p3 = next[tie.index3];
        var light = new Vector4(p0.W, p1.W, p2.W, p3.W);
        if (!Dihedral.Turn(p0.AsVector3(), p1.AsVector3(), p2.AsVector3(), p3.AsVector3(), tie.value1, BendingStiffness, light, out var way)) return;
        next[tie.index0] = p0 + new Vector4(way.P0, 0);
        next[tie.index1] = p1 + new Vector4(way.P1, 0);
        next[tie.index2] = p2 + new Vector4(way.P2, 0);
        next[tie.index3] = p3 + new Vector4(way.P3, 0);
    }
}
