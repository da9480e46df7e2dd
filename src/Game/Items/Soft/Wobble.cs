namespace LastOrders;

/// <summary>
/// A stiff thing that looks soft: it is held, thrown and struck like any other, only its picture lags behind, dents and swings out.
/// The mesh hangs between eight corners on springs.
/// </summary>
public sealed class Wobble : Component
{
    private const float Felt = 1.5f, Hardest = 9;   // units a second: of a touch, and what counts of a blow
    private const float Passes = 0.6f;              // share of what is lost one way that comes out the other two
    private const float Rests = 0.47f;              // how firmly its foot is held by what it stands on

    /// <summary>Swings a second, and the share of a swing that is lost in a second.</summary>
    public float frequency = 3.2f, damping = 2.2f;

    /// <summary>How much of a blow's speed its surface takes on. Weaker than this nobody sees it: a blow goes away from the eye.</summary>
    public float give = 2;

    /// <summary>How far a corner may leave its place, as a share of the thing's size.</summary>
    public float most = 0.45f;

    private readonly Vector3[] offsets = new Vector3[8], speeds = new Vector3[8], before = new Vector3[8], lastSpeeds = new Vector3[8];
    private Mesh mesh = null!;
    private Bounds box;
    private float size;
    private RigidBody body = null!;
    private LiveView view = null!;
    private Vector3 dentAt, dent, dentBefore, dentSpeed; // where something went in, and how deep
    private float rests;

    /// <summary>How far it is from its shape, 0 to about 1.</summary>
    public float Unrest { get; private set; }

    protected override void OnCreated()
    {
        body = Get<RigidBody>()!;
        var stiff = Object.Child("whole")!.Get<MeshView>()!;
        (mesh, stiff.Enabled) = (stiff.Mesh!, false);
        box = mesh.Bounds;
        size = box.Size.Length() / 1.73f;
        view = stiff.Object.Add(new LiveView(mesh, Write) { isLocal = true });
    }

    /// <summary>The side that was struck is pushed in, most of all near the fist; the rest bulges.</summary>
    protected override void OnContactBegin(Contact contact)
    {
        float speed = contact.RelativeVelocity.Length();
        if (speed < Felt) return;
        var at = Object.ToLocal(contact.Point);
        var way = Vector3.Transform(contact.RelativeVelocity, Quaternion.Conjugate(Object.Rotation)) * Math.Min(1, Hardest / speed);
        for (int i = 0; i < 8; i++)
        {
            var corner = Lattice.Corner(box, i);
            float side = Vector3.Dot(corner - box.Center, way) < 0 ? 1 : 0.15f, near = 1 / (1 + 1.5f * Vector3.DistanceSquared(at, corner) / (size * size));
            speeds[i] += way * (side * near * give);
        }
        (dentAt, dentSpeed) = (at, dentSpeed + way * give);
    }

    protected override void OnAfterSolver()
    {
        const float step = World.StepSeconds;
        rests += ((body.IsTouching ? 1 : 0) - rests) * 0.2f;
        float stiffness = MathF.Pow(frequency * MathF.Tau, 2), sum = 0;
        for (int i = 0; i < 8; i++) sum += Swing(i, stiffness, step);
        Unrest = sum / 8 / (size * most);

        dentBefore = dent;
        dentSpeed = (dentSpeed - dent * (stiffness * 2.5f * step)) * (1 - 6 * step);
        dent = Within(dent + dentSpeed * step);
        var reach = new Vector3(box.Size.Length() * 0.8f);
        view.Around = new Bounds(Object.Position - reach, Object.Position + reach);
    }

    /// <returns>How far the corner is from its place.</returns>
    private float Swing(int i, float stiffness, float step)
    {
        before[i] = offsets[i];
        var turn = Quaternion.Conjugate(Object.Rotation);
        var arm = Lattice.Corner(box, i) - box.Center;
        var speed = body.Velocity + Vector3.Cross(body.AngularVelocity, Vector3.Transform(arm, Object.Rotation));
        // What stands on something is held at its foot; in the air all of it swings.
        float low = Math.Clamp(Vector3.Dot(arm, Vector3.Transform(-Vector3.UnitY, turn)) / (box.Size.Y / 2), -1, 1), free = 1 - rests * Rests * (1 + low);
        var jerk = Vector3.Transform(speed - lastSpeeds[i], turn);
        lastSpeeds[i] = speed;
        if (jerk.LengthSquared() > 0.04f) speeds[i] -= jerk * (1.3f * free);
        speeds[i] = (speeds[i] - offsets[i] * (stiffness * step)) * (1 - damping * step);
        offsets[i] = Within(offsets[i] + speeds[i] * (step * free));
        return offsets[i].Length();
    }

    private Vector3 Within(Vector3 way) => way.Length() is var length && length > size * most ? way * (size * most / length) : way;

    private void Write(Vertex[] corners, float blend)
    {
        Span<Vector3> p = stackalloc Vector3[8];
        var stretch = Vector3.Zero;
        for (int i = 0; i < 8; i++)
        {
            var offset = Vector3.Lerp(before[i], offsets[i], blend);
            p[i] = Lattice.Corner(box, i) + offset;
            stretch += offset * new Vector3((i & 1) * 2 - 1, (i >> 1 & 1) * 2 - 1, (i >> 2) * 2 - 1);
        }
        stretch = Vector3.Clamp(stretch / 4 / box.Size, new(-0.6f), new(0.6f));
        var wide = Vector3.One - Passes * new Vector3(stretch.Y + stretch.Z, stretch.X + stretch.Z, stretch.X + stretch.Y);
        var foot = box.Center with { Y = box.Min.Y };
        for (int i = 0; i < 8; i++) p[i] = foot + (p[i] - foot) * wide;
        Lattice.Bend(mesh.Vertices, corners, box, p);
        PressIn(corners, Vector3.Lerp(dentBefore, dent, blend));
    }

    /// <summary>A hollow where a fist went in; the surface slopes towards it.</summary>
    private void PressIn(Vertex[] corners, Vector3 push)
    {
        if (push.LengthSquared() < 1e-5f) return;
        float narrow = 1 / (0.11f * size * size);
        for (int i = 0; i < corners.Length; i++)
        {
            var way = mesh.Vertices[i].Position - dentAt;
            float share = MathF.Exp(-way.LengthSquared() * narrow);
            if (share < 0.01f) continue;
            corners[i].Position += push * share;
            corners[i].Normal = Vector3.Normalize(corners[i].Normal + way * (2 * narrow * share * Vector3.Dot(push, corners[i].Normal)));
        }
    }
}
