namespace LastOrders.Engine;

/// <summary>A mark on something that moves: the piece of its own surface on which it lies, cut out, a hair's breadth above the rest.</summary>
internal sealed class Coat
{
    private const float Above = 0.012f;
    private const float Before = 0.4f, Behind = 0.5f;   // units that the collider which was met may lie off the surface

    private readonly Vertex[] corners;
    private readonly Vector3[] placed;
    private readonly int[] quads;
    private readonly int face;  // the corner whose expression it follows, or -1
    private readonly string part;

    private Coat(in Decal decal, View view, in Mark mark, int nearest, string part, List<Vertex> corners, List<int> quads, int face)
    {
        (View, Mark, this.part, this.corners, this.quads, this.face) = (view, mark, part, [.. corners], [.. quads], face);
        placed = new Vector3[corners.Count];
        Ground = view is SkinView person ? person.Bones[HeaviestJoint(view.Mesh!.Vertices[nearest])] : view.Object;
        var back = Quaternion.Conjugate(Ground.Rotation);
        Decal = decal with
        {
            Point = Ground.ToLocal(mark.Point),
            Normal = Vector3.Transform(mark.Normal, back),
            Up = Vector3.Transform(mark.Along, back),
        };
    }

    public View View { get; }
    public Mark Mark { get; }

    /// <summary>What it was cut from, as the bone or thing below it sees it.</summary>
    public Decal Decal { get; }
    public SceneObject Ground { get; }

    /// <summary>It goes with the part on which it is: nobody has the paint on his own nose before his eyes.</summary>
    public bool IsHidden => View.IsHidden(part);

    /// <summary>Four corners each, by number.</summary>
    public ReadOnlySpan<int> Quads => quads;

    public Vector2 UvOf(int corner) => corners[corner].Uv;
    public Vector3 PlaceOf(int corner) => placed[corner];

    /// <summary>Where the corners are in this picture.</summary>
    public ReadOnlySpan<Vector3> Place(World world, Func<SkinView, Matrix4x4[]> bonesOf)
    {
        if (View is SkinView person)
        {
            var bones = bonesOf(person);
            var moved = face < 0 ? default : person.MoveOf(face);
            for (int i = 0; i < corners.Length; i++) placed[i] = Bend(corners[i], corners[i].Position + moved, bones);
        }
        else
        {
            var matrix = View.Object.DrawnMatrix(world);
            for (int i = 0; i < corners.Length; i++) placed[i] = Vector3.Transform(corners[i].Position, matrix);
        }
        return placed;
    }

    /// <summary>On what is hidden only where nothing else is: a player's own face is, until he sees himself from outside.</summary>
    /// <returns>Null when there is no surface near the point.</returns>
    public static Coat? Cut(in Decal decal, View view, float turn) =>
        Cut(decal, view, turn, withHidden: false) ?? (view.HidesSomething ? Cut(decal, view, turn, withHidden: true) : null);

    private static Coat? Cut(in Decal decal, View view, float turn, bool withHidden)
    {
        if (view.Mesh is not { } mesh) return null;
        var vertices = mesh.Vertices;
        var places = PlacesOf(view, vertices);
        var normal = Vector3.Normalize(decal.Normal);
        if (Surface(decal, Triangles(view, mesh, decal.Part, withHidden), places, normal) is not { } found) return null;

        var mark = new Mark(decal, found.Point, Vector3.Normalize(found.Normal + normal), turn);
        cutter.Begin(mark, places, vertices);
        foreach (var (_, a, b, c) in Triangles(view, mesh, decal.Part, withHidden)) cutter.Add(a, b, c);
        int first = mesh.BlendShapes.Count == 0 ? 0 : found.Nearest - mesh.BlendShapes[0].FirstVertex;
        bool hasFace = mesh.BlendShapes.Count > 0 && first >= 0 && first < mesh.BlendShapes[0].Moves.Length;
        return cutter.Quads.Count == 0 ? null : new Coat(decal, view, mark, found.Nearest, found.Part, cutter.Corners, cutter.Quads, hasFace ? first : -1);
    }

    private static int HeaviestJoint(in Vertex corner)
    {
        var (weights, joints) = (corner.Weights, corner.Joints);
        int shift = new[] { 0, 8, 16, 24 }.MaxBy(at => weights >> at & 255);
        return (int)(joints >> shift & 255);
    }

    public static Vector3 Bend(in Vertex corner, Vector3 place, ReadOnlySpan<Matrix4x4> bones)
    {
        var sum = Vector3.Zero;
        for (int shift = 0; shift < 32; shift += 8)
            if ((corner.Weights >> shift & 255) is > 0 and var weight)
                sum += Vector3.Transform(place, bones[(int)(corner.Joints >> shift & 255)]) * (weight / 255f);
        return sum;
    }

    // Every blow leaves marks: what they are cut with is kept.
    private static readonly Cutter cutter = new();
    private static Vector3[] places = [];
    private static Matrix4x4[] bones = [];

    private static Vector3[] PlacesOf(View view, Vertex[] vertices)
    {
        if (places.Length < vertices.Length) places = new Vector3[vertices.Length];
        if (view is SkinView person)
        {
            if (bones.Length < person.Bones.Count) bones = new Matrix4x4[person.Bones.Count];
            for (int i = 0; i < person.Bones.Count; i++) bones[i] = person.Skin.Rest[i] * MatrixOf(person.Bones[i]);
            for (int i = 0; i < vertices.Length; i++) places[i] = Bend(vertices[i], vertices[i].Position, bones);
        }
        else
        {
            var matrix = MatrixOf(view.Object);
            for (int i = 0; i < vertices.Length; i++) places[i] = Vector3.Transform(vertices[i].Position, matrix);
        }
        return places;
    }

    public static Matrix4x4 MatrixOf(SceneObject thing) =>
        Matrix4x4.CreateScale(thing.Scale) * Matrix4x4.CreateFromQuaternion(thing.Rotation) * Matrix4x4.CreateTranslation(thing.Position);

    private static IEnumerable<(string Part, int, int, int)> Triangles(View view, Mesh mesh, string? only, bool withHidden)
    {
        foreach (var part in mesh.Parts)
        {
            if (!withHidden && view.IsHidden(part.Name) || only is not null && part.Name != only) continue;
            for (int i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; i += 3)
                yield return (part.Name, mesh.Indices[i], mesh.Indices[i + 1], mesh.Indices[i + 2]);
        }
    }

    /// <summary>What one meets first, coming from outside; else whatever is nearest.</summary>
    private static (Vector3 Point, Vector3 Normal, int Nearest, string Part)? Surface(in Decal decal,
        IEnumerable<(string Part, int, int, int)> triangles, Vector3[] places, Vector3 normal)
    {
        var from = decal.Point + normal * Before;
        (Vector3, Vector3, int, string)? met = null, near = null;
        float depth = Before + Behind, distance = Before * Before;
        foreach (var (part, i, k, l) in triangles)
        {
            var (a, b, c) = (places[i], places[k], places[l]);
            float away = Vector3.DistanceSquared(a, decal.Point);
            if (away > 9) continue;
            var across = Vector3.Cross(c - a, b - a);
            float slope = Vector3.Dot(across, normal);
            if (slope <= 0.2f * across.Length()) continue;
            if (away < distance) (near, distance) = ((a, Vector3.Normalize(across), i, part), away);
            float way = Vector3.Dot(across, from - a) / slope;
            if (way < 0 || way >= depth) continue;
            var at = from - normal * way;
            if (Vector3.Dot(Vector3.Cross(at - a, b - a), across) < 0 || Vector3.Dot(Vector3.Cross(at - b, c - b), across) < 0
                || Vector3.Dot(Vector3.Cross(at - c, a - c), across) < 0) continue;
            (met, depth) = ((at, Vector3.Normalize(across), i, part), way);
        }
        return met ?? near;
    }

    /// <summary>Cuts triangles along the four sides of a mark.</summary>
    private sealed class Cutter
    {
        private const float Facing = 0.15f;
        private readonly Dictionary<int, int> kept = [];
        private readonly List<(Vector2 At, Vertex Corner, int Number)> shape = [], cut = [];
        private Mark mark;
        private Vector3[] places = [];
        private Vertex[] vertices = [];
        private float deep;

        public List<Vertex> Corners { get; } = [];
        public List<int> Quads { get; } = [];

        public void Begin(Mark along, Vector3[] corners, Vertex[] of)
        {
            (mark, places, vertices, deep) = (along, corners, of, MathF.Max(0.12f, along.Across.Length() + along.Along.Length()));
            kept.Clear();
            Corners.Clear();
            Quads.Clear();
        }

        public void Add(int a, int b, int c)
        {
            var (pa, pb, pc) = (places[a], places[b], places[c]);
            if (Vector3.DistanceSquared(pa, mark.Point) > 16) return;
            var across = Vector3.Cross(pc - pa, pb - pa);
            if (Vector3.Dot(across, mark.Normal) <= Facing * across.Length() || MathF.Abs(Vector3.Dot(pa - mark.Point, mark.Normal)) > deep) return;
            shape.Clear();
            foreach (int i in (ReadOnlySpan<int>)[a, b, c]) shape.Add((Seen(places[i]), vertices[i], i));
            for (int side = 0; side < 4 && shape.Count > 0; side++) CutAt(side);
            if (shape.Count < 3) return;
            for (int i = 1; i + 1 < shape.Count; i += 2) Quads.AddRange([Keep(0), Keep(i), Keep(i + 1), Keep(Math.Min(i + 2, shape.Count - 1))]);
        }

        private Vector2 Seen(Vector3 place)
        {
            var way = place - mark.Point;
            return new(Vector3.Dot(way, mark.Across) / mark.Across.LengthSquared(), Vector3.Dot(way, mark.Along) / mark.Along.LengthSquared());
        }

        private void CutAt(int side)
        {
            float Inside(Vector2 at) => 1 - (side < 2 ? at.X : at.Y) * (side % 2 == 0 ? 1 : -1);
            cut.Clear();
            for (int i = 0; i < shape.Count; i++)
            {
                var (from, to) = (shape[i], shape[(i + 1) % shape.Count]);
                float here = Inside(from.At), there = Inside(to.At);
                if (here >= 0) cut.Add(from);
                if (here >= 0 == there >= 0) continue;
                float share = here / (here - there);
                var corner = (share < 0.5f ? from : to).Corner;    // bends as the nearer one
                corner.Position = Vector3.Lerp(from.Corner.Position, to.Corner.Position, share);
                corner.Normal = Vector3.Lerp(from.Corner.Normal, to.Corner.Normal, share);
                cut.Add((Vector2.Lerp(from.At, to.At, share), corner, -1));
            }
            shape.Clear();
            shape.AddRange(cut);
        }

        private int Keep(int at)
        {
            var (seen, corner, number) = shape[at];
            if (number >= 0 && kept.TryGetValue(number, out int known)) return known;
            corner.Uv = seen;
            corner.Position += Vector3.Normalize(corner.Normal) * Above;
            Corners.Add(corner);
            if (number >= 0) kept[number] = Corners.Count - 1;
            return Corners.Count - 1;
        }
    }
}
