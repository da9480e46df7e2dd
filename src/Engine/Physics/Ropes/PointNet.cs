namespace LastOrders.Engine;

/// <summary>
/// Points with mass that hold each other at distances: what ropes, chains and cloth are made of. A physics step is cut into many
/// small ones with a single pass over the ties in each; that is stiffer than as many passes in one large step, and never gains energy.
/// </summary>
public sealed partial class PointNet(int count)
{
    /// <summary>Two points that belong at a distance. Measure it from the points as they are set up: lengths that contradict each other shake a net to pieces.</summary>
    /// <param name="Give">How far it yields, in units per N. 0 is as stiff as the steps allow.</param>
    /// <param name="OnlyPulls">A string: it may be shorter.</param>
    /// <param name="OnlyPushes">It may be longer: what keeps a piece from folding.</param>
    public record struct Tie(int A, int B, float Length, float Give = 0, bool OnlyPulls = false, bool OnlyPushes = false);

    private const float Fastest = 90; // units a second: jerked harder, it follows a little later

    public readonly Vector3[] At = new Vector3[count], Velocity = new Vector3[count];

    /// <summary>Where the points were before the last physics step, for pictures in between.</summary>
    public readonly Vector3[] Before = new Vector3[count];

    /// <summary>1 / kg. 0 stays where it is put.</summary>
    public readonly float[] Lightness = new float[count];

    /// <summary>From the fixed end to the free one: gone over in another order, cloth flies apart.</summary>
    public Tie[] Ties = [];

    /// <summary>Small steps in a physics step. 8 do for a rope, 6 for cloth.</summary>
    public int Steps = 8;

    /// <summary>Share of the speed lost in a second: below 1, or there would be no number left.</summary>
    public float Drag { get; set => field = Math.Clamp(value, 0, 0.99f); } = 0.6f;

    /// <summary>Share of the speed between neighbours lost in a second: a rope that isn't a spring.</summary>
    public float InnerDrag = 0.9f;

    private readonly Vector3[] old = new Vector3[count];

    public int Count => count;

    /// <summary>With room around it.</summary>
    public Bounds Around(float room)
    {
        var box = new Bounds(At[0], At[0]);
        foreach (var point in At) box = box.Including(point);
        return new Bounds(box.Min - new Vector3(room), box.Max + new Vector3(room));
    }

    public void Place(int point, Vector3 at) => (At[point], Before[point], Velocity[point]) = (at, at, default);

    /// <summary>Sets it down elsewhere, hanging as it hung.</summary>
    public void Carry(Vector3 way)
    {
        for (int i = 0; i < At.Length; i++) Place(i, At[i] + way);
    }

    /// <summary>For a step in which nothing moves.</summary>
    public void Rest() => At.CopyTo(Before, 0);

    public float TopSpeed()
    {
        float most = 0;
        foreach (var speed in Velocity) most = MathF.Max(most, speed.LengthSquared());
        return MathF.Sqrt(most);
    }

    /// <summary>One physics step.</summary>
    /// <param name="hold">Puts the held points where they are after a share of the step.</param>
    public void Advance(Action<float>? hold = null)
    {
        At.CopyTo(Before, 0);
        float seconds = World.StepSeconds / Steps, keep = MathF.Pow(1 - Drag, seconds);
        for (int i = 0; i < At.Length; i++) old[i] = At[i] - Velocity[i] * seconds;
        for (int step = 1; step <= Steps; step++)
        {
            float share = step / (float)Steps;
            Fly(seconds, keep);
            hold?.Invoke(share);
            Pull(seconds);
            if (obstacles > 0) PushOut(share);
        }
        Settle(seconds);
        if (InnerDrag > 0) Calm(1 - MathF.Pow(1 - InnerDrag, World.StepSeconds));
    }

    /// <summary>On as before, and down.</summary>
    private void Fly(float seconds, float keep)
    {
        var (at, before) = (At, old);
        var fall = new Vector3(0, -Physics.Gravity * seconds * seconds, 0);
        for (int i = 0; i < at.Length; i++)
        {
            var now = at[i];
            if (Lightness[i] > 0) at[i] = now + (now - before[i]) * keep + fall;
            before[i] = now;
        }
    }

    private void Pull(float seconds)
    {
        var (at, lightness) = (At, Lightness); // nearly all the time is spent here
        float stiff = 1 / (seconds * seconds);
        foreach (ref readonly var tie in Ties.AsSpan())
        {
            float a = lightness[tie.A], b = lightness[tie.B];
            if (a + b == 0) continue;
            var way = at[tie.B] - at[tie.A];
            float length = way.Length(), off = length - tie.Length;
            if (length < 1e-6f || tie.OnlyPulls && off <= 0 || tie.OnlyPushes && off >= 0) continue;
            way *= off / ((a + b + tie.Give * stiff) * length);
            at[tie.A] += way * a;
            at[tie.B] -= way * b;
        }
    }

    private void Settle(float seconds)
    {
        for (int i = 0; i < At.Length; i++)
        {
            var speed = (At[i] - old[i]) / seconds;
            float square = speed.LengthSquared();
            Velocity[i] = square > Fastest * Fastest ? speed * (Fastest / MathF.Sqrt(square)) : speed;
        }
    }

    /// <summary>Neighbours take on a part of each other's speed.</summary>
    private void Calm(float share)
    {
        foreach (ref readonly var tie in Ties.AsSpan())
        {
            float light = Lightness[tie.A] + Lightness[tie.B];
            if (light == 0) continue;
            var apart = (Velocity[tie.B] - Velocity[tie.A]) * (share / light);
            Velocity[tie.A] += apart * Lightness[tie.A];
            Velocity[tie.B] -= apart * Lightness[tie.B];
        }
    }
}
