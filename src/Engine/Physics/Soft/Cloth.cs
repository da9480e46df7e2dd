namespace LastOrders.Engine;

/// <summary>
/// Any mesh as cloth. Chosen corners become particles, the others go along with the object stiffly; wherever two triangles meet, it folds.
/// It gives way to whoever walks through, can be torn, comes off what it is pinned to, and costs next to nothing while nobody touches it.
/// </summary>
public sealed class Cloth : SoftBody
{
    /// <summary>As it hangs or lies at first, in the object's space.</summary>
    public required Mesh mesh;

    /// <summary>Where each corner is at first, if not as it was cut: a tablecloth is flat, but hangs down around its table.</summary>
    public Func<Vector3, Vector3>? laid;

    /// <summary>Which corners stay where they are on the object. Unset, none: it needs pins, or falls.</summary>
    public Predicate<Vector3>? held;

    /// <summary>Kg on a square unit.</summary>
    public float massPerArea = 0.12f;

    /// <summary>Keeps the folds in which it was made, as velvet does; otherwise it would rather be flat.</summary>
    public bool keepsFolds;

    /// <summary>How hard it is to fold, in N for a unit of bulge: 0.05 silk, 0.3 cotton, 2 a tarpaulin, 50 cardboard.</summary>
    public float stiffness = 0.3f;

    /// <summary>For what hangs by a few points and is long: it doesn't stretch from there, however many particles it has.</summary>
    public bool isTethered;

    /// <summary>How many times its length it can be pulled before it tears. Unset, it never does.</summary>
    public float tearsAt = float.PositiveInfinity;

    /// <summary>Somebody else decides where it tears, by <see cref="TearAt"/>.</summary>
    public bool isToldWhereToTear;

    /// <summary>Things up to this many kg that stand on it go along with it. They have no other business with it.</summary>
    public float carries;

    /// <summary>Sewn into its hem is enough lead that no wind lifts it.</summary>
    public bool isWeighted;

    /// <summary>The side of its object on which it stays, however that turns: what hangs from somebody's back never gets caught before his chest.</summary>
    public Plane? side;

    /// <inheritdoc cref="SoftBody.IsWorn"/>
    public bool isWorn;

    /// <summary>How much darker it is in the depth of a fold.</summary>
    public float shade = 1;

    /// <summary>How far outside its particles it is drawn: over an edge they lie too far apart to cover it.</summary>
    public float padding;

    private Weave weave = null!;
    private Vector3[] shown = [], normals = [], around = [];
    private readonly List<Collider> standing = [];
    private readonly Dictionary<RigidBody, (int Particle, Vector3 Off)> load = [];
    private float slips, slides;

    public Cloth() => (thickness, drag, innerDrag, Friction) = (0.07f, 0.9f, 0.6f, 0.15f);

    /// <summary>It has come apart at that place in the world.</summary>
    public event Action<Vector3>? Torn;

    protected override float Calm => 0.2f;
    protected override bool IsWorn => isWorn && Pins.Count > 0;
    protected override bool IsBlown => !isWeighted && base.IsBlown;

    /// <summary>Pulled out as far as it goes it slips off whoever took it along, instead of holding him like a net.</summary>
    protected override bool Passes(Collider other) =>
        slips > 0 || carries > 0 && other.Body is { IsKinematic: false } body && body.Mass <= carries;

    /// <summary>The particle nearest to a place on the mesh, in the object's space: to pin it there.</summary>
    public int Nearest(Vector3 place) => weave.Nearest(place);

    protected override ParticleSolver Make()
    {
        weave = new Weave(mesh, tearsAt < float.PositiveInfinity, held);
        var net = new ParticleSolver(weave.Capacity) { Steps = 6, Flatness = stiffness };
        for (int i = 0; i < weave.Capacity; i++)
        {
            var place = weave.Rest[Math.Min(i, weave.Count - 1)];
            if (laid is not null) place = laid(place);
            net.Place(i, IsLocal ? place : Object.ToWorld(place));
            net.Weigh(i, i < weave.Count ? 1 / MathF.Max(1e-4f, massPerArea * weave.Areas[i]) : 0);
        }
        for (int i = 0; i < weave.Count; i++)
            if (held?.Invoke(weave.Rest[i]) == true) Attach(new(i, new Pin(Object, weave.Rest[i])));
        Tie(net);
        (shown, normals, around) = (new Vector3[weave.Capacity], new Vector3[weave.Capacity], new Vector3[weave.Capacity]);
        return net;
    }

    private void Tie(ParticleSolver net)
    {
        var ties = weave.Constraints(keepsFolds, Object.Scale.Y);
        net.Tie(isTethered ? [.. ties, .. weave.Tethers(Pins.Select(static pin => pin.Index), Object.Scale.Y)] : ties, weave: true);
    }

    protected override void Forget()
    {
        base.Forget();
        if (side is not { } plane) return;
        var (normal, place) = Hung(plane);
        if (!IsLocal) (normal, place) = (Vector3.Transform(normal, Object.Rotation), Object.ToWorld(place));
        Net.Meet(new() { type = ColliderType.plane, vectorData1 = place, vectorData2 = normal });
    }

    /// <summary>The side on which it stays, in the object's space. Behind somebody who bends it falls from his shoulders, instead of lying on air.</summary>
    private (Vector3 Normal, Vector3 Place) Hung(Plane plane)
    {
        const float Leans = 0.25f; // radians until it falls
        var place = -plane.Normal * plane.D;
        if (Pins.Count == 0) return (plane.Normal, place);
        var up = Vector3.Transform(Vector3.UnitY, Quaternion.Conjugate(Object.Rotation));
        float more = Math.Clamp(MathF.Atan2(-up.Z, up.Y) - Leans, 0, MathF.PI / 2);
        var shoulder = Pins[0].On.Place;
        place = shoulder - plane.Normal * Plane.DotCoordinate(plane, shoulder);
        return (Vector3.Transform(plane.Normal, Quaternion.CreateFromAxisAngle(Vector3.UnitX, -more)), place);
    }

    protected override LiveView? Show()
    {
        var shownMesh = weave.TwoSided(mesh);
        Write(shownMesh.Vertices, 1);
        return new LiveView(new Mesh(mesh.Name, shownMesh.Vertices, shownMesh.Indices, shownMesh.Parts, mesh.Materials), Write) { isLocal = IsLocal };
    }

    protected override bool Lost(ParticlePin pin)
    {
        Release(pin);
        return true;
    }

    /// <summary>Nothing holds it any longer.</summary>
    public void ComeOff()
    {
        for (int i = Pins.Count - 1; i >= 0; i--) Release(Pins[i]);
    }

    protected override bool Stir()
    {
        const float SlipsFor = 0.5f; // seconds
        slips = keepsFolds && !isWorn && IsDragged ? SlipsFor : slips - World.StepSeconds;
        if (!IsBlown) return false;
        weave.Blow(Net, Solver!.wind, World.StepSeconds * every);
        return true;
    }

    private bool IsDragged
    {
        get
        {
            if (Pins.Count == 0) return false;
            float longest = mesh.Bounds.Size.Y * Object.Scale.Y;
            for (int i = Math.Max(0, weave.Count - 18); i < weave.Count; i++)
            {
                var way = Net.At[i] - Pins[i * Pins.Count / weave.Count].Now;
                if (way.X * way.X + way.Z * way.Z > 0.4f * longest * longest) return true;
            }
            return false;
        }
    }

    protected override void AfterStep()
    {
        if (carries > 0) TakeAlong();
        if (tearsAt < float.PositiveInfinity && !isToldWhereToTear && weave.TearWhere(Net, tearsAt)) ComeApart();
    }

    private void ComeApart()
    {
        Tie(Net);
        Torn?.Invoke(Net.At[weave.Count - 1]);
    }

    /// <summary>Tears it near a place on the mesh, however little it is pulled there.</summary>
    public void TearAt(Vector3 place)
    {
        if (weave.TearAt(Net, place)) ComeApart();
    }

    /// <summary>
    /// What stands on it goes along with the place where it stands, as far as friction lets it: over a table's edge cloth comes in jerks. Pull
    /// fast, and it stays where it is.
    /// </summary>
    private void TakeAlong()
    {
        const float Grip = 70, Slides = 4;                   // units a second²: more than the table holds it back, and less
        const float Fast = 9, SlidesFor = 1;                 // units a second of a hand from which it slides, and for how many seconds
        const float Follows = 10, Lags = 2.5f, Resting = 0.3f; // share of its way a second, units, units a second
        slides -= World.StepSeconds;
        foreach (var pin in Pins)
            if (Vector3.Distance(pin.Before, pin.Now) > Fast * World.StepSeconds) slides = SlidesFor;
        if (slides <= 0) Load();
        foreach (var (body, (particle, off)) in load)
        {
            var way = body.Exists() && !body.IsKinematic ? Net.At[particle] + off - body.Object.Position : new(float.PositiveInfinity);
            if (way.LengthSquared() > Lags * Lags || Pins.Count == 0 && Net[particle].velocity.Length() < Resting)
            {
                load.Remove(body);
                continue;
            }
            var change = way * Follows - body.Velocity;
            change.Y = 0;
            float wanted = change.Length(), most = (slides > 0 ? Slides : Grip) * World.StepSeconds;
            if (wanted > 0.05f) body.AddVelocity(change * MathF.Min(1, most / wanted));
        }
    }

    /// <summary>Finds out what stands on it, and where.</summary>
    private void Load()
    {
        const float Near = 0.3f; // units above the cloth
        Physics.Near(Net.Around(0.1f), standing, layers);
        foreach (var collider in standing)
        {
            if (collider.Body is not { IsKinematic: false } body || body.Mass > carries || load.ContainsKey(body)) continue;
            var box = collider.Bounds;
            var foot = box.Center with { Y = box.Min.Y };
            int nearest = 0;
            for (int i = 1; i < weave.Count; i++)
                if (Vector3.DistanceSquared(Net.At[i], foot) < Vector3.DistanceSquared(Net.At[nearest], foot)) nearest = i;
            if (Vector3.Distance(Net.At[nearest], foot) < Near) load[body] = (nearest, body.Object.Position - Net.At[nearest]);
        }
    }

    /// <summary>The deeper in a fold, the darker: that is what makes it cloth.</summary>
    private void Write(Vertex[] corners, float blend)
    {
        const float Depth = 9, Plain = 0.85f, Darkest = 0.4f, Rounded = 0.4f; // share by which a crease is drawn flatter than its particles lie
        blend = Blend(blend);
        for (int i = 0; i < shown.Length; i++) shown[i] = Vector3.Lerp(Net.Before[i], Net.At[i], blend);
        weave.Normals(shown, normals, around);
        int half = corners.Length / 2;
        for (int i = 0; i < half; i++)
        {
            int p = weave.Corners[i];
            float bulge = Vector3.Dot(shown[p] - around[p], normals[p]), hollow = bulge * Depth * shade, above = padding - bulge * Rounded;
            Set(ref corners[i], shown[p] + normals[p] * above, normals[p], weave.Colours[i], Math.Clamp(Plain + hollow, Darkest, 1));
            Set(ref corners[half + i], shown[p] + normals[p] * (above - 0.01f), -normals[p], weave.Colours[i], Math.Clamp(Plain - hollow, Darkest, 1));
        }
    }

    private static void Set(ref Vertex corner, Vector3 at, Vector3 normal, uint colour, float light)
    {
        uint share = (uint)(light * 256);
        (corner.Position, corner.Normal) = (at, normal);
        corner.Colour = ((colour & 0xff) * share >> 8) | ((colour >> 8 & 0xff) * share >> 8) << 8 | ((colour >> 16 & 0xff) * share >> 8) << 16
            | colour & 0xff000000;
    }
}
