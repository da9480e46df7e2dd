namespace LastOrders;

/// <summary>
/// How somebody really lies: his hips and the turn of every segment, in 76 bytes. The copy keeps its own physics and is steered by
/// velocities alone, so it neither jumps nor shakes, and what it leans on stops it.
/// </summary>
internal sealed class LimpPose(Bipedal body)
{
    private const float Firm = 0.35f, Close = 8;                // share of the difference that is made up in a step; how fast a distance is closed
    private const float FastestFall = 20, Fastest = 8, FastestTurn = 10; // units and radians a second
    private const float Lead = 0.1f;                            // seconds: a fall goes on while its news is under way
    private const float Ramp = 0.15f;                           // seconds in which the truth takes over
    private const float Caught = 1, Free = 0.3f, Patience = 0.4f; // units, seconds: a body behind a table is drawn through it
    private const float AtHips = 0.06f, AtLimb = 0.997f;         // near enough to let the body sleep: units, cosine of half the angle
    private const double Restless = 0.2, Reminder = 1, Outdated = 1.5, LyingStill = 0.15; // seconds
    private const float Moving = 0.1f;                          // units a second
    private const double LeastApart = 0.01;
    private const int Remembered = 8, UnderWay = 4; // messages

    private readonly List<(double Moment, Vector3 Hips, Quaternion[] Turns)> past = [];
    private readonly List<CWRigidBody> segments = body.character!.arbs;
    private readonly int[] above = [.. body.character!.arbs.Select(s => s.pJoint?.parent is { } parent ? body.character!.arbs.IndexOf(parent) : -1)];
    private readonly Vector3[] hangs = new Vector3[body.character!.arbs.Count], wanted = new Vector3[body.character!.arbs.Count];
    private bool isFollowing;
    private float aloneFor, truthFor, caughtFor;
    private int missed;
    private double toldAt;

    /// <summary>The body lies, falls or reels; who stands is told by his clip. Set in every step.</summary>
    public bool IsLimp { get; set; }

    /// <summary>Segments of a copy that something here leads instead.</summary>
    public CWRigidBody[] Led { get; set; } = [];

    /// <summary>Seconds for which the copy has been limp without a word from its owner, whose body isn't.</summary>
    public float UnheardFor { get; private set; }

    /// <summary>The owner goes on telling how he lies, while the copy stands: it came too late to see him fall.</summary>
    public bool HasMissedHisFall => missed > UnderWay;

    // On the owner.

    /// <summary>At rest, once a second is enough.</summary>
    public bool HasNews(double now)
    {
        if (!IsLimp) return false;
        bool isMoving = segments.Exists(static s => s.getCMVelocity().LengthSquared() > Moving * Moving);
        if (isMoving || now - toldAt > Reminder) toldAt = now;
        return now - toldAt < Restless;
    }

    public void Write(Packet to)
    {
        to.Put(segments[0].Object.Position);
        foreach (var segment in segments) to.Put(Pack(segment.Object.Rotation));
    }

    // On a copy.

    public void Read(Packet from, double moment)
    {
        var hips = from.GetPlace();
        var turns = new Quaternion[segments.Count];
        for (int i = 0; i < turns.Length; i++) turns[i] = Unpack(from.Get<uint>());
        UnheardFor = 0;
        if (!IsLimp) missed++;
        if (past.Count > 0 && past[^1].Moment > moment - LeastApart) return;
        past.Add((moment, hips, turns));
        if (past.Count > Remembered) past.RemoveAt(0);
    }

    /// <summary>The body was struck here: until the owner's answer can be seen, the old pose would pull the blow back.</summary>
    public void LeaveAlone(float seconds) => aloneFor = seconds;

    /// <summary>Every physics step.</summary>
    /// <param name="moment">Of the owner's time, that is shown now.</param>
    public void Steer(double moment)
    {
        if (!IsLimp)
        {
            (isFollowing, truthFor, caughtFor, UnheardFor) = (false, 0, 0, 0);
            past.Clear();
            return;
        }
        missed = 0;
        UnheardFor += World.StepSeconds;
        aloneFor -= World.StepSeconds;
        if (past.Count == 0 || past[0].Moment > moment || aloneFor > 0 || moment - past[^1].Moment > Outdated)
        {
            (isFollowing, truthFor) = (false, 0);
            return;
        }
        truthFor += World.StepSeconds;
        if (moment - past[^1].Moment > LyingStill && IsThere(past[^1].Hips, past[^1].Turns)) return;
        Follow(moment, caughtFor > Patience ? 1 : Firm * Math.Clamp(truthFor / Ramp, 0, 1));
        SlipOutOfFurniture();
    }

    private void Follow(double moment, float firm)
    {
        int next = past.FindIndex(p => p.Moment >= moment);
        var b = past[next < 0 ? ^1 : next];
        var a = next > 0 ? past[next - 1] : b;
        float way = b.Moment > a.Moment ? (float)((moment - a.Moment) / (b.Moment - a.Moment)) : 1;
        if (!isFollowing) MeasureLimbs();
        for (int i = 0; i < segments.Count; i++)
        {
            var turn = Quaternion.Slerp(a.Turns[i], b.Turns[i], way);
            var place = above[i] < 0 ? Vector3.Lerp(a.Hips, b.Hips, way)
                : wanted[above[i]] + Vector3.Transform(hangs[i], Quaternion.Slerp(a.Turns[above[i]], b.Turns[above[i]], way));
            var speed = isFollowing ? (place - wanted[i]) / World.StepSeconds : default;
            wanted[i] = place;
            if (Array.IndexOf(Led, segments[i]) >= 0) continue;
            var segment = segments[i].body!;
            speed = speed.AtMost(FastestFall);
            var goal = speed + ((place + speed * Lead - segment.Object.Position) * Close).AtMost(Fastest);
            var spin = (Rotations.Between(segment.Object.Rotation, turn) * Close).AtMost(FastestTurn);
            (segment.Velocity, segment.AngularVelocity) = (Vector3.Lerp(segment.Velocity, goal, firm), Vector3.Lerp(segment.AngularVelocity, spin, firm));
        }
        isFollowing = true;
    }

    private void SlipOutOfFurniture()
    {
        bool wasCaught = caughtFor > Patience;
        float off = Vector3.Distance(wanted[0], segments[0].Object.Position);
        caughtFor = off > (wasCaught ? Free : Caught) ? caughtFor + World.StepSeconds : 0;
        if (wasCaught != caughtFor > Patience) body.marionette!.SlipsThrough = !wasCaught;
    }

    /// <summary>Where each segment hangs on the one above, in that one's space.</summary>
    private void MeasureLimbs()
    {
        var (skeleton, size) = (body.animator!.Skeleton, body.animator.Object.Scale.Y);
        for (int i = 0; i < segments.Count; i++)
        {
            if (above[i] < 0) continue;
            int own = skeleton[segments[i].Object.Name], upper = skeleton[segments[above[i]].Object.Name];
            hangs[i] = Vector3.Transform(skeleton.Rest.Positions[own] - skeleton.Rest.Positions[upper],
                Quaternion.Conjugate(skeleton.Rest.Rotations[upper])) * size;
        }
    }

    private bool IsThere(Vector3 hips, Quaternion[] turns)
    {
        if (Vector3.Distance(hips, segments[0].Object.Position) > AtHips) return false;
        for (int i = 0; i < turns.Length; i++)
            if (MathF.Abs(Quaternion.Dot(turns[i], segments[i].Object.Rotation)) < AtLimb) return false;
        return true;
    }

    // A turn in four bytes: the three smaller parts in 10 bits each, and which one is left out.

    private const int Steps = 1023;
    private const float Range = 0.70711f; // the smaller ones are never larger

    private static uint Pack(Quaternion turn)
    {
        Span<float> parts = [turn.X, turn.Y, turn.Z, turn.W];
        int largest = 0;
        for (int i = 1; i < 4; i++)
            if (MathF.Abs(parts[i]) > MathF.Abs(parts[largest])) largest = i;
        uint packed = (uint)largest;
        for (int i = 0; i < 4; i++)
            if (i != largest) packed = packed << 10 | (uint)Math.Clamp((parts[i] * MathF.Sign(parts[largest]) / Range + 1) / 2 * Steps + 0.5f, 0, Steps);
        return packed;
    }

    private static Quaternion Unpack(uint packed)
    {
        Span<float> parts = stackalloc float[4];
        int largest = (int)(packed >> 30), shift = 20;
        float rest = 1;
        for (int i = 0; i < 4; i++)
        {
            if (i == largest) continue;
            parts[i] = ((packed >> shift & Steps) * 2f / Steps - 1) * Range;
            rest -= parts[i] * parts[i];
            shift -= 10;
        }
        parts[largest] = MathF.Sqrt(MathF.Max(0, rest));
        return Quaternion.Normalize(new(parts[0], parts[1], parts[2], parts[3]));
    }
}
