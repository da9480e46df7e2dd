namespace LastOrders.Engine;

/// <summary>Where a rope is made fast: a place on an object, in its own space. An object with a body feels the rope's pull.</summary>
public sealed record Pin(SceneObject To, Vector3 Place = default)
{
    public Vector3 Now => To.ToWorld(Place);
    internal RigidBody? Body => To.GetAbove<RigidBody>();
}

/// <summary>
/// A rope, cord or string between two things, or hanging from one. Whatever is heavy is held by one joint that lets the ends go no
/// farther apart than the rope is long; the points only show how it swings, lies and catches. It has an object of its own, and goes
/// with what it is made fast to.
/// </summary>
public sealed class Rope : Component
{
    private const float Teleport = 3;       // units in a step: it was put elsewhere, not moved
    private const float Overlong = 1.4f;    // times its length: pulled by something that no joint can hold back

    public required Pin from;
    public Pin? to;

    /// <summary>The fewer, the stiffer and cheaper: two or three on a unit are enough, for a curve is drawn through them.</summary>
    public int points = 12;

    /// <summary>Half of it; and kg on a unit of length.</summary>
    public float thickness = 0.06f, massPerUnit = 0.15f;

    /// <summary>An elastic cord: how many times its length it can be pulled to, and the N that this takes. 0 N doesn't stretch.</summary>
    public float reach = 1, pull;

    /// <summary>How hard it is to bend: 0 a string, 1 a cable.</summary>
    public float bending;

    /// <inheritdoc cref="PointNet.Drag"/>
    public float drag = 0.6f;

    /// <inheritdoc cref="PointNet.InnerDrag"/>
    public float innerDrag = 0.9f;

    /// <summary>What it lies on and catches at.</summary>
    public uint layers = Physics.AllLayers;

    /// <summary>Without a material it isn't drawn: a chain shows its links.</summary>
    public Material? material;

    public Tube.Look? look;

    private SpringJoint? limit;
    private LiveView? view;
    private Action<float>? hold;
    private Vector3 fromBefore, toBefore, fromNow, toNow;
    private float still;

    public PointNet Net { get; private set; } = null!;

    /// <summary>Paid out or hauled in at any time.</summary>
    public float Length
    {
        get;
        set
        {
            if (Started) Resize(value / field);
            field = value;
            Tune();
        }
    } = 3;

    /// <summary>
    /// N at which it tears. A load that falls into its rope pulls ten to twenty times its weight, so be generous. Unset, it never tears.
    /// </summary>
    public float Strength
    {
        get;
        set
        {
            field = value;
            if (limit.OrNull() is { } joint) joint.BreakForce = value;
        }
    } = float.PositiveInfinity;

    /// <summary>Of an elastic cord; 1 is as it was made, less is slacker.</summary>
    public float Stiffness { get; set { field = value; Tune(); } } = 1;

    /// <inheritdoc cref="PointNet.Friction"/>
    public float Friction
    {
        get;
        set
        {
            field = value;
            if (Started) Net.Friction = value;
        }
    } = 0.4f;

    public bool IsTorn { get; private set; }
    public bool IsStill => still > 1;

    /// <summary>The far end has come loose.</summary>
    public event Action? Torn;

    private bool IsElastic => pull > 0 && reach > 1;

    protected override void OnStart()
    {
        Net = new PointNet(points)
        {
            Radius = thickness, Drag = drag, InnerDrag = innerDrag, Friction = Friction, Layers = layers,
            Steps = to is null ? 6 : 8, // nothing pulls at a loose end
            Passes = other => other.Body is { } body && (body == from.Body || body == to?.Body),
        };
        Lay();
        if (to is not null) Hold(to);
        if (material is null) return;
        var tube = new Tube(points, look ?? new Tube.Look(thickness));
        Object.Add(view = new LiveView(tube.Build(Net.At, material), (corners, blend) => tube.Write(Net.Before, Net.At, blend, corners)));
    }

    protected override void OnDestroyed() => limit.OrNull()?.Destroy();

    /// <summary>Hanging between its ends as it will come to rest, or straight down.</summary>
    private void Lay()
    {
        float each = Length / (points - 1);
        var (a, b) = (from.Now, to?.Now ?? from.Now - new Vector3(0, Length, 0));
        float sag = MathF.Sqrt(MathF.Max(0, Length * Length - Vector3.DistanceSquared(a, b))) * 0.4f;
        for (int i = 0; i < points; i++)
        {
            float share = i / (points - 1f);
            float aside = i % 2 * 0.002f; // a line without any width could stand upright on its end
            Net.Place(i, Vector3.Lerp(a, b, share) + new Vector3(aside, sag * 4 * share * (share - 1), aside));
            Net.Lightness[i] = 1 / (massPerUnit * each);
        }
        float give = IsElastic ? Length * (reach - 1) / pull / (points - 1) : 0;
        List<PointNet.Tie> ties = [];
        for (int i = 0; i + 1 < points; i++) ties.Add(new(i, i + 1, each, give));
        for (int i = 0; i + 2 < points && bending > 0; i++) ties.Add(new(i, i + 2, each * 2, (1 - bending) * 0.02f, OnlyPushes: true));
        Net.Ties = [.. ties];
        Net.Lightness[0] = 0;
        if (to is not null) Net.Lightness[^1] = 0;
        (fromBefore, toBefore) = (a, b);
    }

    private void Resize(float times)
    {
        foreach (ref var tie in Net.Ties.AsSpan()) tie.Length *= times;
        still = 0;
    }

    /// <summary>The joint sits on the end that can move, and holds on to the other.</summary>
    private void Hold(Pin end)
    {
        var (near, far) = end.Body is null ? (from, end) : (end, from);
        if (near.Body is null) return;
        limit = near.To.Add(new SpringJoint { Connected = far.Body, Anchor = near.Place, ConnectedAnchor = far.Body?.Object.ToLocal(far.Now) ?? far.Now, CollideConnected = true });
        limit.Broken += Tear;
        Tune();
    }

    /// <summary>A stiff limit is solved with the bodies, so no weight stretches it: 2 % with 6 kg whirled around.</summary>
    private void Tune()
    {
        if (limit.OrNull() is not { } joint) return;
        float mass = joint.Object.GetAbove<RigidBody>()!.Mass;
        joint.MaxDistance = Length;
        joint.Spring = IsElastic ? pull / (Length * (reach - 1)) * Stiffness : 60_000 * mass;
        joint.Damper = (IsElastic ? 4 : 300) * mass;
        joint.BreakForce = Strength;
    }

    protected override void OnAfterSolver()
    {
        if (!from.To.Exists())
        {
            Object.Destroy();
            return;
        }
        if (to is not null && !to.To.Exists()) Loosen();
        var (a, b) = (from.Now, to?.Now ?? default);
        if (to is not null && Strength < float.PositiveInfinity && Vector3.Distance(a, b) > Length * MathF.Max(reach, 1) * Overlong) Tear();
        if (Vector3.Distance(a, fromBefore) > Teleport)
        {
            Net.Carry(a - fromBefore);
            (fromBefore, toBefore) = (a, b);
        }
        if (!Sleeps(a, b)) Swing(a, b);
    }

    private void Swing(Vector3 a, Vector3 b)
    {
        (fromNow, toNow) = (a, b);
        Net.Advance(hold ??= HoldEnds);
        (fromBefore, toBefore) = (a, b);
        if (view is not null) view.Around = Net.Around(0.5f);
    }

    private void HoldEnds(float share)
    {
        Net.At[0] = Vector3.Lerp(fromBefore, fromNow, share);
        if (to is not null) Net.At[^1] = Vector3.Lerp(toBefore, toNow, share);
    }

    /// <summary>A second without movement, and it costs nothing until an end moves or somebody comes near.</summary>
    private bool Sleeps(Vector3 a, Vector3 b)
    {
        const float Calm = 0.14f, SamePlace = 3e-4f;
        bool isStirred = Net.LookAround(IsStill) || Vector3.Distance(a, fromBefore) > SamePlace || to is not null && Vector3.Distance(b, toBefore) > SamePlace;
        if (isStirred || !IsStill && Net.TopSpeed() > Calm) still = 0;
        else still += World.StepSeconds;
        if (IsStill) Net.Rest();
        return IsStill;
    }

    public void Tear()
    {
        if (to is null) return;
        Loosen();
        IsTorn = true;
        Torn?.Invoke();
    }

    /// <summary>Lets go of what hangs at the far end.</summary>
    public void Loosen()
    {
        limit.OrNull()?.Destroy();
        (limit, to, still) = (null, null, 0);
        if (Started) Net.Lightness[^1] = Net.Lightness[1];
    }
}

/// <summary>Shows a rope as a chain: a rigid link between each two of its points, every other one turned by a quarter.</summary>
public sealed class ChainLinks : Component
{
    public required Rope rope;
    public required Mesh link;
    private readonly List<SceneObject> links = [];

    protected override void OnStart()
    {
        for (int i = 0; i + 1 < rope.points; i++) links.Add(Object.Add(new SceneObject("link", new MeshView(link))));
    }

    protected override void OnAfterSolver()
    {
        if (rope.IsStill) return;
        var (at, across) = (rope.Net.At, Vector3.UnitX);
        for (int i = 0; i < links.Count; i++)
        {
            var up = at[i + 1] - at[i];
            if (up.LengthSquared() < 1e-8f) continue;
            up = Vector3.Normalize(up);
            across = Tube.Across(across, up);
            var side = i % 2 == 0 ? across : Vector3.Cross(up, across);
            var ahead = Vector3.Cross(side, up);
            var turn = new Matrix4x4(side.X, side.Y, side.Z, 0, up.X, up.Y, up.Z, 0, ahead.X, ahead.Y, ahead.Z, 0, 0, 0, 0, 1);
            links[i].SetPose((at[i] + at[i + 1]) / 2, Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(turn)));
        }
    }

    /// <summary>A long ring of wire, to be bent from a tube.</summary>
    public static Mesh Ring(float length, float width, Material material)
    {
        const int Corners = 12;
        var line = new Vector3[Corners + 1];
        for (int i = 0; i <= Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            line[i] = new Vector3(cos * width * 0.75f, sin * width * 0.75f + MathF.Sign(MathF.Round(sin, 3)) * (length / 2 - width), 0);
        }
        return new Tube(Corners + 1, new Tube.Look(width * 0.27f, Sides: 5, Cuts: 1)).Build(line, material);
    }
}
