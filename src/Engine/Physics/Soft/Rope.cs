namespace LastOrders.Engine;

/// <summary>
/// A rope, cord or string between two things, or hanging from one. Whatever is heavy is held by one joint that lets it go no farther than
/// the rope reaches, around the edges over which it is pulled; the particles only show how it swings, lies and catches. It has an object of
/// its own, and goes with what it is made fast to.
/// </summary>
public sealed class Rope : SoftBody
{
    private const float Overlong = 1.4f; // times its length: pulled by something that no joint can hold back
    private const float Rests = 0.6f, Still = 0.05f, Stirred = 0.3f; // seconds; units a second

    public required Pin from;
    public Pin? to;

    /// <summary>Places in the world over which it is laid, from one end to the other: above a railing. From there it goes straight down to its ends.</summary>
    public Vector3[] over = [];

    /// <summary>What else hangs on it or holds it, by the number of its point.</summary>
    public (int Point, Pin On)[] also = [];

    /// <summary>The fewer, the stiffer and cheaper: two or three on a unit are enough, for a curve is drawn through them.</summary>
    public int points = 12;

    /// <summary>Kg on a unit of length.</summary>
    public float massPerUnit = 0.15f;

    /// <summary>An elastic cord: how many times its length it can be pulled to, and the N that this takes. 0 N doesn't stretch.</summary>
    public float reach = 1, pull;

    /// <summary>How hard it is to bend: 0 a string, 1 a cable.</summary>
    public float bending;

    /// <summary>Without a material it isn't drawn: a chain shows its links.</summary>
    public Material? material;

    public Tube.Look? look;

    /// <summary>A thin one high up in the air throws none that anybody could see.</summary>
    public bool castsShadow = true;

    private readonly TautLine line = new();
    private SpringJoint? limit, back; // holds the far end; and the near one, where an edge lies between them
    private readonly List<SpringJoint> along = []; // from one load to the next
    private ParticlePin? far;
    private float calm; // seconds since two loads over an edge have moved

    public Rope() => thickness = 0.06f;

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

    public bool IsTorn { get; private set; }

    /// <summary>The far end has come loose.</summary>
    public event Action? Torn;

    private bool IsElastic => pull > 0 && reach > 1;

    protected override bool IsBlown => false;

    protected override bool Passes(Collider other) => other.Body is { } body && (body == from.Body || body == to?.Body);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Drop(ref limit);
        Drop(ref back);
        foreach (var joint in along) joint.OrNull()?.Destroy();
    }

    /// <summary>Hanging between its ends as it will come to rest, or straight down.</summary>
    protected override ParticleSolver Make()
    {
        var net = new ParticleSolver(points) { Steps = to is null ? 6 : 8 }; // nothing pulls at a loose end
        float each = Length / (points - 1);
        var (a, b) = (from.Now, to?.Now ?? from.Now.SubtractY(Length));
        float sag = MathF.Sqrt(MathF.Max(0, Length * Length - Vector3.DistanceSquared(a, b))) * 0.4f;
        for (int i = 0; i < points; i++)
        {
            float share = i / (points - 1f);
            float aside = i % 2 * 0.002f; // a line without any width could stand upright on its end
            net.Place(i, over.Length > 0 ? Along([a, a with { Y = over[0].Y }, .. over, b with { Y = over[^1].Y }, b], share)
                : Vector3.Lerp(a, b, share) + new Vector3(aside, sag * 4 * share * (share - 1), aside));
            net.Weigh(i, 1 / (massPerUnit * each));
        }
        float give = IsElastic ? Length * (reach - 1) / pull / (points - 1) : 0;
        List<ConstraintStruct> ties = [];
        for (int i = 0; i + 1 < points; i++) ties.Add(ConstraintStruct.Length(i, i + 1, each, give));
        for (int i = 0; i + 2 < points && bending > 0; i++) ties.Add(ConstraintStruct.Length(i, i + 2, each * 2, (1 - bending) * 0.02f, ConstraintType.strut));
        net.Tie([.. ties]);
        Attach(new(0, from));
        if (to is not null)
        {
            far = Attach(new(points - 1, to));
            Hold();
        }
        foreach (var (point, on) in also) Attach(new(point, on));
        if (also.Length > 0) HoldAlong(each);
        return net;
    }

    private static Vector3 Along(ReadOnlySpan<Vector3> places, float share)
    {
        float left = 0;
        for (int i = 1; i < places.Length; i++) left += Vector3.Distance(places[i - 1], places[i]) * share;
        for (int i = 1; ; i++)
        {
            float piece = Vector3.Distance(places[i - 1], places[i]);
            if (left <= piece || i + 1 == places.Length) return Vector3.Lerp(places[i - 1], places[i], MathF.Min(1, left / MathF.Max(piece, 1e-6f)));
            left -= piece;
        }
    }

    /// <summary>Carries the far end over all those places, so that the line goes around whatever is there.</summary>
    private void Wind()
    {
        const float Step = 0.08f; // units: no roller is thinner
        Vector3[] places = [from.Now with { Y = over[0].Y }, .. over, to!.Now with { Y = over[^1].Y }, to.Now];
        for (int i = 1; i < places.Length; i++)
        {
            int steps = 1 + (int)(Vector3.Distance(places[i - 1], places[i]) / Step);
            for (int step = 0; step <= steps; step++)
            {
                var end = Vector3.Lerp(places[i - 1], places[i], step / (float)steps);
                line.Lay(from.Now, end, from.Now, thickness, Length * reach);
            }
        }
        over = [];
        Hold();
    }

    /// <summary>Each load keeps its distance to the next, as far as the rope between them reaches.</summary>
    private void HoldAlong(float each)
    {
        var pins = Pins.OrderBy(static pin => pin.Index).ToArray();
        for (int i = 1; i < pins.Length; i++)
        {
            SpringJoint? joint = null;
            var (one, other) = pins[i].On.Body is null ? (pins[i - 1], pins[i]) : (pins[i], pins[i - 1]);
            Leash(ref joint, one.On, other.On, each * (pins[i].Index - pins[i - 1].Index));
            if (joint is not null) along.Add(joint);
        }
    }

    protected override LiveView? Show()
    {
        if (material is null) return null;
        var tube = new Tube(points, look ?? new Tube.Look(thickness));
        return new LiveView(tube.Build(Net.At, material), (corners, blend) => tube.Write(Net.Before, Net.At, blend, corners)) { CastsShadow = castsShadow };
    }

    private void Resize(float times)
    {
        foreach (ref var tie in Net.Change()) tie.value1 *= times;
        Wake();
    }

    /// <summary>
    /// What hangs is held back from the last edge over which the rope lies, by as much rope as is left there. Without edges one joint sits on
    /// the end that can move, and holds on to the other.
    /// </summary>
    private void Hold()
    {
        if (to is null) return;
        if (line.IsStraight)
        {
            Leash(ref limit, to.Body is null ? from : to, to.Body is null ? to : from, Length);
            Drop(ref back);
            return;
        }
        float free = Length - line.Between, near = Vector3.Distance(from.Now, line.First.Now), far = Vector3.Distance(to.Now, line.Last.Now);
        if (HasTwoLoads && calm < Rests)
        {
            Drop(ref limit);
            Drop(ref back);
            return;
        }
        Leash(ref limit, to, line.Last, HasTwoLoads ? far : free - near);
        if (from.Body is { IsKinematic: false }) Leash(ref back, from, line.First, free - far);
        else Drop(ref back);
    }

    private bool HasTwoLoads => from.Body is { IsKinematic: false } && to?.Body is { IsKinematic: false };

    /// <summary>Two loads run over the edges until neither moves; then each is held where it is, and can sleep.</summary>
    private bool Run()
    {
        float speed = MathF.Max(from.Body!.Velocity.Length(), to!.Body!.Velocity.Length());
        bool hung = calm >= Rests;
        calm = speed > (hung ? Stirred : Still) ? 0 : calm + World.StepSeconds;
        if (hung != calm >= Rests) Hold();
        if (calm < Rests && Pulley.Pull(from, line.Start, to, line.End, Length - line.Between, line.Turns) > Strength) Tear();
        return calm < Rests;
    }

    private void Leash(ref SpringJoint? joint, Pin end, Pin at, float longest)
    {
        if (joint.OrNull()?.Object != end.To) Drop(ref joint);
        if (end.Body is null) return;
        if (joint is null)
        {
            joint = end.To.Add(new SpringJoint { Anchor = end.Place, CollideConnected = true });
            joint.Broken += Tear;
        }
        (joint.Connected, joint.ConnectedAnchor) = (at.Body, at.Body?.Object.ToLocal(at.Now) ?? at.Now);
        Tune(joint, longest);
    }

    private static void Drop(ref SpringJoint? joint)
    {
        joint.OrNull()?.Destroy();
        joint = null;
    }

    private void Tune()
    {
        if (limit.OrNull() is not null) Hold();
    }

    /// <summary>A stiff limit is solved with the bodies, so no weight stretches it: 2 % with 6 kg whirled around.</summary>
    private void Tune(SpringJoint joint, float longest)
    {
        float mass = joint.Object.GetAbove<RigidBody>()!.Mass;
        joint.MaxDistance = MathF.Max(0.05f, longest);
        joint.Spring = IsElastic ? pull / (Length * (reach - 1)) * Stiffness : 60_000 * mass;
        joint.Damper = (IsElastic ? 4 : 300) * mass;
        joint.BreakForce = Strength;
    }

    protected override void Forget()
    {
        base.Forget();
        line.Forget();
    }

    protected override void Meets(Collider collider, in ColliderStruct record)
    {
        if (to is not null && collider.Body is null or { IsKinematic: true, Figure: null }) line.Meet(collider, in record);
    }

    protected override bool Stir()
    {
        if (to is null) return false;
        var (a, b) = (from.Now, to.Now);
        if (over.Length > 0) Wind();
        if (Strength < float.PositiveInfinity && Vector3.Distance(a, b) > Length * MathF.Max(reach, 1) * Overlong) Tear();
        else if (line.Lay(a, b, Net.At[Net.Count / 2], thickness, Length * reach)) Hold();
        line.Show(Net.Edges);
        return !line.IsStraight && HasTwoLoads && Run();
    }

    /// <summary>
    /// Pulled taut around an edge there is only one way in which it can lie. Particles that were caught below the table, or are held back by
    /// friction, are led there: it is never drawn longer than it is. Left alone it lies there quite still, for its straight pieces are longer
    /// than the bends around a roller, and would tremble there for ever.
    /// </summary>
    protected override void AfterStep()
    {
        const float Slack = 0.9f, Taut = 0.95f, Overdrawn = 1.015f, Leads = 0.3f, Astray = 0.3f; // shares of its length; share of the way in a step; units
        if (to is null || line.IsStraight) return;
        var (a, b) = (from.Now, to.Now);
        float way = line.Measure(a, b), taut = Math.Clamp((way / Length - Slack) / (Taut - Slack), 0, 1), drawn = 0;
        bool isStrung = taut == 1 && !IsStirred;
        for (int i = 1; i < Net.Count; i++) drawn += Vector3.Distance(Net.At[i - 1], Net.At[i]);
        if (drawn > Length * reach * Overdrawn) taut = 1;
        if (taut == 0) return;
        for (int i = 1; i + 1 < Net.Count; i++)
        {
            var place = line.Along(a, b, way * i / (Net.Count - 1));
            Net.Lead(i, place, taut * (isStrung || Vector3.Distance(place, Net.At[i]) > Astray ? 1 : Leads));
        }
    }

    protected override bool Lost(ParticlePin pin)
    {
        if (pin == Pins[0]) return base.Lost(pin);
        if (pin == far) Loosen();
        else Release(pin);
        return true;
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
        Drop(ref limit);
        Drop(ref back);
        if (also.Length > 0 && along.Count > 0 && to is not null) along[^1].OrNull()?.Destroy();
        if (far is not null) Release(far);
        (to, far) = (null, null);
        if (Started) Net.Edges.Clear();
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
